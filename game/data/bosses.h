#pragma once

#include "game/data/enemies.h"

// The tables of those who end a world. A trigger is the number of the wave that begins a phase, counted from 1.
namespace Drevan {

struct EnemyData3017Skill1 {
  float secondApply = 0, percentChanceApply = 0, cooldown = 0;
  int waveTrigger = 0;
};
RECORD(EnemyData3017Skill1, secondApply, percentChanceApply, cooldown, waveTrigger)
struct EnemyData3017Skill2 {
  int waveTrigger = 0;
};
RECORD(EnemyData3017Skill2, waveTrigger)

struct EnemyData3017 : EnemyData {
  std::vector<EnemyData3017Skill1> allSkill1;
  std::vector<EnemyData3017Skill2> allSkill2;
};
ROW_OF(EnemyData3017, EnemyData, allSkill1, allSkill2)

struct EnemyData3020TriggerChangePhase {
  float percentHp = 0;
  int waveTrigger = 0;
};
RECORD(EnemyData3020TriggerChangePhase, percentHp, waveTrigger)
struct EnemyData3020Skill1 {
  float damage = 0;
  DamageType damageType = DamageType::Physical;
  int numberTarget = 0;
  float ratioPoisonPerSecond = 0, timeLifePoison = 0, intervalTimePoison = 0, cooldown = 0;
};
RECORD(EnemyData3020Skill1, damage, damageType, numberTarget, ratioPoisonPerSecond, timeLifePoison, intervalTimePoison,
       cooldown)
struct EnemyData3020Skill2 {
  float damage = 0;
  DamageType damageType = DamageType::Physical;
  int numberTarget = 0;
  float cooldown = 0;
};
RECORD(EnemyData3020Skill2, damage, damageType, numberTarget, cooldown)
struct EnemyData3020Skill3 {
  int numberSummon = 0;
  std::vector<int> enemySummon;
  float cooldown = 0;
};
RECORD(EnemyData3020Skill3, numberSummon, enemySummon, cooldown)
struct EnemyData3020Skill4 {
  float damage = 0;
  DamageType damageType = DamageType::Physical;
  float rangeDetect = 0, timeStun = 0, cooldown = 0;
};
RECORD(EnemyData3020Skill4, damage, damageType, rangeDetect, timeStun, cooldown)
struct EnemyData3020DamageRate {
  float damageRateMeleePhase2 = 0, damageRateMeleePhase3 = 0, damageRateRangePhase3 = 0;
};
RECORD(EnemyData3020DamageRate, damageRateMeleePhase2, damageRateMeleePhase3, damageRateRangePhase3)

struct EnemyData3020 : EnemyData {
  std::vector<EnemyData3020TriggerChangePhase> triggerChangePhases;
  std::vector<EnemyData3020Skill1> data3020Skill1;
  std::vector<EnemyData3020Skill2> data3020Skill2;
  std::vector<EnemyData3020Skill3> data3020Skill3;
  std::vector<EnemyData3020Skill4> data3020Skill4;
  std::vector<EnemyData3020DamageRate> data3020DamageRate;
};
ROW_OF(EnemyData3020, EnemyData, triggerChangePhases, data3020Skill1, data3020Skill2, data3020Skill3, data3020Skill4,
       data3020DamageRate)

struct EnemyData30201 : EnemyData {
  std::vector<EnemyData3020Skill4> data30201Skill4;
  std::vector<EnemyData3020DamageRate> data30201DamageRate;
};
ROW_OF(EnemyData30201, EnemyData, data30201Skill4, data30201DamageRate)

struct EnemyData3035NormalAttack {
  int level = 0;
  float weakenArmorRatio = 0, weakenArmorDuration = 0, weakenArmorReducePercent = 0;
};
RECORD(EnemyData3035NormalAttack, level, weakenArmorRatio, weakenArmorDuration, weakenArmorReducePercent)
struct EnemyData3035Skill {
  int level = 0;
  float damageLight = 0, damageHeavy = 0, stunDuration = 0, cooldown = 0, radius = 0;
};
RECORD(EnemyData3035Skill, level, damageLight, damageHeavy, stunDuration, cooldown, radius)
// It helps the last boss of all, from one wave to another, counted from 0.
struct EnemyData3035Stage20Phase1 {
  int level = 0;
  float cooldown = 0;
  DamageType damageType = DamageType::Physical;
  int waveStartPhase = 0, waveEndPhase = 0;
};
RECORD(EnemyData3035Stage20Phase1, level, cooldown, damageType, waveStartPhase, waveEndPhase)
struct EnemyData3035Stage20Phase2 {
  int level = 0;
  float cooldown = 0;
  int waveStartPhase = 0, waveEndPhase = 0;
  int lineMiniBoss1 = 0, lineMiniBoss2 = 0;
};
RECORD(EnemyData3035Stage20Phase2, level, cooldown, waveStartPhase, waveEndPhase, lineMiniBoss1, lineMiniBoss2)

struct EnemyData3035 : EnemyData {
  std::vector<EnemyData3035NormalAttack> normalAttacksData;
  std::vector<EnemyData3035Skill> skillsData;
  std::vector<EnemyData3035Stage20Phase1> map20Phase1;
  std::vector<EnemyData3035Stage20Phase2> map20Phase2;
};
ROW_OF(EnemyData3035, EnemyData, normalAttacksData, skillsData, map20Phase1, map20Phase2)

struct EnemyData3037Skill1 {
  int level = 0;
  float cooldown = 0;
};
RECORD(EnemyData3037Skill1, level, cooldown)
struct EnemyData3037Skill2 {
  int level = 0;
  float damage = 0, timeStun = 0, cooldown = 0;
};
RECORD(EnemyData3037Skill2, level, damage, timeStun, cooldown)
struct EnemyData3037Skill3 {
  int level = 0;
  float hpRegen = 0, cooldown = 0, timeDelay = 0;
};
RECORD(EnemyData3037Skill3, level, hpRegen, cooldown, timeDelay)
struct EnemyData3037TriggerPhase {
  int level = 0, waveTriggerPhase1 = 0, waveTriggerPhase2 = 0;
};
RECORD(EnemyData3037TriggerPhase, level, waveTriggerPhase1, waveTriggerPhase2)

struct EnemyData3037 : EnemyData {
  std::vector<EnemyData3037Skill1> data3037Skill1;
  std::vector<EnemyData3037Skill2> data3037Skill2;
  std::vector<EnemyData3037Skill3> data3037Skill3;
  std::vector<EnemyData3037TriggerPhase> data3037TriggerPhase;
};
ROW_OF(EnemyData3037, EnemyData, data3037Skill1, data3037Skill2, data3037Skill3, data3037TriggerPhase)

struct Enemy3038BulletData {
  float lifeTimeBullet = 0, bulletSpeed = 0;
};
RECORD(Enemy3038BulletData, lifeTimeBullet, bulletSpeed)
struct EnemyData3038Skill1 {
  int level = 0;
  float cooldown = 0, rangeDetect = 0;
  int duration = 0;
};
RECORD(EnemyData3038Skill1, level, cooldown, rangeDetect, duration)
struct EnemyData3038Skill2 {
  int level = 0, numberClone = 0, duration = 0;
  float cooldown = 0;
  int lifePoint = 0;
  float ratioStat = 0;
};
RECORD(EnemyData3038Skill2, level, numberClone, duration, cooldown, lifePoint, ratioStat)
struct EnemyData3038Skill3 {
  int level = 0, numberCloneLimit = 0, duration = 0, lifePoint = 0;
  float ratioStat = 0, spawnChance = 0;
};
RECORD(EnemyData3038Skill3, level, numberCloneLimit, duration, lifePoint, ratioStat, spawnChance)
struct EnemyData3038Skill4 {
  int level = 0;
  float ratioHpRegen = 0, cooldown = 0;
  int duration = 0;
  float conditionTrigger = 0;  // the share of health at which it heals
};
RECORD(EnemyData3038Skill4, level, ratioHpRegen, cooldown, duration, conditionTrigger)
struct EnemyData3038TriggerPhase {
  int level = 0, waveTriggerPhase2 = 0;
};
RECORD(EnemyData3038TriggerPhase, level, waveTriggerPhase2)

struct EnemyData3038 : EnemyData {
  std::vector<Enemy3038BulletData> bulletData;
  std::vector<EnemyData3038Skill1> data3038Skill1;
  std::vector<EnemyData3038Skill2> data3038Skill2;
  std::vector<EnemyData3038Skill3> data3038Skill3;
  std::vector<EnemyData3038Skill4> data3038Skill4;
  std::vector<EnemyData3038TriggerPhase> data3038TriggerPhase;
};
ROW_OF(EnemyData3038, EnemyData, bulletData, data3038Skill1, data3038Skill2, data3038Skill3, data3038Skill4,
       data3038TriggerPhase)

}  // namespace Drevan
