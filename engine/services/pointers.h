#pragma once

#include <string_view>

namespace Engine {

// Whether a finger is all that can point: there is a touch screen, and neither a mouse nor a touch pad. `devices` is
// what the system lists in /proc/bus/input/devices.
bool HasOnlyTouchScreen(std::string_view devices);
bool HasOnlyTouchScreen();

}  // namespace Engine
