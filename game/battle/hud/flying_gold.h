#pragma once

#include "engine/base/vec.h"

namespace Drevan {

// Coins fly from a place on the map to the counter of the battle's gold. The gold itself is there at once.
void ShowFlyingGold(Engine::Vec2 from);

}  // namespace Drevan
