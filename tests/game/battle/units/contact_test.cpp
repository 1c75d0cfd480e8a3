/*
 * Checks how hits find their victims: areas that strike for a moment, bullets that are lobbed, fly
 * straight or home in, and ground that burns. Each test places enemies around the middle, lets the
 * hero at (-5, 0) strike or shoot, runs time on and then compares the health that was lost. Where
 * it matters whether a shot hit or merely landed, its callback says so, and the test reads that
 * back with Said. The last test leaves contacts aside and checks the damage numbers themselves.
 */
#include "game/battle/units/contact/projectile.h"
#include "game/battle/units/contact/status_area.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/battle/units/status/effect_statuses.h"
#include "tests/game/battle/units/battle_world.h"

namespace Drevan {
namespace {

using namespace Engine;

class ContactTest : public BattleTest {
 protected:
  // Gives the missing health of each enemy, rounded and followed by a space, in the order asked
  // for. "30 0 " means that the first lost 30 and the second nothing; the last space belongs to
  // the expected text too.
  static std::string Lost(std::initializer_list<EnemyBase*> enemies) {
    std::string all;
    for (const EnemyBase* one : enemies)
      all += std::to_string(
                 int(std::lround(one->Stats().GetHealth()->StatValue() - one->Stats().GetHealth()->CurrentValue()))) +
             " ";
    return all;
  }
  // The fields are pasted as they are between the braces of the component, so they must be valid
  // JSON members without braces of their own.
  BaseBullet& Bullet(const char* fields) {
    const std::string json = R"({"like": "Art/Prefabs/GamePlays/Units/bullet", "components": {"BaseBullet": {)" +
                             std::string(fields) + "}}}";
    return Make<BaseBullet>(json.c_str(), {-3, 0});
  }

  TestHero& hero = Hero({-5, 0});
};

TEST_F(ContactTest, AWindowMeetsEverybodyInItOnce) {
  EnemyBase &near = Enemy(3001, {0, 0}), &beside = Enemy(3001, {0.5f, 0}), &far = Enemy(3001, {3, 0});
  HitSpec hit{.isAoe = true};
  hit.damage = 10;
  // Windows of no length, of less than a frame and of several frames must each hit once. Three
  // strikes of 10 make 30 for the two within the radius of 1; the third enemy stands 3 away.
  for (float time : {0.f, 0.001f, 0.1f}) {
    AreaHit{.radius = 1, .time = time}.Strike(hero, {0, 0}, hit);
    Seconds(0.5f);
  }
  EXPECT_EQ(Lost({&near, &beside, &far}), "30 30 0 ");
  // Looks on both sides of the delay: nothing at 0.4 seconds, the whole hit by 0.6.
  AreaHit{.radius = 1, .delayTime = 0.5f}.Strike(hero, {3, 0}, hit);
  Seconds(0.4f);
  EXPECT_EQ(Lost({&far}), "0 ");
  Seconds(0.2f);
  EXPECT_EQ(Lost({&far}), "10 ");
}

// A flyer escapes both a hit that spares flyers and one whose reach is Ground. With isAoe off, the
// enemy is not reached even on the ground.
TEST_F(ContactTest, WhomAHitReaches) {
  EnemyBase& enemy = Enemy(3001, {0, 0});
  struct Case {
    HitSpec hit;
    MoveType moves;
    bool reached;
  };
  const Case cases[] = {
      {{.isAoe = true}, MoveType::Fly, true},
      {{.isAoe = true, .sparesFlyers = true}, MoveType::Fly, false},
      {{.isAoe = true, .reach = MoveType::Ground}, MoveType::Fly, false},
      {{.isAoe = true, .reach = MoveType::Ground}, MoveType::Ground, true},
      {{.isAoe = false}, MoveType::Ground, false},
  };
  for (const Case& c : cases) {
    enemy.SetMoveType(c.moves);
    EXPECT_EQ(c.hit.Reaches(enemy, hero), c.reached);
  }
}

TEST_F(ContactTest, ALobbedShotMeetsWhoWalksOn) {
  EnemyBase& enemy = Enemy(3001, {0, 0});
  enemy.MoveToEndPoint({{1, 0}, {1, 5}});
  Seconds(0.9f);  // it is about to turn
  BaseBullet& bullet = Bullet(R"("lift": 0.23)");
  bullet.hit.damage = 10;
  bullet.Launch(hero, enemy, 0.5f, [](Dummy* hit) { Say(hit ? "hit" : "landed"); });
  Seconds(0.7f);
  EXPECT_EQ(Said(), "hit");
  EXPECT_EQ(Lost({&enemy}), "10 ");
}

TEST_F(ContactTest, AShotThatMissesLandsOnce) {
  EnemyBase &enemy = Enemy(3001, {0, 0}), &other = Enemy(3001, {0, 0.1f});
  Bullet(R"("staysAfterLanding": 2)").Launch(hero, enemy, 0.5f, [](Dummy* hit) { Say(hit ? "hit" : "landed"); });
  Seconds(0.2f);
  // Moves the target away in mid-flight, 0.2 seconds into 0.5. The shot then comes down beside the
  // other enemy, who must stay unhurt, and the callback gets null. The second that follows leaves
  // time for a wrong second call to show.
  enemy.SetPlace({4, 4});
  Seconds(1);
  EXPECT_EQ(Said(), "landed");
  EXPECT_EQ(Lost({&enemy, &other}), "0 0 ");
}

TEST_F(ContactTest, StraightAndHomingShots) {
  EnemyBase &first = Enemy(3001, {2, 0}), &second = Enemy(3001, {4, 0});
  // At speed 10 the bolt covers 10 units in its lifetime of 1 second, enough from x = -3 to pass
  // both enemies. After that it must be back at rest in the pool.
  BaseBullet& bolt = Bullet(R"("flight": "Straight", "speed": 10, "lifeTime": 1, "isAoe": true, "pierces": true)");
  bolt.hit.damage = 5;
  bolt.Launch(hero, second);
  Seconds(1.2f);
  EXPECT_EQ(Lost({&first, &second}), "5 5 ");
  EXPECT_TRUE(Pool::IsResting(bolt.Object()));

  BaseBullet& seeker = Bullet(R"("flight": "Homing", "speed": 5, "lifeTime": 3)");
  seeker.hit.damage = 5;
  seeker.Launch(hero, second);
  // The target moves after the launch, so a shot that kept its first direction would miss. From
  // (-3, 0) to (0, 4) is 5 units, one second at speed 5.
  second.SetPlace({0, 4});
  Seconds(1.5f);
  EXPECT_EQ(Lost({&first, &second}), "5 10 ");
}

TEST_F(ContactTest, GroundThatBurnsGoesOnBurningForAWhile) {
  SceneObject& fire = SceneObject::Make("fire");
  fire.layer = "field";
  fire.Add<Dump>().InitDump<DamageOverTime>(
      {.damage = 1, .interval = 1, .duration = 2, .effectOnType = {EffectOnType::GroundEnemy}}, hero);
  fire.Add<CircleCollider>().radius = 1;
  EnemyBase &enemy = Enemy(3001, {0, 0}), &flyer = Enemy(3001, {0, 0});
  flyer.SetMoveType(MoveType::Fly);
  Seconds(2.5f);
  // Three losses of 1 within 2.5 seconds, at an interval of 1, mean that the first comes at once
  // and not after an interval. The flyer is spared because effectOnType names ground enemies
  // alone.
  EXPECT_EQ(Lost({&enemy, &flyer}), "3 0 ");
  // Outside the fire the status runs on for its duration of 2 seconds, which brings two more
  // losses, and then it must be gone.
  enemy.SetPlace({5, 0});
  Seconds(5);
  EXPECT_EQ(Lost({&enemy, &flyer}), "5 0 ");
  EXPECT_FALSE(enemy.StatusController().ExistStatus(StatusType::DOT));
}

TEST_F(ContactTest, RollsFollowTheChanceAndDefencesTheKind) {
  RPGStatCollection& stats = hero.Stats();
  stats.SetBase(RPGStatType::Damage, 100);
  stats.SetBase(RPGStatType::CritDamage, 0.5f);
  stats.SetBase(RPGStatType::CritDamageBonus, 20);
  stats.SetBase(RPGStatType::CritChance, 0.25f);
  int criticals = 0;
  for (int i = 0; i < 2000; i++) {
    const auto roll = GetDamageCalculation::Calculate(hero);
    // CritDamage is a share and CritDamageBonus a percentage: 100 * (1 + 0.5 + 20 / 100) = 170.
    EXPECT_EQ(roll.value, roll.isCritical ? 170 : 100);
    criticals += roll.isCritical;
  }
  // A quarter of 2000 rolls is 500, with a standard deviation of about 19, so 80 leaves some four
  // deviations of room.
  EXPECT_NEAR(criticals, 500, 80);

  EnemyBase& enemy = Enemy(3001, {0, 0});
  enemy.Stats().SetBase(RPGStatType::Armor, 100);
  enemy.Stats().SetBase(RPGStatType::Resistance, -50);
  DamageInfo info(hero, 10);
  // The results fit damage * 100 / (100 + defence): armor 100 turns 10 into 5, resistance -50
  // turns it into 20, and true damage ignores both.
  for (auto [type, damage] : {std::pair{DamageType::Physical, 5}, {DamageType::Magical, 20}, {DamageType::True, 10}}) {
    info.damageType = type;
    EXPECT_FLOAT_EQ(enemy.TakeDamage(info), float(damage));
  }
}

}  // namespace
}  // namespace Drevan
