/*
 * Gives enemy tests a straight road and ways to put enemies and heroes on it. Enemies born of
 * others during play come in through SpawnEnemy and are kept in followers, while tests place their
 * own with Walker.
 */
#pragma once

#include "game/install.h"
#include "tests/game/battle/units/battle_world.h"

namespace Drevan {

// Enemies with their skills on a road from left to right.
class EnemiesTest : public BattleTest {
 protected:
  EnemiesTest() { InstallEnemies(); }

  // The newcomer takes the way and the rest of the route from its caller, not the line below.
  EnemyBase* SpawnEnemy(int id, Engine::Vec2 place, const PathLine* way, PathLine::Points route) override {
    EnemyBase& born = Enemy(id, place);
    born.lineController = way;
    born.MoveToEndPoint(std::move(route));
    followers.push_back(born);
    return &born;
  }
  // One that neither falls nor kills.
  static TestHero& Rock(Engine::Vec2 place) {
    TestHero& hero = Hero(place);
    hero.Stats().SetBase(RPGStatType::Health, 1e7f);
    hero.Stats().SetBase(RPGStatType::Damage, 0);
    return hero;
  }
  static void Hurt(EnemyBase& enemy, float share) {
    HealthPoint& health = *enemy.Stats().GetHealth();
    DamageInfo hit;
    hit.damageType = DamageType::True;
    hit.value = health.StatValue() * share;
    enemy.GetHurt(hit);
  }
  EnemyBase& Walker(int id, Engine::Vec2 place) {
    EnemyBase& enemy = Enemy(id, place);
    // The enemy keeps a pointer to the fixture's line, so it must not outlive the test.
    enemy.lineController = &line;
    enemy.MoveToEndPoint(line.CalculateRemainPathWayPoints(place));
    return enemy;
  }

  std::span<HeroBase* const> Heroes() override { return heroes; }

  // Empty until a test fills it: Rock does not add its hero.
  std::vector<HeroBase*> heroes;
  PathLine line = [] {
    PathLine way;
    way.SetPathWaypoints({{-9, 0}, {9, 0}});
    return way;
  }();
  std::vector<Engine::LifeRef<EnemyBase>> followers;
};

}  // namespace Drevan
