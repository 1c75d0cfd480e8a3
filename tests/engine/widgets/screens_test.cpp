#include <chrono>
#include <fstream>

#include "engine/widgets/screen_check.h"
#include "tests/engine/widgets/stage.h"

namespace Engine {

namespace fs = std::filesystem;

namespace {

const std::string samples = "tests/engine/widgets/samples/";

// The texts of the app package, by "sheet.key".
const std::map<std::string, std::string, std::less<>>& TextsOfGame() {
  static const auto texts = [] {
    std::map<std::string, std::string, std::less<>> all;
    for (const auto& file : fs::directory_iterator("assets/Localization/en")) {
      std::ifstream in(file.path());
      std::string text(std::istreambuf_iterator<char>(in), {}), cell, key;
      bool quoted = false;
      for (std::size_t i = 0; i < text.size(); i++) {
        char c = text[i];
        if (c == '"' && quoted && text[i + 1] == '"') {
          cell += text[++i];
        } else if (c == '"') {
          quoted = !quoted;
        } else if (c == ',' && !quoted && key.empty()) {
          key.swap(cell);
        } else if (c == '\n' && !quoted) {
          all[file.path().stem().string() + "." + key] = cell;
          key.clear(), cell.clear();
        } else if (c != '\r') {
          cell += c;
        }
      }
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

  // With what lies behind it.
  void Open(const std::string& sample, bool withBackdrop = true) {
    Json values = fs::exists(samples + sample + ".json") ? Json::Read(samples + sample + ".json") : Json();
    if (Json over = values["over"]; over && withBackdrop) Open(over.Text());
    std::string name = sample.substr(0, sample.find('+'));
    if (!layouts.Has(name)) name = "../../" + samples + "scenes/" + name;
    Json window = layouts.File(name)["window"];
    if (window["isPopup"].Bool() && !window["backgroundTransparent"].Bool()) {
      auto& dusk = SceneObject::Make("dusk", &canvas->Object()).Add<Blocker>();
      Box box;
      box.bleed = true;
      dusk.SetBox(box);
      dusk.SetShade("screen_dim");
    }
    layouts.Make(name, &canvas->Object(), values);
  }

  static std::vector<std::string> AllSamples() {
    std::vector<std::string> all;
    for (const auto& file : fs::directory_iterator(samples))
      if (!file.is_directory()) all.push_back(file.path().stem());
    std::sort(all.begin(), all.end());
    return all;
  }
};

TEST_F(ScreensTest, EveryTextHasRoomAndEveryButtonIsLargeEnough) {
  auto like = [](std::string_view pattern) {
    std::vector<std::string> texts;
    std::string_view head = pattern.substr(0, pattern.find('*'));
    std::string_view tail = head.size() < pattern.size() ? pattern.substr(head.size() + 1) : std::string_view();
    for (auto it = TextsOfGame().lower_bound(head); it != TextsOfGame().end() && it->first.starts_with(head); ++it)
      if (head.size() < pattern.size() ? it->first.ends_with(tail) : it->first == pattern) texts.push_back(it->second);
    return texts;
  };
  Glass::Set({1920, 1080});
  for (const std::string& sample : AllSamples()) {
    Open(sample, false);
    Frames(1);
    for (const std::string& fault : FaultsOn(*canvas, like)) ADD_FAILURE() << sample << ": " << fault;
    canvas->Object().DestroyChildren();
    Frames(1);
  }
}

// SCREEN_PICTURES=folder:1280x720[:sample,sample] draws them.
TEST_F(ScreensTest, Pictures) {
  const char* wanted = std::getenv("SCREEN_PICTURES");
  if (!wanted) GTEST_SKIP();
  std::string folder = wanted, names;
  std::size_t colon = folder.find(':');
  int width = 1280, height = 720;
  if (colon != std::string::npos) {
    std::string rest = folder.substr(colon + 1);
    folder.resize(colon);
    std::sscanf(rest.c_str(), "%dx%d", &width, &height);
    colon = rest.find(':');
    if (colon != std::string::npos) names = "," + rest.substr(colon + 1) + ",";
  }
  Window window({.title = "", .width = width, .height = height, .headless = true}, Drawing().pictures,
                Drawing().stamps);
  float notch = width > 2 * height ? float(height) / 13 : 0;
  Glass::Set({float(width), float(height)}, {notch, 0, notch, 0});
  DrawList list(Drawing().pictures);
  auto all = AllSamples();
  all.push_back("gallery");
  for (const std::string& sample : all) {
    if (!names.empty() && names.find("," + sample + ",") == std::string::npos) continue;
    Open(sample);
    Frames(60, 0.05f);
    list.Clear();
    auto start = std::chrono::steady_clock::now();
    Canvas::DrawAll(list);
    std::chrono::duration<double, std::milli> first = std::chrono::steady_clock::now() - start;
    start = std::chrono::steady_clock::now();
    list.Clear();
    Canvas::DrawAll(list);
    std::chrono::duration<double, std::milli> second = std::chrono::steady_clock::now() - start;
    window.Show(list);
    window.Save(folder + "/" + sample + ".png");
    std::printf("%s: first %.2f ms, then %.3f ms\n", sample.c_str(), first.count(), second.count());
    canvas->Object().DestroyChildren();
    Frames(1);
  }
}

}  // namespace Engine
