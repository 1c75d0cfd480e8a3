#pragma once

#include "game/core/ui/badge_ui.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/ui/tabs.h"
#include "game/screens/events.h"

// The fair: a tent for each event that a server has opened, as the list of live events tells them.
namespace Drevan {

class ContentCheck;

void CheckTents(ContentCheck& check);

// Something can be taken in one event.
class EventBadgeUi : public BadgeUI {
 public:
  void SetIdEvent(int eventId);

 protected:
  BadgeLook Look() override;

 private:
  int _eventId = 0;
};
COMPONENT_OF(EventBadgeUi, BadgeUI)

// In any that has a tent.
class LimitedEventBadgeUi : public BadgeUI {
 protected:
  BadgeLook Look() override;
};
COMPONENT_OF(LimitedEventBadgeUi, BadgeUI)

// Its index is the event's id.
class OnlineTimeTap : public TabButton {
 public:
  Engine::Ref<TimeRemainUi> timeRemainUi;
  Engine::Ref<EventBadgeUi> badgeUi;
  Engine::Ref<Engine::Image> icon;

  void SetTabIndex(int id);
  void SetTabActiveChangeImg(bool isActive) override;
};
COMPONENT_OF(OnlineTimeTap, TabButton, timeRemainUi, badgeUi, icon)

class LimitedEventWindowController : public AWindowController<LimitedEventWindowProperties>,
                                     public IUpdateTabBarChanged {
 public:
  Engine::Ref<Engine::Widget> tabsParent;
  Engine::Ref<Engine::SceneObject> tabContainersParent;
  Engine::Ref<TabsManager> tabsManager;

  static bool IsOpen(int eventId);  // it runs, and has a page with all its tables
  void Repain();                    // tents anew; pages go with their tents

  void OnEnable() override;
  void OnDisable() override;
  void OnTabBarChanged(int indexActive) override;

 protected:
  void OnPropertiesSet() override;

 private:
  std::map<int, Engine::Ref<TabContainer>> tabContainers;  // the pages, by event
  int _currentTabId = 0;
};
COMPONENT(LimitedEventWindowController, tabsParent, tabContainersParent, tabsManager)

}  // namespace Drevan
