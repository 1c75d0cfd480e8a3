#pragma once

#include "game/battle/units/path_agent.h"

namespace Drevan {

// A circle on the ground within which a tap may send somebody.
struct Reach {
  Engine::Vec2 centre;
  float radius = 0;

  bool Holds(Engine::Vec2 place) const {
    return Distance(place, centre) <= radius && PathAgentMove::IsPointValidOnMap(place);
  }
};

}  // namespace Drevan
