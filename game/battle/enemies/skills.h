#pragma once

#include "game/battle/units/enemy_base.h"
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
EnemySkill Bleeds3011();
EnemySkill Bleeds3012();

// --- once they are badly hurt
EnemySkill Rages3005();
EnemySkill Rages3023();

// --- for their neighbours
EnemySkill Hastens3006();
EnemySkill Heals3007();

// --- when they fall
EnemySkill Splits3010();
EnemySkill DropsRider3012();
void DropRider(Unit& enemy);  // the moment in its animation
EnemySkill FallsApart3013();
EnemySkill DropsPassenger3014();

}  // namespace Drevan
