#include "game/battle/enemies/parts/poison_area.h"

#include "game/battle/enemies/skills.h"
#include "game/battle/units/contact/status_area.h"
#include "game/install.h"
#include "tests/game/battle/units/battle_world.h"

namespace Drevan {
namespace {

using namespace Engine;

TEST_F(BattleTest, APuddlePoisonsOnceForEachStayAndLetsGoOfWhoLeaves) {
  InstallEnemies();
  EnemyBase &boss = Enemy(3020, {8, 8}), &walker = Enemy(3001, {0, 0.2f});
  auto row = SkillRow<EnemyData3020Skill1>(boss);
  row.timeLifePoison = 3;
  row.intervalTimePoison = 1;
  TestHero& hero = Hero({5, 0});
  hero.Stats().SetBase(RPGStatType::Health, 1e6f);
  hero.Stats().GetHealth()->SetCurrentValue(5e5f);
  std::vector<float> hits;
  hero.onGetHurt.Add([&](const DamageInfo& hit) { hits.push_back(hit.value); });

  SceneObject& puddle = SceneObject::Make("puddle");
  puddle.layer = "field";
  InitPoison(puddle.Add<Dump>(), boss, row);
  for (int i = 0; i < 2; i++) puddle.Add<CircleCollider>().radius = 1;
  Frames(5);
  EXPECT_FALSE(walker.StatusController().ExistStatus(StatusType::Poison));
  Pool::Despawn(walker.Object());

  const auto stay = [&](float seconds) {
    hits.clear();
    hero.SetPlace({0, 0});
    Seconds(seconds);
    hero.SetPlace({5, 0});
    Frames(2);
    EXPECT_FALSE(hero.StatusController().ExistStatus(StatusType::Poison));
    Seconds(2);
    return hits.size();
  };
  EXPECT_EQ(stay(6), 3U);
  for (float hit : hits) EXPECT_NEAR(hit, 1e6f * row.ratioPoisonPerSecond, 1);
  EXPECT_EQ(stay(1.5f), 2U);
}

}  // namespace
}  // namespace Drevan
