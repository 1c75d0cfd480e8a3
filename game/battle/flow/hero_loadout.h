#pragma once

#include "game/battle/units/battle_field.h"

namespace Drevan {

struct HeroItem;

// What a hero's runes, their sets and an outfit do to his stats.
std::vector<StatChange> EquipmentOf(const HeroItem& hero, int skinId);

// Level, skills, skin and equipment with which a hero goes into this battle: his own, or those that he is lent with.
HeroLoadout LoadoutOfHero(int heroId);

}  // namespace Drevan
