/*
 * Follows one enemy through its life: walking a line, keeping its legs in step with its speed, and
 * fighting a hero to the death. Time is simulated, and the tests compare places, animation speed
 * and what the battle was told. Distances are given in multiples of the enemy's own speed where
 * the data could change.
 */
#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/data/enemies.h"
#include "tests/game/battle/units/battle_world.h"

namespace Drevan {
namespace {

using namespace Engine;
using EnemyTest = BattleTest;

TEST_F(EnemyTest, WalksItsLineToTheExit) {
  EnemyBase& enemy = Enemy(3001, {0, 0});
  const float speed = enemy.EnemyData().moveSpeed;
  // The first leg takes 3 seconds. The forecast made after 1 second looks 3 further ahead, so it
  // lies 1 second up the second leg, where the enemy must really be after the next wait.
  enemy.MoveToEndPoint({{3 * speed, 0}, {3 * speed, 5 * speed}});
  Seconds(1);
  EXPECT_NEAR(enemy.Place().x, speed, 0.03f);
  EXPECT_NEAR(Distance(enemy.GetFuturePosition(3), {3 * speed, speed}), 0, 0.05f);
  Seconds(3);
  EXPECT_NEAR(Distance(enemy.Place(), {3 * speed, speed}), 0, 0.05f);
  EXPECT_NEAR(enemy.Position().z, enemy.Place().y / 10, 1e-4f);
}

TEST_F(EnemyTest, LegsKeepPaceWithTheWalk) {
  EnemyBase& enemy = Enemy(3001, {0, 0});
  enemy.MoveToEndPoint({{9, 0}});
  Seconds(0.2f);
  const auto slow =
      enemy.Stats().AddStatModifier(RPGStatType::MoveSpeed, {.order = ModifierType::TotalPercent, .value = -0.5f});
  Seconds(0.2f);
  ASSERT_TRUE(enemy.Spine().IsPlaying(Motion::Move));
  EXPECT_FLOAT_EQ(enemy.Spine().GetSkeleton()->Current()->speed,
                  enemy.Stats().Value(RPGStatType::MoveSpeed) / enemy.EnemyData().moveSpeed);
  // Without this the comparison above would also hold if the modifier did nothing and both sides
  // were 1.
  EXPECT_LT(enemy.Spine().GetSkeleton()->Current()->speed, 0.9f);
  enemy.Stats().RemoveStatModifier(RPGStatType::MoveSpeed, slow);
  Seconds(0.2f);
  EXPECT_FLOAT_EQ(enemy.Spine().GetSkeleton()->Current()->speed, 1);
}

TEST_F(EnemyTest, APlainEnemyAndAHeroFightUntilOneFalls) {
  EnemyBase& enemy = Enemy(3001, {0, 0});
  enemy.goldDrop = 7;
  enemy.MoveToEndPoint({{9, 0}});
  TestHero& hero = Hero({2, 0});
  int blows = 0;
  hero.onGetHurt.Add([&](const DamageInfo& hit) { blows += hit.creator == &enemy; });
  Seconds(2);
  EXPECT_EQ(enemy.CurrentTarget(), &hero);
  EXPECT_EQ(hero.CurrentTarget(), &enemy);
  Seconds(10);
  EXPECT_FALSE(enemy.IsAlive());
  EXPECT_GE(blows, 2);
  EXPECT_EQ(gold, 7);
  // An enemy that is killed counts as having left as well, so one death raises both gold and left.
  EXPECT_EQ(left, 1);
  EXPECT_EQ(Events::Get<int>(GamePlayEvent::OnEnemyDie), 3001);
}

}  // namespace
}  // namespace Drevan
