#pragma once

#include "game/core/ui/properties.h"

namespace Drevan {

// The window of a stage, the last one before its battle.
struct CampaignInfoWindowProperties : WindowProperties {
  explicit CampaignInfoWindowProperties(int campaignId = 0, bool isReplay = false)
      : campaignId(campaignId), isReplay(isReplay) {}
  int campaignId;  // world * 10000 + stage * 100 + mode; follows what the player chooses there
  bool isReplay;   // keep that mode instead of choosing one
};

}  // namespace Drevan
