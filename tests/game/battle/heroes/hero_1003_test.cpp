/*
 * Checks hero 1003: his time as a wolf, his answers to blows and the health he gets from fallen
 * enemies. The tests use the common fixture directly and name the hero by his id. His form is read
 * from the name of his idle motion. Health is set to 1 and enemy damage to 0 where a small gain
 * must show, while health is raised to a million where he must outlast hundreds of blows.
 */
#include "game/battle/units/status/control_statuses.h"
#include "tests/game/battle/heroes/hero_test.h"

namespace Drevan {
namespace {

using namespace Engine;

TEST_F(HeroTest, BramIsAWolfForAWhileAndStronger) {
  HeroBase& hero = Spawn(1003, {0, 0});
  const HeroData1003::ActiveSkill& row = Rows<HeroData1003>(hero).active[0];
  const float damage = hero.Stats().Value(RPGStatType::Damage);
  hero.Stats().GetHealth()->SetCurrentValue(1);
  hero.SetSilent(true);
  // A refused cast must leave health, damage and form alone; the checks after the real cast start
  // from the same values.
  EXPECT_FALSE(hero.slot->UseSkill());  // and nothing happens to him
  hero.SetSilent(false);
  EXPECT_TRUE(hero.slot->UseSkill());
  EXPECT_GT(hero.Stats().GetHealth()->CurrentValue(), 1 + row.recoverHp * 0.9f);
  EXPECT_GT(hero.Stats().Value(RPGStatType::Damage), damage);
  EXPECT_NEAR(hero.slot->LastsLeft(), row.duration, 0.1f);
  Seconds(2);
  EXPECT_EQ(hero.Spine().NameOf(Motion::Idle), Name("form_2/idle_form_2"));
  // With the 2 seconds before, this is past the whole duration.
  Seconds(row.duration);
  EXPECT_EQ(hero.Spine().NameOf(Motion::Idle), Name("form_1/idle"));
  EXPECT_EQ(hero.Stats().Value(RPGStatType::Damage), damage);
  EXPECT_TRUE(hero.CanControl());
}

TEST_F(HeroTest, BramFallsAsAWolfAndComesBackAsABaker) {
  HeroBase& hero = Spawn(1003, {0, 0});
  hero.slot->UseSkill();
  // He is a wolf by now and falls before the time is up, so coming back has to undo the form.
  Seconds(2);
  Beat(hero, hero);
  Seconds(hero.GetReviveTime() + 3);
  EXPECT_TRUE(hero.CanControl());
  EXPECT_EQ(hero.Spine().NameOf(Motion::Idle), Name("form_1/idle"));
}

TEST_F(HeroTest, BramAnswersBlowsWithARoarOrAStrike) {
  // Each case teaches him one of the two answers at level 3 and leaves the other at 0, so the
  // state can't come from the wrong skill.
  struct {
    std::array<int, 4> levels;
    ActionState state;
  } cases[] = {{{1, 3, 0, 0}, ActionState::SkillPassive1}, {{1, 0, 3, 0}, ActionState::SkillPassive2}};
  for (const auto& [levels, state] : cases) {
    HeroBase& hero = Spawn(1003, {0, 0}, levels);
    hero.Stats().SetBase(RPGStatType::Health, 1e6f);
    EnemyBase &enemy = Sturdy({0.7f, 0}), &flyer = Sturdy({0, 0.8f});
    flyer.SetMoveType(MoveType::Fly);
    Seconds(1);
    DamageInfo blow(enemy, 1);
    hero.GetHurt(blow);  // no usual one
    EXPECT_NE(hero.State().Current(), state);
    // Looking like a usual blow is not enough: until damageDetectType says so, he must not answer.
    blow.showVfxNormalAtk = true;
    // While stunned, the enemy can't strike usual blows of its own, which would rightly make him
    // answer and break the loop below.
    enemy.StatusController().Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 4.1f});
    for (int i = 0; i < 200; i++) {
      hero.GetHurt(blow);  // a shot, or a blast from afar
      Frames(1);
      ASSERT_NE(hero.State().Current(), state);
    }
    Seconds(0.2f);
    blow.damageDetectType = DamageDetectType::NormalAttack;
    // The answer comes by chance, so he gets up to 500 blows.
    for (int i = 0; i < 500 && hero.State().Current() != state; i++) hero.GetHurt(blow), Frames(1);
    EXPECT_EQ(hero.State().Current(), state);
    Seconds(0.5f);
    // Only the roar taunts, and it passes over those who fly.
    EXPECT_EQ(enemy.StatusController().ExistStatus(StatusType::Taunt), state == ActionState::SkillPassive1);
    EXPECT_FALSE(flyer.StatusController().ExistStatus(StatusType::Taunt));
    for (Dummy* one : {static_cast<Dummy*>(&hero), static_cast<Dummy*>(&enemy), static_cast<Dummy*>(&flyer)})
      Pool::Despawn(one->Object());
    Seconds(1);
  }
}

TEST_F(HeroTest, BramIsFedByTheEndOfHisTarget) {
  HeroBase& hero = Spawn(1003, {0, 0}, {1, 0, 0, 1});
  const float fed = Rows<HeroData1003>(hero).passive3[0].recoverHpPerKilledEnemy;
  EnemyBase &target = Sturdy({0.7f, 0}), &other = Sturdy({8, 0});
  for (EnemyBase* one : {&target, &other}) one->Stats().SetBase(RPGStatType::Damage, 0);
  // Time to make the near enemy his target; the other at {8, 0} stays out of it.
  Seconds(1);
  hero.Stats().GetHealth()->SetCurrentValue(1);
  Beat(other, hero);
  Frames(2);
  EXPECT_EQ(hero.Stats().GetHealth()->CurrentValue(), 1);
  Beat(target, hero);
  Frames(2);
  EXPECT_NEAR(hero.Stats().GetHealth()->CurrentValue(), 1 + fed, 0.1f);
  EnemyBase& third = Sturdy({8, 0});
  // A spell's kill doesn't feed him unless onSpellStruck named that enemy before, as the second
  // try does.
  hero.onSpellKilled(third);
  Frames(2);
  EXPECT_NEAR(hero.Stats().GetHealth()->CurrentValue(), 1 + fed, 0.1f);
  hero.onSpellStruck(third);
  hero.onSpellKilled(third);
  Frames(2);
  EXPECT_NEAR(hero.Stats().GetHealth()->CurrentValue(), 1 + 2 * fed, 0.1f);
}

}  // namespace
}  // namespace Drevan
