#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Canvas;

// What a player would stumble over among the widgets that show now: texts without room, and buttons too small for a
// finger. `textsLike` gives all texts of a pattern, "stages.stage_name_*", that the code may put into a label.
std::vector<std::string> FaultsOn(Canvas& canvas,
                                  const std::function<std::vector<std::string>(std::string_view pattern)>& textsLike);

}  // namespace Engine
