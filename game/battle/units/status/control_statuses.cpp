#include "game/battle/units/status/control_statuses.h"

#include "game/battle/units/dummy.h"

namespace Drevan {

// The unit goes on with what it did before something held it.
static void Resume(Unit& unit) {
  const ActionState state = unit.State().Current();
  if (state == ActionState::Idle) unit.Spine().Play(Motion::Idle);
  if (state == ActionState::Move || state == ActionState::Terrify) unit.Spine().Play(Motion::Move);
}

void StunStatus::Begin() {
  tookHold = Owner().State().Current() != ActionState::UseSkill && Owner().State().Hold();
  if (!tookHold) return;
  Owner().Spine().Play(Motion::Stun);
  Owner().HandleOnStun();
}

void StunStatus::Finish(End how) {
  if (!tookHold || !Owner().State().Release()) return;
  if (how == End::Cleared || !Owner().IsAlive()) return;
  Resume(Owner());
  if (how != End::Replaced) Owner().HandleAfterStun();
}

void EnemyFreezeOverTime::Begin() {
  Owner().StatusController().RemoveStatus(StatusType::Cold);
  tookHold = Owner().State().Hold();
  Owner().Spine().SetFrozen(true);
  slow = Owner().Stats().AddStatModifier(RPGStatType::MoveSpeed,
                                         {.order = ModifierType::TotalPercent, .value = -1, .stays = true});
}

void EnemyFreezeOverTime::Finish(End how) {
  Owner().Spine().SetFrozen(false);
  Owner().Stats().RemoveStatModifier(RPGStatType::MoveSpeed, slow);
  if (!tookHold || !Owner().State().Release() || how == End::Cleared || !Owner().IsAlive()) return;
  const ActionState state = Owner().State().Current();
  if (state == ActionState::SkillPassive1 || state == ActionState::SkillPassive2)
    Owner().State().Set(ActionState::Move);
  Resume(Owner());
}

void ColdStatusOverTime::Begin() {
  if (Owner().StatusController().ExistStatus(StatusType::Freeze)) return;
  const RPGStatModifier slow{.order = ModifierType::TotalPercent, .value = -slowDownPercent, .stays = true};
  attackSlow = Owner().Stats().AddStatModifier(RPGStatType::AttackSpeed, slow);
  moveSlow = Owner().Stats().AddStatModifier(RPGStatType::MoveSpeed, slow);
  Owner().SetColdLook(isCold = true);
}

void ColdStatusOverTime::Finish(End) {
  if (!isCold) return;
  Owner().Stats().RemoveStatModifier(RPGStatType::AttackSpeed, attackSlow);
  Owner().Stats().RemoveStatModifier(RPGStatType::MoveSpeed, moveSlow);
  Owner().SetColdLook(false);
}

TauntStatusOverTime::TauntStatusOverTime(StatusType type, StatusOverTimeConfig config)
    : StatusOverTime(type, config, false) {
  timeLife += config.delayTime;
  this->config.intervalTime = 1;
}

void TauntStatusOverTime::Tick() {
  auto* creator = dynamic_cast<Dummy*>(config.creator.Get());
  if (!creator || creator->State().Current() == ActionState::Move) return Complete();
  if (std::exchange(hasBegun, true) || Owner().StatusController().IsHeldAbove(Status())) return;
  tookHold = Owner().OnTaunted(*creator);
}

void TauntStatusOverTime::Finish(End how) {
  if (tookHold && how != End::Replaced) Owner().OnTauntEnded(config.creator.Get());
}

void TerrifyStatus::Begin() {
  if (Owner().StatusController().IsHeldAbove(StatusType::Terrify)) return;
  tookHold = Owner().State().Current() == ActionState::Terrify || Owner().OnTerrified();
}

void TerrifyStatus::Finish(End how) {
  if (tookHold && how != End::Replaced) Owner().OnTerrifyEnded();
}

void SilentStatus::Begin() { Owner().SetSilent(true); }
void SilentStatus::Finish(End) { Owner().SetSilent(false); }

}  // namespace Drevan
