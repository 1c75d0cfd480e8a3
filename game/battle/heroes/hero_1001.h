#pragma once

#include "game/battle/heroes/hero_parts.h"

namespace Drevan {

// Leaps at a place and stuns who is there; strikes harder from time to time; takes less from blades; shields his
// friends.
class Hero1001 final : public HeroBase {
 public:
  Engine::Ref<DamageBox> activeSkill, passiveSkill1;
  Engine::Ref<ColliderTrigger> passiveSkill3;  // finds allies

  void UseSkillActive() override { CastActive(); }
  void ActiveSkillToTarget(Engine::Vec2 target, std::function<void()> cast) override;
  void CancelActiveSkill() override;
  void UseSkillPassive3(float region);

  void Remove() override;
  void Revive() override;

  void OnCreate() override;
  void OnEnable() override;

 private:
  // --- what the animations say
  void StartTeleport();
  void OnTeleport() { SetPlace(landing); }
  void EndTeleport();
  void StrikeNormal();
  void StrikeHard();

  Engine::Vec2 landing;  // of the leap
  EffectLink impact, hardImpact;
};
COMPONENT(Hero1001, mySize, normalAttackBox, activeSkill, passiveSkill1, passiveSkill3)

}  // namespace Drevan
