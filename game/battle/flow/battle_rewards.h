#pragma once

#include "game/battle/flow/game_play_controller_base.h"
#include "game/data/reward.h"

namespace Drevan {

struct HeroItem;

// How full the experience bar of the hero's level is.
float FilledBar(const HeroItem& hero);
// Gives the player what a battle has brought, and the experience in it to those of its heroes that he owns. Tells what
// became of each.
Engine::Dict<int, GamePlayControllerBase::HeroExp> PayOut(const std::vector<Reward>& rewards, const char* source);

}  // namespace Drevan
