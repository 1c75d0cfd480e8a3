#pragma once

#include "game/data/unit_types.h"

// The tables of the spells that heroes take into battle.
namespace Drevan {

// A family's first spell, and its stronger kin: the family's id with one more
// digit.
enum class SpellId {
  Blizzard0 = 4001,
  Blizzard1 = 40011,
  Blizzard2 = 40012,
  BlastSpirit0 = 4003,
  BlastSpirit1 = 40031,
  BlastSpirit2 = 40032,
  StarGuardian0 = 4004,
  StarGuardian1 = 40041,
  BlessingOfNature0 = 4005,
  BlessingOfNature1 = 40051,
  BlessingOfNature2 = 40052,
  MagicalLandMine0 = 4006,
  MagicalLandMine1 = 40061,
  MagicalLandMine2 = 40062,
  AcientTotem0 = 4011,
  AcientTotem1 = 40111,
};
ENUM(SpellId, Blizzard0, Blizzard1, Blizzard2, BlastSpirit0, BlastSpirit1, BlastSpirit2, StarGuardian0, StarGuardian1,
     BlessingOfNature0, BlessingOfNature1, BlessingOfNature2, MagicalLandMine0, MagicalLandMine1, MagicalLandMine2,
     AcientTotem0, AcientTotem1)

enum class SpellUseType { Auto, Manually };
ENUM(SpellUseType, Auto, Manually)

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

// What a spell does in battle. Each list has a row for each level.
struct SpellData {
  virtual ~SpellData() = default;

  std::vector<SpellStatBase> spellStats;

  // What fills the places of the description, for one level.
  std::vector<std::string> GetDescStatSkillActive(int level) const;
  std::vector<std::string> GetDescStatSkillPassive(int level) const;
};
RECORD(SpellData, spellStats)

struct Spell4001PassiveData {
  int level = 0;
  float freezeRatio = 0, slowDownPercent = 0, duration = 0;
};
RECORD(Spell4001PassiveData, level, freezeRatio, slowDownPercent, duration)
struct Spell4001ActiveData {
  float coolDuration = 0, slowDownPercent = 0;
};
RECORD(Spell4001ActiveData, coolDuration, slowDownPercent)
struct Spell4001Data : SpellData {
  std::vector<Spell4001PassiveData> passive;
  std::vector<Spell4001ActiveData> active;
};
ROW_OF(Spell4001Data, SpellData, passive, active)

struct Spell4003PassiveData {
  int level = 0;
  float explosionRatio = 0, damage = 0, radius = 0;
};
RECORD(Spell4003PassiveData, level, explosionRatio, damage, radius)
struct Spell4003Data : SpellData {
  std::vector<Spell4003PassiveData> passive;
};
ROW_OF(Spell4003Data, SpellData, passive)

struct Warrior4004Stat {
  float damage = 0;
  DamageType damageType = DamageType::Physical;
  float hp = 0, moveSpeed = 0, attackSpeed = 0, armor = 0, resistance = 0, critChance = 0, critDamage = 0;
  int blockEnemy = 0;
  MoveType searchTarget = MoveType::Ground;
  float detectMeleeAttack = 0, detectBlock = 0;
};
RECORD(Warrior4004Stat, damage, damageType, hp, moveSpeed, attackSpeed, armor, resistance, critChance, critDamage,
       blockEnemy, searchTarget, detectMeleeAttack, detectBlock)
struct Spell4004PassiveData {
  int level = 0;
  float virtualHp = 0, armorRatio = 0, magicResistantRatio = 0;
};
RECORD(Spell4004PassiveData, level, virtualHp, armorRatio, magicResistantRatio)
struct Spell4004Data : SpellData {
  std::vector<Warrior4004Stat> warriorStats;
  std::vector<Spell4004PassiveData> passiveData;
};
ROW_OF(Spell4004Data, SpellData, warriorStats, passiveData)

struct Spell4005SkillData {
  float level = 0, healPassiveHp = 0, healActiveHp = 0;
};
RECORD(Spell4005SkillData, level, healPassiveHp, healActiveHp)
struct Spell4005Data : SpellData {
  std::vector<Spell4005SkillData> healsData;
};
ROW_OF(Spell4005Data, SpellData, healsData)

struct Spell4006PassiveData {
  float explosionRatio = 0, damage = 0, radius = 0, startDelay = 0;
};
RECORD(Spell4006PassiveData, explosionRatio, damage, radius, startDelay)
struct Spell4006Data : SpellData {
  std::vector<Spell4006PassiveData> passiveData;
};
ROW_OF(Spell4006Data, SpellData, passiveData)

struct Spell4011PassiveData {
  int level = 0, hitsToTerrify = 0;
  float duration = 0, radius = 0;
};
RECORD(Spell4011PassiveData, level, hitsToTerrify, duration, radius)
struct Spell4011Data : SpellData {
  std::vector<Spell4011PassiveData> passiveData;
};
ROW_OF(Spell4011Data, SpellData, passiveData)

}  // namespace Spell
}  // namespace Drevan
