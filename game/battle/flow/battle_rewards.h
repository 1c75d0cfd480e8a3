#pragma once

#include "game/battle/flow/game_play_controller.h"

namespace Drevan {

struct HeroItem;

// How full the experience bar of the hero's level is.
float FilledBar(const HeroItem& hero);
// Gives experience to the battle's heroes that the player owns, and tells what became of each.
Engine::Dict<int, GamePlayController::HeroExp> AddExpToHeroes(int exp);

}  // namespace Drevan
