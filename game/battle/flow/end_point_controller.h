#pragma once

#include "engine/object/fields.h"
#include "game/battle/flow/map_controller.h"
#include "game/core/update/global_update_system.h"

namespace Drevan {

class EnemyBase;

// Where a line leaves the map: an enemy that gets here is gone, and has cost lives. For some seconds a mark at the edge
// of the screen shows where that was.
class EndPointController final : public Engine::Component, public IUpdateSystem {
 public:
  static constexpr float TimeShowWarning = 3;

  Map::Location location = Map::Location::Top;

  void LetThrough(EnemyBase& enemy);  // once; nobody dead
  void ShowWarning();
  // On the edge of what is seen, level with the exit.
  Engine::Vec2 GetPointSpawnWarning() const;

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate(float deltaTime) override;
  void OnContactEnter(Engine::Collider& own, Engine::Collider& other) override;

 private:
  void HideWarning();
  float timeCD = 0;
};
COMPONENT(EndPointController, location)

}  // namespace Drevan
