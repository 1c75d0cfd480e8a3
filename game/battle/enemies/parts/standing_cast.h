#pragma once

#include "engine/time/frame.h"
#include "game/battle/units/enemy_base.h"

namespace Drevan {

// A skill for which its owner stands still for a while; then it goes on with what it did. One at a time.
template <class Row>
class StandingCast : public EnemySkill<Row> {
 protected:
  using Base = StandingCast;
  using EnemySkill<Row>::Enemy;

  virtual float CastTime() const { return 2; }
  virtual void OnCast() {}  // it stands

  bool CanCastSkill() const override {
    const ActionState state = Enemy().State().Current();
    return state != ActionState::SkillPassive1 && state != ActionState::SkillPassive2 &&
           EnemySkill<Row>::CanCastSkill();
  }
  void CastSkill() override {
    this->StartCooldown();
    if (!this->Play()) return;
    goesOnAt = Engine::Time::Now() + CastTime();
    OnCast();
  }
  void Update(float deltaTime) override {
    if (!this->IsPlaying())
      EnemySkill<Row>::Update(deltaTime);
    else if (Engine::Time::Now() >= goesOnAt)
      Enemy().GoOn();
  }

 private:
  double goesOnAt = 0;
};

}  // namespace Drevan
