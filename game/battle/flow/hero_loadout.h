#pragma once

#include "game/battle/units/battle_field.h"

namespace Drevan {

// Level, skills, skin and equipment with which a hero goes into this battle: his own, or those that he is lent with.
HeroLoadout LoadoutOfHero(int heroId);

}  // namespace Drevan
