#include "engine/sound/names.h"

#include <charconv>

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

std::string_view Names::Another(std::string_view name, std::string_view recipe) const {
  const std::vector<std::string>& family = Find(name)->recipes;
  auto next = std::ranges::find(family, recipe) + 1;
  return next == family.end() ? family.front() : *next;
}

std::string_view Names::Recipe(std::string_view name) const {
  const Line* line = Find(name);
  if (!line) return {};
  std::size_t digits = name.size() - (name.find_last_not_of("0123456789") + 1), number = 0;
  std::from_chars(name.data() + name.size() - digits, name.data() + name.size(), number);
  std::size_t count = line->recipes.size();
  if (number == 0) number = std::size_t(Random::Looks().Int(0, int(count))) + 1;
  return line->recipes[(number - 1) % count];
}

}  // namespace Engine::Sound
