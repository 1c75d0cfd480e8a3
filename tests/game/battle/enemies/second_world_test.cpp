#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/contact/damage_box.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/battle/units/status/effect_statuses.h"
#include "game/battle/units/status/shield_point.h"
#include "tests/game/battle/enemies/enemies_test.h"
#include "tests/game/data/figure_of.h"

namespace Drevan {
namespace {

using namespace Engine;

class SecondWorldTest : public EnemiesTest {};

TEST_F(SecondWorldTest, DiggersComeUpOnceForWhoHoldsThemUp) {
  for (int id : {3029, 3030}) {
    SCOPED_TRACE(id);
    for (int life = 0; life < 2; life++) {
      EnemyBase& enemy = Walker(id, {-4, 0});
      const auto health = [&] { return enemy.Stats().GetHealth()->CurrentValue(); };
      const float full = health();
      Seconds(1);
      EXPECT_NEAR(enemy.Place().x, -4 + SkillRow<EnemyDig>(enemy).moveSpeedUnder, 0.1f);
      EXPECT_FALSE(enemy.canChooseIsTarget);
      Hurt(enemy, 0.5f);
      enemy.StatusController().Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 1});
      EXPECT_EQ(health(), full);
      EXPECT_EQ(enemy.State().Current(), ActionState::Move);

      TestHero& hero = Rock(enemy.Place() + Vec2{1, 0});
      Seconds(0.3f);
      EXPECT_EQ(enemy.State().Current(), ActionState::Appear);
      EXPECT_TRUE(enemy.canChooseIsTarget);
      Seconds(2);
      EXPECT_EQ(enemy.State().Current(), ActionState::AttackMelee);
      Pool::Despawn(hero.Object());
      Seconds(1);
      EXPECT_EQ(enemy.State().Current(), ActionState::Move);
      EXPECT_NEAR(enemy.Stats().Value(RPGStatType::MoveSpeed), enemy.EnemyData().moveSpeed, 0.01f);
      Hurt(enemy, 0.5f);
      EXPECT_LT(health(), full * 0.6f);
      Pool::Despawn(enemy.Object());
      Frames(2);
    }
  }
}

// Near the exit it can be met again, or nothing would let it through.
TEST_F(SecondWorldTest, ADiggerIsHeardNearTheExit) {
  EnemyBase& enemy = Walker(3029, {7, 0});
  Seconds(0.1f);
  EXPECT_FALSE(enemy.GetBodyCollider()->Object().IsActive());
  Seconds(1);
  EXPECT_TRUE(enemy.GetBodyCollider()->Object().IsActive());
  Hurt(enemy, 2);
  EXPECT_TRUE(enemy.IsAlive());
}

TEST_F(SecondWorldTest, AFizzlerRunsAtWhomItSeesAndBurstsBesideHim) {
  EnemyBase& enemy = Walker(3031, {-4, 0});
  const auto& row = SkillRow<EnemyData3031Skill1>(enemy);
  TestHero& hero = Rock({-1, 0.5f});
  hero.Stats().SetBase(RPGStatType::Armor, 0);
  std::vector<float> hits;
  hero.onGetHurt.Add([&](const DamageInfo& hit) { hits.push_back(hit.value); });
  Seconds(0.5f);
  const float slow = enemy.Stats().Value(RPGStatType::MoveSpeed);
  for (int frame = 0; frame < 500 && left == 0; frame++) Frames(1);
  EXPECT_NEAR(slow, enemy.EnemyData().moveSpeed, 0.01f);
  EXPECT_EQ(hits, std::vector{row.damage});
  EXPECT_FALSE(enemy.Object().IsActive());
  EXPECT_EQ(left, 1);
  EXPECT_EQ(gold, 0);
}

TEST_F(SecondWorldTest, AFizzlerRunsAtTheNextOneWhenTheFirstFalls) {
  EnemyBase& enemy = Walker(3031, {-4, 0});
  TestHero &first = Rock({-2.2f, 1}), &second = Rock({-2.2f, -1});
  Seconds(0.3f);
  ASSERT_EQ(enemy.CurrentTarget(), &first);
  int hits = 0;
  second.onGetHurt.Add([&](const DamageInfo&) { hits++; });
  first.Suicide();
  Seconds(4);
  EXPECT_EQ(hits, 1);
}

// Also when a drum has made it run faster still.
TEST_F(SecondWorldTest, AFizzlerWhosePreyFallsWalksOn) {
  for (const bool hearsDrum : {false, true}) {
    SCOPED_TRACE(hearsDrum);
    EnemyBase& enemy = Walker(3031, {-6, 0});
    TestHero& hero = Rock({-4, 0.5f});
    while (enemy.CurrentTarget() != &hero) Frames(1);
    if (hearsDrum)
      enemy.StatusController().AddStatus(
          Haste(enemy, 3, {.order = ModifierType::BasePercent, .value = 0.5f, .status = StatusType::BuffMoveSpeed}));
    Frames(2);
    hero.Suicide();
    Pool::Despawn(hero.Object());
    Seconds(4);
    const float from = enemy.Place().x;
    Seconds(1);
    EXPECT_NEAR(enemy.Place().x, from + enemy.EnemyData().moveSpeed, 0.1f);
    Pool::Despawn(enemy.Object());
    Frames(2);
  }
}

TEST_F(SecondWorldTest, ABeatenFizzlerLeavesAKegThatOutlivesIt) {
  EnemyBase& enemy = Walker(3031, {0, 0});
  const float expected =
      SkillRow<EnemyData3031Skill1>(enemy).damage * SkillRow<EnemyData3031Skill2>(enemy).damagePercent;
  Hurt(enemy, 1);
  Seconds(0.9f);
  TestHero& hero = Rock({0.5f, 0});
  std::vector<float> hits;
  hero.onGetHurt.Add([&](const DamageInfo& hit) { hits.push_back(hit.value); });
  Pool::Despawn(enemy.Object());
  Seconds(3);
  EXPECT_EQ(hits, std::vector{expected});
  EXPECT_EQ(left, 1);
}

// Stunned at the moment it would burst, it never does.
TEST_F(SecondWorldTest, AFizzlerCanBeStunnedOutOfIt) {
  EnemyBase& enemy = Walker(3031, {0, 0});
  enemy.StatusController().Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 1});
  TestHero& hero = Rock({0.6f, 0});
  int hits = 0;
  hero.onGetHurt.Add([&](const DamageInfo&) { hits++; });
  Seconds(5);
  EXPECT_TRUE(enemy.IsAlive());
  EXPECT_EQ(hits, 0);
}

TEST_F(SecondWorldTest, AShadeHidesThoseInItAndTakesBackWhatItGave) {
  const auto hidden = [](const EnemyBase& one) { return one.StatusController().ExistStatus(StatusType::Cloak); };
  for (const bool dies : {false, true}) {
    SCOPED_TRACE(dies);
    EnemyBase &enemy = Walker(3026, {-4, 0}), &near = Walker(3001, {-4.5f, 0}), &other = Walker(3026, {-4, 0.5f});
    Seconds(0.3f);
    EXPECT_TRUE(hidden(enemy) && hidden(near) && hidden(other));
    Pool::Despawn(other.Object());
    Seconds(0.5f);
    EXPECT_TRUE(hidden(near));
    if (dies) {
      Hurt(enemy, 1);
    } else {
      Pool::Despawn(enemy.Object());
    }
    Frames(2);
    EXPECT_FALSE(hidden(near));
    Pool::Despawn(near.Object());
    Pool::Despawn(enemy.Object());
    Frames(2);
  }
}

TEST_F(SecondWorldTest, WhoIsHeldUpIsSeenAndAParasolFoldsItsShade) {
  const auto hidden = [](const EnemyBase& one) { return one.StatusController().ExistStatus(StatusType::Cloak); };
  EnemyBase &enemy = Walker(3026, {-4, 0}), &near = Walker(3001, {-3, 0});
  Seconds(0.5f);
  TestHero& hero = Rock(near.Place() + Vec2{1.1f, 0});
  hero.Object().GetInChildren<AllyBlockEnemy>(Search::All)->blockNumber = 1;
  Seconds(0.4f);
  ASSERT_TRUE(near.BlockCollider().Blocker());
  EXPECT_FALSE(hidden(near));
  EXPECT_TRUE(hidden(enemy));
  enemy.StatusController().Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 0.5f});
  Frames(2);
  EXPECT_FALSE(hidden(enemy));
  Seconds(FigureOf(enemy.Table(), "allSkill1.cooldown") - 1);
  EXPECT_FALSE(hidden(enemy));
  Pool::Despawn(hero.Object());
  Seconds(2);
  EXPECT_TRUE(hidden(enemy));
}

TEST_F(SecondWorldTest, AnUsherHushesAllHeroesAndShieldsHisNeighbours) {
  EnemyBase &usher = Walker(3036, {-8, 0}), &near = Walker(3001, {-8, 0.5f}), &far = Walker(3001, {5, 5});
  near.Stats().SetBase(RPGStatType::MoveSpeed, 0.5f);
  TestHero& hero = Rock({8, 8});
  heroes = {&hero};
  const float hush = FigureOf(usher.Table(), "allSkill1.cooldown"),
              bell = FigureOf(usher.Table(), "allSkill2.cooldown");
  ShieldPoint* shield = nullptr;
  float shieldAt = 0, hushAt = 0;
  for (float time = 0; time < hush + 3; time += 0.02f) {
    Frames(1);
    if (!shield && (shield = near.Stats().GetHealth()->GetShieldPoint())) {
      shieldAt = time;
      EXPECT_EQ(shield->Value(), FigureOf(usher.Table(), "allSkill2.shieldHp"));
      EXPECT_FALSE(far.Stats().GetHealth()->GetShieldPoint());
    }
    if (!hushAt && hero.State().CheckSilent()) hushAt = time;
  }
  EXPECT_NEAR(shieldAt, bell + 0.7f, 0.2f);
  EXPECT_NEAR(hushAt, hush + 0.7f, 0.2f);
  heroes.clear();
}

}  // namespace
}  // namespace Drevan
