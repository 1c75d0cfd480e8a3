#pragma once

#include "game/data/rows.h"
#include "game/data/unit_types.h"

// The tables of enemies. Level 1 is the normal mode, level 2 the nightmare; each list has a row for both, and SkillRow
// finds it by its type.
namespace Drevan {

struct EnemyStatBase {
  int id = 0, level = 0;
  std::string name;
  float health = 0, moveSpeed = 0, attackSpeed = 0, armor = 0, resistance = 0, damage = 0;
  float detectMeleeAttack = 0, detectRangeAttack = 0;
  float critChance = 0, critDamage = 0;
  float damageArea = 0;
  int life = 0;  // what it costs when it gets through
  DamageType damageType = DamageType::Physical;
  MoveType moveType = MoveType::Ground;
  std::vector<PriorityTargetType> priorityTarget;
  TraitEnemyType traitType = TraitEnemyType::None;
  int weight = 0;  // its share of a wave's gold
};
RECORD(EnemyStatBase, id, level, name, health, moveSpeed, attackSpeed, armor, resistance, damage, detectMeleeAttack,
       detectRangeAttack, critChance, critDamage, damageArea, life, damageType, moveType, priorityTarget, traitType,
       weight)

// The common part of all, and the whole table of those without skills.
struct EnemyData {
  virtual ~EnemyData() = default;

  std::vector<EnemyStatBase> allStatsLevel;

  const EnemyStatBase& GetStats(int level) const { return RowOfLevel(allStatsLevel, Known(level)); }
  // A level that the enemy doesn't have counts as its first, also for its skills: see SkillRow.
  int Known(int level) const { return FindLevel(allStatsLevel, level) ? level : 1; }
};
RECORD(EnemyData, allStatsLevel)

// Skills that several enemies share.

struct EnemyRage {
  float secondApply = 0, percentIncreaseAttackSpeed = 0, percentIncreaseDamage = 0;
  float percentHp = 0;  // at which it begins
  ModifierType modifierTypeAttackSpeed = ModifierType::BaseAdd, modifierTypeDamage = ModifierType::BaseAdd;
};
RECORD(EnemyRage, secondApply, percentIncreaseAttackSpeed, percentIncreaseDamage, percentHp, modifierTypeAttackSpeed,
       modifierTypeDamage)

struct EnemyStun {
  float secondApply = 0, percentChanceApply = 0;
};
RECORD(EnemyStun, secondApply, percentChanceApply)

struct EnemyBleed {
  float hpLost = 0, secondApply = 0;
};
RECORD(EnemyBleed, hpLost, secondApply)

struct EnemySummon {
  std::vector<int> summonEnemyIds;
  std::vector<float> chanceSummon;  // of each of them
  int numberSummon = 0, cooldown = 0;
};
RECORD(EnemySummon, summonEnemyIds, chanceSummon, numberSummon, cooldown)

struct EnemyData3005 : EnemyData {
  std::vector<EnemyRage> allSkill1;
};
ROW_OF(EnemyData3005, EnemyData, allSkill1)

struct EnemyData3006Skill1 {
  float secondApply = 0, percentIncreaseMoveSpeed = 0;
  ModifierType modifierType = ModifierType::BaseAdd;
  float cooldown = 0;
};
RECORD(EnemyData3006Skill1, secondApply, percentIncreaseMoveSpeed, modifierType, cooldown)

struct EnemyData3006 : EnemyData {
  std::vector<EnemyData3006Skill1> allSkill1;
};
ROW_OF(EnemyData3006, EnemyData, allSkill1)

struct EnemyData3007Skill1 {
  int valueHp = 0, maxUnit = 0, region = 0;
  float cooldown = 0;
};
RECORD(EnemyData3007Skill1, valueHp, maxUnit, region, cooldown)

struct EnemyData3007 : EnemyData {
  std::vector<EnemyData3007Skill1> allSkill1;
};
ROW_OF(EnemyData3007, EnemyData, allSkill1)

struct EnemyData3008 : EnemyData {
  std::vector<EnemySummon> allSkill1;
};
ROW_OF(EnemyData3008, EnemyData, allSkill1)

struct EnemyData3009 : EnemyData {
  std::vector<EnemyStun> allSkill1;
};
ROW_OF(EnemyData3009, EnemyData, allSkill1)

// Summons at the pace of its animation.
struct EnemyData3010 : EnemyData {
  struct Skill1 {
    std::vector<int> summonEnemyIds;
    std::vector<float> chanceSummon;
    int numberSummon = 0;
  };
  std::vector<Skill1> allSkill1;
};
RECORD(EnemyData3010::Skill1, summonEnemyIds, chanceSummon, numberSummon)
ROW_OF(EnemyData3010, EnemyData, allSkill1)

struct EnemyData3011 : EnemyData {
  std::vector<EnemyBleed> allSkill1;
};
ROW_OF(EnemyData3011, EnemyData, allSkill1)

struct EnemyData3012 : EnemyData {
  std::vector<EnemyBleed> allSkill1;
};
ROW_OF(EnemyData3012, EnemyData, allSkill1)

struct EnemyData3015 : EnemyData {
  std::vector<EnemyStun> allSkill1;
  std::vector<EnemyRage> allSkill2;
};
ROW_OF(EnemyData3015, EnemyData, allSkill1, allSkill2)

struct EnemyData3016Skill2 {
  int numberOfTower = 0;
  float radius = 0, inSecond = 0, cooldown = 0;
};
RECORD(EnemyData3016Skill2, numberOfTower, radius, inSecond, cooldown)

struct EnemyData3016 : EnemyData {
  std::vector<EnemySummon> allSkill1;
  std::vector<EnemyData3016Skill2> allSkill2;
};
ROW_OF(EnemyData3016, EnemyData, allSkill1, allSkill2)

struct EnemyData3023 : EnemyData {
  std::vector<EnemyRage> allSkill1;
};
ROW_OF(EnemyData3023, EnemyData, allSkill1)

struct EnemyData3024Skill1 {
  int level = 0;
  float detectRangeSkill = 0, criticalDamageSkill = 0, timeDoSkill = 0;
};
RECORD(EnemyData3024Skill1, level, detectRangeSkill, criticalDamageSkill, timeDoSkill)

struct EnemyData3024 : EnemyData {
  std::vector<EnemyData3024Skill1> skill1;
};
ROW_OF(EnemyData3024, EnemyData, skill1)

struct EnemyData3026Skill1 {
  float cloakRange = 0;
  int cooldown = 0;
};
RECORD(EnemyData3026Skill1, cloakRange, cooldown)

struct EnemyData3026 : EnemyData {
  std::vector<EnemyData3026Skill1> allSkill1;
};
ROW_OF(EnemyData3026, EnemyData, allSkill1)

struct EnemyData3027Skill1 {
  int level = 0;
  float skillRange = 0, timeSlient = 0, damage = 0, cooldown = 0;
};
RECORD(EnemyData3027Skill1, level, skillRange, timeSlient, damage, cooldown)

struct EnemyData3027 : EnemyData {
  std::vector<EnemyData3027Skill1> skill1Data;
};
ROW_OF(EnemyData3027, EnemyData, skill1Data)

struct EnemyData3028 : EnemyData {
  std::vector<EnemySummon> allSkill1;
};
ROW_OF(EnemyData3028, EnemyData, allSkill1)

// Digging enemies.
struct EnemyDig {
  int level = 0;
  float moveSpeedUnder = 0;
};
RECORD(EnemyDig, level, moveSpeedUnder)

struct EnemyData3029Skill2 {
  int level = 0, waveAppear = 0;
};
RECORD(EnemyData3029Skill2, level, waveAppear)

struct EnemyData3029 : EnemyData {
  std::vector<EnemyDig> skill1;
  std::vector<EnemyData3029Skill2> skill2;
};
ROW_OF(EnemyData3029, EnemyData, skill1, skill2)

struct EnemyData3030 : EnemyData {
  std::vector<EnemyDig> skill1;
};
ROW_OF(EnemyData3030, EnemyData, skill1)

struct EnemyData3031Skill1 {
  int level = 0;
  float runSpeed = 0, damage = 0, range = 0;
};
RECORD(EnemyData3031Skill1, level, runSpeed, damage, range)
struct EnemyData3031Skill2 {
  int level = 0;
  float damagePercent = 0, timeCooldown = 0;
};
RECORD(EnemyData3031Skill2, level, damagePercent, timeCooldown)

struct EnemyData3031 : EnemyData {
  std::vector<EnemyData3031Skill1> allSkill1;
  std::vector<EnemyData3031Skill2> allSkill2;
};
ROW_OF(EnemyData3031, EnemyData, allSkill1, allSkill2)

struct EnemyData3033NormalAttack {
  int level = 0;
  float bleedRatio = 0, bleedDuration = 0, bleedDamage = 0;
};
RECORD(EnemyData3033NormalAttack, level, bleedRatio, bleedDuration, bleedDamage)
struct EnemyData3033Skill {
  int level = 0;
  float cooldown = 0, radius = 0, stunTime = 0, damage = 0;
};
RECORD(EnemyData3033Skill, level, cooldown, radius, stunTime, damage)

struct EnemyData3033 : EnemyData {
  std::vector<EnemyData3033NormalAttack> normalAttacksData;
  std::vector<EnemyData3033Skill> skillsData;
};
ROW_OF(EnemyData3033, EnemyData, normalAttacksData, skillsData)

struct EnemyData3034Skill2 {
  float secondApply = 0, percentIncreaseAttackSpeed = 0, percentIncreaseMoveSpeed = 0, percentHp = 0;
  ModifierType modifierTypeAttackSpeed = ModifierType::BaseAdd, modifierTypeMoveSpeed = ModifierType::BaseAdd;
};
RECORD(EnemyData3034Skill2, secondApply, percentIncreaseAttackSpeed, percentIncreaseMoveSpeed, percentHp,
       modifierTypeAttackSpeed, modifierTypeMoveSpeed)

struct EnemyData3034 : EnemyData {
  std::vector<EnemyStun> allSkill1;
  std::vector<EnemyData3034Skill2> allSkill2;
};
ROW_OF(EnemyData3034, EnemyData, allSkill1, allSkill2)

struct EnemyData3036Skill1 {
  float silentTime = 0;
  int cooldown = 0;
};
RECORD(EnemyData3036Skill1, silentTime, cooldown)
struct EnemyData3036Skill2 {
  float radius = 0, shieldHp = 0, inSecond = 0, cooldown = 0;
};
RECORD(EnemyData3036Skill2, radius, shieldHp, inSecond, cooldown)

struct EnemyData3036 : EnemyData {
  std::vector<EnemyData3036Skill1> allSkill1;
  std::vector<EnemyData3036Skill2> allSkill2;
};
ROW_OF(EnemyData3036, EnemyData, allSkill1, allSkill2)

}  // namespace Drevan
