#pragma once

#include <string_view>

#include "engine/base/vec.h"

namespace Drevan {

// Shows for a moment what a tap on the map did: "move_effect", "rally", "cancel_x".
void ShowTapMarker(std::string_view marker, Engine::Vec2 place);

}  // namespace Drevan
