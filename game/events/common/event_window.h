#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/core/ui/small_widgets.h"
#include "game/core/ui/tabs.h"

namespace Drevan {

// Runs the game's new day at midnight, and tells of it, for as long as its routine runs.
Engine::Routine WatchMidnight(std::function<void()> newDay);

// A window of an event, with a tab for each of its pages.
class EventWindow : public Corvel::UIFramework::IWindowController, public IUpdateTabBarChanged {
 public:
  std::vector<Engine::Ref<TabContainer>> tabContainers;
  Engine::Ref<TabsManager> tabsManager;

  void OnEnable() override;
  void OnTabBarChanged(int indexActive) override { ShowPage(tabContainers, indexActive); }

 protected:
  void OpenTab(int index) { tabsManager->InitTabManager(this, index); }
};
COMPONENT(EventWindow, tabContainers, tabsManager)

// Opened on the tab that its record names.
template <class TProps>
class EventWindowWith : public Corvel::UIFramework::OpenedWith<EventWindow, TProps> {
 protected:
  void OnPropertiesSet() override { this->OpenTab(this->Properties().tabId); }
};

// Counts down to the end of its event.
class EventTimeTab : public TabButton {
 public:
  Engine::Ref<TimeRemainUi> timeRemainUi;

  void SetTabActiveChangeImg(bool isActive) override;

 protected:
  virtual std::int64_t SecondsLeft() const = 0;
};
COMPONENT_OF(EventTimeTab, TabButton, timeRemainUi)

}  // namespace Drevan
