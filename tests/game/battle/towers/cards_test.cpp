#include "game/battle/hud/tower_info.h"
#include "tests/game/battle/towers/tower_world.h"
#include "tests/game/battle/units/card.h"

namespace Drevan {
namespace {

// The skills of towers, as the ring explains them.
class TowerCards : public TowerTest, public Witness {
 public:
  struct Card {
    int id;
    BranchType branch;
    Measures (*measure)(TowerCards& test, Building& tower);  // which has just learned it, at {0, 0}
  };

  EnemyBase& Stands(Vec2 place) { return Watch(Target(place)); }
  std::vector<EnemyBase*> Stand(std::initializer_list<Vec2> places) {
    std::vector<EnemyBase*> all;
    for (const Vec2 place : places) all.push_back(&Stands(place));
    return all;
  }
  // How much more another tower has of a stat when it stands near.
  static Measured MoreNearby(RPGStatType stat) {
    Building &near = Build(2003, {1, 0}), &far = Build(2003, {9, 0});
    Seconds(0.1f);
    return Percent(near.Stats().Value(stat) / far.Stats().Value(stat) - 1);
  }
  static std::vector<RallySoldier*> SoldiersOf(const Building& tower) {
    return tower.Object().GetAllInChildren<RallySoldier>(Search::All);
  }
  static std::size_t Moments(const std::vector<Blow>& blows) {
    std::set<double> all;
    for (const Blow& one : blows) all.insert(one.at);
    return all.size();
  }

  void Check(const Card& card, int level) {
    Building& tower = Build(card.id, {0, 0}, {0.5f, -1});
    RaiseToTop(tower);
    tower.Stats().SetBase(RPGStatType::Damage, 0.001f);  // leaves the skill alone
    while (tower.GetSkillLevel(card.branch) < level) tower.OnRaiseSkill(card.branch);
    const std::string text = TowerTexts::Skill(card.id, int(card.branch), level - 1).content;
    blows.clear();
    ExpectSays(text, NumbersIn(text).empty() ? Measures() : card.measure(*this, tower));
    for (Building* one : Scenes::FindAll<Building>()) one->Remove();
    for (Unit* one : Scenes::FindAll<Unit>()) Pool::Despawn(one->Object());  // also a forgotten pot
    Seconds(5);
  }

  static const Card cards[];
};

using enum BranchType;

const TowerCards::Card TowerCards::cards[] = {
    // Arrow Shower: arrows at each target, and what one does
    {2001, Skill1,
     [](TowerCards& test, Building&) -> Measures {
       test.Stands({1.5f, 0.5f});
       Seconds(5);
       return {test.blows.size(), test.blows[0].damage};
     }},
    // Clap Along: how much faster
    {2001, Skill2, [](TowerCards&, Building&) -> Measures { return {MoreNearby(RPGStatType::AttackSpeed)}; }},
    // Handful of Sparks: balls at different enemies, and what one does
    {2002, Skill1,
     [](TowerCards& test, Building&) -> Measures {
       test.Stand({{1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}, {2, 0}});
       Seconds(5);
       const float ball = test.Hardest().damage;
       return {test.CountOf(ball), ball};
     }},
    // Wrong Way: how many it sends back
    {2002, Skill2,
     [](TowerCards& test, Building&) -> Measures {
       static PathLine line;
       line.SetPathWaypoints({{-9, -1}, {0, -1}, {9, -1}});
       const auto walkers = test.Stand({{-1, -1}, {-1, -1.1f}, {-1, -0.9f}, {-1.2f, -1}, {-1.2f, -0.9f}, {-1.2f, -1.1f},
                                        {-1.4f, -1}, {-1.4f, -0.9f}, {-1.4f, -1.1f}});
       for (EnemyBase* one : walkers) {
         one->lineController = &line;
         one->MoveToEndPoint({{9, one->Place().y}});
       }
       Seconds(6);
       return {std::size_t(std::ranges::count_if(walkers, [](const EnemyBase* one) { return one->Place().x < -2; }))};
     }},
    // Long Crack: its length in paces, which nothing else is counted in, and its damage; for masters also that of the
    // second one, and how much it slows
    {2003, Skill1,
     [](TowerCards& test, Building&) -> Measures {
       EnemyBase& enemy = test.Stands({1.5f, 0.5f});
       const float speed = enemy.Stats().Value(RPGStatType::MoveSpeed);
       SecondsUntil([&] { return !test.blows.empty(); });
       Seconds(1.1f);
       Measures all{unmeasured, test.blows[0].damage};
       if (test.blows.size() > 1) {
         all.push_back(test.blows[1].damage);
         all.push_back(Percent(1 - enemy.Stats().Value(RPGStatType::MoveSpeed) / speed));
       }
       return all;
     }},
    // Belly Flop: what each slam does
    {2003, Skill2,
     [](TowerCards& test, Building&) -> Measures {
       test.Stands({1.5f, 0});
       SecondsUntil([&] { return !test.blows.empty(); });
       return {test.blows[0].damage};
     }},
    // Answer Back: how often a hit in a blow is answered, and what that does
    {2004, Skill1,
     [](TowerCards& test, Building& tower) -> Measures {
       Seconds(2);
       EnemyBase& enemy = test.Stands({0.5f, -0.8f});
       enemy.Stats().SetBase(RPGStatType::AttackSpeed, 0.001f);
       std::size_t blows = 0;
       for (RallySoldier* one : SoldiersOf(tower)) {
         one->Stats().SetBase(RPGStatType::Damage, 0.001f);
         one->GetAttackMelee()->onStart.Add([&, one] { blows++, one->GetHurt(DamageInfo(enemy, 0.001f)); });
       }
       Seconds(150);
       for (RallySoldier* one : SoldiersOf(tower)) one->GetAttackMelee()->onStart.Clear();
       return {Chance(test.blows.size(), blows), test.blows[0].damage};
     }},
    // Sunday Armour: how much more armour and resistance
    {2004, Skill2,
     [](TowerCards&, Building& tower) -> Measures {
       Building& plain = Build(2004, {9, 0});
       RaiseToTop(plain);
       Seconds(0.5f);
       const auto more = [&](RPGStatType stat) {
         return Percent(SoldiersOf(tower)[0]->Stats().Value(stat) / SoldiersOf(plain)[0]->Stats().Value(stat) - 1);
       };
       return {more(RPGStatType::Armor), more(RPGStatType::Resistance)};
     }},
    // There and Back: what the axe does each time
    {2005, Skill1,
     [](TowerCards& test, Building&) -> Measures {
       test.Stands({1.5f, 0.5f});
       SecondsUntil([&] { return !test.blows.empty(); });
       return {test.blows[0].damage};
     }},
    // Whetstone: how much more damage
    {2005, Skill2, [](TowerCards&, Building&) -> Measures { return {MoreNearby(RPGStatType::Damage)}; }},
    // Ticks: spiders at a time, what one does to whom it ran at, and which share of that to others
    {2006, Skill1,
     [](TowerCards& test, Building& tower) -> Measures {
       Seconds(2);
       const std::vector<RallySoldier*> spiders = SoldiersOf(tower);
       for (std::size_t i = 1; i < spiders.size(); i++) spiders[i]->DieImmediate();
       const auto enemies = test.Stand({{0.5f, -0.5f}, {0.5f, -0.2f}});
       SecondsUntil([&] { return !test.blows.empty(); });
       Seconds(0.5f);
       const auto [less, more] = std::minmax({Lost(*enemies[0]), Lost(*enemies[1])});
       return {spiders.size(), more, Percent(less / more)};
     }},
    // Alarm Clock: seconds of the stun
    {2006, Skill2, [](TowerCards& test, Building&) -> Measures { return {Lasts(test.Stands({1, 0}), StatusType::Stun)}; }},
    // Party Popper: what it does, how many come out of it, and what each does
    {2007, Skill1,
     [](TowerCards& test, Building&) -> Measures {
       constexpr Vec2 middle{0.2f, 0};
       test.Stand({middle, {1.4f, 0}, {1, 0.75f}, {0.2f, 1}, {-0.6f, 0.75f}, {-1, 0}, {-0.6f, -0.75f}, {0.2f, -1}, {1, -0.75f}});
       SecondsUntil([&] { return !test.blows.empty(); });
       const float shell = test.blows[0].damage;
       Seconds(1.2f);
       std::erase_if(test.blows, [&](const Blow& one) { return one.damage == shell || one.hit.attackType == AttackType::DOT; });
       return {shell, Moments(test.blows), test.blows[0].damage};
     }},
    // Chilli Ring: what it does at once, then in each second, and for how many
    {2007, Skill2,
     [](TowerCards& test, Building&) -> Measures {
       test.Stands({1.5f, 0});
       SecondsUntil([&] { return !test.blows.empty(); });
       const float atOnce = test.blows[0].damage;
       Seconds(5);
       std::erase_if(test.blows, [](const Blow& one) { return one.hit.attackType != AttackType::DOT; });
       return {atOnce, test.blows[0].damage, test.blows.size()};
     }},
    // Fair Is Fair: how often, and which share of a hit
    {2008, Skill1,
     [](TowerCards& test, Building& tower) -> Measures {
       EnemyBase& enemy = test.Stands({8, 0});
       RallySoldier& guard = *SoldiersOf(tower)[0];
       constexpr int hits = 400;
       for (int i = 0; i < hits; i++) {
         guard.Stats().GetHealth()->SetCurrentValueToMax();
         guard.GetHurt(DamageInfo(enemy, 10));
       }
       return {Chance(test.blows.size(), hits), Percent(test.blows[0].damage / 10)};
     }},
    // Tea Time: health in a cup
    {2008, Skill2,
     [](TowerCards& test, Building& tower) -> Measures {
       Seconds(3);
       std::vector<RallySoldier*> soldiers = SoldiersOf(tower);
       while (soldiers.size() > 4) soldiers.back()->DieImmediate(), soldiers.pop_back();  // one cup at a time
       RallySoldier& guard = *soldiers[0];
       guard.Stats().SetBase(RPGStatType::HpRegeneration, 0);
       guard.GetHurt(DamageInfo(test.Stands({8, 0}), 500));
       const HealthPoint& health = *guard.Stats().GetHealth();
       const float before = health.CurrentValue();
       SecondsUntil([&] { return health.CurrentValue() > before; });
       return {health.CurrentValue() - before};
     }},
};

TEST_F(TowerCards, SayWhatHappens) {
  for (const auto lessons : {std::optional<int>(), std::optional<int>(6)})
    for (const Card& card : cards)
      for (const int level : card.branch == Skill1 ? std::vector{1, 3} : std::vector{1}) {
        SCOPED_TRACE(std::to_string(card.id) + " level " + std::to_string(level) + (lessons ? ", all lessons" : ""));
        learned = lessons;
        Check(card, level);
      }
}

}  // namespace
}  // namespace Drevan
