#pragma once

#include "game/data/unit_types.h"

namespace Drevan {

class EnemyBase;
class Dump;

struct EnemyData3020Skill1 {
  float damage = 0;
  DamageType damageType = DamageType::Physical;
  int numberTarget = 0;
  float ratioPoisonPerSecond = 0, timeLifePoison = 0, intervalTimePoison = 0, cooldown = 0;
};
RECORD(EnemyData3020Skill1, damage, damageType, numberTarget, ratioPoisonPerSecond, timeLifePoison, intervalTimePoison,
       cooldown)

// Makes ground a puddle of a boss: it poisons each of the heroes' side once for every stay, by a part of all his
// health, and lets go of him when he leaves. Its colliders must be on a layer that meets allies.
void InitPoison(Dump& puddle, EnemyBase& boss, const EnemyData3020Skill1& row);

}  // namespace Drevan
