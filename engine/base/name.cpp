#include "engine/base/name.h"

#include <deque>

namespace Engine {

namespace {

struct Texts {
  std::deque<std::string> all{""};
  std::unordered_map<std::string_view, std::uint32_t> ids{{"", 0}};
};

Texts& AllTexts() {
  static Texts texts;
  return texts;
}

}  // namespace

Name::Name(std::string_view text) {
  Texts& texts = AllTexts();
  auto found = texts.ids.find(text);
  if (found == texts.ids.end()) {
    const std::string& kept = texts.all.emplace_back(text);
    found = texts.ids.emplace(kept, std::uint32_t(texts.all.size() - 1)).first;
  }
  id = found->second;
}

const std::string& Name::Text() const { return AllTexts().all[id]; }

}  // namespace Engine
