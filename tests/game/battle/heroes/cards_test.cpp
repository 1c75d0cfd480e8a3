/*
 * Plays a small scene for a hero's skill, measures what happens and compares it with the numbers
 * in the skill's description. The table pairs a hero id and a skill index with a function that
 * plays the scene and returns its values in the order its comment names them. The test sends the
 * table's rows at two levels through Check, which spawns the hero, has the skill measured and
 * empties the scene for the next one. The scenes share one simulated clock and the record of
 * blows, so usual values must be read before a skill acts, and fading ones before the clock runs
 * on.
 */
#include "game/battle/heroes/troupe_1007.h"
#include "game/battle/units/status/shield_point.h"
#include "game/menu/heroes/hero_skills.h"
#include "tests/game/battle/heroes/hero_test.h"
#include "tests/game/battle/units/card.h"

namespace Drevan {
namespace {

using namespace Engine;

// The skills of heroes, as their room explains them.
class HeroCards : public HeroTest, public Witness {
 public:
  // The skill is an index into the four levels handed to Spawn: 0 is the one cast through the
  // slot, 1 to 3 are the passive ones.
  struct Card {
    int id, skill;
    Measures (*measure)(HeroCards& test, HeroBase& hero);  // who knows it, at {0, 0}
  };

  std::span<HeroBase* const> Heroes() override { return heroes; }
  // Not owned. Check puts the hero under test here and clears the list before it despawns him; a
  // measure that needs friends to be found adds them itself.
  std::vector<HeroBase*> heroes;

  EnemyBase& Stands(Vec2 place) {
    EnemyBase& enemy = Watch(Sturdy(place));
    // Its own blows must not eat into the health that many measures read.
    enemy.Stats().SetBase(RPGStatType::Damage, 0);
    return enemy;
  }
  // The same hero without it.
  HeroBase& Plain(const HeroBase& hero) { return Spawn(hero.Id(), {9, 9}, {1, 0, 0, 0}); }
  // A friend beside him, badly hurt, who heals only with help.
  HeroBase& Friend(Vec2 place) {
    HeroBase& other = Spawn(1001, place);
    other.Stats().SetBase(RPGStatType::HpRegeneration, 0);
    other.Stats().GetHealth()->SetCurrentValue(1);
    return other;
  }
  static Measured More(const HeroBase& hero, RPGStatType stat, float usual) {
    // A stat of 2.5 that was 2 before gives 2.5 / 2 - 1 = 0.25. The usual value must be read
    // before the effect begins, and must not be zero.
    return Percent(hero.Stats().Value(stat) / usual - 1);
  }
  static HealthPoint& HealthOf(const Dummy& unit) { return *unit.Stats().GetHealth(); }
  static void Cast(HeroBase& hero, Vec2 place) {
    // Some measures cast twice, and the second cast must not wait for the cooldown.
    hero.slot->ClearCoolDown();
    EXPECT_TRUE(hero.slot->UseSkill(place));
  }
  // How often a usual blow makes him answer.
  Measured Answers(HeroBase& hero, ActionState answer) {
    EnemyBase& enemy = Stands({0.7f, 0});
    Seconds(1);
    // So weak that 300 of them don't bring him down.
    DamageInfo blow(enemy, 0.001f);
    blow.damageDetectType = DamageDetectType::NormalAttack;
    constexpr std::size_t blows = 300;
    std::size_t answers = 0;
    for (std::size_t i = 0; i < blows; i++) {
      // Back in a usual attack, his last answer is over, so the state read after the blow belongs
      // to this blow.
      SecondsUntil([&] { return hero.State().Current() == ActionState::AttackMelee; });
      // With the cooldown gone, each blow has the same chance of an answer. Without this, blows
      // during the rest would count as refusals and the share would come out too low.
      hero.Skills().At(answer == ActionState::SkillPassive1 ? 1 : 2)->cooldown.Clear();
      hero.GetHurt(blow);
      // The answer must show at once, in the state right after the blow. 90 answers to 300 blows
      // are a chance of 0.3.
      answers += hero.State().Current() == answer;
    }
    return Chance(answers, blows);
  }
  static std::vector<Hero1007Clone*> Copies() {
    std::vector<Hero1007Clone*> found = Scenes::FindAll<Hero1007Clone>();
    // The scene may still hold copies that have fallen; they would spoil both the counts and the
    // waits for the last one to go.
    std::erase_if(found, [](const Hero1007Clone* one) { return !one->IsAlive(); });
    return found;
  }

  void Check(const Card& card, int level) {
    std::array<int, 4> levels{1, 0, 0, 0};
    // For skill 2 at level 3 this gives {1, 0, 3, 0}; for skill 0 the level replaces the 1, which
    // gives {3, 0, 0, 0}.
    levels[std::size_t(card.skill)] = level;
    HeroBase& hero = Spawn(card.id, {0, 0}, levels);
    // A chance crit would pass for the skill's own damage wherever a measure takes the hardest or
    // the first blow.
    hero.Stats().SetBase(RPGStatType::CritChance, 0);
    heroes = {&hero};
    // Blows of the card before would otherwise come first, and many measures read blows[0].
    blows.clear();
    ExpectSays(DescribeSkill(card.id, card.skill, level), card.measure(*this, hero));
    // The list goes first, so that Heroes() doesn't hand out a hero who is already back in the
    // pool.
    heroes.clear();
    for (Dummy* one : Scenes::FindAll<Dummy>()) Pool::Despawn(one->Object());
    // What the units left in the air or on the ground gets time to run out before the next scene.
    Seconds(6);
  }

  // Only declared here: its lambdas call members of HeroCards, so it is defined once the class is
  // complete.
  static const Card cards[];
};

const HeroCards::Card HeroCards::cards[] = {
    // Big Jump: damage, seconds of the stun
    {1001, 0,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       const EnemyBase& enemy = test.Stands({4, 0});
       Cast(hero, {4, 0});
       // This runs the clock through the leap and the stun, so it must come before blows[0] is
       // read. She fights on after landing, hence the first blow and not the last.
       const Measured stun = Lasts(enemy, StatusType::Stun);
       return {test.blows[0].damage, stun};
     }},
    // Pointy End: the hard blow, of her damage
    {1001, 1,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       test.Stands({0.6f, 0});
       // Long enough for the counted blow to come round. With crits off, the hardest one is that
       // blow.
       Seconds(6);
       return {Percent(test.Hardest().damage / hero.Stats().Value(RPGStatType::Damage))};
     }},
    // Thick Cape: how much less
    {1001, 2,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       const DamageInfo hit(hero, 100);
       // Both take the same hit, so the armour they share cancels out: 60 against 75 gives 1 - 0.8
       // = 0.2.
       return {Percent(1 - hero.TakeDamage(hit) / test.Plain(hero).TakeDamage(hit))};
     }},
    // Shields Up!: shield, more armour
    {1001, 3,
     [](HeroCards& test, HeroBase&) -> Measures {
       HeroBase& other = test.Friend({0, -1});
       const float armour = other.Stats().Value(RPGStatType::Armor);
       // No enemy is near, so the hero is free to shield at the first chance. Shield and armour
       // are read in the moment the shield appears, before either can run out.
       SecondsUntil([&] { return HealthOf(other).GetShieldPoint(); });
       return {HealthOf(other).GetShieldPoint()->Value(), More(other, RPGStatType::Armor, armour)};
     }},
    // Fire Weather: the first arrow, of her damage; the others, of that; then seconds of fire, its damage, how often
    {1002, 0,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       const EnemyBase& first = test.Stands({6, 0});
       test.Stands({5.1f, 0.38f});
       Cast(hero, {6, 0});
       // By the end of the fire the arrows and the burns needed below are all on record.
       const Measured burns = Lasts(first, StatusType::DOT);
       std::vector<Blow> arrows, fire;
       // Arrows are told by their attack type. Of the rest, only what struck the first enemy
       // counts as fire, so that fire[0] and fire[1] are two burns in a row on one victim, and the
       // time between them is the interval.
       for (const Blow& one : test.blows)
         if (one.hit.attackType == AttackType::Range)
           arrows.push_back(one);
         else if (one.victim == &first)
           fire.push_back(one);
       // A hardest arrow of 20 and a weakest of 10 give 0.5 for the others.
       const float hardest = test.Hardest().damage, weakest = std::ranges::min_element(arrows, {}, &Blow::damage)->damage;
       return {Percent(hardest / hero.Stats().Value(RPGStatType::Damage)), Percent(weakest / hardest), burns,
               fire[0].damage, InSeconds(float(fire[1].at - fire[0].at))};
     }},
    // Three at Once: how often, how many
    {1002, 1,
     [](HeroCards& test, HeroBase&) -> Measures {
       test.Stands({2.5f, 0});
       Seconds(300);
       // Arrows shot together land at the same moment and share a key. Blows at 1.2, 1.2, 1.2 and
       // 2.4 are two shots, one of them with three arrows: many is 1, most is 3.
       std::map<double, std::size_t> shots;  // arrows at a time
       for (const Blow& one : test.blows) shots[one.at]++;
       std::size_t many = 0, most = 0;
       for (const auto& [at, arrows] : shots) many += arrows > 1, most = std::max(most, arrows);
       return {Chance(many, shots.size()), most};
     }},
    // Far Eyes: how much farther
    {1002, 2,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       return {Percent(hero.SearchTarget().GetRangeAttack() / test.Plain(hero).SearchTarget().GetRangeAttack() - 1)};
     }},
    // Long Breath: how many times as far, and as hard
    {1002, 3,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       const float usual = hero.SearchTarget().GetRangeAttack();
       // The longer range shows that the charged shot is ready.
       SecondsUntil([&] { return hero.SearchTarget().GetRangeAttack() > usual; });
       const float far = hero.SearchTarget().GetRangeAttack();
       // The enemy comes only now, half a unit inside the longer range, so that the first blow on
       // record is the charged shot and not a usual arrow.
       test.Stands({far - 0.5f, 0});
       SecondsUntil([&] { return !test.blows.empty(); });
       return {far / usual, Percent(test.blows[0].damage / hero.Stats().Value(RPGStatType::Damage))};
     }},
    // Wolf It Down: of his health, what he heals, and what is added to his damage
    {1003, 0,
     [](HeroCards&, HeroBase& hero) -> Measures {
       const float all = HealthOf(hero).StatValue(), damage = hero.Stats().Value(RPGStatType::Damage);
       // From 1 there is room for the whole meal; nearer to full health, part of it would be cut
       // off.
       HealthOf(hero).SetCurrentValue(1);
       EXPECT_TRUE(hero.slot->UseSkill());
       // Both shares are of his full health, the added damage too: with 400 health, 20 more damage
       // is 0.05.
       return {Percent((HealthOf(hero).CurrentValue() - 1) / all),
               Percent((hero.Stats().Value(RPGStatType::Damage) - damage) / all)};
     }},
    // Who Took My Bun?: how often, seconds of the taunt, more armour
    {1003, 1,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       const float armour = hero.Stats().Value(RPGStatType::Armor);
       EnemyBase& enemy = test.Stands({0.7f, 0});
       Seconds(1);
       DamageInfo blow(enemy, 0.001f);
       blow.damageDetectType = DamageDetectType::NormalAttack;
       while (hero.State().Current() != ActionState::SkillPassive1) hero.GetHurt(blow), Frames(1);
       // The armour is read first, since timing the taunt runs the clock and the armour might be
       // gone by then.
       const Measured more = More(hero, RPGStatType::Armor, armour), taunt = Lasts(enemy, StatusType::Taunt);
       // Answers puts an enemy of its own on the same spot.
       Pool::Despawn(enemy.Object());
       return {test.Answers(hero, ActionState::SkillPassive1), {taunt.value, 0.3f}, more};
     }},
    // Hot Tray: how often
    {1003, 2,
     [](HeroCards& test, HeroBase& hero) -> Measures { return {test.Answers(hero, ActionState::SkillPassive2)}; }},
    // One More Slice: health
    {1003, 3,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       EnemyBase& enemy = test.Stands({0.7f, 0});
       // He must have taken the enemy as his target by now, as the end of others doesn't feed him.
       Seconds(1);
       // Without regeneration, whatever he has above 1 in the end is what the fallen enemy gave
       // him.
       hero.Stats().SetBase(RPGStatType::HpRegeneration, 0);
       HealthOf(hero).SetCurrentValue(1);
       Beat(enemy, hero);
       Seconds(1);
       return {HealthOf(hero).CurrentValue() - 1};
     }},
    // Sour Jam: damage a second, seconds
    {1004, 0,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       const EnemyBase& enemy = test.Stands({6, 0});
       Cast(hero, {6, 0});
       const Measured seconds = Lasts(enemy, StatusType::Poison);
       return {test.blows[0].damage, seconds};
     }},
    // Extra Sticky: how much slower
    {1004, 1,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       EnemyBase& enemy = test.Stands({6, 0});
       // From a speed of 1, what is missing is the share itself: 0.7 left means 0.3 slower.
       enemy.Stats().SetBase(RPGStatType::MoveSpeed, 1);
       Cast(hero, {6, 0});
       SecondsUntil([&] { return !test.blows.empty(); });
       Seconds(0.1f);
       return {Percent(1 - enemy.Stats().Value(RPGStatType::MoveSpeed))};
     }},
    // Boiling Over: damage of the burst
    {1004, 2,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       // Harm done to an enemy far away fills her pool, so that the next jar bursts. The blow of
       // 1000 is then struck from the record, or it would be the hardest.
       test.Stands({-9, -9}).GetHurt(DamageInfo(hero, 1000));
       test.blows.clear();
       test.Stands({6, 0});
       Cast(hero, {6, 0});
       Seconds(2);
       return {test.Hardest().damage};
     }},
    // Sweet Dumplings: health a second, for how many, how much faster
    {1004, 3,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       HeroBase& other = test.Friend({-1.5f, 0});
       // She feeds those whom Heroes() returns, so the friend must be on the list.
       test.heroes = {&hero, &other};
       const float usual = other.Stats().Value(RPGStatType::AttackSpeed);
       const auto isFast = [&] { return other.Stats().Value(RPGStatType::AttackSpeed) > usual; };
       SecondsUntil(isFast);
       const Measured faster = More(other, RPGStatType::AttackSpeed, usual);
       const float health = HealthOf(other).CurrentValue();
       // A little more than a second, so that a helping due after a full one is counted.
       Seconds(1.1f);
       const float healed = HealthOf(other).CurrentValue() - health;
       // The 1.1 seconds already waited belong to the whole: if the speed lasts 3.9 more, it
       // lasted 5. The healing was read before this wait, which may bring more.
       return {healed, InSeconds(1.1f + SecondsUntil([&] { return !isFast(); })), faster};
     }},
    // Bottled Sunrise: damage, seconds for each who falls
    {1005, 0,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       test.Stands({6, 0});
       // With 1 health it falls to the bottle, while the other survives and shows the damage.
       HealthOf(test.Stands({6.3f, 0})).SetCurrentValue(1);
       Cast(hero, {6, 0});
       float before = 0;
       SecondsUntil([&] {
         if (!test.blows.empty()) return true;
         // Holds the cooldown as it was just before the bottle struck. If it falls from 14.2 to
         // 12.2 in that step, the one who fell was worth 2 seconds.
         before = hero.slot->CooldownLeft();
         return false;
       });
       return {test.blows[0].damage, InSeconds(before - hero.slot->CooldownLeft())};
     }},
    // Leftover Sparks: how often, damage
    {1005, 1,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       // His default place moves with him, so that he doesn't walk back and add his own blows to
       // the record.
       hero.SetPlace(hero.posDefault = {-9, -9});
       constexpr std::size_t tries = 300;
       test.Stands({4.2f, 0});
       // Those who fall aren't watched, so the record holds just what hits the bystander 0.2 away.
       // The short wait lets a spark land before the next one falls.
       for (std::size_t i = 0; i < tries; i++) Beat(Sturdy({4, 0}), hero), Seconds(0.1f);
       return {Chance(test.blows.size(), tries), test.blows[0].damage};
     }},
    // Both Ends Burning: for how many seconds, how much faster
    {1005, 2,
     [](HeroCards&, HeroBase& hero) -> Measures {
       const float usual = hero.Stats().Value(RPGStatType::AttackSpeed);
       Cast(hero, {6, 0});
       const auto isFast = [&] { return hero.Stats().Value(RPGStatType::AttackSpeed) > usual; };
       SecondsUntil(isFast);
       const Measured faster = More(hero, RPGStatType::AttackSpeed, usual);
       return {Lasts(isFast), faster};
     }},
    // Too Bright: seconds
    {1005, 3,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       const EnemyBase& enemy = test.Stands({6, 0});
       Cast(hero, {6, 0});
       return {Lasts(enemy, StatusType::Stun)};
     }},
    // Straight Through: damage, and what is added of his own
    {1006, 0,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       test.Stands({1.5f, 0});
       // With next to no damage of his own, the first blow shows the fixed part alone. At 1000 the
       // rise over it is his share: a fixed 30 that becomes 530 gives 500 / 1000 = 0.5.
       hero.Stats().SetBase(RPGStatType::Damage, 0.001f);
       Cast(hero, {3, 0});
       Seconds(2);
       hero.Stats().SetBase(RPGStatType::Damage, 1000);
       Cast(hero, {0, 0});
       Seconds(0.7f);
       const float plain = test.blows[0].damage;
       return {plain, Percent((test.blows[1].damage - plain) / 1000)};
     }},
    // Beakful: how often, of the blow's damage
    {1006, 1,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       // Check has turned crits off; here each blow is one, so that blows[0] can stand for the
       // others.
       hero.Stats().SetBase(RPGStatType::CritChance, 1);
       hero.Stats().SetBase(RPGStatType::HpRegeneration, 0);
       test.Stands({0.6f, 0});
       HealthPoint& health = HealthOf(hero);
       std::size_t healed = 0;
       float most = 0;
       for (int frame = 0; frame < 15000; frame++) {
         // Set back before each frame, so that health above 1 after it is a heal of that frame. A
         // rise to 13 is a heal of 12, and 0.3 of a blow of 40.
         health.SetCurrentValue(1);
         Frames(1);
         most = std::max(most, health.CurrentValue() - 1);
         healed += health.CurrentValue() > 1;
       }
       return {Chance(healed, test.blows.size()), Percent(most / test.blows[0].damage)};
     }},
    // Weathervane: after how many, of his damage
    {1006, 2,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       std::size_t beaten = 0;
       // The limit of 20 ends the loop if the skill doesn't come.
       for (; hero.State().Current() != ActionState::SkillPassive2 && beaten < 20; beaten++) {
         Frames(2);
         Beat(Sturdy({8, 0}), hero);
       }
       // Placed only after the last one has fallen, so the record holds nothing but what the skill
       // does to it.
       test.Stands({0, 0.9f});
       Seconds(0.5f);
       return {beaten, Percent(test.Hardest().damage / hero.Stats().Value(RPGStatType::Damage))};
     }},
    // Up at Dawn: below which share of his health, how much faster, for how many seconds, and the rest until the next
    {1006, 3,
     [](HeroCards&, HeroBase& hero) -> Measures {
       const float usual = hero.Stats().Value(RPGStatType::AttackSpeed), all = HealthOf(hero).StatValue();
       hero.Stats().SetBase(RPGStatType::HpRegeneration, 0);
       const auto isFast = [&] { return hero.Stats().Value(RPGStatType::AttackSpeed) > usual; };
       float share = 1;
       // His health goes down by a hundredth a frame until he speeds up. The share steps once more
       // before the loop looks: if 0.29 sets him off, it ends at 0.28 and gives 28.
       for (; !isFast() && share > 0.01f; share -= 0.01f) HealthOf(hero).SetCurrentValue(all * share), Frames(1);
       const Measured faster = More(hero, RPGStatType::AttackSpeed, usual);
       const Measured lasts = Lasts(isFast);
       // His health stays low and doesn't regenerate, so he speeds up again as soon as he may, and
       // the slow time between is the rest.
       return {Measured{share * 100, 2}, faster, lasts, Lasts([&] { return !isFast(); })};
     }},
    // The Show Begins: seconds of the hush, copies, their seconds
    {1007, 0,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       const EnemyBase& enemy = test.Stands({1.5f, 0});
       EXPECT_TRUE(hero.slot->UseSkill());
       const auto isHushed = [&] { return enemy.StatusController().ExistStatus(StatusType::Silent); };
       SecondsUntil(isHushed);
       const float before = SecondsUntil([] { return !Copies().empty(); });
       const std::size_t copies = Copies().size();
       const float hushed = SecondsUntil([&] { return !isHushed(); });
       // The waits follow one another and the spans overlap. With 0.5 seconds from the hush to the
       // copies, 2.5 more of hush and 7.5 more of copies, the hush took 3 and the copies 10.
       return {InSeconds(before + hushed), copies, InSeconds(hushed + SecondsUntil([] { return Copies().empty(); }))};
     }},
    // Volunteer, Please: how often, their seconds, how many at a time
    {1007, 1,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       test.Stands({0.6f, 0});
       SecondsUntil([] { return !Copies().empty(); });
       // Follows one copy by its pointer, since others may come before it goes.
       const Measured stays = Lasts([copy = Copies().at(0)] { return copy->IsAlive(); });
       std::size_t blows = 0, most = 0, brings = 0;
       // A blow that brings a copy is known by its motion at the start.
       hero.GetAttackMelee()->onStart.Add([&] { blows++, brings += hero.Spine().IsPlaying(Motion::SkillPassive1); });
       for (int i = 0; i < 3000; i++) Seconds(0.1f), most = std::max(most, Copies().size());
       // The listener refers to locals of this measure, so it must be gone before they are.
       hero.GetAttackMelee()->onStart.Clear();
       return {Chance(brings, blows), stays, most};
     }},
    // Big Finish: damage
    {1007, 2,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       EXPECT_TRUE(hero.slot->UseSkill());
       Seconds(3);
       // If no copy has come in the three seconds, at() throws here and doesn't read past the end.
       EnemyBase& enemy = test.Stands(Copies().at(0)->Place());
       Beat(*Copies()[0], enemy);
       // The burst is told from usual blows by its true damage.
       SecondsUntil([&] { return !test.blows.empty() && test.blows.back().hit.damageType == DamageType::True; });
       return {test.blows.back().damage};
     }},
    // Full House: with how many copies (they come together, so that tells nothing), how much faster, and how many
    // seconds longer than they last
    {1007, 3,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       HeroBase& other = test.Friend({0, 1.5f});
       const float usual = other.Stats().Value(RPGStatType::AttackSpeed);
       const auto isFast = [&] { return other.Stats().Value(RPGStatType::AttackSpeed) > usual; };
       EXPECT_TRUE(hero.slot->UseSkill());
       SecondsUntil(isFast);
       const Measured faster = More(other, RPGStatType::AttackSpeed, usual);
       // Timing starts when the last copy is gone, so Lasts gives only the seconds beyond them.
       SecondsUntil([] { return Copies().empty(); });
       return {unmeasured, faster, Lasts(isFast)};
     }},
    // Special Delivery: damage, seconds of the stun, and until the next
    {1009, 0,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       // It stands between the hero and the aim, so the throw meets it on the way out and again on
       // the way back.
       const EnemyBase& enemy = test.Stands({3.5f, 0});
       Cast(hero, {5, 0});
       SecondsUntil([&] { return test.blows.size() == 2; });  // it has come back
       return {test.blows[0].damage, Lasts(enemy, StatusType::Stun), hero.slot->CooldownTime()};
     }},
    // Stamped: how often, seconds
    {1009, 1,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       EnemyBase& enemy = test.Stands({1.2f, 0});
       std::size_t stuns = 0;
       for (int frame = 0; frame < 15000; frame++) {
         Frames(1);
         stuns += enemy.StatusController().ExistStatus(StatusType::Stun);
         // Taken away in each frame, so that a stun seen in the next one is new and no stun is
         // counted twice.
         enemy.StatusController().RemoveStatus(StatusType::Stun);
       }
       const Measured often = Chance(stuns, test.blows.size());
       SecondsUntil([&] { return enemy.StatusController().ExistStatus(StatusType::Stun); });
       // Sent off once the stun has begun, as another blow could renew it and make it seem longer.
       hero.SetPlace(hero.posDefault = {-9, -9});
       return {often, Lasts(enemy, StatusType::Stun)};
     }},
    // Return to Sender: more for each whom it met
    {1009, 2,
     [](HeroCards& test, HeroBase& hero) -> Measures {
       test.Stands({3.5f, 0});
       Cast(hero, {5, 0});
       SecondsUntil([&] { return test.blows.size() > 1; });
       // One enemy was met between the two blows: 60 after 50 gives 0.2 more.
       return {Percent(test.blows[1].damage / test.blows[0].damage - 1)};
     }},
    // Bulk Mail: how often, how many more
    {1009, 3,
     [](HeroCards& test, HeroBase&) -> Measures {
       test.Stands({1.5f, 0});
       std::size_t throws = 0, many = 0, most = 0, last = 0;
       for (int frame = 0; frame < 15000; frame++) {
         Frames(1);
         std::size_t out = 0;
         for (const DamageBox* box : Scenes::FindAll<DamageBox>()) out += box->Object().GetName() == "boomerang_1009";
         // New ones show as a rise in the number in the air: from 1 to 3 is two thrown. The
         // minimum keeps the unsigned difference at 0 when the number falls.
         if (const std::size_t thrown = out - std::min(out, last)) {
           throws++, many += thrown > 1;
           most = std::max(most, thrown);
         }
         last = out;
       }
       // One boomerang is the usual throw, so only those beyond it are "more".
       return {Chance(many, throws), most - 1};
     }},
};

TEST_F(HeroCards, SayWhatHappens) {
  for (const Card& card : cards)
    for (const int level : {1, 3}) {
      // All cards run in one test, so a failure must name its card and level.
      SCOPED_TRACE(std::to_string(card.id) + " skill " + std::to_string(card.skill) + " level " +
                   std::to_string(level));
      Check(card, level);
    }
}

}  // namespace
}  // namespace Drevan
