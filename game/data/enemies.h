#pragma once

#include "game/data/rows.h"
#include "game/data/unit_types.h"

// The tables of enemies. Level 1 is the normal mode, level 2 the nightmare;
// each list has a row for both.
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

 protected:
  // A level that the enemy doesn't have counts as its first, also for its
  // skills.
  template <class Row>
  const Row& Skill(const std::vector<Row>& rows, int level) const {
    return RowOfLevel(rows, Known(level));
  }

 private:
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
  const EnemyRage& GetSkill1(int level) const { return Skill(allSkill1, level); }
};
RECORD_OF(EnemyData3005, EnemyData, allSkill1)

struct EnemyData3006Skill1 {
  float secondApply = 0, percentIncreaseMoveSpeed = 0;
  ModifierType modifierType = ModifierType::BaseAdd;
  float cooldown = 0;
};
RECORD(EnemyData3006Skill1, secondApply, percentIncreaseMoveSpeed, modifierType, cooldown)

struct EnemyData3006 : EnemyData {
  std::vector<EnemyData3006Skill1> allSkill1;
  const EnemyData3006Skill1& GetSkill1(int level) const { return Skill(allSkill1, level); }
};
RECORD_OF(EnemyData3006, EnemyData, allSkill1)

struct EnemyData3007Skill1 {
  int valueHp = 0, maxUnit = 0, region = 0;
  float cooldown = 0;
};
RECORD(EnemyData3007Skill1, valueHp, maxUnit, region, cooldown)

struct EnemyData3007 : EnemyData {
  std::vector<EnemyData3007Skill1> allSkill1;
  const EnemyData3007Skill1& GetSkill1(int level) const { return Skill(allSkill1, level); }
};
RECORD_OF(EnemyData3007, EnemyData, allSkill1)

struct EnemyData3008 : EnemyData {
  std::vector<EnemySummon> allSkill1;
  const EnemySummon& GetSkill1ByLevel(int level) const { return Skill(allSkill1, level); }
};
RECORD_OF(EnemyData3008, EnemyData, allSkill1)

struct EnemyData3009 : EnemyData {
  std::vector<EnemyStun> allSkill1;
  const EnemyStun& GetSkill1(int level) const { return Skill(allSkill1, level); }
};
RECORD_OF(EnemyData3009, EnemyData, allSkill1)

// Summons at the pace of its animation.
struct EnemyData3010 : EnemyData {
  struct Skill1 {
    std::vector<int> summonEnemyIds;
    std::vector<float> chanceSummon;
    int numberSummon = 0;
  };
  std::vector<Skill1> allSkill1;
  const Skill1& GetSkill1(int level) const { return Skill(allSkill1, level); }
};
RECORD(EnemyData3010::Skill1, summonEnemyIds, chanceSummon, numberSummon)
RECORD_OF(EnemyData3010, EnemyData, allSkill1)

struct EnemyData3011 : EnemyData {
  std::vector<EnemyBleed> allSkill1;
  const EnemyBleed& GetSkill1(int level) const { return Skill(allSkill1, level); }
};
RECORD_OF(EnemyData3011, EnemyData, allSkill1)

struct EnemyData3012 : EnemyData {
  std::vector<EnemyBleed> allSkill1;
  const EnemyBleed& GetSkill1(int level) const { return Skill(allSkill1, level); }
};
RECORD_OF(EnemyData3012, EnemyData, allSkill1)

struct EnemyData3015 : EnemyData {
  std::vector<EnemyStun> allSkill1;
  std::vector<EnemyRage> allSkill2;
  const EnemyStun& GetSkill1(int level) const { return Skill(allSkill1, level); }
  const EnemyRage& GetSkill2(int level) const { return Skill(allSkill2, level); }
};
RECORD_OF(EnemyData3015, EnemyData, allSkill1, allSkill2)

struct EnemyData3016Skill2 {
  int numberOfTower = 0;
  float radius = 0, inSecond = 0, cooldown = 0;
};
RECORD(EnemyData3016Skill2, numberOfTower, radius, inSecond, cooldown)

struct EnemyData3016 : EnemyData {
  std::vector<EnemySummon> allSkill1;
  std::vector<EnemyData3016Skill2> allSkill2;
  const EnemySummon& GetSkill1ByLevel(int level) const { return Skill(allSkill1, level); }
  const EnemyData3016Skill2& GetSkill2ByLevel(int level) const { return Skill(allSkill2, level); }
};
RECORD_OF(EnemyData3016, EnemyData, allSkill1, allSkill2)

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
  const EnemyData3017Skill1& GetSkill1(int level) const { return Skill(allSkill1, level); }
  const EnemyData3017Skill2& GetSkill2(int level) const { return Skill(allSkill2, level); }
};
RECORD_OF(EnemyData3017, EnemyData, allSkill1, allSkill2)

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
  const EnemyData3020Skill1& GetSkill1(int level) const { return Skill(data3020Skill1, level); }
  const EnemyData3020Skill2& GetSkill2(int level) const { return Skill(data3020Skill2, level); }
  const EnemyData3020Skill3& GetSkill3(int level) const { return Skill(data3020Skill3, level); }
  const EnemyData3020Skill4& GetSkill4(int level) const { return Skill(data3020Skill4, level); }
  const EnemyData3020DamageRate& GetDamageRate(int level) const { return Skill(data3020DamageRate, level); }
  const EnemyData3020TriggerChangePhase& GetTriggerEndPhase(int level) const {
    return Skill(triggerChangePhases, level);
  }
};
RECORD_OF(EnemyData3020, EnemyData, triggerChangePhases, data3020Skill1, data3020Skill2, data3020Skill3, data3020Skill4,
          data3020DamageRate)

struct EnemyData30201 : EnemyData {
  std::vector<EnemyData3020Skill4> data30201Skill4;
  std::vector<EnemyData3020DamageRate> data30201DamageRate;
  const EnemyData3020Skill4& GetSkill4(int level) const { return Skill(data30201Skill4, level); }
  const EnemyData3020DamageRate& GetDamageRate(int level) const { return Skill(data30201DamageRate, level); }
};
RECORD_OF(EnemyData30201, EnemyData, data30201Skill4, data30201DamageRate)

struct EnemyData3023 : EnemyData {
  std::vector<EnemyRage> allSkill1;
  const EnemyRage& GetSkill1(int level) const { return Skill(allSkill1, level); }
};
RECORD_OF(EnemyData3023, EnemyData, allSkill1)

struct EnemyData3024Skill1 {
  int level = 0;
  float detectRangeSkill = 0, criticalDamageSkill = 0, timeDoSkill = 0;
};
RECORD(EnemyData3024Skill1, level, detectRangeSkill, criticalDamageSkill, timeDoSkill)

struct EnemyData3024 : EnemyData {
  std::vector<EnemyData3024Skill1> skill1;
  const EnemyData3024Skill1& GetSkill1(int level) const { return Skill(skill1, level); }
};
RECORD_OF(EnemyData3024, EnemyData, skill1)

struct EnemyData3026Skill1 {
  float cloakRange = 0;
  int cooldown = 0;
};
RECORD(EnemyData3026Skill1, cloakRange, cooldown)

struct EnemyData3026 : EnemyData {
  std::vector<EnemyData3026Skill1> allSkill1;
  const EnemyData3026Skill1& GetSkill1ByLevel(int level) const { return Skill(allSkill1, level); }
};
RECORD_OF(EnemyData3026, EnemyData, allSkill1)

struct EnemyData3027Skill1 {
  int level = 0;
  float skillRange = 0, timeSlient = 0, damage = 0, cooldown = 0;
};
RECORD(EnemyData3027Skill1, level, skillRange, timeSlient, damage, cooldown)

struct EnemyData3027 : EnemyData {
  std::vector<EnemyData3027Skill1> skill1Data;
  const EnemyData3027Skill1& GetSkill1(int level) const { return Skill(skill1Data, level); }
};
RECORD_OF(EnemyData3027, EnemyData, skill1Data)

struct EnemyData3028 : EnemyData {
  std::vector<EnemySummon> allSkill1;
  const EnemySummon& GetSkill1ByLevel(int level) const { return Skill(allSkill1, level); }
};
RECORD_OF(EnemyData3028, EnemyData, allSkill1)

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
  const EnemyDig& GetSkill1(int level) const { return Skill(skill1, level); }
  const EnemyData3029Skill2& GetSkill2(int level) const { return Skill(skill2, level); }
};
RECORD_OF(EnemyData3029, EnemyData, skill1, skill2)

struct EnemyData3030 : EnemyData {
  std::vector<EnemyDig> skill1;
  const EnemyDig& GetSkill1(int level) const { return Skill(skill1, level); }
};
RECORD_OF(EnemyData3030, EnemyData, skill1)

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
  const EnemyData3031Skill1& GetSkill1(int level) const { return Skill(allSkill1, level); }
  const EnemyData3031Skill2& GetSkill2(int level) const { return Skill(allSkill2, level); }
};
RECORD_OF(EnemyData3031, EnemyData, allSkill1, allSkill2)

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
  const EnemyData3033NormalAttack& GetNormalAttackDataByLevel(int level) const {
    return Skill(normalAttacksData, level);
  }
  float GetBleedRatioByLevel(int level) const { return GetNormalAttackDataByLevel(level).bleedRatio; }
  const EnemyData3033Skill& GetSkill1(int level) const { return Skill(skillsData, level); }
};
RECORD_OF(EnemyData3033, EnemyData, normalAttacksData, skillsData)

struct EnemyData3034Skill2 {
  float secondApply = 0, percentIncreaseAttackSpeed = 0, percentIncreaseMoveSpeed = 0, percentHp = 0;
  ModifierType modifierTypeAttackSpeed = ModifierType::BaseAdd, modifierTypeMoveSpeed = ModifierType::BaseAdd;
};
RECORD(EnemyData3034Skill2, secondApply, percentIncreaseAttackSpeed, percentIncreaseMoveSpeed, percentHp,
       modifierTypeAttackSpeed, modifierTypeMoveSpeed)

struct EnemyData3034 : EnemyData {
  std::vector<EnemyStun> allSkill1;
  std::vector<EnemyData3034Skill2> allSkill2;
  const EnemyStun& GetSkill1(int level) const { return Skill(allSkill1, level); }
  const EnemyData3034Skill2& GetSkill2(int level) const { return Skill(allSkill2, level); }
};
RECORD_OF(EnemyData3034, EnemyData, allSkill1, allSkill2)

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
  const EnemyData3035NormalAttack& GetNormalAttackDataByLevel(int level) const {
    return Skill(normalAttacksData, level);
  }
  const EnemyData3035Skill& GetSkill1(int level) const { return Skill(skillsData, level); }
  const EnemyData3035Stage20Phase1& GetPhase1ByLevel(int level) const { return RowUpToLevel(map20Phase1, level); }
  const EnemyData3035Stage20Phase2& GetPhase2ByLevel(int level) const { return RowUpToLevel(map20Phase2, level); }
};
RECORD_OF(EnemyData3035, EnemyData, normalAttacksData, skillsData, map20Phase1, map20Phase2)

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
  const EnemyData3036Skill1& GetSkill1ByLevel(int level) const { return Skill(allSkill1, level); }
  const EnemyData3036Skill2& GetSkill2ByLevel(int level) const { return Skill(allSkill2, level); }
};
RECORD_OF(EnemyData3036, EnemyData, allSkill1, allSkill2)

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
  const EnemyData3037Skill1& GetSkill1(int level) const { return Skill(data3037Skill1, level); }
  const EnemyData3037Skill2& GetSkill2(int level) const { return Skill(data3037Skill2, level); }
  const EnemyData3037Skill3& GetSkill3(int level) const { return Skill(data3037Skill3, level); }
  const EnemyData3037TriggerPhase& GetTriggerPhase(int level) const { return Skill(data3037TriggerPhase, level); }
};
RECORD_OF(EnemyData3037, EnemyData, data3037Skill1, data3037Skill2, data3037Skill3, data3037TriggerPhase)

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
  const Enemy3038BulletData& GetBulletData(int level) const { return Skill(bulletData, level); }
  const EnemyData3038Skill1& GetSkill1(int level) const { return Skill(data3038Skill1, level); }
  const EnemyData3038Skill2& GetSkill2(int level) const { return Skill(data3038Skill2, level); }
  const EnemyData3038Skill3& GetSkill3(int level) const { return Skill(data3038Skill3, level); }
  const EnemyData3038Skill4& GetSkill4(int level) const { return Skill(data3038Skill4, level); }
  const EnemyData3038TriggerPhase& GetTriggerPhase(int level) const { return Skill(data3038TriggerPhase, level); }
};
RECORD_OF(EnemyData3038, EnemyData, bulletData, data3038Skill1, data3038Skill2, data3038Skill3, data3038Skill4,
          data3038TriggerPhase)

}  // namespace Drevan
