#pragma once

#include "game/core/battle_entry.h"
#include "game/core/ui/properties.h"

namespace Drevan {

// What a battle's window is opened with.
struct GamePlayWindowProperties : WindowProperties {
  explicit GamePlayWindowProperties(int campaignId = 0, GameMode gameMode = GameMode::CampaignMode)
      : campaignId(campaignId), gameMode(gameMode) {}
  int campaignId;  // in the other modes the map's id
  GameMode gameMode;
};

}  // namespace Drevan
