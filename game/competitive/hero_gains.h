#pragma once

#include "engine/object/component.h"
#include "game/battle/units/stats.h"

namespace Drevan {

class HeroBase;

// What heroes have gained, or lost, until their battle ends: meals, favours, colds. Death takes it from them, and their
// return gives it back. The battle's object has it.
class HeroGains final : public Engine::Component {
 public:
  struct Gain {
    RPGStatType stat = RPGStatType::None;
    ModifierType order = ModifierType::TotalAdd;
    float value = 0;
    // Each one more takes its share of what is left to 1, so that it never gets there.
    bool ofTheRest = false;
    bool operator==(const Gain&) const = default;
  };
  static HeroGains& OfBattle();

  void Give(HeroBase& hero, const Gain& gain);  // who is dead gets it when he returns

  void OnCreate() override;

 private:
  struct Given {
    Engine::Ref<HeroBase> hero;
    Gain gain;
    int times = 0;
    ModifierId modifier = 0;
  };
  static void Put(Given& given);

  std::vector<Given> all;
};

}  // namespace Drevan
