#pragma once

#include "game/battle/towers/barracks_tower.h"
#include "game/battle/towers/shooter_tower.h"
#include "game/data/game_container.h"
#include "tests/game/battle/units/battle_world.h"

namespace Drevan {

using namespace Engine;

// Towers in an empty field, for a player who has learned what the test says.
class TowerTest : public BattleTest, protected TowerProgress {
 protected:
  TowerTest() { Port<TowerProgress>::Fill(*this); }

  std::optional<int> GetTowerLevel(int) override { return learned; }
  int GetHighestPlayedStage() override { return stage; }

  static Building& Build(int id, Vec2 place, Vec2 rally = {9, 9}) {
    Building& tower = Building::SpawnTower(id, place);
    tower.InitTower(id, rally);
    return tower;
  }
  static void RaiseToTop(Building& tower) {
    while (!tower.CheckUpgradeMaxLevel()) tower.OnRaiseLevel();
  }
  // Stands there and takes it.
  static EnemyBase& Target(Vec2 place, int id = 3001) {
    EnemyBase& enemy = Enemy(id, place);
    enemy.Stats().SetBase(RPGStatType::Health, 1e6f);
    for (RPGStatType stat : {RPGStatType::Armor, RPGStatType::Resistance, RPGStatType::Damage})
      enemy.Stats().SetBase(stat, 0);
    return enemy;
  }
  static float Lost(const EnemyBase& enemy) { return 1e6f - enemy.Stats().GetHealth()->CurrentValue(); }

  std::optional<int> learned;
  int stage = 100;
};

}  // namespace Drevan
