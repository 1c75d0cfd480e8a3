/*
 * Checks hero 1004, who has to turn before she walks, fights or throws, and the human who rides
 * her. The tests give orders at chosen moments of the turn, since a throw can still be called off,
 * silenced or stunned there without spending the skill. The others cover her jam and its poison,
 * the pool that makes a jar burst, the feeding of friends, and her running off and coming back.
 * Amounts come from her data rows, and facing is read from the sign of her scale.
 */
#include "game/battle/heroes/pet_1004.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/status/control_statuses.h"
#include "tests/game/battle/heroes/hero_test.h"

namespace Drevan {
namespace {

using namespace Engine;

class Hero1004Test : public HeroTest {
 protected:
  std::span<HeroBase* const> Heroes() override { return heroes; }
  // Empty unless a test fills it; the feeding test does, since she looks for friends among these.
  std::vector<HeroBase*> heroes;
};

TEST_F(Hero1004Test, PlumTurnsRoundBeforeSheWalksOrFights) {
  auto& hero = static_cast<Pet1004&>(Spawn(1004, {0, 0}));
  hero.TouchMove({-3, 0});
  Seconds(0.3f);
  EXPECT_TRUE(hero.IsTurning());
  // Still in the turn: she mustn't move until it is over.
  EXPECT_EQ(hero.Place().x, 0);
  Seconds(0.6f);
  EXPECT_FALSE(hero.IsTurning());
  EXPECT_LT(hero.Object().LocalScale().x, 0);
  EXPECT_LT(hero.Place().x, -0.6f);
  Seconds(2);
  // She stands at -3 and looks left, so this one is behind her and she must turn before she can
  // hurt it.
  EnemyBase& enemy = Sturdy({-1, 0});
  Seconds(0.3f);
  EXPECT_EQ(Lost(enemy), 0);
  Seconds(3);
  EXPECT_GT(Lost(enemy), 0);
}

// Orders in the middle of a turn count, too, and she never walks backwards.
TEST_F(Hero1004Test, PlumFacesWhereSheGoesWhateverIsTappedWhileSheTurns) {
  for (const float goal : {-3.f, 3.f})
    for (const float seconds : {0.1f, 0.2f, 0.3f}) {
      SCOPED_TRACE(std::to_string(goal) + " after " + std::to_string(seconds));
      HeroBase& hero = Spawn(1004, {0, 0});
      Frames(3);
      hero.TouchMove({-3, 0});
      Seconds(seconds);
      hero.TouchMove({goal, 0.5f});
      // Runs up to her first step, where walking and facing must already agree.
      for (int frame = 0; frame < 100 && hero.Place() == Vec2(); frame++) Frames(1);
      EXPECT_EQ(hero.Place().x < 0, hero.Object().LocalScale().x < 0);
      Seconds(3);
      EXPECT_NEAR(hero.Place().x, goal, 0.01f);
      Pool::Despawn(hero.Object());
      Seconds(1);
    }
}

TEST_F(Hero1004Test, PlumsJamPoisonsAndSlowsWhoStandsInIt) {
  HeroBase& hero = Spawn(1004, {0, 0}, {1, 1, 0, 0});
  const auto& rows = Rows<HeroData1004>(hero);
  EnemyBase &inside = Sturdy({-6, 0}), &far = Sturdy({-6, 4});
  inside.Stats().SetBase(RPGStatType::MoveSpeed, 1);
  EXPECT_TRUE(hero.slot->UseSkill({-6, 0}));
  Seconds(1.7f);
  EXPECT_NEAR(inside.Stats().Value(RPGStatType::MoveSpeed), 1 - rows.passive1[0].ratioReductionSpeed, 0.01f);
  const float first = Lost(inside);
  EXPECT_GT(first, 0);
  // Out of the jam, the slowness ends at once, but the poison goes on for two more helpings in two
  // seconds.
  inside.SetPlace({-6, -4});
  Seconds(0.1f);
  EXPECT_EQ(inside.Stats().Value(RPGStatType::MoveSpeed), 1);
  Seconds(2);
  EXPECT_NEAR(Lost(inside), first + 2 * rows.active[0].damagePerSecond, 0.1f);  // the poison stays with it
  EXPECT_EQ(Lost(far), 0);
}

// Whomever she fights there.
TEST_F(Hero1004Test, PlumThrowsBehindHerInTheMiddleOfAFight) {
  HeroBase& hero = Spawn(1004, {0, 0}, {1, 0, 0, 0});
  // It keeps her facing left, so the throw to the right needs a turn in the middle of the fight,
  // and the enemy draws her back afterwards.
  Sturdy({-1, 0});
  Seconds(3);
  EXPECT_LT(hero.Object().LocalScale().x, 0);
  EXPECT_TRUE(hero.slot->UseSkill({6, 0}));
  Seconds(1);
  EXPECT_FALSE(hero.slot->IsSkillReady());
  Seconds(2);
  EXPECT_LT(hero.Object().LocalScale().x, 0);
}

// Called off, or silenced in the turn before it.
TEST_F(Hero1004Test, PlumGoesOnToHerPlaceWhenSheDoesNotThrow) {
  for (const bool isCalledOff : {true, false}) {
    SCOPED_TRACE(isCalledOff);
    HeroBase& hero = Spawn(1004, {0, 0}, {1, 0, 0, 0});
    hero.TouchMove({4, 0});
    hero.CancelActiveSkill();  // there is none: it doesn't stop her
    Seconds(1);
    EXPECT_TRUE(hero.slot->UseSkill({-6, 0}));
    // She is still turning, so the skill hasn't been spent and can be dropped.
    Seconds(0.1f);
    if (isCalledOff)
      hero.CancelActiveSkill();
    else
      hero.StatusController().Add<SilentStatus>(StatusOverTimeConfig{.lifeTime = 1});
    Seconds(4);
    EXPECT_TRUE(hero.slot->IsSkillReady());
    // The walk to {4, 0} was broken off by the cast and must be taken up again.
    EXPECT_NEAR(hero.Place().x, 4, 0.05f);
    Pool::Despawn(hero.Object());
    Seconds(1);
  }
}

// Whoever shows that she is about to throw must learn that she won't.
TEST_F(Hero1004Test, PlumForgetsHerThrowWhenSheIsStunnedInTheTurnBeforeIt) {
  HeroBase& hero = Spawn(1004, {0, 0}, {1, 0, 0, 0});
  EXPECT_TRUE(hero.slot->UseSkill({-6, 0}));
  Seconds(0.2f);
  EXPECT_TRUE(hero.slot->IsGoingToCast());
  hero.StatusController().Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 0.5f});
  Seconds(0.2f);
  // The stun clears the intention at once, not when it ends.
  EXPECT_FALSE(hero.slot->IsGoingToCast());
  EXPECT_TRUE(hero.slot->IsSkillReady());
  Seconds(1);
  EXPECT_TRUE(hero.slot->UseSkill({-6, 0}));
  Seconds(1);
  // Neither about to cast nor ready means that the jar was thrown this time.
  EXPECT_FALSE(hero.slot->IsGoingToCast() || hero.slot->IsSkillReady());
}

TEST_F(Hero1004Test, WhatPlumSpitsLeavesHerJamOnThem) {
  HeroBase& hero = Spawn(1004, {0, 0}, {3, 0, 0, 0});
  // Level 3 is the third row, index 2.
  const auto& row = Rows<HeroData1004>(hero).active[2];
  EnemyBase& enemy = Sturdy({2, 0});
  float jam = 0;
  // Jam is told from her other hits by its exact amount, which is taken from the same row.
  enemy.onGetHurt.Add([&](const DamageInfo& hit) { jam += hit.value == row.damagePerSecond ? hit.value : 0; });
  EXPECT_TRUE(hero.slot->UseSkill({2, 0}));
  Seconds(row.timeLife + 3);
  // One helping a second over the whole life: 5 a second for 4 seconds would be 20. Jam that hurt
  // twice at a time would give more.
  EXPECT_EQ(jam, row.damagePerSecond * row.timeLife);
}

TEST_F(Hero1004Test, PlumsNextJarBurstsOnceSheHasDoneEnoughHarm) {
  auto& hero = static_cast<Pet1004&>(Spawn(1004, {0, 0}, {1, 0, 1, 0}));
  const auto& rows = Rows<HeroData1004>(hero);
  EnemyBase &victim = Sturdy({6, 0}), &other = Sturdy({8, 8});
  for (const bool isFull : {false, true}) {
    // The harm is done to another enemy far off, so the victim's loss holds nothing but the jar.
    if (isFull) other.GetHurt(DamageInfo(hero, float(rows.passive2[0].limitPoolBar)));
    EXPECT_EQ(hero.Pool().IsFull(), isFull);
    const float before = Lost(victim);
    hero.slot->ClearCoolDown();
    EXPECT_TRUE(hero.slot->UseSkill({6, 0}));
    // Time for one helping of jam, and for the burst if the pool was full.
    Seconds(1.2f);
    EXPECT_NEAR(Lost(victim) - before,
                rows.active[0].damagePerSecond + (isFull ? rows.passive2[0].damageForSkillActive : 0), 0.1f);
    // The throw has used up the full pool.
    EXPECT_FALSE(hero.Pool().IsFull());
    // The first jar's poison must be over before the second round reads the victim's loss.
    Seconds(7);
  }
}

TEST_F(Hero1004Test, ABlowAfterItsRuneHasWonDoesNoHarm) {
  auto& hero = static_cast<Pet1004&>(Spawn(1004, {0, 0}, {1, 0, 1, 0}));
  hero.Stats().SetBase(RPGStatType::ArgonyEffect, 1);
  hero.Stats().SetBase(RPGStatType::ArgonyRatio, 1);
  EnemyBase& enemy = Sturdy({8, 8});
  enemy.Stats().SetBase(RPGStatType::Armor, 50);
  // With 1 health left, it falls before the blow itself counts. Were the 1000 added to her pool
  // all the same, the last check would show it.
  enemy.Stats().GetHealth()->SetCurrentValue(1);
  DamageInfo blow(hero, 1000);
  blow.damageDetectType = DamageDetectType::NormalAttack;
  enemy.GetHurt(blow);
  EXPECT_FALSE(enemy.IsAlive());
  EXPECT_FALSE(hero.Pool().IsFull());
}

TEST_F(Hero1004Test, PlumFeedsOnlyTheHeroesAroundHer) {
  HeroBase &hero = Spawn(1004, {0, 0}, {1, 0, 0, 1}), &friendly = Spawn(1001, {-1.5f, 0}), &far = Spawn(1001, {8, 0});
  const auto& row = Rows<HeroData1004>(hero).passive3[0];
  heroes = {&hero, &friendly, &far};
  const auto speed = [](const HeroBase& one) { return one.Stats().Value(RPGStatType::AttackSpeed); };
  const float usual = speed(friendly);
  // Just before the first feeding; the wait after it reaches 2 seconds past the cooldown.
  Seconds(row.cooldown - 0.5f);
  EXPECT_EQ(speed(friendly), usual);
  Seconds(2.5f);
  EXPECT_NEAR(speed(friendly), usual * (1 + row.ratioIncreaseAtkSpeed), 0.01f);
  // She doesn't feed herself: her speed is still that of the table.
  EXPECT_EQ(speed(hero), Rows<HeroData1004>(hero).GetDataBaseByLevel(1).attackSpeed);
  EXPECT_EQ(speed(far), usual);
  Seconds(row.timeLife);
  EXPECT_EQ(speed(friendly), usual);
  // The list must not keep pointers to heroes beyond the test's scene.
  heroes.clear();
}

TEST_F(Hero1004Test, PlumRunsOffAndComesBackToHerCook) {
  auto& hero = static_cast<Pet1004&>(Spawn(1004, {2, 1}));
  Beat(hero, hero);
  Seconds(4);
  // She has run out of the field, while the human stays where she fell.
  EXPECT_GT(std::abs(hero.Place().x), 12);
  EXPECT_NEAR(hero.human->Position().x, 2, 0.1f);
  EXPECT_NEAR(hero.human->Position().y, 1, 0.1f);
  // With the 4 seconds before, this is 3 past her time to revive.
  Seconds(hero.GetReviveTime() - 1);
  EXPECT_TRUE(hero.CanControl());
  EXPECT_TRUE(hero.GetBodyCollider()->Object().IsActive());
  EXPECT_NEAR(hero.Place().x, 2, 0.01f);
  // The human is back at the height of the seat, so the two move as one again.
  EXPECT_NEAR(hero.human->Object().LocalPosition().y, Human1004::seat.y, 0.01f);
}

}  // namespace
}  // namespace Drevan
