#pragma once

#include <functional>

#include "game/core/battle_entry.h"

namespace Drevan {

// Back to the menus. They open again what the play mode says; `then` runs once they are there.
void LeaveBattle(PlayMode playMode, std::function<void()> then = nullptr);

}  // namespace Drevan
