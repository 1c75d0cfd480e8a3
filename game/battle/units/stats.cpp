#include "game/battle/units/stats.h"

#include "engine/base/log.h"
#include "game/battle/units/status/shield_point.h"

namespace Drevan {

// --- one stat

void RPGStat::SetStatBaseValue(float newBase) {
  base = newBase;
  UpdateModifiers();
}

void RPGStat::ScaleStat(int newLevel) {
  level = newLevel;
  UpdateModifiers();
}

template <class Test>
void RPGStat::RemoveIf(Test test) {
  if (std::erase_if(modifiers, test)) UpdateModifiers();
}

ModifierId RPGStat::AddModifier(const RPGStatModifier& modifier) {
  static ModifierId lastId = 0;
  if (!modifier.stacks)
    std::erase_if(modifiers, [&](const Entry& other) {
      return !other.stays && other.order == modifier.order &&
             (modifier.clearSameModifyStat || !other.status || other.status == modifier.status);
    });
  modifiers.push_back({modifier, ++lastId});
  UpdateModifiers();
  return lastId;
}

void RPGStat::RemoveModifier(ModifierId id) {
  RemoveIf([id](const Entry& one) { return one.id == id; });
}

void RPGStat::RemoveEquipment() {
  RemoveIf([](const Entry& one) { return one.isEquipment; });
}

void RPGStat::ClearModifiers() {
  RemoveIf([](const Entry&) { return true; });
}

void RPGStat::UpdateModifiers() {
  float sums[4] = {};
  for (const Entry& one : modifiers) sums[std::size_t(one.order)] += one.value;
  const auto [baseAdd, basePercent, totalAdd, totalPercent] = sums;
  const float newValue = totalAdd + (1 + totalPercent) * (baseAdd + (1 + basePercent) * StatBaseValue());
  if (newValue == value) return;
  value = newValue;
  changed.Emit();
}

void RPGVital::SetCurrentValue(float newValue) {
  newValue = std::clamp(newValue, 0.f, std::max(StatValue(), 0.f));
  if (newValue == current) return;
  current = newValue;
  changed.Emit();
}

void HealthPoint::TakeDamage(float damage) {
  if (shield) damage = shield->Absorb(damage);
  if (damage > 0) SetCurrentValue(CurrentValue() - damage);
}

void HealthPoint::ClearModifiers() {
  if (shield) shield->Remove();
  RPGStat::ClearModifiers();
}

void PoolDamage::AddPoolDamage(float damage) {
  if (CurrentValue() < StatValue()) SetCurrentValue(CurrentValue() + damage);
}

// --- all of them

RPGStat& RPGStatCollection::CreateOrGetStat(RPGStatType type) {
  std::unique_ptr<RPGStat>& stat = stats[std::size_t(type)];
  if (!stat) {
    if (type == RPGStatType::Health) {
      stat = std::make_unique<HealthPoint>();
    } else if (type == RPGStatType::PoolDamage) {
      stat = std::make_unique<PoolDamage>();
    } else {
      stat = std::make_unique<RPGStat>();
    }
  }
  return *stat;
}

void RPGStatCollection::SetBase(RPGStatType type, float value) {
  CreateOrGetStat(type).SetStatBaseValue(value);
  if (type == RPGStatType::Health) GetHealth()->SetCurrentValueToMax();
}

static void ReportMissing(std::string_view what, RPGStatType type) {
  Engine::Log::Warning("[RPGStats] Trying to " + std::string(what) + " \"" + std::string(Engine::NameOf(type)) +
                       "\", but RPGStats does not contain that stat");
}

ModifierId RPGStatCollection::AddStatModifier(RPGStatType type, const RPGStatModifier& modifier) {
  if (RPGStat* stat = GetStat(type)) return stat->AddModifier(modifier);
  ReportMissing("add Stat Modifier to", type);
  return 0;
}

void RPGStatCollection::RemoveStatModifier(RPGStatType type, ModifierId id) {
  if (!id) return;
  if (RPGStat* stat = GetStat(type)) return stat->RemoveModifier(id);
  ReportMissing("remove Stat Modifier from", type);
}

void RPGStatCollection::ClearStatModifiers(std::initializer_list<RPGStatType> excepts) {
  for (std::size_t i = 0; i < count; i++)
    if (stats[i] && std::find(excepts.begin(), excepts.end(), RPGStatType(i)) == excepts.end())
      stats[i]->ClearModifiers();
}

void RPGStatCollection::SetEquipment(std::span<const StatChange> changes) {
  HealthPoint* health = GetHealth();
  const float share = health ? health->CalculateCurrentPercent() : 0;
  for (auto& stat : stats)
    if (stat) stat->RemoveEquipment();
  for (const StatChange& change : changes)
    AddStatModifier(change.stat,
                    {.order = change.order, .value = change.value, .stacks = true, .stays = true, .isEquipment = true});
  if (health) health->SetCurrentValue(share * health->StatValue());
}

}  // namespace Drevan
