#include "game/data/defense.h"

#include "game/data/shown_values.h"

namespace Drevan {

RECORD_OF(Buff7001, BuffBase, attackEnhancements)
RECORD_OF(Buff7002, BuffBase, defenseEnhancements)
RECORD_OF(Buff7003, BuffBase, spellEnhancements)
RECORD_OF(Buff7004, BuffBase, cooldownEnhancements)
RECORD_OF(Buff7005, BuffBase, criticalEnhancements)
RECORD_OF(Buff7006, BuffBase, maxHpEnhancements)
RECORD_OF(DefensivePoint8001Data, DefensivePointData)
RECORD_OF(DefensivePoint8004Data, DefensivePointData, passiveStats)
RECORD_OF(DefensivePoint8005Data, DefensivePointData, passiveStats)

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
