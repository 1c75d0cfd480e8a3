#pragma once

#include <string_view>

namespace Drevan {

// What stands in braces in a text: {0}, {0:n0}, {0:day|days}.
struct TextPlace {
  std::string_view whole;  // with its braces; empty: no place
  int index = 0;
  std::string_view form;

  static TextPlace Read(std::string_view pattern, std::size_t at);  // `at` is behind the opening brace
};

// Calls `text` for each plain stretch and `fill` for each place; false when there is a brace that is neither.
template <class Text, class Fill>
bool EachPlace(std::string_view pattern, Text text, Fill fill) {
  bool sound = true;
  std::size_t from = 0;
  for (std::size_t i = 0; i < pattern.size(); i++) {
    if (pattern[i] != '{' && pattern[i] != '}') continue;
    text(pattern.substr(from, i - from));
    from = i;
    if (i + 1 < pattern.size() && pattern[i + 1] == pattern[i]) {
      from = ++i;
      continue;
    }
    const TextPlace place = pattern[i] == '{' ? TextPlace::Read(pattern, i + 1) : TextPlace();
    if (!place.whole.empty() && fill(place)) {
      from = i + place.whole.size();
      i = from - 1;
    } else {
      sound = false;
    }
  }
  text(pattern.substr(from));
  return sound;
}

}  // namespace Drevan
