#include "game/battle/heroes/hero_parts.h"

#include "game/core/base/text_format.h"

namespace Drevan {

EffectLink EffectOf(const HeroBase& hero, std::string_view name) {
  const int outfit = hero.Loadout().indexSkin;  // the first one is the plain look
  return EffectLink(outfit > 1 ? Format("Hero/{0}_0{1}_{2}", hero.Id(), outfit, name)
                               : Format("Hero/{0}_{1}", hero.Id(), name));
}

}  // namespace Drevan
