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

  // Empty when no line fits. Of a family the number at the name's end picks one; without a number it is any of them.
  std::string_view Recipe(std::string_view name) const;
  // The recipe that follows in the same line; of a line with one it is that one.
  std::string_view Another(std::string_view name, std::string_view recipe) const;
  const std::vector<Line>& Lines() const { return lines; }

 private:
  const Line* Find(std::string_view name) const;

  std::vector<Line> lines;
};

}  // namespace Engine::Sound
