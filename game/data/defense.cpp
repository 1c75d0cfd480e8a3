#include "game/data/defense.h"

#include "game/data/shown_values.h"

namespace Drevan {

std::vector<std::string> BuffBase::GetDescStatSkillActive() const {
  static const std::map<std::string_view, const char*> shown = {
      {"Buff7001", "attackEnhancements.damage"},
      {"Buff7002", "defenseEnhancements.armor defenseEnhancements.magicResistance"},
      {"Buff7003", "spellEnhancements.increaseDamageRatio%"},
      {"Buff7004", "cooldownEnhancements.decreaseCooldown%"},
      {"Buff7005", "criticalEnhancements.increaseCritical criticalEnhancements.increaseChance%"},
      {"Buff7006", "maxHpEnhancements.increaseMaxHp"},
  };
  const Engine::Record& record = RecordOfKind(*this);
  auto columns = shown.find(record.Name());
  return columns == shown.end() ? std::vector<std::string>() : ShownTexts(record, this, columns->second, 1);
}

}  // namespace Drevan
