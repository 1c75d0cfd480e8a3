/*
 * Checks hero 1002: when she shoots and when she strikes, several arrows at a time, the charged
 * shot with its changing range, and the burning rain. Most tests record hits on an enemy through
 * its listener and compare them with values from her data rows. The order of waits matters, as
 * ranges and hits are read between the stages of a skill.
 */
#include "tests/game/battle/heroes/hero_test.h"

namespace Drevan {
namespace {

using namespace Engine;

class Hero1002Test : public HeroTest {
 protected:
  HeroBase& Spawn(std::array<int, 4> levelSkills = {1, 0, 0, 0}) { return HeroTest::Spawn(1002, Vec2(), levelSkills); }
  static const HeroData1002& Rows(const HeroBase& hero) { return HeroTest::Rows<HeroData1002>(hero); }
  // The listener keeps a reference to the vector, which must live as long as the victim can be
  // hurt.
  static std::vector<DamageInfo>& Record(Dummy& victim, std::vector<DamageInfo>& hits) {
    victim.onGetHurt.Add([&](const DamageInfo& hit) { hits.push_back(hit); });
    return hits;
  }
};

TEST_F(Hero1002Test, ShootsWhoIsInRangeAndStrikesWhoIsNear) {
  HeroBase& hero = Spawn();
  const float range = hero.GetHeroStatBase().detectRangeAttack;
  EnemyBase &near = Sturdy({range - 0.2f, 0}), &far = Sturdy({range + 1, 0});
  std::vector<DamageInfo> shots, blows;
  Record(near, shots);
  Seconds(3);
  ASSERT_GE(shots.size(), 2u);
  EXPECT_EQ(shots[0].attackType, AttackType::Range);
  // She shoots from where she stands and doesn't walk up to her target.
  EXPECT_EQ(hero.Place(), Vec2());
  EXPECT_TRUE(far.Stats().GetHealth()->IsFull());

  Record(Sturdy({0.5f, 0}), blows);
  Seconds(3);
  ASSERT_GE(blows.size(), 1u);
  EXPECT_EQ(blows[0].attackType, AttackType::Melee);
}

TEST_F(Hero1002Test, ShootsSeveralArrowsAtATimeAllAtTheLastEnemy) {
  HeroBase& hero = Spawn({1, 3, 0, 0});
  const int arrows = Rows(hero).passive1[2].numberArrows;
  std::vector<DamageInfo> hits;
  // It is the nearer one, so it would draw arrows if she could choose it.
  Sturdy({2, 0}).canChooseIsTarget = false;  // it is underground, and gets none
  Record(Sturdy({2.5f, 0}), hits);
  int most = 0;
  for (int frame = 0; frame < 1500; frame++) {
    // Emptied before each frame, so the size afterwards is the number of arrows that landed
    // together. Several come only now and then, hence the many frames.
    hits.clear();
    Frames(1);
    most = std::max(most, int(hits.size()));
  }
  EXPECT_EQ(most, arrows);
}

TEST_F(Hero1002Test, SeesFartherUntilTheFirstChargedShotAndFartherStillBeforeIt) {
  HeroBase& hero = Spawn({1, 0, 1, 1});
  const HeroData1002& rows = Rows(hero);
  const float range = hero.GetHeroStatBase().detectRangeAttack, wide = range * (1 + rows.passive2[0].detectRangeBonus);
  const auto sees = [&] { return hero.SearchTarget().GetRangeAttack(); };
  EXPECT_NEAR(sees(), wide, 0.001f);
  Seconds(rows.passive3[0].cooldown + 0.1f);
  // The two bonuses multiply: a range of 5 with a bonus of 0.2 is 6, and a regionDetect of 1.5
  // makes it 9.
  EXPECT_NEAR(sees(), wide * rows.passive3[0].regionDetect, 0.001f);

  EnemyBase &target = Sturdy({3, 0}), &neighbour = Sturdy({3.6f, 0});
  std::vector<DamageInfo> hits, others;
  Record(target, hits);
  Record(neighbour, others);
  Seconds(0.4f);
  EXPECT_EQ(hero.State().Current(), ActionState::SkillPassive3);
  hero.TouchMove({-5, 0});  // not now
  Seconds(1.2f);
  // The shot takes the passive bonus away as well, down to the bare range of the table.
  EXPECT_NEAR(sees(), range, 0.001f);
  const float damage = hero.Stats().Value(RPGStatType::Damage) * rows.passive3[0].damageBaseOnAtk;
  for (const auto* one : {&hits, &others}) {
    ASSERT_EQ(one->size(), 1u);
    EXPECT_NEAR(one->front().value, damage, 0.01f);
  }
  // The order given in the middle of the shot was dropped, not put off.
  EXPECT_EQ(hero.Place(), Vec2());

  // Another life begins with the range of the table, too.
  hero.Object().SetActive(false);
  hero.Object().SetActive(true);
  EXPECT_NEAR(sees(), wide, 0.001f);
}

TEST_F(Hero1002Test, LetsBurningArrowsRain) {
  HeroBase& hero = Spawn();
  HeroSlot& slot = *hero.slot;
  const HeroData1002::ActiveSkill& row = Rows(hero).active[0];
  std::vector<DamageInfo> hits;
  Record(Sturdy({6, 0}), hits);
  EXPECT_TRUE(slot.UseSkill({6, 0}));
  EXPECT_FALSE(slot.IsSkillReady());
  Seconds(2.2f);
  const float damage = hero.Stats().Value(RPGStatType::Damage) * row.damageBaseOnAtk;
  ASSERT_GE(hits.size(), 1u);
  EXPECT_NEAR(hits[0].value, damage, 0.01f);
  // The arrow's own damage is checked and out of the way, so that what follows must be fire alone.
  hits.clear();
  Seconds(row.time + 1);
  ASSERT_GE(hits.size(), 2u);
  for (const DamageInfo& burn : hits) EXPECT_EQ(burn.value, row.damageBurning);
  hits.clear();
  Seconds(3);
  EXPECT_TRUE(hits.empty());
}

}  // namespace
}  // namespace Drevan
