#pragma once

#include "game/battle/units/unit_enums.h"

namespace Drevan {

class Unit;

// What a unit is doing, and what that lets it do.
class UnitState {
 public:
  explicit UnitState(Unit& owner) : owner(owner) {}

  ActionState Current() const { return current; }
  ActionState PreviousState() const { return previous; }
  // The owner hears of it, also when it is the same again. Nothing happens while the state is locked.
  void Set(ActionState state);

  // For what must not be interrupted.
  bool IsLockState() const { return isLocked || holds > 0; }
  void SetLockState(bool locked) { isLocked = locked; }
  // Of every lock and hold.
  void Unlock() { isLocked = false, holds = 0; }

  // Stuns and ice hold the unit in Stun until the last of them lets go; then it is as before. They can't get hold of
  // one whose state is locked.
  bool Hold();
  bool Release();  // true: that was the last

  bool CanControl() const { return RuleOf(current).canControl; }  // by orders, or by its own logic
  bool CanUseSkill() const { return RuleOf(current).canUseSkill && !isSilent; }
  bool IsStatusCC() const { return RuleOf(current).isStatusCC; }  // stunned or terrified
  bool CanMove() const { return RuleOf(current).canMove; }

  void SetSilent(bool silent) { isSilent = silent; }
  bool CheckSilent() const { return isSilent; }

  // For another life.
  void Reset();

 private:
  struct Rule {
    bool canControl = true, canUseSkill = true, isStatusCC = false, canMove = true;
  };
  static constexpr Rule RuleOf(ActionState state) {
    switch (state) {
      case ActionState::UseSkill:
      case ActionState::Turn:
      case ActionState::Reborn:
        return {.canControl = false};
      case ActionState::Die:
        return {false, false, false, false};
      case ActionState::Stun:
        return {false, false, true, false};
      case ActionState::Terrify:
        return {false, false, true, true};
      default:
        return {};
    }
  }

  Unit& owner;
  ActionState current = ActionState::None, previous = ActionState::None;
  ActionState beforeHold = ActionState::None;
  int holds = 0;
  bool isLocked = false, isSilent = false;
};

}  // namespace Drevan
