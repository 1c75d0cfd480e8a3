#pragma once

#include "game/battle/units/contact/blocking.h"

namespace Drevan {

// What OnUpdateRangeAttack carries.
struct UpdateRangeData {
  float range;  // scale of the range circle
  int unitId;
};

// Chooses whom an ally fights: an enemy that it holds up; else, for one that shoots, the nearest in its range; else the
// first that came near. Asked in every physics step. It stands beside the circle in which its owner holds enemies up.
class AllySearchTarget final : public Engine::Component {
 public:
  static constexpr int order = 1;  // after the circle

  Engine::Ref<AllyTargetCollection> rangerCollider;  // the shooting range, of those who shoot

  EnemyBase* Target() const;
  AttackType TargetAttackType() const { return targetAttackType; }
  Engine::Signal<AttackType> attackTypeChanged;  // the target stands already

  float Distance() const;  // from the owner to where it would hit the target from; 0 without one
  // The first that are near, or in shooting range.
  std::vector<EnemyBase*> SelectTargets(int quantity) const;

  void SetBlockNumber(int number) { Block().blockNumber = number; }
  void SetRangeBlock(float radius);
  void SetTargetType(MoveType type);
  void SetRangeAttack(float radius);
  void ScaleRangeDetect(float ratio);
  float GetRangeAttack() const;

  // Off while the owner walks where it was sent. On again it finds those around it anew.
  void SetSearching(bool on) { Object().SetActive(on); }
  void Restart() { SetSearching(false), SetSearching(true); }

  void OnCreate() override;
  void OnPhysicsStep() override;
  void OnDisable() override;

 private:
  AllyBlockEnemy& Block() const;  // also before it is created: its owner is first
  std::pair<EnemyBase*, AttackType> Choose() const;
  void AnnounceRange() const;

  Dummy* owner = nullptr;
  mutable AllyBlockEnemy* block = nullptr;
  Engine::LifeRef<EnemyBase> target;
  AttackType targetAttackType = AttackType::None;
};
using RangerSearchTarget = AllySearchTarget;
COMPONENT(AllySearchTarget, rangerCollider)

}  // namespace Drevan
