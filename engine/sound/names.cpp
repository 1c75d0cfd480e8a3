#include "engine/sound/names.h"

#include "engine/base/json.h"
#include "engine/base/random.h"

namespace Engine::Sound {

namespace {

bool Fits(std::string_view pattern, std::string_view name) {
  std::size_t star = pattern.find('*');
  if (star == std::string_view::npos) return pattern == name;
  if (!name.starts_with(pattern.substr(0, star))) return false;
  for (std::size_t from = star; from <= name.size(); from++)
    if (Fits(pattern.substr(star + 1), name.substr(from))) return true;
  return false;
}

}  // namespace

Names::Names(const std::string& file) {
  for (auto [pattern, value] : Json::Read(file)) {
    Line& line = lines.emplace_back(Line{std::string(pattern), {}, value.Where()});
    if (value.IsText()) line.recipes.push_back(value.Text());
    for (auto [none, recipe] : value) line.recipes.push_back(recipe.Text());
    if (line.recipes.empty()) value.Fail("expected a recipe or a list of them");
  }
}

const Names::Line* Names::Find(std::string_view name) const {
  auto line = std::ranges::find_if(lines, [&](const Line& line) { return Fits(line.pattern, name); });
  return line == lines.end() ? nullptr : &*line;
}

std::string_view Names::Kind(std::string_view recipe) {
  return recipe.substr(0, recipe.find_last_not_of("_0123456789") + 1);
}

std::string_view Names::Recipe(std::string_view name, std::string_view last) const {
  const Line* line = Find(name);
  if (!line) return {};
  const std::vector<std::string>& family = line->recipes;
  if (family.size() == 1) return family[0];
  const std::size_t before = std::size_t(std::ranges::find(family, last) - family.begin());
  const bool isKnown = before < family.size();
  const std::size_t one = std::size_t(Random::Looks().Int(0, int(family.size() - isKnown)));
  return family[isKnown && one >= before ? one + 1 : one];
}

}  // namespace Engine::Sound
