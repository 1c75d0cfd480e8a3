#pragma once

#include "game/data/rows.h"
#include "game/data/unit_types.h"

// What the tables of enemies are made of. Level 1 is the normal mode, level 2 the nightmare; each list has a row for
// both, and SkillRow finds it by its type.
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

// The common part of all, and the whole table of those without skills. The others' tables, and what only one of them
// can do, stand with them in game/battle/enemies.
struct EnemyData {
  virtual ~EnemyData() = default;

  std::vector<EnemyStatBase> allStatsLevel;

  const EnemyStatBase& GetStats(int level) const { return RowOfLevel(allStatsLevel, Known(level)); }
  // A level that the enemy doesn't have counts as its first, also for its skills: see SkillRow.
  int Known(int level) const { return FindLevel(allStatsLevel, level) ? level : 1; }
};
RECORD(EnemyData, allStatsLevel)

// Skills that several files know.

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

// Walks under the ground.
struct EnemyDig {
  int level = 0;
  float moveSpeedUnder = 0;
};
RECORD(EnemyDig, level, moveSpeedUnder)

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

}  // namespace Drevan
