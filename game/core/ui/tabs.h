#pragma once

#include <functional>

#include "engine/widgets/controls.h"

namespace Drevan {

// One button of a tab bar. How the active one looks different is the bar's choice, or that of a class of its own.
class TabButton : public Engine::Component {
 public:
  int index = 0;  // the bar compares it with its active one
  Engine::Ref<Engine::Button> button;
  Engine::Ref<Engine::Label> lbButton;
  Engine::Ref<Engine::Image> focus;  // shows on the active tab

  std::function<void(int)> OnClickButton;

  int GetIndex() const { return index; }
  virtual void TabOnClick();
  virtual void SetTabActiveChangeColor(bool isActive, Engine::Colour active, Engine::Colour inactive,
                                       Engine::Colour activeText, Engine::Colour inactiveText);
  virtual void SetTabActiveChangeImgAndLabel(bool isActive, Engine::Colour activeText, Engine::Colour inactiveText);
  virtual void SetTabActiveChangeImg(bool isActive) { HandleUiCommon(isActive); }

  void OnCreate() override;

 protected:
  void HandleUiCommon(bool isActive);
};
COMPONENT(TabButton, index, button, lbButton, focus)

// The page of a tab. The screen that holds it shows and hides it.
class TabContainer : public Engine::Component {
 public:
  virtual void ShowContainer() = 0;
  virtual void HideContainer() = 0;
};

// One that only has to be switched on and off, unless it says more.
class TabPage : public TabContainer {
 public:
  void ShowContainer() override { Object().SetActive(true); }
  void HideContainer() override { Object().SetActive(false); }
};

// Shows the page of that tab and hides the others. A place may be empty.
void ShowPage(const std::vector<Engine::Ref<TabContainer>>& pages, int index);

class IUpdateTabBarChanged {
 public:
  virtual ~IUpdateTabBarChanged() = default;
  virtual void OnTabBarChanged(int indexActive) = 0;
};

// Opens over the page of a tab and closes when the player goes to another one.
class SubWindow : public Engine::Component {
 public:
  int TabIndex = 0;
  virtual void Open(int tabIndex) = 0;
  virtual void Close(int tabIndex) = 0;
};

struct ColorConfig {
  std::string colorActive = "#ffffff", colorInactive = "#ffffff";
  std::string colorTextActive = "#ffffff", colorTextInactive = "#ffffff";
};
RECORD(ColorConfig, colorActive, colorInactive, colorTextActive, colorTextInactive)

// A bar with the tab buttons in it. It tells its screen which tab is active.
class TabsManager : public Engine::Component {
 public:
  bool changeColor = false, changeImageAndLabel = false;  // how the active tab looks; neither: by its picture
  ColorConfig colorConfig;
  std::vector<int> listTabDisable;  // not to be had yet
  std::vector<Engine::Ref<SubWindow>> subWindows;
  std::function<void(int)> OnTabEnter;

  void InitTabManager(IUpdateTabBarChanged* tabClickedListeners, int indexStart);  // at each opening
  void Collect();                                                                  // again, once its buttons are others
  void SetSelected(int selindex);      // from code: also one that can't be had yet
  void OnTabClicked(int indexActive);  // as the player's tap
  void CloseSubWindows(int indexClicked);
  void Reload() { SetSelected(activeIndex); }

  int ActiveIndex() const { return activeIndex; }
  const std::vector<Engine::Ref<TabButton>>& Tabs() const { return tabs; }

  void OnCreate() override { Collect(); }

 private:
  void Restyle();

  Engine::Ref<IUpdateTabBarChanged> listener;
  std::vector<Engine::Ref<TabButton>> tabs;
  int activeIndex = 0;
};
COMPONENT(TabsManager, changeColor, changeImageAndLabel, colorConfig, listTabDisable, subWindows)

}  // namespace Drevan
