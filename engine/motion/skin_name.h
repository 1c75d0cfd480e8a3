#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// Content that exists in several skins is asked for with the skin's number in its name: "1002_03_arrow" or
// "1002_skin_03_arrow" is "1002_arrow" in skin 3 of unit 1002.
struct SkinnedName {
  std::string plain, unit;
  int skin;

  static std::optional<SkinnedName> Parse(std::string_view name);  // may stand in a folder
};

}  // namespace Engine
