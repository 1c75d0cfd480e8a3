#pragma once

#include "game/core/ui/screen.h"

// The lobbies of the other modes.
namespace Drevan {

SCREEN(tournament_lobby)
SCREEN(hero_defend_mode_scene)

}  // namespace Drevan
