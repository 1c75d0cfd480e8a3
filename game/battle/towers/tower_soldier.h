#pragma once

#include "game/battle/units/contact/target_collection.h"
#include "game/battle/units/dummy.h"

namespace Drevan {

class ShooterTower;
enum class BranchType;

// Stands on a tower and shoots for it, with the tower's stats. Nobody can hurt it.
class SoldierBase final : public Dummy {
 public:
  void Init(ShooterTower& tower);
  void SetSkin(int levelTower);

  void AttackTarget(const Unit& target);
  // Plays the animation of a skill; `done` comes in any case.
  void Cast(BranchType branch, std::function<void()> done = nullptr);
  void Idle();
  bool useSkill = false;  // its next shot is that of a skill, unless it idles before
  void SpawnBullet();     // the moment of a shot

  bool IsAlive() const override { return true; }
  void Remove() override {}
  Dummy* CurrentTarget() const override;

  void OnCreate() override;
  void OnUpdate(float deltaTime) override;

 private:
  void SpawnSkill1();
  void SpawnSkill2();

  ShooterTower* tower = nullptr;
};
COMPONENT(SoldierBase, pointSpawnBullet)

}  // namespace Drevan
