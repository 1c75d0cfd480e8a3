/*
 * Searches the game's sources and prefabs for effect names with regular expressions and looks each
 * one up among the recipes. The folders are relative, so the test must run from the directory that
 * holds them.
 */
#include <fstream>
#include <regex>

#include "engine/effects/recipes.h"

namespace Drevan {

// A wrong name would only show as a line in the log, once somebody looks at that very skill.
TEST(Effects, AllThatAreNamedExist) {
  const std::regex names[] = {std::regex(R"re(\("((?:Tower|Enemy|Hero|Units|Status|Effects|Spells)/[\w.]+)"\))re"),
                              std::regex(R"re(GetVfx\("(\w+)", "(\w+)")re"),
                              std::regex(R"re("(?:hit|land)Effect": "([\w./]+)")re")};
  int found = 0;
  for (const char* folder : {"game", "assets/Art/Prefabs"})
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      if (!entry.is_regular_file()) continue;
      std::ifstream file(entry.path());
      const std::string text{std::istreambuf_iterator<char>(file), {}};
      for (const std::regex& name : names)
        for (std::sregex_iterator at(text.begin(), text.end(), name), end; at != end; ++at, found++) {
          // A match with two groups has size 3, and its parts are joined: GetVfx("a", "b") asks
          // for "a/b". The other patterns catch the whole path in one group.
          const std::string effect = (*at)[1].str() + (at->size() > 2 ? "/" + (*at)[2].str() : "");
          EXPECT_TRUE(Engine::Effects::Recipes::Find(effect)) << effect << " in " << entry.path();
        }
    }
  // Keeps the test from passing emptily if the patterns cease to match.
  EXPECT_GT(found, 20);
}

}  // namespace Drevan
