#pragma once

namespace Drevan {

// Lets scripts play battles:
//
//   battle start 0_2 1001 1002    world and stage, counted from 0, and the heroes; 0_2_1 for Nightmare
//   battle call                   the next wave, as the player may call it
//   battle move 1001 2.5 -1       a hero to a place of the map
//   battle speed 2
//   battle end 3                  won with so many stars; lost with none
//   print battle                  one line: how it stands
void InstallBattleDrive();

}  // namespace Drevan
