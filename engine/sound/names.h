#pragma once

namespace Engine::Sound {

// Which recipe a sound of the game plays, as names.json has it.
class Names {
 public:
  struct Line {
    std::string pattern;  // * stands for anything
    std::vector<std::string> recipes;
    std::string where;
  };

  Names() = default;
  explicit Names(const std::string& file);

  // Empty when no line fits. Of a family it is any one but the last that was heard.
  std::string_view Recipe(std::string_view name, std::string_view last = {}) const;
  // What all recipes of a family have in common: the name without its number.
  static std::string_view Kind(std::string_view recipe);
  const std::vector<Line>& Lines() const { return lines; }

 private:
  const Line* Find(std::string_view name) const;

  std::vector<Line> lines;
};

}  // namespace Engine::Sound
