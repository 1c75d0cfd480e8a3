#include "game/battle/heroes/install.h"

#include "game/data/heroes.h"

namespace Drevan {

void InstallHeroes() {
  for (int id : {1001, 1002}) PlayableHeroes::Add(id);
}

}  // namespace Drevan
