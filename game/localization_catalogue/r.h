#pragma once

#include "game/localization_catalogue/gameplay.h"
#include "game/localization_catalogue/heroes.h"
#include "game/localization_catalogue/mail.h"
#include "game/localization_catalogue/popup.h"

// A second, smaller catalogue, for texts whose key holds the id of an enemy or a hero.
namespace Drevan::R {

namespace enemy {
std::string GetNameEnemy(int enemyId);
std::string GetDesEnemy(int enemyId);
std::string GetWarnEnemy(int enemyId);  // begins with "#enemy" when there is none
}  // namespace enemy

namespace heroes {
std::string GetNameHero(int heroId);
std::string GetTagHero(int heroId);
using L::heroes::hero_class_melee;
using L::heroes::hero_class_range;
}  // namespace heroes

namespace mail = L::mail;

namespace gameplay {
using L::gameplay::caution_new_enemy;
using L::gameplay::format_day;
using L::gameplay::format_dd_hh_mm_ss;
using L::gameplay::format_week;
using L::gameplay::incoming;
using L::gameplay::tap_to_call;
}  // namespace gameplay

// These stand in the sheet "default".
namespace common {
inline constexpr TextKey format_day{"default", "format_day"}, format_hour{"default", "format_hour"},
    format_minutes{"default", "format_minutes"}, format_seconds{"default", "format_seconds "},
    day_name{"default", "day_name"}, week_name{"default", "week_name"};
}  // namespace common

namespace popup = L::popup;

}  // namespace Drevan::R
