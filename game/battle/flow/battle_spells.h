#pragma once

#include "game/core/ports/port.h"

namespace Drevan {

// The spells that a battle's heroes carry. Their own room fills it in; without it there are none.
class BattleSpells : public Port<BattleSpells> {
 public:
  virtual ~BattleSpells() = default;
  virtual void Bring() {}  // the heroes are there
  virtual void Reset() {}  // all are ready again
};

}  // namespace Drevan
