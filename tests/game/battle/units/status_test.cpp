#include "engine/events/events.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/battle/units/status/effect_statuses.h"
#include "game/battle/units/status/shield_point.h"
#include "game/core/events/game_play_event.h"
#include "tests/game/battle/units/battle_world.h"

namespace Drevan {
namespace {

using namespace Engine;
using enum StatusType;

class StatusTest : public BattleTest {
 protected:
  static float HealthOf(const Dummy& unit) { return unit.Stats().GetHealth()->CurrentValue(); }
  static float SpeedOf(const Unit& unit) { return unit.Stats().Value(RPGStatType::MoveSpeed); }

  EnemyBase& enemy = Enemy(3001, {0, 0});
  StatusOverTimeController& statuses = enemy.StatusController();
  const float speed = SpeedOf(enemy);
};

TEST_F(StatusTest, StunAndIceHoldTogetherAndLetGoOnce) {
  enemy.MoveToEndPoint({{9, 0}});
  Seconds(0.5f);
  statuses.Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 1});
  statuses.Add<EnemyFreezeOverTime>(StatusOverTimeConfig{.lifeTime = 2});
  const Vec2 place = enemy.Place();
  enemy.MoveToEndPoint();  // nobody can order it about
  Seconds(1.5f);
  EXPECT_FALSE(statuses.ExistStatus(Stun));
  EXPECT_EQ(enemy.State().Current(), ActionState::Stun);
  EXPECT_EQ(enemy.Spine().GetSkeleton()->speed, 0);
  EXPECT_EQ(SpeedOf(enemy), 0);
  EXPECT_EQ(enemy.Place(), place);
  Seconds(1);
  EXPECT_EQ(enemy.State().Current(), ActionState::Move);
  EXPECT_TRUE(enemy.Spine().IsPlaying(Motion::Move));
  EXPECT_EQ(SpeedOf(enemy), speed);
  EXPECT_GT(enemy.Place().x, place.x);
}

TEST_F(StatusTest, AStunThatCameDuringASkillNeverTakesHold) {
  enemy.State().Set(ActionState::UseSkill);
  statuses.Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 0.5f});
  EXPECT_EQ(enemy.State().Current(), ActionState::UseSkill);
  enemy.State().Set(ActionState::Idle);
  Seconds(1);
  EXPECT_EQ(enemy.State().Current(), ActionState::Idle);
}

TEST_F(StatusTest, ANewStunTakesThePlaceOfTheLast) {
  statuses.Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 1});
  Seconds(0.8f);
  statuses.Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 1});
  Seconds(0.8f);
  EXPECT_EQ(enemy.State().Current(), ActionState::Stun);
  Seconds(0.4f);
  EXPECT_NE(enemy.State().Current(), ActionState::Stun);
}

TEST_F(StatusTest, ChillAndIceDontMix) {
  const float blows = enemy.Stats().Value(RPGStatType::AttackSpeed);
  statuses.Add<ColdStatusOverTime>(StatusOverTimeConfig{.lifeTime = 5}, 0.4f);
  EXPECT_NEAR(SpeedOf(enemy), speed * 0.6f, 1e-4f);
  EXPECT_NEAR(enemy.Stats().Value(RPGStatType::AttackSpeed), blows * 0.6f, 1e-4f);
  statuses.Add<EnemyFreezeOverTime>(StatusOverTimeConfig{.lifeTime = 1});
  statuses.Add<ColdStatusOverTime>(StatusOverTimeConfig{.lifeTime = 5}, 0.4f);
  EXPECT_EQ(SpeedOf(enemy), 0);
  Seconds(1.2f);
  EXPECT_EQ(SpeedOf(enemy), speed);
}

// Whatever was on it, the next life begins clean.
TEST_F(StatusTest, ThePoolHandsOutNothingOfAFormerLife) {
  statuses.Add<EnemyFreezeOverTime>(StatusOverTimeConfig{.lifeTime = 9});
  statuses.Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 9});
  statuses.Add<SilentStatus>(StatusOverTimeConfig{.lifeTime = 9});
  statuses.Add<CloakStatusOverTime>(StatusOverTimeConfig{.lifeTime = 9});
  enemy.Stats().AddStatModifier(RPGStatType::MoveSpeed, {.value = 3});
  enemy.onDead.Add([](Dummy&, Unit&) { Say("dead"); });
  enemy.onGetHurt.Add([](const DamageInfo&) { Say("hurt"); });
  TestHero& hero = Hero({0.3f, 0});
  Seconds(0.1f);
  EXPECT_EQ(enemy.BlockCollider().Blocker(), &hero);
  Pool::Despawn(enemy.Object());
  Frames(2);
  EnemyBase& next = Enemy(3001, {5, 5});
  ASSERT_EQ(&next, &enemy);
  EXPECT_EQ(SpeedOf(next), speed);
  EXPECT_EQ(next.Spine().GetSkeleton()->speed, 1);
  EXPECT_TRUE(next.CanControl() && next.State().CanUseSkill() && statuses.CanUseSkill());
  EXPECT_FALSE(next.CurrentTarget() || next.BlockCollider().Blocker() || statuses.ExistStatus(Cloak));
  next.GetHurt(DamageInfo(hero, 1000));
  EXPECT_EQ(Said(), "");
}

TEST_F(StatusTest, TicksComeAtTheirIntervals) {
  struct Case {
    StatusOverTimeConfig config;
    float seconds;
    int ticks;
  };
  TestHero& hero = Hero({9, 9});
  const Case cases[] = {
      {{.creator = hero, .lifeTime = 2}, 3, 1},
      {{.creator = hero, .lifeTime = 3, .intervalTime = 1}, 5, 3},
      {{.creator = hero, .lifeTime = 3, .intervalTime = 1, .delayTime = 1.5f}, 5, 2},
      {{.creator = hero, .lifeTime = 1, .delayTime = 1}, 3, 0},
      {{.creator = hero, .lifeTime = StatusOverTimeConfig::forever, .intervalTime = 1}, 4.5f, 5},
  };
  for (Case c : cases) {
    c.config.baseValue = 2;
    const float before = HealthOf(enemy);
    statuses.Add<DamageOverTime>(c.config);
    Seconds(c.seconds);
    EXPECT_EQ(before - HealthOf(enemy), 2 * float(c.ticks));
    EXPECT_EQ(statuses.ExistStatus(DOT), c.config.lifeTime > 100);
    statuses.RemoveAll();
  }
}

TEST_F(StatusTest, APoisonMayKillAndIsCredited) {
  TestHero& hero = Hero({9, 9});
  StatusOverTimeConfig poison{.creator = hero, .lifeTime = 9, .intervalTime = 1};
  poison.baseValue = 40;
  statuses.Add<PoisonStatus>(poison);
  Seconds(3);
  EXPECT_FALSE(enemy.IsAlive());
  EXPECT_FALSE(statuses.ExistStatus(Poison));
  EXPECT_EQ(Events::Get<std::vector<int>>(GamePlayEvent::OnEnemyKill), (std::vector{3001, 1001}));
}

TEST_F(StatusTest, WhoBleedsPaysForEachBlow) {
  TestHero& hero = Hero({0.5f, 0});
  StatusOverTimeConfig wound{.lifeTime = 5};
  wound.baseValue = 3;
  statuses.Add<BleedStatus>(wound);
  hero.SetEnabled(false);  // stands there and does nothing
  const float before = HealthOf(enemy);
  Seconds(0.5f);
  EXPECT_EQ(HealthOf(enemy), before);
  enemy.BlockCollider().SetBlock(hero);
  hero.SetEnabled(true);
  Seconds(0.3f);
  EXPECT_EQ(HealthOf(enemy), before - 3);
}

TEST_F(StatusTest, TheNewestShieldTakesTheDamage) {
  const auto shield = [&](float points) {
    StatusOverTimeConfig config{.lifeTime = 5};
    config.baseValue = points;
    statuses.Add<Drevan::ShieldPoint>(config);
  };
  HealthPoint& health = *enemy.Stats().GetHealth();
  const float full = health.CurrentValue();
  shield(1000);
  shield(50);
  health.TakeDamage(30);
  EXPECT_EQ(health.GetShieldPoint()->Value(), 20);
  health.TakeDamage(30);
  EXPECT_EQ(health.CurrentValue(), full - 10);
  EXPECT_EQ(health.GetShieldPoint(), nullptr);
  shield(50);
  Seconds(6);
  EXPECT_EQ(health.GetShieldPoint(), nullptr);
}

TEST_F(StatusTest, TowersLookAgainWhenACloakIsGone) {
  Events::Listen(GamePlayEvent::OnStopIgnoreTarget, &enemy,
                 [this] { Say(statuses.ExistStatus(Cloak) ? "cloaked" : "seen"); });
  statuses.Add<CloakStatusOverTime>(StatusOverTimeConfig{.lifeTime = 1});
  Seconds(2);
  statuses.Add<CloakStatusOverTime>(StatusOverTimeConfig{.lifeTime = 9});
  statuses.RemoveStatus(Cloak);
  EXPECT_EQ(Said(), "seen seen");
}

TEST_F(StatusTest, ChanceAndImmunity) {
  int hits = 0;
  for (int i = 0; i < 1000; i++) {
    statuses.Add<SilentStatus>(StatusOverTimeConfig{.lifeTime = 1, .chanceApply = 0.25f});
    hits += statuses.ExistStatus(Silent);
    statuses.RemoveAll();
  }
  EXPECT_NEAR(hits, 250, 50);
  enemy.immutable = true;
  statuses.Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 1});
  EXPECT_EQ(enemy.State().Current(), ActionState::None);
}

}  // namespace
}  // namespace Drevan
