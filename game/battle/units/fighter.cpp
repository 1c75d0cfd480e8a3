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
  errand.reset();
  returnIn = regenIn = 0;
  searchTarget->SetSearching(true);
}

void Fighter::OnDisable() {
  regenHp.Stop();
  Dummy::OnDisable();
}

void Fighter::StopAll() {
  errand.reset();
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

bool Fighter::Move(Vec2 place, ActionState as) {
  regenHp.Stop();
  State().Set(as);
  Spine().Play(Motion::Move);
  Flip(place.x);
  return move->SetDestination(place, [this](bool isThere) { EndWay(isThere); });
}

// Looks about, wherever it stopped.
void Fighter::EndWay(bool isThere) {
  if (!IsAlive()) return;
  if (errand && std::exchange(errand->isUnderWay, false) && isThere) errand.reset();
  State().Set(ActionState::None);
  searchTarget->SetSearching(true);
}

bool Fighter::IsCasting() const {
  bool isCasting = false;
  Skills().Tell([&](const Skill& one) { isCasting = isCasting || State().Current() == StateOf(one.motion); });
  return isCasting;
}

bool Fighter::CanSetOut() const {
  bool canSetOut = CanControl();
  Skills().Tell([&](const Skill& one) { canSetOut = canSetOut && !one.KeepsStill(); });
  return canSetOut;
}

void Fighter::GoTo(Vec2 place, ActionState as) {
  errand = {place, as};
  if (CanSetOut()) SetOut();
}

void Fighter::SetOut() {
  returnIn = 0;
  posDefault = errand->place;
  errand->isUnderWay = true;
  searchTarget->SetSearching(false);
  if (!Move(errand->place, errand->as)) errand.reset();  // there is no way
}

void Fighter::FollowOrder() {
  if (errand && !errand->isUnderWay && CanControl() && !IsCasting()) SetOut();
}

void Fighter::Hold(Vec2 place) {
  posDefault = place;
  errand.reset();
}

void Fighter::MoveToPosDefault() {
  if (Distance(Place(), posDefault) >= 0.3f && CanControl()) Move(posDefault);
}

void Fighter::MoveToBlockTarget() {
  const Dummy* target = CurrentTarget();
  if (!target || !CanControl()) return;
  const Vec3 spot = MathUtils::GetPositionToMeleeAttack(Position(), target->Position(), 0.3f);
  Move(spot.Flat());
}

// --- fighting

void Fighter::OnAttackTypeChange(AttackType type) {
  if (!IsAlive()) return;
  returnIn = type == AttackType::None ? 2 : 0;
  // In the middle of a skill it doesn't care. After it, it looks about afresh.
  if (IsCasting()) return;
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
  FollowOrder();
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
