#include "game/battle/enemies/bosses/boss.h"
#include "game/battle/heroes/troupe_1007.h"
#include "game/battle/spells/spell_unit.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/battle/units/swallow.h"
#include "tests/game/battle/heroes/hero_test.h"

namespace Drevan {
namespace {

using namespace Engine;

std::vector<Hero1007Clone*> Clones() {
  std::vector<Hero1007Clone*> found = Scenes::FindAll<Hero1007Clone>();
  std::erase_if(found, [](const Hero1007Clone* one) { return !one->IsAlive(); });
  return found;
}

TEST_F(HeroTest, RollosCopiesComeKeepToTheirPlacesAndGo) {
  HeroBase& hero = Spawn(1007, {0, 0}, {3, 0, 0, 0});
  const auto& row = Rows<HeroData1007>(hero).active[2];
  EnemyBase &near = Sturdy({1.5f, 0}), &far = Sturdy({6, 0});
  EXPECT_TRUE(hero.slot->UseSkill());
  Seconds(0.8f);
  EXPECT_TRUE(near.State().CheckSilent());
  EXPECT_FALSE(far.State().CheckSilent());
  Seconds(0.8f);
  EXPECT_EQ(int(Clones().size()), row.numberClone);
  Pool::Despawn(near.Object());
  Seconds(3);
  hero.TouchMove({-5, 0});
  Seconds(6);
  for (const Hero1007Clone* one : Clones()) EXPECT_LT(Distance(one->Place(), hero.Place()), 1.5f);
  Beat(hero, hero);
  Seconds(1);
  EXPECT_EQ(int(Clones().size()), row.numberClone);  // they go on without him
  Seconds(row.lifeTime - 10);
  EXPECT_TRUE(Clones().empty());
  EXPECT_EQ(Troupe::Of(hero).Count(), 0);
}

// Also when he falls while the balls are in the air, and whatever ends a copy.
TEST_F(HeroTest, RollosPlacesAreFreeAgainAfterEachCast) {
  HeroBase& hero = Spawn(1007, {0, 0}, {3, 0, 0, 0});
  const int copies = Rows<HeroData1007>(hero).active[2].numberClone;
  for (int round = 0; round < 4; round++) {
    SCOPED_TRACE(round);
    hero.slot->ClearCoolDown();
    EXPECT_TRUE(hero.slot->UseSkill());
    if (round % 2) {
      Seconds(0.8f);
      Beat(hero, hero);
      Seconds(hero.GetReviveTime() + 2);
      EXPECT_EQ(Troupe::Of(hero).Count(), 0);
    } else {
      Seconds(2);
      EXPECT_EQ(Troupe::Of(hero).Count(), copies);
      for (Hero1007Clone* one : Clones()) Beat(*one, hero);
      Seconds(2);
    }
  }
}

TEST_F(HeroTest, RollosVolunteersStepOutOfHisBlowsUpToACertainNumber) {
  HeroBase& hero = Spawn(1007, {0, 0}, {1, 3, 0, 0});
  const auto& row = Rows<HeroData1007>(hero).passive1[2];
  Sturdy({0.6f, 0});
  std::size_t most = 0;
  for (int i = 0; i < 120; i++) {
    Seconds(0.5f);
    most = std::max(most, Clones().size());
  }
  EXPECT_EQ(int(most), row.maxClone);
}

TEST_F(HeroTest, RollosCopiesBurstAndBringApplause) {
  HeroBase &hero = Spawn(1007, {0, 0}, {3, 0, 1, 1}), &friendly = Spawn(1001, {0, 1.5f});
  const auto& rows = Rows<HeroData1007>(hero);
  const auto speed = [](const HeroBase& one) { return one.Stats().Value(RPGStatType::AttackSpeed); };
  const float usual = speed(friendly);
  EXPECT_TRUE(hero.slot->UseSkill());
  Seconds(4);
  const float applauded = usual * (1 + rows.passive3[0].atkSpeedBonusPercent);
  EXPECT_NEAR(speed(friendly), applauded, 0.01f);
  friendly.AddStatModifierFor(0.1f, RPGStatType::AttackSpeed, {.order = rows.passive3[0].modifierType, .value = 0.1f});
  Seconds(0.2f);
  EXPECT_NEAR(speed(friendly), applauded, 0.01f) << "others may change it for a while";
  friendly.SetPlace({6, 6});
  Seconds(0.1f);
  EXPECT_EQ(speed(friendly), usual);
  friendly.SetPlace({0, 1.5f});
  Seconds(0.1f);
  EnemyBase& enemy = Sturdy(Clones().at(0)->Place() + Vec2{0.3f, 0});
  const std::vector<Hero1007Clone*> clones = Clones();
  for (Hero1007Clone* one : clones) Beat(*one, enemy);
  const float before = Lost(enemy);
  Seconds(0.8f);
  EXPECT_GE(Lost(enemy) - before, rows.passive2[0].damage);
  EXPECT_GT(speed(friendly), usual);
  Seconds(rows.passive3[0].auraLifeTime);
  EXPECT_EQ(speed(friendly), usual);
}

// Whoever looks for heroes may take a copy, but neither one whom a spell has summoned nor who can't be hit just now.
TEST_F(HeroTest, RollosCopiesPassForHeroes) {
  InstallSpells();
  HeroBase& hero = Spawn(1007, {0, 0}, {1, 0, 0, 0});
  HeroBase& absent = Spawn(1001, {5, 0});
  absent.GetBodyCollider()->Object().SetActive(false);
  Spell::SpellUnitBase::Spawn(4004, 1, nullptr)->ActiveSkillToTarget({-5, 0});
  EXPECT_TRUE(hero.slot->UseSkill());
  Seconds(2);
  std::map<const Dummy*, int> draws;
  for (int i = 0; i < 300; i++) draws[ChoosePrey(AlliesOnMap())]++;
  EXPECT_EQ(draws.size(), 3u);
  EXPECT_EQ(draws.count(&absent), 0u);
  for (const Hero1007Clone* copy : Clones()) EXPECT_GT(draws[copy], 50);
}

}  // namespace
}  // namespace Drevan
