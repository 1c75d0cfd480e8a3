#include "game/battle/units/hero_skill.h"

#include "game/battle/units/hero_base.h"
#include "game/core/base/text_format.h"

namespace Drevan {

void Dress(const HeroBase& hero, Engine::SceneObject& projectile) {
  const int outfit = hero.Loadout().indexSkin;
  projectile.Get<Engine::Skeleton>()->SetSkin(outfit > 1 ? std::to_string(outfit) : std::string());
}

HeroBase& UnitSkill::Hero() const { return static_cast<HeroBase&>(Owner()); }

const HeroData& UnitSkill::Table() const { return Hero().GetHeroData(); }

EffectLink EffectOf(const HeroBase& hero, std::string_view name) {
  const int outfit = hero.Loadout().indexSkin;  // the first one is the plain look
  return EffectLink(outfit > 1 ? Format("Hero/{0}_0{1}_{2}", hero.Id(), outfit, name)
                               : Format("Hero/{0}_{1}", hero.Id(), name));
}

void UnitSkill::Update(float deltaTime) {
  if (motion != Motion::SkillAttack) Skill::Update(deltaTime);  // that one waits for the player
}

}  // namespace Drevan
