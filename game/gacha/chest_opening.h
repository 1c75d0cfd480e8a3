#pragma once

#include "engine/effects/effect.h"
#include "engine/time/routine.h"
#include "engine/widgets/controls.h"

namespace Drevan {

// How a chest opens. Something knocks from inside, and with each knock the light that leaks out comes nearer to the
// colour of the best thing in there. Then the lid flies up, and a star for each thing tells how rare it is.
class ChestOpening : public Engine::Component {
 public:
  static constexpr float seconds = 1;  // until its things can be shown

  Engine::Ref<Engine::Image> shadow, chest, lid, lock, glow, rays;
  Engine::Ref<Engine::Effect> burst;
  std::vector<Engine::Ref<Engine::Image>> stars;
  bool isGolden = false;

  void Play(std::vector<int> rarities);
  void Rest();

  void OnCreate() override;

 private:
  Engine::Routine Open(std::vector<int> rarities);
  void Knock(int number, int rarity);
  void FlyUp(const std::vector<int>& rarities);
  Engine::RoutineHandle running;
};
COMPONENT(ChestOpening, shadow, chest, lid, lock, glow, rays, burst, stars, isGolden)

}  // namespace Drevan
