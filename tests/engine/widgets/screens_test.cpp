#include <fstream>
#include <sstream>

#include "engine/record/csv.h"
#include "engine/widgets/screen_check.h"
#include "tests/engine/widgets/stage.h"

namespace Engine {

namespace {

// The texts of the app package, by "sheet.key".
const std::map<std::string, std::string, std::less<>>& TextsOfGame() {
  static const auto texts = [] {
    std::map<std::string, std::string, std::less<>> all;
    for (const auto& file : std::filesystem::directory_iterator("assets/Localization/en")) {
      std::ifstream in(file.path());
      std::string text(std::istreambuf_iterator<char>(in), {});
      for (const auto& [key, said] : ReadTexts(text, file.path().string()))
        all[file.path().stem().string() + "." + key] = said;
    }
    return all;
  }();
  return texts;
}

}  // namespace

// Every layout of the app package with values as the game will set them.
class ScreensTest : public StageTest {
 protected:
  ScreensTest() {
    kit.localize = [](std::string_view key) -> std::optional<std::string> {
      auto found = TextsOfGame().find(key);
      return found == TextsOfGame().end() ? std::nullopt : std::optional(found->second);
    };
  }

  ScreenSamples samples{layouts, "tests/engine/widgets/samples"};
};

TEST_F(ScreensTest, ATextThatNothingLimitsIsAFault) {
  const ScreenTexts none{[](std::string_view) { return std::vector<ScreenTexts::Said>(); }, nullptr};
  const auto faultsWith = [&](Flow flow, Vec2 size) {
    Box around;
    around.size = {300, 100}, around.flow = flow;
    auto& frame = Make<Widget>("frame", around);
    frame.SetFrame("panel");
    Box own;
    own.size = size;
    Make<Label>("way", own, &frame.Object()).SetText("To the Hero Room");
    const std::vector<std::string> faults = FaultsOn(*canvas, none);
    canvas->Object().DestroyChildren();
    return faults.size();
  };
  EXPECT_EQ(faultsWith(Flow::Free, {}), 1u);
  EXPECT_EQ(faultsWith(Flow::Free, {290, 50}), 0u);
  EXPECT_EQ(faultsWith(Flow::Row, {}), 0u);  // there texts give way
}

// SCREEN_PICTURES=folder:1280x720[:sample,sample] keeps them as pictures.
TEST_F(ScreensTest, EveryTextHasRoomEveryButtonIsLargeEnoughAndNothingIsMissing) {
  auto like = [](std::string_view pattern) {
    std::vector<ScreenTexts::Said> texts;
    std::string_view head = pattern.substr(0, pattern.find('*'));
    std::string_view tail = head.size() < pattern.size() ? pattern.substr(head.size() + 1) : std::string_view();
    for (auto it = TextsOfGame().lower_bound(head); it != TextsOfGame().end() && it->first.starts_with(head); it++)
      if (head.size() < pattern.size() ? it->first.ends_with(tail) : it->first == pattern)
        texts.push_back({it->first, it->second});
    return texts;
  };
  int width = 1920, height = 1080;
  std::string folder, names;
  if (const char* wanted = std::getenv("SCREEN_PICTURES")) {
    std::istringstream parts(wanted);
    std::string size;
    std::getline(std::getline(std::getline(parts, folder, ':'), size, ':'), names);
    std::sscanf(size.c_str(), "%dx%d", &width, &height);
    names = "," + names + ",";
  }
  float notch = width > 2 * height ? float(height) / 13 : 0;  // as phones of that shape have
  Glass::Set({float(width), float(height)}, {notch, 0, notch, 0});
  Window window({.title = "", .width = width, .height = height, .headless = true}, Drawing().pictures,
                Drawing().stamps);
  DrawList list(Drawing().pictures);
  std::string sample;
  Log::Listener hear([&](Log::Level level, std::string_view line) {
    if (level >= Log::Level::Warning) ADD_FAILURE() << sample << ": " << line;
  });
  std::vector<std::string> all = samples.Names();
  all.push_back("gallery");
  for (const std::string& one : all) {
    if (names.size() > 2 && names.find("," + one + ",") == std::string::npos) continue;
    sample = one;
    samples.Open(sample, *canvas, !folder.empty());
    Frames(folder.empty() ? 1 : 40, 0.05f);
    list.Clear();
    Canvas::DrawAll(list);
    EXPECT_FALSE(list.Empty()) << sample;
    if (folder.empty()) {
      for (const std::string& fault : FaultsOn(*canvas, {like, nullptr})) ADD_FAILURE() << sample << ": " << fault;
    } else {
      window.Show(list);
      window.Save(folder + "/" + sample + ".png");
    }
    canvas->Object().DestroyChildren();
    Frames(1);
  }
}

}  // namespace Engine
