#pragma once

#include "game/battle/units/fighter.h"
#include "game/data/towers.h"

namespace Drevan {

// A soldier of a tower, or what it summons: walks from the tower to its place in the line, fights there, and is born
// anew at the tower some time after its death.
class RallySoldier : public Fighter {
 public:
  // With a fresh row it is as good as new, and comes back at once if it was dead.
  void SetRow(const SoldierData& row, std::span<const StatChange> upgrades = {});
  void SetUpgrades(std::span<const StatChange> upgrades);  // in place of the last ones; they outlast its deaths
  const SoldierData& Row() const { return row; }
  Engine::Vec2 home;        // where it is born
  Engine::Ref<Unit> tower;  // for which it holds a road; none: it only fights along

  void Rally(Engine::Vec2 place);  // a dead one remembers it
  void MoveToPosDefault() override;

  void Remove() override;
  void DieImmediate();  // without a word
  void Reborn();

 protected:
  virtual bool CanComeBack() const;  // else it waits until it can
  virtual void OnReborn() {}
  bool comesBack = true;

 private:
  void Leave();
  Engine::Routine ComeBack(float seconds);

  SoldierData row;
  std::vector<StatChange> upgrades;
  Engine::RoutineHandle comingBack;
};
COMPONENT(RallySoldier, mySize, normalAttackBox, pointSpawnBullet)

}  // namespace Drevan
