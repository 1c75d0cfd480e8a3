#pragma once

#include <vector>

#include "engine/base/name.h"
#include "engine/base/vec.h"

namespace Engine {

class Collider;
class Json;

// Who touches whom, told in every physics step: first all leaves, then enters, then stays. Both sides are told,
// whatever the first one does. A collider that is switched off parts from everybody inside that call.
class Contacts {
 public:
  // Which layers meet: {"ship": ["rock", "ship"], "rock": []}. Each pair stands once. What isn't listed meets nothing.
  static void SetLayers(const Json& table);

  // What lies under a point now, also while the game is paused; the nearest to the eye first. No layers: all.
  static std::vector<Collider*> At(Vec2 point, const std::vector<Name>& layers = {});

  // What the frame loop does in every physics step.
  static void Step();

 private:
  friend class Collider;
  struct World;

  static void Join(Collider& collider);
  static void Leave(Collider& collider);
};

}  // namespace Engine
