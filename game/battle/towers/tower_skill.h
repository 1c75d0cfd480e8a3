#pragma once

#include "engine/time/routine.h"
#include "game/data/towers.h"

namespace Drevan {

class Building;

enum class SkillType {
  Passive,       // works by itself
  ActiveTarget,  // the tower uses it in place of a shot
};

// One of a tower's two branches: how far it is raised, and whether it is ready. What it does is up to the tower.
class BaseTowerSkill {
 public:
  BaseTowerSkill(Building& owner, BranchType branch, SkillType type);
  ~BaseTowerSkill() { coolingDown.Stop(); }
  BaseTowerSkill(const BaseTowerSkill&) = delete;
  BaseTowerSkill& operator=(const BaseTowerSkill&) = delete;

  const BranchType branchType;
  const SkillType skillType;
  const int MaxLevel;
  int Level = 0;  // 0: not learned yet
  bool IsReady = false;

  // False at its last level. One without a cooldown takes effect at once, the others are ready, also when they were
  // just used.
  bool OnRaise();
  bool CheckMaxLevelSkill() const { return Level >= MaxLevel; }
  void StartCooldown();
  void ResetCooldown();

 private:
  Engine::Routine CoolDown(float seconds);

  Building& owner;
  Engine::RoutineHandle coolingDown;
};

}  // namespace Drevan
