#pragma once

#include "engine/object/component.h"

namespace Drevan {

class TowerOption;
class TowerPointController;

// Where gold can be spent. Whoever puts it there shows and hides it.
Engine::SceneObject& MakeSpendSign(Engine::SceneObject& place, Engine::Vec3 at);
bool CanSpendAt(const TowerPointController& place);
std::int64_t GoldLeftOver();  // what the player has, if it is much and could be spent; else 0

// The tower places of a battle's map: each opens the ring, and shows a sign while the player can afford something
// there. The battle's object has it.
class TowerSpots final : public Engine::Component {
 public:
  void Begin(Engine::SceneObject& map, Engine::SceneObject& overMap);
  TowerOption* Ring() const;

  void OnUpdate() override;

 private:
  struct Spot {
    Engine::Ref<TowerPointController> place;
    Engine::Ref<Engine::SceneObject> raiseIcon;
  };

  std::vector<Spot> spots;
  Engine::Ref<TowerOption> ring;
  std::int64_t gold = -1;
  bool couldRaise = true;
};

}  // namespace Drevan
