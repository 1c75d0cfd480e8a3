#pragma once

#include "game/data/unit_types.h"

// The tables of the spells that heroes take into battle.
namespace Drevan {

NAMED_ENUM(SpellUseType, Auto, Manually)

namespace Spell {

struct SpellStatData {
  int id = 0, rarity = 0;
};
RECORD(SpellStatData, id, rarity)

struct SpellUpgradeData {
  int level = 0;  // that it leads to
  std::int64_t cost = 0;
  int moneyType = 0;
  int reqFragment = 0;
};
RECORD(SpellUpgradeData, level, cost, moneyType, reqFragment)

struct SpellDataBase {
  SpellStatData spellStatDatas;
  std::vector<SpellUpgradeData> spellUpgradeDatas;  // the first row is that of level 1
};
RECORD(SpellDataBase, spellStatDatas, spellUpgradeDatas)

// All spells that a player can own.
struct SpellDataBases {
  std::vector<SpellDataBase> spellDataBases;

  const SpellDataBase* GetSpellDataBase(int spellId) const;
  int GetSpellLevelMax(int spellId) const;
  const SpellUpgradeData* GetSpellDataUpgrade(int spellId, int level) const;
  Engine::Dict<int, std::vector<int>> GetDictSpellByRarity() const;
  int GetTotalFragmentToLevelMax(int spellId) const;
  int GetTotalFragmentUpToLevel(int spellId, int level) const;  // by the level that each row names
  int GetTotalFragmentUsed(int spellId, int level) const;       // by the rows' places
};
RECORD(SpellDataBases, spellDataBases)

struct SpellConfig {
  int spellId = 0, rarity = 0, spellLevel = 0;
};
RECORD(SpellConfig, spellId, rarity, spellLevel)

// What the extra slot of a campaign battle can hold.
struct GetMoreSpellConfig {
  std::vector<SpellConfig> getMoreSpellConfigs;

  const SpellConfig& GetSpellConfig(int index) const;  // the first for one that isn't there
};
RECORD(GetMoreSpellConfig, getMoreSpellConfigs)

struct SpellStatBase {
  int spellId = 0, level = 0;
  float damage = 0;
  int hp = 0;
  DamageType damageType = DamageType::Magical;
  float range = 0;
  MoveType targetType = MoveType::All;
  SpellUseType useType = SpellUseType::Manually;
  float duration = 0, cooldown = 0;
};
RECORD(SpellStatBase, spellId, level, damage, hp, damageType, range, targetType, useType, duration, cooldown)

// What a spell does in battle. Each list has a row for each level. What only one spell has stands with it, in
// game/battle/spells.
struct SpellData {
  // The columns that fill the descriptions of what it does when it is cast, and by itself: "spellStats.damage
  // passive.chance%". See ShownTexts.
  explicit SpellData(const char* shownActive = "", const char* shownPassive = "")
      : shownActive(shownActive), shownPassive(shownPassive) {}
  virtual ~SpellData() = default;

  std::vector<SpellStatBase> spellStats;

  // What fills the places of the description, for one level.
  std::vector<std::string> GetDescStatSkillActive(int level) const;
  std::vector<std::string> GetDescStatSkillPassive(int level) const;

 private:
  const char *shownActive, *shownPassive;
};
RECORD(SpellData, spellStats)

}  // namespace Spell
}  // namespace Drevan
