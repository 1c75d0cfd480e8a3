#pragma once

#include "engine/base/dict.h"
#include "engine/object/component.h"

namespace Drevan {

struct BuffBase;

// The kitchen at the lamp: meals that strengthen all heroes until the battle ends. The battle's object has it.
class DefensiveBuffManager final : public Engine::Component {
 public:
  static constexpr int first = 7001, last = 7006;
  static DefensiveBuffManager& OfBattle();

  static const BuffBase* Meal(int buffId);  // none when there is no such meal
  static std::vector<int> Menu();           // without what helps nobody here
  static int Price(int buffId);             // of the battle's gold; 0: it isn't sold
  int Quantity(int buffId) const;           // bought in this battle
  bool CanBuy(int buffId) const;
  bool CanBuyAny() const;
  bool IsMissed() const { return bought.Size() == 0 && CanBuyAny(); }
  bool Buy(int buffId);  // false, and nothing happens, when that can't be

 private:
  Engine::Dict<int, int> bought;
};

}  // namespace Drevan
