#include "game/battle/units/status/effect_statuses.h"

#include "engine/events/events.h"
#include "game/battle/units/actions.h"
#include "game/battle/units/dummy.h"
#include "game/core/events/game_play_event.h"

namespace Drevan {

void DamageOverTime::Hurt(DamageType damageType, AttackType attackType) {
  auto* victim = dynamic_cast<Dummy*>(&Owner());
  if (!victim) return;
  DamageInfo info;
  if (Unit* creator = config.creator.Get()) info = DamageInfo(*creator);
  info.value = config.baseValue;
  info.damageType = damageType;
  info.attackType = attackType;
  info.damageDetectType = config.detectType;
  victim->GetHurt(info);
}

void BleedStatus::Begin() {
  auto* dummy = dynamic_cast<Dummy*>(&Owner());
  if (Attack* attack = dummy ? dummy->GetAttackMelee() : nullptr)
    hook = attack->onStart.Add([this] { Hurt(DamageType::Physical, AttackType::DOT); });
}

void BleedStatus::Finish(End) {
  auto* dummy = dynamic_cast<Dummy*>(&Owner());
  if (Attack* attack = dummy ? dummy->GetAttackMelee() : nullptr) attack->onStart.Remove(hook);
}

void HealOverTime::Tick() {
  if (HealthPoint* health = Owner().Stats().GetHealth()) health->Heal(config.baseValue);
}

void RegenHpOverTime::Tick() {
  HealOverTime::Tick();
  if (HealthPoint* health = Owner().Stats().GetHealth(); health && health->IsFull()) Complete();
}

void ModifierStatOverTime::Tick() {
  Owner().Stats().RemoveStatModifier(stat, id);
  id = Owner().Stats().AddStatModifier(stat, modifier);
}

void ModifierStatOverTime::Finish(End) { Owner().Stats().RemoveStatModifier(stat, id); }

std::shared_ptr<StatusOverTime> Haste(Unit& by, float seconds, const RPGStatModifier& modifier) {
  const StatusOverTimeConfig config{.creator = by, .lifeTime = seconds, .intervalTime = seconds};
  auto haste =
      std::make_shared<ModifierStatOverTime>(config, RPGStatType::MoveSpeed, modifier, StatusType::BuffMoveSpeed);
  haste->stacks = false;
  return haste;
}

WeakenArmor::WeakenArmor(const StatusOverTimeConfig& config)
    : ModifierStatOverTime(
          config, RPGStatType::Armor,
          {.order = ModifierType::TotalPercent, .value = -config.baseValue, .status = StatusType::WeakenArmor},
          StatusType::WeakenArmor) {
  stacks = false;
}

void CloakStatusOverTime::Begin() { Owner().SetAlpha(0.6f); }

void CloakStatusOverTime::Finish(End) {
  Owner().SetAlpha(1);
  Engine::Events::Emit(GamePlayEvent::OnStopIgnoreTarget);
}

}  // namespace Drevan
