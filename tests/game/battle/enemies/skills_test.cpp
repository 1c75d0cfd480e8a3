#include "game/battle/enemies/skills.h"
#include "game/battle/units/contact/projectile.h"
#include "game/battle/units/status/control_statuses.h"
#include "tests/game/battle/enemies/enemies_test.h"
#include "tests/game/data/figure_of.h"

namespace Drevan {
namespace {

using namespace Engine;

class EnemySkillsTest : public EnemiesTest {};

TEST_F(EnemySkillsTest, BlowsStunAndMakeBleedUnlessSilenced) {
  struct {
    int id;
    StatusType status;
    bool evenWhenSilenced;
  } cases[] = {{3009, StatusType::Stun, false},      {3011, StatusType::Bleed, false}, {3012, StatusType::Bleed, true},
               {3015, StatusType::Stun, false},      {3034, StatusType::Stun, false},  {3033, StatusType::Bleed, true},
               {3035, StatusType::WeakenArmor, true}};
  for (const auto& [id, status, evenWhenSilenced] : cases)
    for (const bool silenced : {false, true}) {
      SCOPED_TRACE(std::to_string(id) + (silenced ? " silenced" : ""));
      TestHero& hero = Rock({0.9f, 0});
      EnemyBase& enemy = Walker(id, {0, 0});
      if (silenced) enemy.StatusController().Add<SilentStatus>(StatusOverTimeConfig{.creator = hero, .lifeTime = 100});
      bool was = false;
      for (int frame = 0; frame < 2000; frame++) {
        Frames(1);
        was = was || hero.StatusController().ExistStatus(status);
      }
      EXPECT_EQ(was, !silenced || evenWhenSilenced);
      Pool::Despawn(hero.Object());
      Pool::Despawn(enemy.Object());
      Frames(2);
    }
}

TEST_F(EnemySkillsTest, RagesOnceInALifeWhenBadlyHurt) {
  for (int id : {3005, 3023}) {
    SCOPED_TRACE(id);
    EnemyBase* enemy = &Walker(id, {0, 0});
    const auto& row = SkillRow<EnemyRage>(*enemy);
    const auto damage = [&] { return enemy->Stats().Value(RPGStatType::Damage); };
    const float usual = damage();
    for (int life = 0; life < 2; life++) {
      Hurt(*enemy, 0.9f - row.percentHp);
      EXPECT_EQ(damage(), usual);
      Hurt(*enemy, 0.2f);
      EXPECT_NEAR(damage(), usual * (1 + row.percentIncreaseDamage), 0.01f);
      Seconds(row.secondApply + 0.1f);
      EXPECT_EQ(damage(), usual);
      Hurt(*enemy, 0.1f);
      EXPECT_EQ(damage(), usual);
      Hurt(*enemy, 1);
      Seconds(4);
      enemy = &Walker(id, {0, 0});
    }
    Pool::Despawn(enemy->Object());
    Frames(2);
  }
}

TEST_F(EnemySkillsTest, TheBlowInWhichItsRageBeginsLands) {
  for (int id : {3005, 3023})
    for (int round = 0; round < 8; round++) {
      SCOPED_TRACE(std::to_string(id) + " round " + std::to_string(round));
      EnemyBase& enemy = Walker(id, {0, 0});
      TestHero& hero = Rock({0.7f, 0});
      int blows = 0;
      hero.onGetHurt.Add([&](const DamageInfo&) { blows++; });
      while (!enemy.GetAttackMelee()->IsAttacking()) Frames(1);
      Hurt(enemy, 0.9f);
      while (enemy.GetAttackMelee()->IsAttacking()) Frames(1);
      EXPECT_EQ(blows, 1);
      Pool::Despawn(hero.Object());
      Pool::Despawn(enemy.Object());
      Frames(2);
    }
}

TEST_F(EnemySkillsTest, ASlowedOneIsStillSlowedInItsRage) {
  EnemyBase& enemy = Walker(3034, {0, 0});
  const auto speed = [&](RPGStatType stat) { return enemy.Stats().Value(stat); };
  const float walks = speed(RPGStatType::MoveSpeed), strikes = speed(RPGStatType::AttackSpeed);
  constexpr float slow = 0.4f;
  for (RPGStatType stat : {RPGStatType::MoveSpeed, RPGStatType::AttackSpeed})
    enemy.Stats().AddStatModifier(stat, {.order = ModifierType::TotalPercent, .value = -slow});
  Hurt(enemy, 0.6f);
  Frames(2);
  EXPECT_NEAR(speed(RPGStatType::MoveSpeed),
              walks * (1 + FigureOf(enemy.Table(), "allSkill2.percentIncreaseMoveSpeed") - slow), 0.001f);
  EXPECT_NEAR(speed(RPGStatType::AttackSpeed),
              strikes * (1 + FigureOf(enemy.Table(), "allSkill2.percentIncreaseAttackSpeed") - slow), 0.001f);
}

// Each stomp as its moment in the animation comes; nobody who isn't near enough feels it.
TEST_F(EnemySkillsTest, StompsUnderWhoeverHoldsItUp) {
  for (int id : {3033, 3035}) {
    SCOPED_TRACE(id);
    EnemyBase& enemy = Walker(id, {0, 0});
    const bool isDouble = id == 3035;
    const auto& light = SkillRow<EnemyData3033Skill>(Enemy(3033, {-9, 9}));
    const auto& heavy = SkillRow<EnemyData3035Skill>(Enemy(3035, {-9, 9}));
    const std::vector<float> expected =
        isDouble ? std::vector{heavy.damageLight, heavy.damageHeavy} : std::vector{light.damage};
    Seconds(isDouble ? heavy.cooldown : light.cooldown);
    TestHero &hero = Rock(enemy.Place() + Vec2{0.8f, 0}), &far = Rock(enemy.Place() + Vec2{0, 4});
    std::vector<float> hits;
    int felt = 0;
    hero.onGetHurt.Add([&](const DamageInfo& hit) {
      if (std::ranges::count(expected, hit.value)) hits.push_back(hit.value);
    });
    far.onGetHurt.Add([&](const DamageInfo&) { felt++; });
    for (int frame = 0; frame < 400 && hits.size() < expected.size(); frame++) Frames(1);
    EXPECT_EQ(hits, expected);
    EXPECT_EQ(hero.State().Current(), ActionState::Stun);
    EXPECT_EQ(felt, 0);
    Seconds(2);
    EXPECT_EQ(enemy.State().Current(), ActionState::AttackMelee);
    for (Dummy* one : {static_cast<Dummy*>(&hero), static_cast<Dummy*>(&far), static_cast<Dummy*>(&enemy)})
      Pool::Despawn(one->Object());
    Frames(2);
  }
}

TEST_F(EnemySkillsTest, AToffeeHushesThoseWhereItLands) {
  TestHero &hero = Rock({2, 0}), &friendly = Rock({2.5f, 0.3f}), &far = Rock({8, 8});
  EnemyBase& enemy = Walker(3027, {0, 0});
  bool hushed = false, alsoHushed = false;
  for (int frame = 0; frame < 700; frame++) {
    Frames(1);
    hushed = hushed || hero.State().CheckSilent();
    alsoHushed = alsoHushed || friendly.State().CheckSilent();
    EXPECT_FALSE(far.State().CheckSilent());
  }
  EXPECT_TRUE(hushed && alsoHushed);
  EXPECT_NE(enemy.State().Current(), ActionState::SkillPassive1);
}

TEST_F(EnemySkillsTest, ANewLifeDoesNotWaitForTheCooldownOfTheLast) {
  for (int life = 0; life < 2; life++) {
    SCOPED_TRACE(life);
    TestHero& hero = Rock({2, 0});
    EnemyBase& enemy = Walker(3027, {0, 0});
    int frames = 0;
    while (enemy.State().Current() != ActionState::SkillPassive1 && frames < 50) Frames(1), frames++;
    EXPECT_LT(frames, 50);
    Pool::Despawn(hero.Object());
    Pool::Despawn(enemy.Object());
    Frames(2);
  }
}

TEST_F(EnemySkillsTest, ShootsOnceFartherThanItSees) {
  EnemyBase& enemy = Walker(3024, {-5, 0});
  enemy.Stats().SetBase(RPGStatType::MoveSpeed, 0);
  const float sight = enemy.EnemyData().detectRangeAttack;
  TestHero& hero = Rock({-5 + sight + 0.8f, 0});
  int hits = 0;
  hero.onGetHurt.Add([&](const DamageInfo&) { hits++; });
  Seconds(FigureOf(enemy.Table(), "skill1.timeDoSkill") - 0.2f);
  EXPECT_EQ(hits, 0);
  Seconds(8);
  EXPECT_EQ(hits, 1);
  EXPECT_EQ(enemy.State().Current(), ActionState::Move);
}

// After each toffee and each far shot, also when somebody else stands near.
TEST_F(EnemySkillsTest, OneThatIsHeldGoesOnFightingItsHolder) {
  for (int id : {3024, 3027}) {
    SCOPED_TRACE(id);
    EnemyBase& enemy = Walker(id, {0, 0});
    TestHero& holder = Rock({0.7f, 0});
    Seconds(0.5f);
    ASSERT_EQ(enemy.BlockCollider().Blocker(), &holder);
    TestHero& other = Rock({0.2f, 1.3f});
    int blows = 0;
    holder.onGetHurt.Add([&](const DamageInfo& hit) { blows += hit.attackType == AttackType::Melee; });
    Seconds(40);
    EXPECT_LT(Distance(enemy.Place(), holder.Place()), 1);
    EXPECT_GT(blows, 15);
    for (Dummy* one : {static_cast<Dummy*>(&holder), static_cast<Dummy*>(&other), static_cast<Dummy*>(&enemy)})
      Pool::Despawn(one->Object());
    Frames(2);
  }
}

TEST_F(EnemySkillsTest, ADrumMakesNeighboursRunButNoDrummer) {
  EnemyBase &drummer = Walker(3006, {0, 0}), &other = Walker(3006, {0.5f, 0}), &neighbour = Walker(3001, {0.5f, 0.5f}),
            &far = Walker(3001, {-8, 0});
  const auto speed = [](EnemyBase& one) {
    return one.Stats().Value(RPGStatType::MoveSpeed) / one.EnemyData().moveSpeed;
  };
  Seconds(FigureOf(drummer.Table(), "allSkill1.cooldown") + 0.2f);
  EXPECT_NEAR(speed(neighbour), 1 + FigureOf(drummer.Table(), "allSkill1.percentIncreaseMoveSpeed"), 0.01f);
  for (EnemyBase* one : {&drummer, &other, &far}) EXPECT_NEAR(speed(*one), 1, 0.01f);
}

TEST_F(EnemySkillsTest, SoupHealsTheWoundedAroundInTheirOrder) {
  EnemyBase& cook = Walker(3007, {0, 0});
  const int most = int(FigureOf(cook.Table(), "allSkill1.maxUnit"));
  Seconds(FigureOf(cook.Table(), "allSkill1.cooldown") + 0.5f);
  EXPECT_EQ(cook.State().Current(), ActionState::Move);  // nobody is hurt
  std::vector<EnemyBase*> hurt;
  for (int i = 0; i <= most; i++) {
    hurt.push_back(&Walker(3005, cook.Place() + Vec2{0.2f * float(i), 0}));
    Frames(2);
  }
  for (EnemyBase* one : hurt) Hurt(*one, 0.4f);
  const auto health = [](EnemyBase* one) { return one->Stats().GetHealth()->CurrentValue(); };
  const float before = health(hurt[0]);
  Frames(2);
  EXPECT_EQ(cook.State().Current(), ActionState::UseSkill);
  Seconds(0.8f);
  for (int i = 0; i <= most; i++)
    EXPECT_NEAR(health(hurt[std::size_t(i)]), before + (i < most ? FigureOf(cook.Table(), "allSkill1.valueHp") : 0),
                0.1f)
        << i;
  Seconds(0.5f);
  EXPECT_EQ(cook.State().Current(), ActionState::Move);
}

TEST_F(EnemySkillsTest, AThrownLadleFollowsWhoDoesNotStandStill) {
  Walker(3007, {0, 0}).Stats().SetBase(RPGStatType::MoveSpeed, 0);
  TestHero& runner = Rock({2, 0});
  int hits = 0;
  runner.onGetHurt.Add([&](const DamageInfo&) { hits++; });
  for (int i = 0; i < 600; i++) {
    const float turn = float(i) * 0.03f;
    runner.Object().SetPosition(Vec2{2 * std::cos(turn), 2 * std::sin(turn)});
    Frames(1);
  }
  EXPECT_GE(hits, 5);
}

TEST_F(EnemySkillsTest, WhoStepsAsideIsMissedByADreamOrASplinter) {
  for (const auto& [id, speed] : {std::pair{30201, 10.f}, {3038, 8.f}}) {
    SCOPED_TRACE(id);
    EnemyBase& enemy = Walker(id, {0, 0});
    enemy.Stats().SetBase(RPGStatType::MoveSpeed, 0);
    TestHero& hero = Rock({1.7f, 0});
    int hits = 0;
    hero.onGetHurt.Add([&](const DamageInfo&) { hits++; });
    BaseBullet* shot = nullptr;
    for (int frame = 0; frame < 300 && !shot; frame++) {
      Frames(1);
      shot = Scenes::Find<BaseBullet>();
    }
    ASSERT_TRUE(shot);
    const Vec2 from = shot->Position().Flat(), way = Vec2{1.7f, 0.25f} - from;
    hero.SetPlace({1.7f, 2});
    Frames(5);
    EXPECT_NEAR(Distance(shot->Position().Flat(), from + way.Normalized() * speed * 0.1f), 0, 0.01f);
    Seconds(0.3f);
    EXPECT_EQ(hits, 0);
    for (SceneObject* one : {&shot->Object(), &hero.Object(), &enemy.Object()}) Pool::Despawn(*one);
    Frames(2);
  }
}

TEST_F(EnemySkillsTest, ThrowsJarsThatOthersStepOutOf) {
  for (int id : {3008, 3016, 3028}) {
    SCOPED_TRACE(id);
    followers.clear();
    EnemyBase& enemy = Walker(id, {-8, 0.5f});
    const auto& row = SkillRow<EnemySummon>(enemy);
    Seconds(float(row.cooldown) - 0.2f);
    EXPECT_EQ(enemy.State().Current(), ActionState::Move);
    Seconds(id == 3016 ? 5.5f : 2.5f);
    ASSERT_EQ(int(followers.size()), row.numberSummon);
    for (const auto& one : followers) {
      EXPECT_TRUE(std::ranges::count(row.summonEnemyIds, one->Id()));
      EXPECT_LT(Distance(one->Place(), enemy.Place()), 1.6f);
      Pool::Despawn(one->Object());
    }
    EXPECT_EQ(enemy.State().Current(), ActionState::Move);
    Pool::Despawn(enemy.Object());
    Frames(2);
  }
}

TEST_F(EnemySkillsTest, NoJarsComeOutOfTheIce) {
  EnemyBase& enemy = Walker(3028, {-8, 0.5f});
  Seconds(float(SkillRow<EnemySummon>(enemy).cooldown) + 0.3f);
  ASSERT_EQ(enemy.State().Current(), ActionState::SkillPassive1);
  enemy.StatusController().Add<EnemyFreezeOverTime>(StatusOverTimeConfig{.lifeTime = 1});
  Seconds(4);
  EXPECT_TRUE(followers.empty());
  EXPECT_EQ(enemy.State().Current(), ActionState::Move);
}

// They count as there until the last of those in them is out.
TEST_F(EnemySkillsTest, WhoComesOutOfAFallenOneWalksOnInItsPlace) {
  struct {
    int id, count;
    std::vector<int> kinds;
  } cases[] = {{3010, 4, {3001, 3004}}, {3012, 1, {3004}}, {3014, 1, {3001}}, {3013, 0, {}}, {3032, 0, {}}};
  for (const auto& [id, count, kinds] : cases) {
    SCOPED_TRACE(id);
    left = 0;
    followers.clear();
    EnemyBase& enemy = Walker(id, {0, 0});
    Hurt(enemy, 1);
    for (int frame = 0; frame < 200 && !left; frame++) Frames(1);
    EXPECT_EQ(left, 1);
    ASSERT_EQ(int(followers.size()), count);
    Seconds(2);
    EXPECT_EQ(left, 1);
    EXPECT_FALSE(enemy.Object().IsActive());
    for (const auto& one : followers) {
      EXPECT_TRUE(std::ranges::count(kinds, one->Id()));
      EXPECT_GT(one->Place().x, 0.5f);
      EXPECT_NEAR(one->Place().y, 0, 0.01f);
      Pool::Despawn(one->Object());
    }
    Frames(2);
  }
}

}  // namespace
}  // namespace Drevan
