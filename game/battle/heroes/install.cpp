#include "game/install.h"

#include "game/battle/units/hero_kind.h"
#include "game/battle/units/spine_check.h"
#include "game/core/assets/content_check.h"
#include "game/data/heroes.h"

namespace Drevan {

static void CheckKinds(ContentCheck& check) {
  for (int id : HeroKind::All()) CheckSpine(check, std::to_string(id), HeroKind::Of(id).spine);
}

void InstallHeroes() {
  ContentCheck::Add(CheckKinds);
  for (int id : HeroKind::All()) PlayableHeroes::Add(id);
}

}  // namespace Drevan
