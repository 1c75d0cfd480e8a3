#pragma once

#include "game/battle/units/enemy_base.h"
#include "game/data/bosses.h"
#include "game/data/enemies.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

// What kinds of enemies can do. Their rows in the list of kinds name it.
namespace Drevan {

using EnemySkill = std::unique_ptr<SkillEnemy>;

template <class Data>
const Data& TableOf(const EnemyBase& enemy) {
  return dynamic_cast<const Data&>(*GameContainer::Instance().Get<UnitDataBase>().GetEnemyById(enemy.Id()));
}

// --- with their blows
EnemySkill Stuns3009();
EnemySkill Stuns3015();
EnemySkill Stuns3034();
EnemySkill Bleeds3011();
EnemySkill Bleeds3012();
EnemySkill Bleeds3033();
EnemySkill Weakens3035();

// --- once they are badly hurt
EnemySkill Rages3005();
EnemySkill Rages3015();
EnemySkill Rages3023();
EnemySkill Rages3034();

// --- against who is near
EnemySkill Stomps3033();
EnemySkill Stomps3035();
EnemySkill Hushes3027();
EnemySkill ShootsFar3024();

// --- for their neighbours
EnemySkill Hastens3006();
EnemySkill Heals3007();

// --- by bringing others, and against towers
EnemySkill Summons3008();
EnemySkill Summons3016();
EnemySkill Summons3028();
EnemySkill StunsTowers3016();

// --- when they fall
EnemySkill Splits3010();
EnemySkill DropsRider3012();
void DropRider(Unit& enemy);  // the moment in its animation
EnemySkill FallsApart3013();
EnemySkill DropsPassenger3014();

}  // namespace Drevan
