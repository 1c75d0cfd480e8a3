#pragma once

#include "engine/base/random.h"
#include "engine/draw/pictures.h"
#include "game/battle/flow/landscape/terrain.h"

namespace Drevan {

// All pictures that are put on a map's ground: what the map names, and what grows by chance where there is room.
struct Scenery {
  // What it does while somebody looks.
  enum class Life : std::uint8_t { Still, Smokes, Turns, Floats, Shines, Sheds };
  struct Thing {
    Engine::Picture picture;
    Engine::Vec2 foot;
    float size;  // negative: mirrored
    Life life = Life::Still;
    bool IsLamp() const { return life == Life::Shines; }

    // From the picture's own coordinates to the world.
    Engine::Affine Place(const Engine::Rect& box) const;
  };

  Scenery(const Terrain& terrain, Engine::Pictures& pictures, Engine::Random& random);

  std::vector<Thing> lying;     // part of the ground, in drawing order
  std::vector<Thing> standing;  // units walk before and behind it
};

}  // namespace Drevan
