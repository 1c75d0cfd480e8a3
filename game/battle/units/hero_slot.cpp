#include "game/battle/units/hero_slot.h"

#include "engine/events/events.h"
#include "game/battle/units/hero_base.h"
#include "game/core/events/game_play_event.h"

namespace Drevan {

void HeroSlot::InitData(HeroBase& newHero) {
  hero = newHero;
  newHero.slot = *this;
  isHeroAlive = true;
  isSilent = false;
  cooldown.Clear();
  lasts.Clear();
}

float HeroSlot::ReviveTime() const { return hero ? hero->GetReviveTime() : 0; }

void HeroSlot::Deactive() {
  isHeroAlive = false;
  countRevive = 0;
  lasts.Clear();
  cooldown.Start(ReviveTime());
}

bool HeroSlot::ReviveImmediate() {
  if (!hero) return false;
  if (isHeroAlive && hero->State().Current() == ActionState::Die) hero->Spine().Complete();
  if (isHeroAlive) return false;
  isHeroAlive = true;
  hero->Revive();
  return true;
}

void HeroSlot::OnUpdate(float deltaTime) {
  if (isHeroAlive) return;
  countRevive += deltaTime;
  if (countRevive >= ReviveTime()) ReviveImmediate();
}

bool HeroSlot::CanUse() const { return hero && IsSkillReady() && !isSilent && hero->CanControl(); }

void HeroSlot::StartCooldown() {
  cooldown.Start(hero->GetCoolDownTime());
  Engine::Events::Emit(GamePlayEvent::OnHeroUseActiveSkill, hero->Id());
}

bool HeroSlot::UseSkill() {
  if (!CanUse() || !hero->UseSkillActive()) return false;
  StartCooldown();
  return true;
}

bool HeroSlot::UseSkill(Engine::Vec2 target) {
  if (!CanUse()) return false;
  const auto kept = std::make_shared<const bool>();
  wish = kept;
  hero->ActiveSkillToTarget(target, [kept, self = Engine::Ref<HeroSlot>(this)] {
    if (self && self->hero) self->StartCooldown();
  });
  return true;
}

}  // namespace Drevan
