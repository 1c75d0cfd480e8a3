#pragma once

#include "engine/base/random.h"
#include "game/battle/flow/landscape/terrain.h"

namespace Drevan {

// The ground of a map with roads, water and all that is part of it, as the text of a drawing of `terrain.painted`.
std::string DrawGround(const Terrain& terrain, Engine::Random& random);

}  // namespace Drevan
