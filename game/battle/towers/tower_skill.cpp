/*
 * Raises a tower's skill level by level and times its cooldown in a routine that the owning tower
 * runs.
 */
#include "game/battle/towers/tower_skill.h"

#include "game/battle/towers/building.h"

namespace Drevan {

using namespace Engine;

BaseTowerSkill::BaseTowerSkill(Building& owner, BranchType branch, SkillType type)
    : branchType(branch), skillType(type), MaxLevel(branch == BranchType::Skill1 ? 3 : 1), owner(owner) {}

bool BaseTowerSkill::OnRaise() {
  if (CheckMaxLevelSkill()) return false;
  Level++;
  // With a cooldown, raising only makes the skill ready again; without one, the owner puts it into
  // effect at once.
  if (owner.CooldownOf(branchType) > 0) {
    ResetCooldown();
  } else {
    owner.ActiveSkill(branchType);
  }
  return true;
}

void BaseTowerSkill::StartCooldown() {
  IsReady = false;
  // An older wait would otherwise end early and make the skill ready too soon.
  coolingDown.Stop();
  coolingDown = owner.Run(CoolDown(owner.CooldownOf(branchType)));
}

void BaseTowerSkill::ResetCooldown() {
  coolingDown.Stop();
  IsReady = true;
}

Routine BaseTowerSkill::CoolDown(float seconds) {
  co_await Wait(seconds);
  IsReady = true;
}

}  // namespace Drevan
