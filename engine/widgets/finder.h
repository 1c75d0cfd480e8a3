#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/vec.h"

namespace Engine {

class Random;
class Widget;

// What stands on the screen, for scripts that play the game and for tests.
namespace Finder {

struct Found {
  Widget* widget = nullptr;  // none: `why` says what was there instead
  Vec2 at;                   // a pixel where it can be tapped
  std::string why;
};

// A widget that shows, can be used and isn't covered: by the name of its field or object, else by its text.
Found ToTap(std::string_view name);
// Any of those, but none that is to be spared.
Found AnyToTap(Random& chance, const std::function<bool(const Widget&)>& isSpared);
bool CanTap(const Widget& widget);
// All texts that can be read now, from the top down.
std::vector<std::string> Texts();
bool ShowsText(std::string_view part);  // regardless of upper and lower case

}  // namespace Finder
}  // namespace Engine
