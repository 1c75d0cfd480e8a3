#pragma once

#include "game/data/enemies.h"

// What others than a boss himself have to know of his table. A trigger is the number of the wave that begins a phase,
// counted from 1.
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

struct EnemyData3037TriggerPhase {
  int level = 0, waveTriggerPhase1 = 0, waveTriggerPhase2 = 0;
};
RECORD(EnemyData3037TriggerPhase, level, waveTriggerPhase1, waveTriggerPhase2)

struct EnemyData3038TriggerPhase {
  int level = 0, waveTriggerPhase2 = 0;
};
RECORD(EnemyData3038TriggerPhase, level, waveTriggerPhase2)

}  // namespace Drevan
