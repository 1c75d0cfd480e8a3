#pragma once

#include "game/battle/enemies/skills.h"

namespace Drevan {

// A skill that the enemy stands still for. What it does comes at moments of its motion, which the list of kinds ties to
// the events of the animation.
class CastsSkill : public SkillEnemy {
 public:
  virtual void OnMoment(int which) = 0;

 protected:
  bool IsCasting() const { return Enemy().State().Current() == ActionState::SkillPassive1; }
  // `done` comes when nothing has broken it off.
  bool Begin(const Dummy& target, std::function<void()> done) {
    Enemy().Flip(target.Place().x);
    return Act(Enemy(), Motion::SkillPassive1, std::move(done));
  }
};

template <int which>
void MomentOfSkill(Unit& enemy) {
  if (auto* skill = static_cast<EnemyBase&>(enemy).GetSkill<CastsSkill>()) skill->OnMoment(which);
}

}  // namespace Drevan
