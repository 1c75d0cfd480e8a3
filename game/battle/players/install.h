#pragma once

namespace Drevan {

// Lets scripts play battles. Spots are numbered as in the map's file, from 0:
//
//   battle start 0_3 1001 1002    a campaign stage (world_map, or world_map_mode) with these heroes
//   battle build 2 2001           a tower; the player pays for what he orders
//   battle raise 2                its level, or one of its skills: raise 2 1
//   battle sell 2
//   battle rally 2 1.5 -1         where its soldiers gather
//   battle call                   the next wave, as the player may call it
//   battle move 1001 2.5 -1       a hero to a place of the map
//   battle cast 1001 2.5 -1       his skill
//   battle wear 1001 4001 3       a spell of this level for a hero of the player, from the next battle on
//   battle spell 4001 2.5 -1      casts it
//   battle play                   somebody sensible plays on from here; or: play clumsy
//   battle speed 2
//   battle end 3                  won with so many stars; lost with none
//   print battle                  one line: how it stands
void InstallPlayers();

}  // namespace Drevan
