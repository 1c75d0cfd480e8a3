#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace Drevan {

struct CampaignMode {
  enum : int { Normal, Nightmare };
};

// Numbers that the code is built on. Tables must agree with them.
struct GameConfig {
  static constexpr int HeroCount = 7;
  static constexpr int IntervalRegeneration = 1;
  static constexpr int NumberWord = 2;
  static constexpr float TimeDelayStartWave = 21;
  static constexpr float TimeDelayShowCallWave = 3;
  static constexpr int MaxNumberStarNormal = 3;
  static constexpr int MaxNumberStarHard = 6;
  static constexpr int MaxAvatar = 7;
  static constexpr int HeroLevelMax = 24;
  static constexpr int HeroSkillLevelMax = 3;
  static constexpr float RatioConvertSizeRangeDetect = 2.8f;
  static constexpr int NumberTabShop = 2;
  static constexpr int NumberSlotFullRuneInventory = 200;
  static constexpr int AVAILABLE_AT_STAGE_ID_UNLOCK_GACHA = 5;
  static constexpr int AVAILABLE_AT_STAGE_ID_UNLOCK_CAMPAIN = 20;
  static constexpr const char* TextColorBrown = "#745f43";
  static constexpr const char* TextColorOrange = "#bb5c14";
  static constexpr const char* TextColorGray = "#8c8067";
  static constexpr const char* TextColorRed = "#e91b24";
  static constexpr int MAX_STAGE_ID_WORLD_1 = 19;  // stages of a world count from 0
  static constexpr int MAX_STAGE_ID_WORLD_2 = 19;
  static constexpr int MAX_SLOT_HERO_DEFENSE = 5;
  static constexpr std::int64_t WAIT_TIME_RESET_TOURNAMENT = 60;
  static constexpr float RANGE_LIMIT_TROOP = 2;
  static constexpr int NUMBER_STAGE_WORLD_1 = 20;
  static constexpr int NUMBER_STAGE_WORLD_2 = 20;
  static constexpr std::array ListBossIds = {3015, 3016, 3017, 3018, 3019, 3020};  // with an icon of their own
  static constexpr int MaxStamina = 30;

  // From the settings; empty when unset.
  static std::string LinkGoogleStore();  // {0}: the app's package id
  static std::string LinkSupport();
  static std::string LinkCommunity();
  static std::string LinkMoreGames();
  static std::string FacebookFanpage();
  static std::string DiscordLink();
  static std::string CODE();  // opens the test tools from the title screen; empty: nothing does
};

}  // namespace Drevan
