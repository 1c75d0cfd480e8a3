#pragma once

#include "engine/assets/assets.h"
#include "game/battle/units/actions.h"
#include "game/battle/units/contact/blocking.h"
#include "game/battle/units/contact/damage_box.h"
#include "game/battle/units/dummy.h"
#include "game/battle/units/enemy_kind.h"
#include "game/battle/units/moves.h"

namespace Drevan {

struct EnemyData;
struct EnemyStatBase;

// An enemy: walks its line to the exit, fights who holds it up, shoots who comes into its range if it can. Plain ones
// need nothing but their tables and a line in a list of kinds; skills are objects that it carries; bosses derive from
// it.
class EnemyBase : public Dummy {
 public:
  TraitEnemyType traitType = TraitEnemyType::None;
  bool outSpawnObstacle = false;  // it has come onto the open ground, where allies can hold it up
  int goldDrop = 0;               // for its killer
  int lifePoint = 0;              // what it costs when it gets through
  float shotRate = 1;             // times what its stats give, for its shots
  const PathLine* lineController = nullptr;

  // --- for who spawns it: first the id, then its way
  virtual void SetInfo(int id, int level);
  void MoveToEndPoint(PathLine::Points route);
  void MoveToEndPoint();           // along the way that it has
  void EnableColliderImmediate();  // else it can't be hit, held up or get through for its first seconds
  // It is out of play. Counted once in each life; kinds whose death goes on for a while call it late.
  virtual void CheckEnemyDie();
  // Through an exit, or down somebody's throat: nothing of it stays to be seen.
  bool CanLeave() const { return IsAlive() && !isCompleteEndPoint; }
  void LeaveUnseen();

  const Drevan::EnemyData& Table() const { return *table; }
  const EnemyStatBase& EnemyData() const { return *row; }
  const EnemyKind& Kind() const { return *kind; }
  MoveType GetMoveType() const override { return moveType; }
  void SetMoveType(MoveType type) { moveType = type; }
  float Hover() const override { return kind ? kind->hover : 0; }
  EnemyBlockCollider& BlockCollider() const { return *blockCollider; }
  EnemyRangerSearchTarget& Sight() const { return *rangeSearchTarget; }  // whom it reaches from afar, if it can
  Dummy* CurrentTarget() const override { return target.Get(); }
  void SetTarget(Dummy* unit) { target = unit; }
  float DistanceToTarget() const;
  Engine::Vec2 GetFuturePosition(float seconds) const override;
  MultiMove& GetMultiMove() { return multiMove; }
  Attack* GetAttackMelee() override { return &attackMelee; }

  void MoveToBlockTarget(Dummy& blocker);
  void ResetTarget();  // it forgets whom it fought, and walks on
  void GoOn();         // after a skill: it fights who holds it up, or walks on
  bool IsCasting() const;
  void AttackMelee() override;
  void AttackRange() override;
  virtual void SpawnBullet();  // at its target

  void GetHurt(const DamageInfo& damageInfo) override;
  void Remove() override;

  // --- who holds it up, and what takes control of it
  virtual void OnBlockedBy(Dummy& blocker);
  virtual void OnReleased(Dummy* blocker);
  void OnHardControlEnded() override { CheckActionAfterStatus(); }
  virtual void CheckActionAfterStatus();
  bool OnTaunted(Dummy& by) override;
  void OnTauntEnded(const Unit* by) override;
  bool OnTerrified() override;
  void OnTerrifyEnded() override;

  void OnCreate() override;
  void OnEnable() override;
  void OnDespawn() override;
  void OnUpdate(float deltaTime) override;

 protected:
  virtual void InitAction() {}  // at every spawn, once all else is ready
  virtual void ExecuteNoneState() { Act(*this, Motion::Idle); }
  virtual bool IsOutRangeAttackMelee() const;
  virtual bool IsInRangeAttackRange();  // and takes whom it finds there as its target
  virtual void OnDieAnimationEnd();     // goes back to the pool
  bool IsValidTarget() const { return target && target->IsAlive(); }
  virtual void SetColliders(bool on);  // to be hit, held up, and to see whom it shoots
  bool isMovingToEndPoint = false, isMovingToStartPoint = false;
  bool isCompleteEndPoint = false;  // it has left

 private:
  void UpdateMove();
  void TireOfStanding(float deltaTime);
  SkillEnemy* DeathSkill() const;  // that goes on after its fall
  void RuneHit(const DamageInfo& hit, RPGStatType effect, RPGStatType ratio, RPGStatType defence);
  Engine::Routine EnableColliders(float delay);
  Engine::Routine EnterGround();
  void ShowFall();

  const Drevan::EnemyData* table = nullptr;
  const EnemyStatBase* row = nullptr;
  const EnemyKind* kind = nullptr;
  MoveType moveType = MoveType::Ground;
  Engine::LifeRef<Dummy> target;
  SingleMove singleMove{*this};
  MultiMove multiMove{*this};
  Attack attackMelee{*this, Motion::AttackMelee}, attackRange{*this, Motion::AttackRange};
  EnemyBlockCollider* blockCollider = nullptr;
  EnemyRangerSearchTarget* rangeSearchTarget = nullptr;
  Engine::TemplateLink shot;
  bool hasLeft = false;
  Engine::Vec2 stand;            // from which it shoots
  float stood = 0, walksOn = 0;  // seconds that it has shot from there, and that it won't shoot for after that
};
using EnemyRanger = EnemyBase;
COMPONENT(EnemyBase, notSetUpZAxis, mySize, immutable, normalAttackBox, pointSpawnBullet)

// What a skill of the enemy does at its level: SkillRow<EnemyStun>(enemy).
template <class Row>
const Row& SkillRow(const EnemyBase& enemy) {
  return SkillRow<Row>(enemy.Table(), enemy.level);
}

}  // namespace Drevan
