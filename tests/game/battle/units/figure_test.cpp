/*
 * Checks that units in a melee are drawn apart while their real places stay as they are. Frames
 * are run and drawn until the fight has settled; then an AsSeen object is created, and for as long
 * as it lives Place answers with where a unit appears. The tests compare places inside and outside
 * that scope, so it matters on which side of it a place is read.
 */
#include "game/battle/units/figure.h"

#include "engine/draw/graphics.h"
#include "engine/motion/stage.h"
#include "tests/game/battle/towers/tower_world.h"

namespace Drevan {
namespace {

using namespace Engine;

class FigureTest : public TowerTest {
 protected:
  void Watch(float seconds) {
    for (int frame = 0; frame < int(seconds / 0.02f); frame++) {
      Frames(1);
      DrawList list(graphics.pictures);
      Stage::Draw(list, {});
    }
  }
  Graphics graphics{"assets"};
};

TEST_F(FigureTest, AMeleeCanBeReadWhileItsPlacesStay) {
  std::vector<EnemyBase*> foes;
  for (const Vec2 place : {Vec2{0, 0}, Vec2{0.1f, 0.3f}, Vec2{0.2f, -0.2f}}) {
    TestHero& hero = Hero(place);
    // Without damage on either side nobody falls, and the melee lasts as long as the test watches
    // it.
    hero.Stats().SetBase(RPGStatType::Damage, 0);
    hero.SearchTarget().SetBlockNumber(3);
  }
  for (int i = 0; i < 8; i++) {
    // The remainders by 3 and 4 give all eight foes different starting places: number 5 begins at
    // (-3.4, -0.1).
    EnemyBase& foe = Enemy(3004, {-3 - 0.2f * float(i % 3), 0.2f * float(i % 4) - 0.3f});
    foe.Stats().SetBase(RPGStatType::Damage, 0);
    foe.MoveToEndPoint({{9, foe.Place().y}});
    foes.push_back(&foe);
  }
  Watch(7);
  std::vector<Vec2> places, seen;
  for (const EnemyBase* foe : foes) places.push_back(foe->Place());
  {
    const AsSeen asSeen;
    for (const EnemyBase* foe : foes) {
      if (!foe->CurrentTarget()) continue;
      // Each foe is compared with those before it, which covers every pair of fighting foes once.
      for (const Vec2 other : seen) EXPECT_GT(Distance(foe->Place(), other), 0.45f);
      seen.push_back(foe->Place());
      EXPECT_LT(foe->Place().x, foe->CurrentTarget()->Place().x - 0.4f);
      EXPECT_GT(foe->Object().LocalScale().x, 0);
    }
  }
  EXPECT_GE(seen.size(), 6u);
  // Read after the scope of asSeen has closed. The comparison is exact: the shift must leave no
  // trace in the real places.
  for (std::size_t i = 0; i < foes.size(); i++) EXPECT_EQ(foes[i]->Place(), places[i]);
}

// His marks lie where he is; and who stands on a tower stays there.
TEST_F(FigureTest, NobodyPushesABossOrAGunnerAside) {
  const auto& tower = static_cast<ShooterTower&>(Build(2001, {0.3f, 0}));
  TestHero& hero = Hero({0, 0});
  hero.Stats().SetBase(RPGStatType::Damage, 0);
  EnemyBase &boss = Target({0.4f, 0.1f}), &other = Target({0.4f, -0.1f});
  boss.mySize = UnitSize::Boss;
  const auto places = [&] {
    std::vector<Vec2> all{boss.Place()};
    for (const SoldierBase* one : tower.Soldiers()) all.push_back(one->Place());
    return all;
  };
  Watch(3);
  ASSERT_TRUE(boss.CurrentTarget());
  const std::vector<Vec2> before = places();
  const Vec2 others = other.Place();
  // Lives to the end of the test, so both checks below read places as seen, against those noted
  // before. That the other enemy has moved shows that shifting was at work at all.
  const AsSeen asSeen;
  EXPECT_EQ(places(), before);
  EXPECT_NE(other.Place(), others);
}

}  // namespace
}  // namespace Drevan
