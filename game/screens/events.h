#pragma once

#include "game/core/ui/screen.h"

// What screens of live events are opened with.
namespace Drevan {

struct LimitedEventWindowProperties {
  int tabId = 0;             // the event to open on
  bool isChangeTap = false;  // no: on the first one
};
SCREEN(limited_event, LimitedEventWindowProperties)

// The others open on one of their tabs.
struct BattlePassWindowProperties {
  int tabId = 0;  // the missions, the lamps
};
SCREEN(seasonal_battle_pass, BattlePassWindowProperties)
struct HeroAcademyWindowProperties {
  int tabId = 0;  // the lunch box, the homework, the Milestone Road
};
SCREEN(hero_academy_event, HeroAcademyWindowProperties)
struct NewHeroWindowProperties {
  int tabId = 0;  // the bundles, the backpack, the missions
};
SCREEN(new_hero_event, NewHeroWindowProperties)
struct UpcomingHeroWindowProperties {
  int tabId = 0;  // the hero, the quests, the boxes
};
SCREEN(upcoming_hero_event, UpcomingHeroWindowProperties)

SCREEN(daily_reward)
SCREEN(pre_register)

}  // namespace Drevan
