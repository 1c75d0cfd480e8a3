#pragma once

#include "engine/object/component.h"
#include "game/battle/units/skill.h"
#include "game/core/update/global_update_system.h"

namespace Drevan {

class HeroBase;

// What goes on beside a hero, dead or alive: the time until he comes back, and until his skill is ready again. Buttons
// show it and touch it. It hangs on an object of its own.
class HeroSlot final : public Engine::Component, public IUpdateSystem {
 public:
  void InitData(HeroBase& hero);
  HeroBase* Hero() const { return hero.Get(); }

  bool IsHeroAlive() const { return isHeroAlive; }
  float ReviveTime() const;  // how long it takes, and how much of it has passed
  float ReviveCount() const { return countRevive; }
  bool ReviveImmediate();  // also one who is still falling; false when he is on his feet

  bool IsSkillReady() const { return cooldown.IsReady() && isHeroAlive; }
  bool IsSilent() const { return isSilent; }
  float CooldownLeft() const { return cooldown.Left(); }
  float CooldownTime() const { return cooldown.Length(); }
  float LastsLeft() const { return lasts.Left(); }
  float LastsTime() const { return lasts.Length(); }
  // At once, or at a place; there the cooldown begins when the hero has really cast it. False when it can't be used
  // now.
  bool UseSkill();
  bool UseSkill(Engine::Vec2 target);
  bool IsGoingToCast() const { return !wish.expired(); }  // as told, but he isn't ready for it yet
  void DecreaseCooldown(float seconds) { cooldown.Shorten(seconds); }
  void ClearCoolDown() { cooldown.Clear(); }

  // --- by the hero
  void Deactive();  // he has died: his skill rests as long as he does
  void SetSilentSkill(bool silent) { isSilent = silent; }
  void SkillLasts(float seconds) { lasts.Start(seconds); }  // what it has begun, to be shown

  void OnEnable() override { GlobalUpdateSystem::Join(*this); }
  void OnDisable() override { GlobalUpdateSystem::Leave(*this); }
  void OnUpdate(float deltaTime) override;

 private:
  bool CanUse() const;
  void StartCooldown();

  Engine::Ref<HeroBase> hero;
  Cooldown cooldown, lasts;
  std::weak_ptr<const bool> wish;  // the hero has it until he casts his skill, or gives up
  float countRevive = 0;
  bool isHeroAlive = true, isSilent = false;
};

}  // namespace Drevan
