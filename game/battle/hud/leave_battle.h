#pragma once

#include <functional>

#include "game/core/battle_entry.h"

namespace Drevan {

// Back to the menus. They open again what the play mode says; `then` runs once they are there.
void LeaveBattle(PlayMode playMode, std::function<void()> then = nullptr);

// A battle's result has closed: time goes on.
void GoOnAfterResult();
// To a screen of the menus, which opens over home.
void LeaveBattleTo(std::string_view screen,
                   std::shared_ptr<Corvel::UIFramework::IScreenProperties> properties = nullptr);

}  // namespace Drevan
