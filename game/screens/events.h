#pragma once

// What screens of live events are opened with.
namespace Drevan {

struct LimitedEventWindowProperties {
  int tabId = 0;             // the event to open on
  bool isChangeTap = false;  // no: on the first one
};

// The others open on one of their tabs.
struct BattlePassWindowProperties {
  int tabId = 0;  // the missions, the lamps
};
struct HeroAcademyWindowProperties {
  int tabId = 0;  // the lunch box, the homework, the Milestone Road
};
struct NewHeroWindowProperties {
  int tabId = 0;  // the bundles, the backpack, the missions
};
struct UpcomingHeroWindowProperties {
  int tabId = 0;  // the hero, the quests, the boxes
};

}  // namespace Drevan
