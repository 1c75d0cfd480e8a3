#pragma once

#include "game/core/ui/screen.h"

namespace Drevan {

// The window of a stage, the last one before its battle.
struct CampaignInfoWindowProperties {
  int campaignId = 0;     // world * 10000 + stage * 100 + mode; follows what the player chooses there
  bool isReplay = false;  // keep that mode instead of choosing one
};
SCREEN(campaign_info, CampaignInfoWindowProperties)

}  // namespace Drevan
