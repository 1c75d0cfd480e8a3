#pragma once

#include "engine/draw/pictures.h"

namespace Drevan::CampaignInfo {

// A stage's map in small: its roads, waters and tower spots. None for a stage without a map.
Engine::Picture GetMiniMap(int worldId, int stageId);

}  // namespace Drevan::CampaignInfo
