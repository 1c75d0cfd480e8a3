#include "game/battle/units/status/control_statuses.h"
#include "game/battle/units/swallow.h"
#include "game/data/unit_data_base.h"
#include "tests/game/battle/enemies/enemies_test.h"

namespace Drevan {

using namespace Engine;

class FatesTest : public EnemiesTest {
 protected:
  // Who comes out of another one has a fate of his own.
  EnemyBase* SpawnEnemy(int, Vec2, const PathLine*, PathLine::Points) override { return nullptr; }

  static void Trick(Dummy& enemy, Unit& by, Random& chance) {
    const StatusOverTimeConfig config{.creator = by, .lifeTime = chance.Float(0.1f, 2)};
    StatusOverTimeController& statuses = enemy.StatusController();
    switch (chance.Int(0, 4)) {
      case 0:
        return statuses.Add<StunStatus>(config);
      case 1:
        return statuses.Add<SilentStatus>(config);
      case 2:
        return statuses.Add<TerrifyStatus>(config);
      default:
        return statuses.Add<EnemyFreezeOverTime>(config);
    }
  }
  static void ExpectNew(const EnemyBase& enemy) {
    for (int type = 0; type < 32; type++) EXPECT_FALSE(enemy.StatusController().ExistStatus(StatusType(type))) << type;
    for (int type = 0; type <= int(RPGStatType::MiseryRatio); type++)
      if (const RPGStat* stat = enemy.Stats().GetStat(RPGStatType(type))) {
        EXPECT_EQ(stat->ModifierCount(), 0) << type;
      }
    EXPECT_TRUE(enemy.CanControl() && enemy.Stats().GetHealth()->IsFull());
    EXPECT_FALSE(enemy.CurrentTarget() || enemy.BlockCollider().Blocker());
    EXPECT_EQ(enemy.Get<Skeleton>()->speed, 1);
  }
};

// Held up, stunned, silenced and frightened at any moment, then beaten or let through: each is counted out once, pays
// once if it was beaten, and comes back as new.
TEST_F(FatesTest, WhateverHappensToAnEnemyItLeavesOnce) {
  Random chance(11);
  std::vector<int> all = UnitDataBase::Enemies();
  all.insert(all.end(), {30351, 30381});
  for (int id : all)
    for (int round = 0; round < 8; round++) {
      SCOPED_TRACE(std::to_string(id) + " round " + std::to_string(round));
      gold = left = 0;
      EnemyBase& enemy = Walker(id, {-6, 0});
      enemy.goldDrop = 7;
      ExpectNew(enemy);
      TestHero& hero = Rock({chance.Float(-5, 0), chance.Float(-0.5f, 0.5f)});
      for (int tricks = chance.Int(0, 6); tricks > 0; tricks--) {
        Seconds(chance.Float(0, 1.5f));
        if (enemy.IsAlive()) Trick(enemy, hero, chance);
      }
      Seconds(chance.Float(0, 1));
      const bool hasBurst = left > 0;
      enemy.GetHurt(DamageInfo(hero, chance.Chance(0.7f) ? 1e9f : 0));
      const bool isBeaten = !hasBurst && !enemy.IsAlive();
      if (enemy.IsAlive()) Swallow(enemy);  // as an exit does
      Pool::Despawn(hero.Object());
      Seconds(6);
      EXPECT_FALSE(enemy.Object().IsActive());
      EXPECT_EQ(left, 1);
      EXPECT_EQ(gold, isBeaten ? 7 : 0);
    }
}

// One control comes while another holds it, also in the middle of a cast. Once the last has let go it walks on.
TEST_F(FatesTest, WhoeverIsLetGoWalksOn) {
  enum Control { Stun, Fear, Taunt };
  const std::vector<std::vector<Control>> orders = {{Stun, Fear}, {Fear, Taunt, Fear}, {Stun, Taunt, Fear, Fear}};
  for (int id : {3001, 3010, 3027, 3036})
    for (std::size_t order = 0; order < orders.size(); order++) {
      SCOPED_TRACE(std::to_string(id) + " order " + std::to_string(order));
      EnemyBase& enemy = Walker(id, {-4, 0});
      TestHero& hero = Rock({-2, 0});
      for (Control one : orders[order]) {
        Seconds(0.3f);
        const StatusOverTimeConfig config{.creator = hero, .lifeTime = one == Fear ? 2.f : 1.f};
        if (one == Stun) enemy.StatusController().Add<StunStatus>(config);
        if (one == Fear) enemy.StatusController().Add<TerrifyStatus>(config);
        if (one == Taunt) enemy.StatusController().Add<TauntStatusOverTime>(config);
      }
      Pool::Despawn(hero.Object());
      Seconds(2.5f);
      const float from = enemy.Place().x;
      Seconds(1);
      EXPECT_NEAR(enemy.Place().x, from + enemy.EnemyData().moveSpeed, 0.1f);
      Pool::Despawn(enemy.Object());
      Frames(2);
    }
}

// A taunt that takes the place of another one ends that, too, though the taunter has left already.
TEST_F(FatesTest, WhoIsTauntedTwiceWalksOnWhenTheTaunterLeaves) {
  EnemyBase& enemy = Walker(3001, {-2, 0});
  TestHero& hero = Rock({0, 0.5f});
  enemy.StatusController().Add<TerrifyStatus>(StatusOverTimeConfig{.creator = hero, .lifeTime = 0.5f});
  Seconds(0.2f);
  enemy.StatusController().Add<TauntStatusOverTime>(StatusOverTimeConfig{.creator = hero, .lifeTime = 5});
  Seconds(0.6f);
  hero.TouchMove({0, 9});
  enemy.StatusController().Add<TauntStatusOverTime>(StatusOverTimeConfig{.creator = hero, .lifeTime = 5});
  Seconds(0.1f);
  EXPECT_FALSE(enemy.BlockCollider().Blocker());
  const float from = enemy.Place().x;
  Seconds(1);
  EXPECT_NEAR(enemy.Place().x, from + enemy.EnemyData().moveSpeed, 0.1f);
}

}  // namespace Drevan
