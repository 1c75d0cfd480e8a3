#pragma once

#include <vector>

#include "engine/base/random.h"
#include "engine/object/component.h"

namespace Drevan {

// Plays a battle by chance: builds what comes to hand, raises and sells it again, sends heroes about and calls waves.
// The same seed gives the same orders.
class ClumsyPlayer final : public Engine::Component {
 public:
  float pace = 4;           // game seconds between two orders
  float regret = 0.1f;      // how often a tower is sold or sent elsewhere instead of raised
  std::vector<int> towers;  // that it builds; empty: all of the stage's world
  Engine::Random random;

  void Think();  // gives its next orders
  void OnUpdate() override;

 private:
  void TouchTower();
  void TouchHero();
  void CastSpell();

  double next = 0;
};

}  // namespace Drevan
