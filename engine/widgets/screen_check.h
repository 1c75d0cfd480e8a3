#pragma once

#include <functional>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Canvas;
class Layouts;

// What the game may say, for a check of its screens.
struct ScreenTexts {
  struct Said {
    std::string key, text;
  };
  // All texts of a pattern, "stages.stage_name_*", that the code may put into a label.
  std::function<std::vector<Said>(std::string_view pattern)> like;
  // What stands in this language for a text that a sample holds in the first one; none when it is nobody's text.
  std::function<std::optional<Said>(const std::string& sampled)> instead;
};

// What a player would stumble over among the widgets that show now: texts without room, and buttons too small for a
// finger. Each by the widget's name and the text's key. Afterwards the labels show the language's own words.
std::vector<std::string> FaultsOn(Canvas& canvas, const ScreenTexts& texts);

// Texts and buttons that lie over each other or reach out of the screen, as they stand now. Some do so by design: what
// matters is what another language adds.
std::set<std::string> CollisionsOn(Canvas& canvas);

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
