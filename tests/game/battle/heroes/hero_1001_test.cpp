/*
 * Checks hero 1001: her leap with its stun, the counted hard blow, the cape against physical
 * damage and the shield for friends. Expected values come from the hero's own data rows, so a
 * change of balance doesn't break the tests. Each test spawns her with just the skill levels it
 * needs, lets simulated seconds pass and looks at health, states or recorded hits. The waits are
 * tied to the length of her motions and cooldowns.
 */
#include "game/battle/units/status/shield_point.h"
#include "tests/game/battle/heroes/hero_test.h"

namespace Drevan {
namespace {

using namespace Engine;

class Hero1001Test : public HeroTest {
 protected:
  HeroBase& Spawn(Vec2 place, std::array<int, 4> levelSkills = {1, 0, 0, 0}) {
    return HeroTest::Spawn(1001, place, levelSkills);
  }
  static HeroSlot& SlotOf(HeroBase& hero) { return *hero.slot; }
  static const HeroData1001& Rows(const HeroBase& hero) { return HeroTest::Rows<HeroData1001>(hero); }
};

TEST_F(Hero1001Test, LeapsToAPlaceAndStunsWhoStandsThere) {
  HeroBase& hero = Spawn({-4, 0});
  HeroSlot& slot = SlotOf(hero);
  const HeroData1001::ActiveSkill& row = Rows(hero).active[0];
  EnemyBase &near = Sturdy({4.5f, 0}), &far = Sturdy({8, 0}), &flyer = Sturdy({4, 0.5f});
  // It is as close to {4, 0} as the near one, half a unit, so only its flying can spare it.
  flyer.SetMoveType(MoveType::Fly);
  std::vector<float> hits;
  near.onGetHurt.Add([&](const DamageInfo& hit) { hits.push_back(hit.value); });

  EXPECT_TRUE(slot.UseSkill({50, 0}));  // no ground to leap to
  Seconds(0.1f);
  // The order is taken but the skill is not spent. The place becomes her default place instead.
  EXPECT_TRUE(slot.IsSkillReady());
  EXPECT_EQ(hero.posDefault, (Vec2{50, 0}));

  EXPECT_TRUE(slot.UseSkill({4, 0}));
  EXPECT_FALSE(slot.IsSkillReady());
  EXPECT_NEAR(slot.CooldownLeft(), row.cooldown, 0.1f);
  // Long enough to land and too short for a usual blow, so the leap's hit stands alone.
  Seconds(1.45f);
  EXPECT_NEAR(Distance(hero.Place(), {4, 0}), 0, 0.01f);
  EXPECT_EQ(hits, std::vector{row.baseDamage});
  EXPECT_EQ(near.State().Current(), ActionState::Stun);
  for (EnemyBase* spared : {&far, &flyer}) EXPECT_TRUE(spared->Stats().GetHealth()->IsFull());
  Seconds(2);
  EXPECT_EQ(hero.CurrentTarget(), &near);
  EXPECT_GT(hits.size(), 1u);
}

TEST_F(Hero1001Test, WhoFallsInTheMiddleOfALeapComesBackAsGoodAsNew) {
  HeroBase& hero = Spawn({0, 0});
  HeroSlot& slot = SlotOf(hero);
  slot.UseSkill({4, 0});
  // She is still in the air.
  Seconds(0.6f);
  hero.GetHurt(DamageInfo(hero, 1e6f));
  Seconds(hero.GetReviveTime() + 3);
  EXPECT_TRUE(hero.CanControl());
  hero.TouchMove({2, 2});
  Seconds(3);
  EXPECT_NEAR(Distance(hero.Place(), {2, 2}), 0, 0.05f);
  EnemyBase& enemy = Sturdy({2.8f, 2});
  Seconds(1);
  // Blocking shows that her body works again after a leap that was never finished.
  EXPECT_EQ(enemy.BlockCollider().Blocker(), &hero);
  EXPECT_TRUE(slot.UseSkill({4, 0}));
}

TEST_F(Hero1001Test, EverySoManyBlowsOneIsHard) {
  HeroBase& hero = Spawn({0, 0}, {1, 1, 0, 0});
  const HeroData1001::PassiveSkill1& row = Rows(hero).passive1[0];
  // She must outlive the enemy's blows for two full rounds.
  hero.Stats().SetBase(RPGStatType::Health, 1e6f);
  EnemyBase& enemy = Sturdy({0.5f, 0});
  int blows = 0, normal = 0;
  std::vector<int> hard;
  hero.GetAttackMelee()->onStart.Add([&] {
    blows++;
    if (hero.Spine().IsPlaying(Motion::SkillPassive1)) hard.push_back(blows);
  });
  std::vector<float> hardHits;
  enemy.onGetHurt.Add([&](const DamageInfo& hit) {
    if (hit.damageDetectType == DamageDetectType::NormalAttack)
      normal++;
    else
      hardHits.push_back(hit.value);
  });
  // The start of one more blow shows that the hit of the last hard one has landed, while its own
  // hasn't. If every is 4, it stops at blow 9 with hard ones at 4 and 8 and 6 normal hits.
  const int every = row.basicAttackCountEffect;
  while (blows < 2 * every + 1) Seconds(0.1f);
  EXPECT_EQ(hard, (std::vector{every, 2 * every}));
  EXPECT_EQ(normal, 2 * (every - 1));
  const float damage = row.damageBaseOnAtk * hero.Stats().Value(RPGStatType::Damage);
  EXPECT_EQ(hardHits, (std::vector{damage, damage}));
}

TEST_F(Hero1001Test, TakesLessFromBladesButNotFromMagic) {
  HeroBase &plain = Spawn({0, 0}), &tough = Spawn({5, 0}, {1, 0, 1, 0});
  const float reduce = Rows(tough).passive2[0].reducePhysicDamage;
  DamageInfo hit(plain, 100);
  // With a reduction of zero the next check would pass without the skill.
  EXPECT_GT(reduce, 0);
  EXPECT_NEAR(tough.TakeDamage(hit), plain.TakeDamage(hit) * (1 - reduce), 0.01f);
  hit.damageType = DamageType::Magical;
  EXPECT_EQ(tough.TakeDamage(hit), plain.TakeDamage(hit));
}

TEST_F(Hero1001Test, ShieldsFriendsInAQuietMoment) {
  HeroBase& hero = Spawn({0, 0}, {1, 0, 0, 1});
  const HeroData1001::PassiveSkill3& row = Rows(hero).passive3[0];
  hero.Stats().SetBase(RPGStatType::Health, 1e6f);
  // One stands 0.2 inside the region, the other 1 outside.
  TestHero &friendly = Hero({0, -row.region + 0.2f}), &far = Hero({0, -row.region - 1});
  const float armor = friendly.Stats().Value(RPGStatType::Armor);
  const auto shieldOf = [](Dummy& unit) { return unit.Stats().GetHealth()->GetShieldPoint(); };
  // Someone to fight, so that she has to find her quiet moment between blows.
  Sturdy({0.6f, 0.6f});
  Seconds(row.cooldown - 0.1f);
  EXPECT_EQ(shieldOf(friendly), nullptr);
  bool wasInABlow = false;
  for (int frame = 0; frame < 100 && !shieldOf(friendly); frame++) {
    // Read before the frame runs, so after the loop it tells whether she was in a blow just before
    // the shield came.
    wasInABlow = hero.GetAttackMelee()->IsAttacking();
    Frames(1);
  }
  EXPECT_FALSE(wasInABlow) << "between two blows there is a quiet moment, too";
  ASSERT_NE(shieldOf(friendly), nullptr);
  EXPECT_EQ(shieldOf(friendly)->Value(), row.valueShield);
  EXPECT_GT(friendly.Stats().Value(RPGStatType::Armor), armor);
  EXPECT_EQ(shieldOf(far), nullptr);
  Seconds(row.time + 0.1f);
  EXPECT_EQ(shieldOf(friendly), nullptr);
  EXPECT_EQ(friendly.Stats().Value(RPGStatType::Armor), armor);
}

}  // namespace
}  // namespace Drevan
