#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Canvas;
class Layouts;

// What a player would stumble over among the widgets that show now: texts without room, and buttons too small for a
// finger. `textsLike` gives all texts of a pattern, "stages.stage_name_*", that the code may put into a label.
std::vector<std::string> FaultsOn(Canvas& canvas,
                                  const std::function<std::vector<std::string>(std::string_view pattern)>& textsLike);

// Screens with values as the game will set them, one file each: "home", or "home+offers" for another look at the same.
class ScreenSamples {
 public:
  ScreenSamples(Layouts& layouts, std::string folder) : layouts(layouts), folder(std::move(folder)) {}
  std::vector<std::string> Names() const;
  // Without the components that would fill it. `over`: with what the sample says that it lies over.
  void Open(const std::string& sample, Canvas& canvas, bool over = false);

 private:
  Layouts& layouts;
  std::string folder;
};

}  // namespace Engine
