#include "engine/effects/effect.h"
#include "game/battle/units/status/control_statuses.h"
#include "tests/game/battle/heroes/hero_test.h"

namespace Drevan {
namespace {

using namespace Engine;

TEST_F(HeroTest, SaffisThrowsHitOnTheirWayOutAndBack) {
  HeroBase& hero = Spawn(1009, {0, 0});
  EnemyBase &target = Sturdy({1.2f, 0}), &aside = Sturdy({0, 2.5f});
  std::vector<float> hits;
  target.onGetHurt.Add([&](const DamageInfo& hit) { hits.push_back(hit.value); });
  for (int i = 0; i < 200 && hits.empty(); i++) Frames(1);
  Seconds(0.8f);
  ASSERT_GE(hits.size(), 2u);
  EXPECT_EQ(hits[0], hero.Stats().Value(RPGStatType::Damage));
  EXPECT_EQ(hits[1], hits[0]);
  EXPECT_EQ(Lost(aside), 0);
}

TEST_F(HeroTest, WhatSaffiThrowsAtAPlaceComesBackStrongerForEachWhomItMet) {
  for (int level : {0, 1}) {
    SCOPED_TRACE(level);
    HeroBase& hero = Spawn(1009, {0, 0}, {1, 0, level, 0});
    const HeroData1009& rows = Rows<HeroData1009>(hero);
    EnemyBase* enemies[] = {&Sturdy({3.2f, 0}), &Sturdy({3.6f, 0.1f}), &Sturdy({4.8f, 0})};
    std::vector<float> hits;
    enemies[0]->onGetHurt.Add([&](const DamageInfo& hit) { hits.push_back(hit.value); });
    EXPECT_TRUE(hero.slot->UseSkill({5, 0}));
    Seconds(1.2f);
    EXPECT_EQ(enemies[0]->State().Current(), ActionState::Stun);
    Seconds(1.3f);
    ASSERT_GE(hits.size(), 2u);
    const float more = level ? 3 * rows.passive2[0].bonusDamageRatio : 0;
    EXPECT_NEAR(hits[1], hits[0] * (1 + more), 0.1f);
    EXPECT_NEAR(Lost(*enemies[2]), hits[0] * (level ? 2 + more : 1), 0.1f);  // it waits there, and strikes again
    for (Dummy* one : std::initializer_list<Dummy*>{&hero, enemies[0], enemies[1], enemies[2]})
      Pool::Despawn(one->Object());
    Seconds(1);
  }
}

TEST_F(HeroTest, SaffisStunWakesNobodyWhomALongerOneHolds) {
  HeroBase& hero = Spawn(1009, {0, 0});
  EnemyBase& enemy = Sturdy({3.2f, 0});
  enemy.StatusController().Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 10});
  EXPECT_TRUE(hero.slot->UseSkill({5, 0}));
  Seconds(9.5f);
  EXPECT_GT(Lost(enemy), 0);
  EXPECT_EQ(enemy.State().Current(), ActionState::Stun);
  const auto hasStars = [&] {
    return std::ranges::any_of(enemy.Object().GetAllInChildren<Effect>(),
                               [](const Effect* one) { return one->effect == "Status/fx_status_stun"; });
  };
  EXPECT_TRUE(hasStars());
  Seconds(1);
  EXPECT_NE(enemy.State().Current(), ActionState::Stun);
  EXPECT_FALSE(hasStars());
}

TEST_F(HeroTest, SaffiThrowsFansAndStunsByChance) {
  HeroBase& hero = Spawn(1009, {0, 0}, {1, 3, 0, 3});
  const int extra = Rows<HeroData1009>(hero).passive3[2].numberBonus;
  EnemyBase& target = Sturdy({1.5f, 0});
  bool stunned = false;
  std::size_t most = 0;
  for (int i = 0; i < 2500; i++) {
    Frames(1);
    stunned = stunned || target.State().Current() == ActionState::Stun;
    std::size_t out = 0;
    for (const DamageBox* box : Scenes::FindAll<DamageBox>()) out += box->Object().GetName() == "boomerang_1009";
    most = std::max(most, out);
  }
  EXPECT_TRUE(stunned);
  EXPECT_EQ(most, std::size_t(extra + 1));
}

}  // namespace
}  // namespace Drevan
