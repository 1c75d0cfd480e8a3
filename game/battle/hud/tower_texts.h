#pragma once

#include "game/data/towers.h"

// What the tower ring says of its choices. Levels count from 1; 0 is an empty place.
namespace Drevan::TowerTexts {

// What the next level brings, beside what the present one has.
BuildingInfoContent Raise(int towerId, int level);
// The next level of a skill, 0 or 1.
BuildingInfoContent Skill(int towerId, int skillId, int learned);
// When the player may have it. The branch is 0 for the tower's level, 1 and 2 for its skills.
BuildingInfoContent Lock(int towerId, int level, int branch);

}  // namespace Drevan::TowerTexts
