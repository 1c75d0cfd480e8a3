#pragma once

#include "game/battle/units/stats.h"

namespace Drevan {

struct DefensivePointStatBase;
struct EnemyStatBase;
struct HeroStatBase;
struct SoldierData;

// Gives a unit the numbers of its row, and full health. Its modifiers stay.
void ConfigureStats(RPGStatCollection& stats, const EnemyStatBase& row);
void ConfigureStats(RPGStatCollection& stats, const HeroStatBase& row);
void ConfigureStats(RPGStatCollection& stats, const SoldierData& row);
void ConfigureStats(RPGStatCollection& stats, const DefensivePointStatBase& row);

}  // namespace Drevan
