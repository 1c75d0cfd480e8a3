#pragma once

#include "game/core/ports/port.h"

namespace Drevan {

// What the screens ask of the running battle.
class BattleControl : public Port<BattleControl> {
 public:
  virtual ~BattleControl() = default;
  virtual bool IsRunning() { return false; }
  virtual bool IsPause() { return false; }
  // Closes what is open for a touch on the map, and marks the battle as paused.
  virtual void PauseForWindow() {}
  // Before the first wave a tower sells for its whole price.
  virtual bool HasBegun() { return true; }
  virtual float Speed() { return 1; }  // at which it runs unless something stops it
};

// How far the player has been led, and what is being shown just now.
class Tutorial : public Port<Tutorial> {
 public:
  virtual ~Tutorial() = default;
  virtual bool IsGroupComplete(int /*group*/) { return true; }
  virtual bool IsInTutorial() { return false; }
  virtual bool LockBackKey() { return false; }
  virtual int CurrentTutorialId() { return -1; }
  virtual bool LocksBuilding() { return false; }
  virtual bool LocksRaising() { return false; }
  virtual bool LocksSelling() { return false; }
  virtual bool LocksPause() { return false; }
  virtual bool PaysForStart(int /*campaignId*/) { return false; }  // a guided battle costs no energy
  // A lesson runs, or will begin as soon as the screen is at rest: nothing else opens by itself.
  virtual bool KeepsScreensQuiet() { return false; }

  virtual void ExecuteStep(int /*step*/) {}
  virtual void CompleteStep(int /*step*/) {}
  virtual void ExecuteAutoGroupComplete() {}  // groups that the saved progress has already been through
  virtual void ExecuteSkip() {}               // the running one is complete
  virtual void ExecuteSkipAll() {}
};

}  // namespace Drevan
