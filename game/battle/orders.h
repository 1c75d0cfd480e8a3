#pragma once

#include "game/battle/flow/reach.h"
#include "game/battle/flow/tower_point_controller.h"
#include "game/battle/towers/building.h"

namespace Drevan {

class HeroBase;

namespace Spell {
class SpellUnitBase;
}

// Something that can be done at a tower's place.
struct TowerOffer {
  enum class Action { Build, Raise, Sell, Rally, RaiseSkill1, RaiseSkill2 };
  enum class Lock { None, Stage, Lesson };  // until a later stage; or as long as a lesson wants something else

  Action action = Action::Build;
  int id = 0;     // of the tower
  int price = 0;  // what it costs, or brings; 0: neither
  Lock lock = Lock::None;
  int learned = 0, levels = 0;  // of a skill

  bool IsLocked() const { return lock != Lock::None; }
  bool IsDone() const { return levels > 0 && learned == levels; }
  bool CanPay() const;  // with the battle's gold
  bool IsOpen() const { return !IsLocked() && !IsDone() && CanPay(); }
  bool operator==(const TowerOffer&) const = default;
};

// What a player can do in the running battle, at its prices and under its rules. Whoever plays gives these orders:
// buttons and taps, scripts, lessons, those who play by themselves. Each answers false, and changes nothing, when it
// can't be done now.
struct Orders {
  using Spot = TowerPointController;
  using Action = TowerOffer::Action;

  static std::vector<Spot*> Spots();  // in the order of the map's file
  static Building* TowerOn(const Spot& spot);
  static std::vector<int> Towers();                         // that can be built: the world's, or the Cup's own
  static std::vector<TowerOffer> Offers(const Spot& spot);  // all that may be done there now, and what can't be yet
  static bool IsFree(const Spot& spot);                     // neither it nor its tower is stunned

  static bool Take(Spot& spot, Action action, int towerId = 0);  // all but Rally, which wants a place
  static bool Build(Spot& spot, int towerId) { return Take(spot, Action::Build, towerId); }
  static bool Raise(Spot& spot) { return Take(spot, Action::Raise); }
  static bool RaiseSkill(Spot& spot, BranchType branch) {
    return Take(spot, branch == BranchType::Skill1 ? Action::RaiseSkill1 : Action::RaiseSkill2);
  }
  static bool Sell(Spot& spot) { return Take(spot, Action::Sell); }

  // One that costs nothing, for lessons, scripts and testers. What stood there goes.
  static Building& Put(Spot& spot, int towerId, int level = 1, int skill1 = 0, int skill2 = 0);

  static Reach RallyReach(const Building& tower);  // where its soldiers may gather, or its skill may take place
  static bool Rally(Building& tower, Engine::Vec2 place);

  static bool CanCall();  // the next wave
  static bool Call();
  static bool Move(HeroBase& hero, Engine::Vec2 place);
  static bool Cast(HeroBase& hero);  // a skill that needs no place
  static bool Cast(HeroBase& hero, Engine::Vec2 place);
  static bool Cast(Spell::SpellUnitBase& spell, Engine::Vec2 place);  // from the first wave on
};

}  // namespace Drevan
