#pragma once

#include "engine/draw/pictures.h"

namespace Drevan::CampaignInfo {

// A map in small: its roads, waters and tower spots. None when there is no such map.
Engine::Picture GetMiniMap(const std::string& name, bool isNight = false);  // a file of Maps/
Engine::Picture GetMiniMap(int worldId, int stageId, bool isNight = false);

}  // namespace Drevan::CampaignInfo
