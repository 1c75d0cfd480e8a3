#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/status/control_statuses.h"
#include "tests/game/battle/heroes/hero_test.h"

namespace Drevan {
namespace {

using namespace Engine;

TEST_F(HeroTest, CasimirDashesThroughAllInHisWayOnce) {
  HeroBase& hero = Spawn(1006, {0, 0});
  EnemyBase &near = Sturdy({1.5f, 0}), &far = Sturdy({2.5f, 0.2f}), &flyer = Sturdy({2, 0}), &aside = Sturdy({2, 3});
  flyer.SetMoveType(MoveType::Fly);
  int hits = 0;
  for (EnemyBase* one : {&near, &far}) one->onGetHurt.Add([&](const DamageInfo&) { hits++; });
  EXPECT_FALSE(hero.slot->UseSkill({50, 0}) && !hero.slot->IsSkillReady());  // no ground there
  EXPECT_TRUE(hero.slot->UseSkill({4, 0}));
  EXPECT_FALSE(hero.slot->IsSkillReady());
  Seconds(0.65f);
  EXPECT_NEAR(Distance(hero.Place(), {4, 0}), 0, 0.01f);
  EXPECT_EQ(hits, 2);
  EXPECT_GT(Lost(near), Rows<HeroData1006>(hero).active[0].originalDamage * 0.99f);
  for (EnemyBase* one : {&flyer, &aside}) EXPECT_EQ(Lost(*one), 0);
  Seconds(1);
  EXPECT_TRUE(hero.CanControl());
  EXPECT_TRUE(hero.GetBodyCollider()->Object().IsActive());
}

TEST_F(HeroTest, CasimirBeatenInADashComesBackWhole) {
  for (float seconds : {0.1f, 0.35f, 0.5f, 0.8f}) {
    SCOPED_TRACE(seconds);
    HeroBase& hero = Spawn(1006, {0, 0});
    hero.slot->UseSkill({4, 0});
    Seconds(seconds);
    Beat(hero, hero);
    EXPECT_FALSE(hero.slot->UseSkill({0, 0}));
    Seconds(hero.GetReviveTime() + 3);
    EXPECT_TRUE(hero.CanControl());
    EXPECT_TRUE(hero.GetBodyCollider()->Object().IsActive());
    hero.TouchMove({-2, 2});
    Seconds(5);
    EXPECT_NEAR(Distance(hero.Place(), {-2, 2}), 0, 0.05f);
    Pool::Despawn(hero.Object());
    Frames(2);
  }
}

TEST_F(HeroTest, CasimirWhirlsAfterSoManyWins) {
  HeroBase& hero = Spawn(1006, {0, 0}, {1, 0, 1, 0});
  const int needed = Rows<HeroData1006>(hero).passive2[0].targetPoint;
  for (int win = 1; win <= needed; win++) {
    Beat(Sturdy({8, 0}), hero);
    EXPECT_EQ(hero.State().Current() == ActionState::SkillPassive2, win == needed);
    if (win < needed) Frames(2);
  }
  EnemyBase& around = Sturdy({0, 0.9f});
  Seconds(0.3f);
  EXPECT_GT(Lost(around), 0);
  Seconds(0.3f);
  EXPECT_NE(hero.State().Current(), ActionState::SkillPassive2);
}

TEST_F(HeroTest, CasimirWhirlsLaterWhenHeCannotAtHisLastWin) {
  for (const bool isDash : {false, true}) {
    SCOPED_TRACE(isDash);
    HeroBase& hero = Spawn(1006, {0, 0}, {1, 0, 1, 0});
    if (isDash) {
      EXPECT_TRUE(hero.slot->UseSkill({2, 0}));
    } else {
      hero.StatusController().Add<SilentStatus>(StatusOverTimeConfig{.lifeTime = 0.5f});
    }
    Seconds(0.3f);
    for (int win = 0; win < Rows<HeroData1006>(hero).passive2[0].targetPoint; win++) Beat(Sturdy({8, 0}), hero);
    EXPECT_NE(hero.State().Current(), ActionState::SkillPassive2);
    for (int frame = 0; frame < 50 && hero.State().Current() != ActionState::SkillPassive2; frame++) Frames(1);
    EXPECT_EQ(hero.State().Current(), ActionState::SkillPassive2);
    Pool::Despawn(hero.Object());
    Frames(2);
  }
}

TEST_F(HeroTest, CasimirIsFastWhenBadlyHurtAndLivesOfLuckyBlows) {
  HeroBase& hero = Spawn(1006, {0, 0}, {1, 3, 0, 1});
  const HeroData1006::PassiveSkill3& row = Rows<HeroData1006>(hero).passive3[0];
  const float usual = hero.Stats().Value(RPGStatType::AttackSpeed);
  HealthPoint& health = *hero.Stats().GetHealth();
  health.SetCurrentValue(health.StatValue() * row.percentHpTrigger * 0.9f);
  Frames(2);
  EXPECT_GT(hero.Stats().Value(RPGStatType::AttackSpeed), usual);
  Seconds(row.duration + 0.1f);
  EXPECT_EQ(hero.Stats().Value(RPGStatType::AttackSpeed), usual);

  hero.Stats().SetBase(RPGStatType::HpRegeneration, 0);
  hero.Stats().SetBase(RPGStatType::CritChance, 0);
  EnemyBase& enemy = Sturdy({0.6f, 0});
  enemy.Stats().SetBase(RPGStatType::Damage, 0);
  Seconds(1);
  EXPECT_TRUE(hero.Spine().NameOf(Motion::AttackMelee).Text().starts_with("attack_melee_")) << "no quick one any more";
  hero.Stats().SetBase(RPGStatType::CritChance, 1);
  health.SetCurrentValue(10);
  Seconds(20);
  EXPECT_GT(health.CurrentValue(), 10);
}

}  // namespace
}  // namespace Drevan
