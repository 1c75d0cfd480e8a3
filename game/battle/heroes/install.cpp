#include "game/install.h"

#include "game/battle/units/hero_kind.h"
#include "game/data/heroes.h"

namespace Drevan {

void InstallHeroes() {
  for (int id : HeroKind::All()) PlayableHeroes::Add(id);
}

}  // namespace Drevan
