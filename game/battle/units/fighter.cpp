#include "game/battle/units/fighter.h"

#include "game/battle/units/enemy_base.h"
#include "game/core/base/math_utils.h"

namespace Drevan {

using namespace Engine;

void Fighter::OnCreate() {
  Dummy::OnCreate();
  unitType = UnitType::Hero;
  searchTarget = Object().GetInChildren<AllySearchTarget>(Search::All);
  if (!searchTarget) throw std::logic_error(Object().GetName() + ": a fighter needs an AllySearchTarget");
  searchTarget->attackTypeChanged.Add([this](AttackType type) { OnAttackTypeChange(type); });
  move = &Object().GetOrAdd<PathAgentMove>();
}

void Fighter::OnEnable() {
  Dummy::OnEnable();
  returnIn = regenIn = 0;
  searchTarget->SetSearching(true);
}

void Fighter::OnDisable() {
  regenHp.Stop();
  Dummy::OnDisable();
}

void Fighter::StopAll() {
  returnIn = regenIn = 0;
  regenHp.Stop();
  StatusController().RemoveAll();
  searchTarget->SetSearching(false);
  move->Stop();
}

void Fighter::Regeneration::Advance(float deltaTime, const RPGStatCollection& stats) {
  if (!isRunning || (left -= deltaTime) > 0) return;
  left += 1;
  HealthPoint& health = *stats.GetHealth();
  health.Heal(stats.Value(RPGStatType::HpRegeneration));
  if (health.IsFull()) Stop();
}

Dummy* Fighter::CurrentTarget() const { return searchTarget->Target(); }

// --- walking

void Fighter::Move(Vec2 place, PathAgentMove::Callback arrived, ActionState as) {
  regenHp.Stop();
  State().Set(as);
  Spine().Play(Motion::Move);
  Flip(place.x);
  move->SetDestination(place, std::move(arrived));
}

void Fighter::GoTo(Vec2 place, ActionState as) {
  returnIn = 0;
  searchTarget->SetSearching(false);
  Move(
      place,
      [this](bool) {
        if (!IsAlive()) return;
        State().Set(ActionState::None);
        searchTarget->SetSearching(true);
      },
      as);
}

void Fighter::MoveToPosDefault() {
  if (Distance(Place(), posDefault) < 0.3f || !CanControl()) return;
  Move(posDefault, [this](bool) { State().Set(ActionState::None); });
}

void Fighter::MoveToBlockTarget() {
  const Dummy* target = CurrentTarget();
  if (!target || !CanControl()) return;
  const Vec3 spot = MathUtils::GetPositionToMeleeAttack(Position(), target->Position(), 0.3f);
  Move(spot.Flat(), [this](bool) { State().Set(ActionState::None); });
}

// --- fighting

void Fighter::OnAttackTypeChange(AttackType type) {
  if (!IsAlive()) return;
  returnIn = type == AttackType::None ? 2 : 0;
  // In the middle of a skill it doesn't care. After it, it looks about afresh.
  bool isCasting = false;
  Skills().Tell([&](const Skill& one) { isCasting = isCasting || State().Current() == StateOf(one.motion); });
  if (isCasting) return;
  if (type == AttackType::Melee) AttackMelee();
  if (type == AttackType::Range) AttackRange();
  if (type != AttackType::None || State().Current() == ActionState::UseSkill) return;
  move->Stop();
  State().Set(ActionState::None);
}

void Fighter::AttackMelee() {
  const Dummy* target = CurrentTarget();
  if (!target || !CanControl()) return;
  move->Stop();
  attackMelee->ResetTime();
  Flip(target->Place().x);
  State().Set(ActionState::AttackMelee);
}

void Fighter::AttackRange() {
  const Dummy* target = CurrentTarget();
  if (!target || !CanControl() || !attackRange) return;
  move->Stop();
  Flip(target->Place().x);
  State().Set(ActionState::AttackRange);
}

void Fighter::Fight(Attack& attack, float deltaTime) {
  const Dummy* target = CurrentTarget();
  if (!target || !target->IsAlive()) return State().Set(ActionState::None);
  Flip(target->Place().x);
  regenHp.Stop();
  attack.Execute(deltaTime);
}

void Fighter::OnUpdate(float deltaTime) {
  if (!IsAlive()) return;
  const bool hasTarget = CurrentTarget() && CurrentTarget()->IsAlive();
  const float distance = searchTarget->Distance(), reach = attackMelee->range;
  switch (State().Current()) {
    case ActionState::None:
      Act(*this, Motion::Idle);
      regenHp.Start();
      break;
    case ActionState::Idle:
      if (!hasTarget) break;
      if (searchTarget->TargetAttackType() == AttackType::Range) {
        AttackRange();
      } else if (distance <= reach + slack) {
        State().Set(ActionState::AttackMelee);
      } else if (!attackMelee->IsAttacking()) {
        MoveToBlockTarget();
      }
      break;
    case ActionState::Move:
      if (hasTarget && distance <= reach) AttackMelee();
      break;
    case ActionState::AttackMelee:
      if (hasTarget && distance > reach + slack) {
        MoveToBlockTarget();
      } else {
        Fight(*attackMelee, deltaTime);
      }
      break;
    case ActionState::AttackRange:
      Fight(*attackRange, deltaTime);
      break;
    default:
      break;
  }
  regenHp.Advance(deltaTime, Stats());
  if (regenIn > 0 && (regenIn -= deltaTime) <= 0 && State().Current() == ActionState::Idle) regenHp.Start();
  if (returnIn > 0 && (returnIn -= deltaTime) <= 0) MoveToPosDefault();
}

void Fighter::GetHurt(const DamageInfo& damageInfo) {
  regenHp.Stop();
  Dummy::GetHurt(damageInfo);
  regenIn = 2;
}

// Looks about afresh, and goes on to where it was sent.
void Fighter::HandleAfterStun() {
  searchTarget->Restart();
  State().Set(ActionState::None);
  returnIn = 0.1f;
}

}  // namespace Drevan
