#include "game/battle/spells/spell_unit.h"
#include "game/battle/units/rally_soldier.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/unit_data_base.h"
#include "game/install.h"
#include "game/spells/spell_sheet.h"
#include "tests/game/battle/units/battle_world.h"
#include "tests/game/battle/units/card.h"

namespace Drevan::Spell {
namespace {

using namespace Engine;

// Both halves of each spell, as its sheet explains them.
class SpellCards : public BattleTest, public Witness {
 public:
  SpellCards() { InstallSpells(); }

  struct Card {
    int family;
    bool isActive;
    Measures (*measure)(SpellCards& test, SpellUnitBase& spell, TestHero& hero);  // who carries it, at {0, 0}
  };

  EnemyBase& Stands(Vec2 place) {
    EnemyBase& enemy = Watch(Enemy(3001, place));
    enemy.Stats().SetBase(RPGStatType::Health, 1e6f);
    for (RPGStatType stat : {RPGStatType::Armor, RPGStatType::Resistance, RPGStatType::Damage, RPGStatType::MoveSpeed})
      enemy.Stats().SetBase(stat, 0);
    return enemy;
  }
  static HealthPoint& HealthOf(const Dummy& unit) { return *unit.Stats().GetHealth(); }

  static constexpr int hits = 400;
  // The hero's target is hit so often. Whoever must not be hit meanwhile heals.
  EnemyBase& HitTarget(TestHero& hero, const std::function<void(EnemyBase&)>& afterEach = nullptr) {
    EnemyBase& enemy = Stands({0.6f, 0});
    SecondsUntil([&] { return hero.CurrentTarget(); });
    Frames(2);
    hero.Stats().SetBase(RPGStatType::AttackSpeed, 0.001f);
    for (int i = 0; i < hits; i++) {
      enemy.GetHurt(DamageInfo(hero, 0.001f));
      if (afterEach) afterEach(enemy);
    }
    Seconds(1);
    return enemy;
  }

  void Check(int id, const Card& card, int level) {
    TestHero& hero = Hero({0, 0});
    hero.Stats().SetBase(RPGStatType::Health, 1e6f);
    hero.Stats().SetBase(RPGStatType::HpRegeneration, 0);
    hero.Stats().SetBase(RPGStatType::Damage, 0.001f);
    SpellUnitBase& spell = *SpellUnitBase::Spawn(id, level, &hero);
    blows.clear();
    ExpectSays(DescribeSpell(id, level, card.isActive), card.measure(*this, spell, hero));
    for (Dummy* one : Scenes::FindAll<Dummy>()) Pool::Despawn(one->Object());
    spell.Object().Destroy();  // the next one knows nothing of it
    Seconds(1);
  }

  static const Card cards[];
};

const SpellCards::Card SpellCards::cards[] = {
    // Snow Globe: seconds frozen, seconds slower
    {4001, true,
     [](SpellCards& test, SpellUnitBase& spell, TestHero&) -> Measures {
       const EnemyBase& enemy = test.Stands({5, 0});
       spell.ActiveSkillToTarget({5, 0});
       const Measured frozen = Lasts(enemy, StatusType::Freeze);
       return {frozen, Lasts(enemy, StatusType::Cold)};
     }},
    {4001, false,
     [](SpellCards& test, SpellUnitBase&, TestHero& hero) -> Measures {
       std::size_t chilled = 0;
       test.HitTarget(hero, [&](EnemyBase& enemy) {
         chilled += enemy.StatusController().ExistStatus(StatusType::Cold);
         enemy.StatusController().RemoveStatus(StatusType::Cold);
       });
       return {Chance(chilled, hits)};
     }},
    // Hot Potato: damage; how often it answers, damage
    {4003, true,
     [](SpellCards& test, SpellUnitBase& spell, TestHero&) -> Measures {
       test.Stands({5, 0});
       spell.ActiveSkillToTarget({5, 0});
       Seconds(1);
       return {test.blows[0].damage};
     }},
    {4003, false,
     [](SpellCards& test, SpellUnitBase&, TestHero& hero) -> Measures {
       EnemyBase& enemy = test.Stands({0.6f, 0});
       for (int i = 0; i < hits; i++) hero.GetHurt(DamageInfo(enemy, 0.001f));
       Seconds(1);
       return {Chance(test.blows.size(), hits), test.blows[0].damage};
     }},
    // Sir Twinkle: damage of the star, the knight's health and damage; more armour and resistance for his hero
    {4004, true,
     [](SpellCards& test, SpellUnitBase& spell, TestHero&) -> Measures {
       test.Stands({5, 0});
       spell.ActiveSkillToTarget({5, 0});
       Seconds(10);
       const float star = test.blows[0].damage;
       const float knight = std::ranges::min_element(test.blows, {}, &Blow::damage)->damage;
       return {star, HealthOf(*Scenes::Find<RallySoldier>()).StatValue(), knight};
     }},
    {4004, false,
     [](SpellCards&, SpellUnitBase& spell, TestHero& hero) -> Measures {
       const auto value = [&](RPGStatType stat) { return hero.Stats().Value(stat); };
       const float armour = value(RPGStatType::Armor), resistance = value(RPGStatType::Resistance);
       spell.ActiveSkillToTarget({5, 0});
       Seconds(2);
       return {Percent(value(RPGStatType::Armor) / armour - 1),
               Percent(value(RPGStatType::Resistance) / resistance - 1)};
     }},
    // Picnic: health a second, seconds; health a second for its hero
    {4005, true,
     [](SpellCards&, SpellUnitBase& spell, TestHero&) -> Measures {
       TestHero& guest = Hero({5, 0});
       guest.Stats().SetBase(RPGStatType::Health, 1e6f);
       guest.Stats().SetBase(RPGStatType::HpRegeneration, 0);
       HealthOf(guest).SetCurrentValue(1);
       spell.ActiveSkillToTarget({5, 0});
       Seconds(0.5f);
       const float before = HealthOf(guest).CurrentValue();
       Seconds(1);
       const float healed = HealthOf(guest).CurrentValue() - before;
       const Measured lasts = Lasts(guest, StatusType::HealInstantOverTime);
       return {healed, InSeconds(lasts.value + 1.5f)};
     }},
    {4005, false,
     [](SpellCards&, SpellUnitBase&, TestHero& hero) -> Measures {
       HealthOf(hero).SetCurrentValue(1);
       Seconds(10.5f);
       return {(HealthOf(hero).CurrentValue() - 1) / 10};
     }},
    // Surprise Box: damage; how often a small one opens, damage
    {4006, true,
     [](SpellCards& test, SpellUnitBase& spell, TestHero&) -> Measures {
       test.Stands({5, 0});
       spell.ActiveSkillToTarget({5, 0});
       SecondsUntil([&] { return !test.blows.empty(); });
       return {test.blows[0].damage};
     }},
    {4006, false,
     [](SpellCards& test, SpellUnitBase&, TestHero& hero) -> Measures {
       test.HitTarget(hero, [](EnemyBase&) {});
       return {Chance(test.blows.size(), hits), test.blows[0].damage};
     }},
    // Scarecrow: health, seconds, damage a second; after how many hits, seconds of fear
    {4011, true,
     [](SpellCards& test, SpellUnitBase& spell, TestHero&) -> Measures {
       const EnemyBase& enemy = test.Stands({5.8f, 0});
       spell.ActiveSkillToTarget({5, 0});
       SecondsUntil([&] { return enemy.BlockCollider().Blocker(); });
       const float health = HealthOf(*enemy.BlockCollider().Blocker()).StatValue();
       return {health, Lasts([&] { return enemy.BlockCollider().Blocker(); }), test.blows[0].damage};
     }},
    {4011, false,
     [](SpellCards& test, SpellUnitBase&, TestHero& hero) -> Measures {
       EnemyBase& enemy = test.Stands({0.6f, 0});
       const auto flees = [&] { return enemy.StatusController().ExistStatus(StatusType::Terrify); };
       int blows = 0;  // his own ones, too
       hero.onGetHurt.Add([&](const DamageInfo&) { blows += !flees(); });
       while (!flees() && blows < 50) hero.GetHurt(DamageInfo(enemy, 0.001f)), Seconds(0.1f);
       return {blows, InSeconds(0.1f + SecondsUntil([&] { return !flees(); }))};
     }},
};

TEST_F(SpellCards, SayWhatHappens) {
  for (const int id : UnitDataBase::Spells())
    for (const Card& card : cards)
      for (const int level : {1, 10}) {
        if (card.family != Ultilities::GetSpellIdFamily(id)) continue;
        SCOPED_TRACE(std::to_string(id) + (card.isActive ? " cast" : " carried") + " at level " +
                     std::to_string(level));
        Check(id, card, level);
      }
}

}  // namespace
}  // namespace Drevan::Spell
