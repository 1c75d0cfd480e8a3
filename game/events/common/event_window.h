#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/core/ui/small_widgets.h"
#include "game/core/ui/tabs.h"

namespace Drevan {

// For whoever stayed until its end, unless gifts that come home say so.
void TellEventIsOver();

// A window of an event, with a tab for each of its pages. It closes with the event, and what stands before it does too.
class EventWindow : public Corvel::UIFramework::IWindowController, public IUpdateTabBarChanged {
 public:
  std::vector<Engine::Ref<TabContainer>> tabContainers;
  Engine::Ref<TabsManager> tabsManager;

  virtual std::int64_t SecondsLeft() const = 0;

  void OnEnable() override;
  void OnTabBarChanged(int indexActive) override { ShowPage(tabContainers, indexActive); }

 protected:
  virtual bool StaysOpen() const { return false; }  // when the event is over
  void OpenTab(int index) { tabsManager->InitTabManager(this, index); }

 private:
  Engine::Routine WatchEnd();
};
COMPONENT(EventWindow, tabContainers, tabsManager)

// Opened on the tab that its record names.
template <class TProps>
class EventWindowWith : public Corvel::UIFramework::OpenedWith<EventWindow, TProps> {
 protected:
  void OnPropertiesSet() override { this->OpenTab(this->Properties().tabId); }
};

// Counts down to the end of its window's event.
class EventTabUI : public TabButton {
 public:
  Engine::Ref<TimeRemainUi> timeRemainUi;

  void SetTabActiveChangeImg(bool isActive) override;
};
COMPONENT_OF(EventTabUI, TabButton, timeRemainUi)

}  // namespace Drevan
