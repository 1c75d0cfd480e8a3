#include "game/battle/units/unit_state.h"

#include "game/battle/units/unit.h"

namespace Drevan {

void UnitState::Set(ActionState state) {
  if (IsLockState()) return;
  if (state != current) previous = std::exchange(current, state);
  owner.OnSetState(state);
}

bool UnitState::Hold() {
  if (holds == 0) {
    if (isLocked) return false;
    beforeHold = current;
    Set(ActionState::Stun);
  }
  holds++;
  return true;
}

bool UnitState::Release() {
  if (holds == 0 || --holds > 0) return false;
  Set(beforeHold);
  return true;
}

void UnitState::Reset() {
  Unlock();
  isSilent = false;
  current = previous = ActionState::None;
}

}  // namespace Drevan
