#pragma once

#include <limits>

#include "engine/base/signal.h"
#include "game/battle/units/unit_spine.h"

namespace Drevan {

class Dummy;

// Shows a motion of the unit and sets the state that belongs to it. False when it can't: skills need a unit that may
// use them. `done` comes when the animation completes, and never when another one takes its place.
bool Act(Unit& unit, Motion motion, std::function<void()> done = nullptr);
ActionState StateOf(Motion motion);

// Blow after blow, as fast as the attack speed allows. What a blow does comes from the animation's events.
class Attack {
 public:
  Attack(Dummy& owner, Motion motion, float range = 0);
  ~Attack();
  Attack(const Attack&) = delete;
  Attack& operator=(const Attack&) = delete;

  void Execute(float deltaTime);
  void ResetTime() { totalTime = std::numeric_limits<float>::max(); }  // the next blow comes at once
  bool IsAttacking() const;                                            // a blow is under way

  float range;
  Engine::Signal<> onStart;
  std::function<void()> onComplete;  // after each blow, unless the owner walks away

 private:
  void SetTimeTriggerAttack(float attackSpeed);
  void OnComplete();

  Dummy& owner;
  Motion motion;
  float totalTime = 0, timeTriggerAttack = 0;
  float lastSpeed = -1;  // that the time between blows was worked out for
  UnitSpine::Entry entry;
};

// The rhythm of a tower: `doAction` once every 1 / attack speed seconds, the first time at once.
class TowerAttackRange {
 public:
  TowerAttackRange(Unit& owner, std::function<void()> doAction) : owner(owner), doAction(std::move(doAction)) {}

  void Execute(float deltaTime);
  void ResetTime() { isDue = true; }

 private:
  Unit& owner;
  std::function<void()> doAction;
  float totalTime = 0;
  bool isDue = true;
};

}  // namespace Drevan
