#include <gtest/gtest.h>

#include <fstream>

#include "engine/base/json.h"

namespace Drevan {

namespace fs = std::filesystem;

// What stands between quotes in some files.
struct Quotes {
  std::map<std::string, std::set<std::string>> files;          // that say it
  std::vector<std::pair<std::string, std::string>> openNames;  // what stands before and after "{0}"

  explicit Quotes(std::initializer_list<const char*> folders) {
    for (const char* folder : folders)
      for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) Read(entry.path());
    for (const auto& [text, by] : files) {
      const std::size_t from = text.find('{'), to = text.rfind('}');
      if (from != text.npos && to != text.npos && from < to && text.size() - (to - from) > 4)
        openNames.emplace_back(text.substr(0, from), text.substr(to + 1));
    }
  }

  bool Say(const std::string& name, const std::string& besides) const {
    const auto found = files.find(name);
    if (found != files.end() && (found->second.size() > 1 || !found->second.contains(besides))) return true;
    return std::ranges::any_of(
        openNames, [&](const auto& open) { return name.starts_with(open.first) && name.ends_with(open.second); });
  }

 private:
  void Read(const fs::path& file) {
    std::ifstream stream(file);
    for (std::string line; std::getline(stream, line);) {
      std::istringstream parts(line);
      bool isQuoted = false;
      for (std::string part; std::getline(parts, part, '"'); isQuoted = !isQuoted)
        if (isQuoted) files[part].insert(file.generic_string());
    }
  }
};

// A finished effect that nobody shows is work that no player sees. Its name may be put together from a unit's number
// and the rest.
TEST(Effects, AreAllAskedFor) {
  const Quotes quotes({"game", "assets/Art/Prefabs", "assets/Layouts", "assets/Effects"});
  int count = 0;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator("assets/Effects")) {
    const std::string file = entry.path().generic_string(), name = entry.path().stem().string();
    if (entry.path().extension() != ".json" || name == "common") continue;
    const std::string group = entry.path().parent_path().filename().string();
    const std::string rest = name.substr(std::min(name.find_first_not_of("0123456789_"), name.size()));
    EXPECT_TRUE(quotes.Say(group + "/" + name, file) || quotes.Say(name, file) || quotes.Say(rest, file))
        << "nobody shows " << file;
    count++;
  }
  EXPECT_GT(count, 200);
}

// Else the pictures in an effect can't be painted for it.
TEST(Effects, EachOutfitHasColoursOfThePalette) {
  const Engine::Json materials = Engine::Json::Read("assets/palette.json")["materials"];
  for (auto [outfit, swaps] : Engine::Json::Read("assets/Effects/common.json")["skins"])
    for (auto [from, to] : swaps) EXPECT_TRUE(materials[to.View()]) << outfit << ": " << from;
}

}  // namespace Drevan
