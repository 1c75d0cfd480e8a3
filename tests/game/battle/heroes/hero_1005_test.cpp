#include "tests/game/battle/heroes/hero_test.h"

namespace Drevan {
namespace {

using namespace Engine;

TEST_F(HeroTest, TallowsSunBurstsAndEachWhoFallsMakesTheNextOneReadySooner) {
  HeroBase& hero = Spawn(1005, {0, 0}, {1, 0, 0, 1});
  const HeroData1005::ActiveSkill& row = Rows<HeroData1005>(hero).active[0];
  EnemyBase &weak = Sturdy({6, 0}), &strong = Sturdy({6.3f, 0}), &stolen = Sturdy({6.3f, 0.2f}),
            &far = Sturdy({6 + row.range + 1, 0});
  weak.Stats().GetHealth()->SetCurrentValue(1);
  EXPECT_TRUE(hero.slot->UseSkill({6, 0}));
  float seconds = 0;
  for (; Lost(stolen) == 0 && seconds < 3; seconds += 0.02f) Frames(1);
  Beat(stolen, far);  // by somebody else
  Seconds(0.3f);
  EXPECT_FALSE(weak.IsAlive());
  EXPECT_NEAR(Lost(strong), row.damage, 0.1f);
  EXPECT_EQ(strong.State().Current(), ActionState::Stun);
  EXPECT_EQ(Lost(far), 0);
  EXPECT_NEAR(hero.slot->CooldownLeft(), row.cooldown - seconds - 0.3f - row.cooldownDecrease, 0.15f);
}

TEST_F(HeroTest, TallowShootsFasterAndAtGroupsAfterASun) {
  HeroBase& hero = Spawn(1005, {0, 0}, {1, 0, 1, 0});
  const float usual = hero.Stats().Value(RPGStatType::AttackSpeed);
  const float lasts = Rows<HeroData1005>(hero).passive2[0].aoeDuration;
  EnemyBase &target = Sturdy({1.8f, 0}), &neighbour = Sturdy({2.1f, 0.1f});
  Seconds(3);
  EXPECT_GT(Lost(target), 0);
  EXPECT_EQ(Lost(neighbour), 0);
  hero.slot->UseSkill({-8, 0});
  Seconds(1.9f);
  EXPECT_GT(hero.Stats().Value(RPGStatType::AttackSpeed), usual);
  Seconds(lasts - 0.5f);
  EXPECT_GT(Lost(neighbour), 0);
  Seconds(1);
  EXPECT_EQ(hero.Stats().Value(RPGStatType::AttackSpeed), usual);
}

TEST_F(HeroTest, WhomTallowDefeatsMayBurstAndThoseAroundToo) {
  HeroBase& hero = Spawn(1005, {-8, 0}, {1, 1, 0, 0});
  const HeroData1005::PassiveSkill1& row = Rows<HeroData1005>(hero).passive1[0];
  int bursts = 0;
  constexpr int tries = 60;
  for (int i = 0; i < tries; i++) {
    EnemyBase &first = Sturdy({4, 0}), &second = Sturdy({4.2f, 0});
    Beat(first, hero);
    Seconds(0.2f);
    bursts += Lost(second) > 0;
    Beat(second, second);  // by somebody else
    Seconds(0.1f);
  }
  EXPECT_NEAR(float(bursts) / tries, row.explosionRatio, 0.2f);
}

TEST_F(HeroTest, TallowLiesWhereHeFellAndGetsUp) {
  HeroBase& hero = Spawn(1005, {0, 0});
  Beat(hero, hero);
  Seconds(2);
  EXPECT_TRUE(hero.Object().IsActive());
  EXPECT_TRUE(hero.Spine().IsPlayingAnimation("die_loop"));
  EnemyBase& enemy = Sturdy({0.4f, 0});
  Seconds(hero.GetReviveTime() + 1.5f);
  EXPECT_TRUE(hero.CanControl());
  EXPECT_EQ(hero.CurrentTarget(), &enemy);
  Seconds(3);
  EXPECT_GT(Lost(enemy), 0);
  EXPECT_GT(Lost(hero), 0);  // he is met again
}

}  // namespace
}  // namespace Drevan
