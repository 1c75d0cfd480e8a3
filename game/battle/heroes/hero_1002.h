#pragma once

#include "game/battle/heroes/hero_parts.h"

namespace Drevan {

class BaseBullet;

// Shoots from afar; lets burning arrows rain on a place; shoots at several at a time by chance; sees farther than
// others, and farther still while a charged shot is ready.
class Hero1002 final : public HeroBase {
 public:
  Engine::Ref<Engine::SceneObject> pointSpawnBulletPassive3;  // where the charged shot leaves

  void TouchMove(Engine::Vec2 target) override;
  void UseSkillActive() override { CastActive(); }
  void ActiveSkillToTarget(Engine::Vec2 target, std::function<void()> cast) override;

  void Remove() override;
  void Revive() override;

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate(float deltaTime) override;

 private:
  void InitAction() override;
  void CheckActivePassive();
  void Passive1Complete();

  // --- what the animations say
  void StrikeNormal();
  void ShootNormal();
  void ShootVolley();
  void ShootCharged();

  void ShootAt(Dummy& target, const EffectLink& impact, DamageDetectType detectType);

  Engine::Vec2 targetActiveSkill;
  EffectLink arrowImpact, manyArrowsImpact, volley, chargedImpact;
};
COMPONENT(Hero1002, mySize, normalAttackBox, pointSpawnBullet, pointSpawnBulletPassive3)

}  // namespace Drevan
