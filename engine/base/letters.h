#pragma once

#include <string>
#include <string_view>

namespace Engine {

// Also outside of ASCII.
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);

}  // namespace Engine
