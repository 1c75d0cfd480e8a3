#pragma once

#include "game/battle/units/contact/target_collection.h"

namespace Drevan {

// How allies find an enemy, and hold it up. It stands on the layer enemy_block.
class EnemyBlockCollider final : public Engine::Component {
 public:
  EnemyBase* Owner() const { return owner; }

  Dummy* Blocker() const { return target.Get(); }
  bool CanTakeBlock() const;  // nobody who lives holds it
  // The enemy leaves its way and walks to its blocker. A Trickster never does.
  void SetBlock(Dummy& blocker);
  void MoveToBlockTarget();
  // It walks on, unless something keeps it from that.
  void RemoveBlock();
  float Distance() const;  // to its blocker; more than any reach without one

  void OnCreate() override;
  void OnDisable() override;

 private:
  EnemyBase* owner = nullptr;
  Engine::LifeRef<Dummy> target;
};
COMPONENT(EnemyBlockCollider)

// The circle in which an ally holds up enemies: the nearest first, and as many as it can. Whoever is near and free is
// taken as soon as there is a place.
class AllyBlockEnemy final : public AllyTargetCollection {
 public:
  int blockNumber = 1;

  const std::vector<EnemyBase*>& BlockList() const { return blockList; }
  bool IsContain(const EnemyBase& enemy) const {
    return std::find(blockList.begin(), blockList.end(), &enemy) != blockList.end();
  }
  EnemyBase* SelectTarget() const override;

  void OnCreate() override;
  void OnPhysicsStep() override;
  void OnContactLeave(Engine::Collider& own, Engine::Collider& other) override;

 private:
  EnemyBase* NearestFree() const;

  Dummy* owner = nullptr;
  std::vector<EnemyBase*> blockList;
};
COMPONENT_OF(AllyBlockEnemy, AllyTargetCollection, blockNumber)

// Pulls enemies on the ground into fighting its hero, however many he holds already.
class HeroAttractiveCollider final : public Engine::Component {
 public:
  void OnContactEnter(Engine::Collider& own, Engine::Collider& other) override;
};
COMPONENT(HeroAttractiveCollider)

}  // namespace Drevan
