#include "game/battle/units/damage.h"

#include "engine/base/random.h"
#include "game/battle/units/dummy.h"
#include "game/core/base/text_format.h"

namespace Drevan {

DamageInfo::DamageInfo(Unit& creator, float value)
    : creator(creator), creatorId(creator.Id()), value(value), damageType(creator.damageType) {}

std::string DamageInfo::ToString() const {
  const Unit* unit = creator.Get();
  return Format("name: {0}, value: {1}, crit: {2}, damageType: {3}, attackType: {4}, normalAttack: {5}",
                unit ? unit->NameForLog() : "from not an unit", value, isCritical, Engine::NameOf(damageType),
                Engine::NameOf(attackType), showVfxNormalAtk);
}

GetDamageCalculation GetDamageCalculation::Calculate(const Unit& attacker) {
  const RPGStatCollection& stats = attacker.Stats();
  const float damage = stats.Value(RPGStatType::Damage);
  if (!Engine::Random::Game().Chance(stats.Value(RPGStatType::CritChance))) return {damage, false};
  return {damage * (stats.Value(RPGStatType::CritDamage) + 1) + stats.Value(RPGStatType::CritDamageBonus), true};
}

float TakeDamageCalculation::Calculate(const Unit& victim, const DamageInfo& info) {
  const auto after = [&](RPGStatType defence) { return info.value * (100 / (victim.Stats().Value(defence) + 100)); };
  switch (info.damageType) {
    case DamageType::Physical:
      return after(RPGStatType::Armor);
    case DamageType::Magical:
      return after(RPGStatType::Resistance);
    default:
      return info.value;
  }
}

}  // namespace Drevan
