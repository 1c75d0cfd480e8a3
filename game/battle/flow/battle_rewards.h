#pragma once

#include "game/battle/flow/game_play_controller.h"

namespace Drevan {

// Gives experience to the battle's heroes that the player owns, and tells what became of each.
Engine::Dict<int, GamePlayController::HeroExp> AddExpToHeroes(int exp);

}  // namespace Drevan
