#pragma once

#include "game/core/ui/screen_controller.h"

namespace Drevan {

// For windows that lead home, as they are created: home's map and what comes on the way are drawn while they stand.
void DrawHomeAhead(Corvel::UIFramework::IWindowController& window);

}  // namespace Drevan
