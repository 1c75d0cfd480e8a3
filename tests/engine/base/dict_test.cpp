#include "engine/base/dict.h"

#include "engine/base/random.h"

namespace Engine {

// Against a plain list of pairs, through the sizes at which the dictionary changes how it looks up.
TEST(Dict, KeepsOrderAndPlacesThroughAnyChange) {
  Dict<int, std::string> dict;
  std::vector<std::pair<int, std::string*>> expected;
  Random random(5);
  for (int step = 0; step < 5000; step++) {
    int key = random.Int(0, step < 2500 ? 60 : 12);
    auto found = std::find_if(expected.begin(), expected.end(), [&](auto& each) { return each.first == key; });
    if (random.Int(0, 2) == 0) {
      EXPECT_EQ(dict.Remove(key), found != expected.end());
      if (found != expected.end()) expected.erase(found);
    } else {
      EXPECT_EQ(dict.Add(key, std::to_string(key)), found == expected.end());
      if (found == expected.end()) expected.push_back({key, dict.Find(key)});
    }
    ASSERT_EQ(dict.Size(), expected.size());
    std::size_t i = 0;
    for (auto& [each, value] : dict) {
      ASSERT_EQ(each, expected[i].first);
      ASSERT_EQ(&value, expected[i].second);
      ASSERT_EQ(dict.Find(each), &value);
      i++;
    }
  }
}

TEST(Dict, CopiesAndCompares) {
  Dict<std::string, int> a = {{"one", 1}, {"two", 2}, {"one", 3}};
  Dict<std::string, int> b = a;
  EXPECT_EQ(a["one"], 1);
  EXPECT_TRUE(a == b);
  b["three"];
  EXPECT_FALSE(a == b);
  b.RemoveIf([](auto& key, int) { return key == "three"; });
  EXPECT_TRUE(a == b);
  EXPECT_THROW(a.At("three"), std::out_of_range);
}

}  // namespace Engine
