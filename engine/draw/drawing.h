#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/json.h"
#include "engine/base/vec.h"

namespace Engine {

// What shapes are filled with: the three steps of each material in palette.json.
using Materials = std::map<std::string, std::array<std::string, 3>, std::less<>>;
Materials ReadMaterials(const Json& palette);

// Other materials for a drawing, "blue=gold", or other plain colours, "#84b04e=#a7ac4c".
using Swaps = std::map<std::string, std::string, std::less<>>;
Swaps ReadSwaps(std::string_view text);
std::string WriteSwaps(const Swaps& swaps);
// What the first ones leave, in the colours of the second.
Swaps Chain(const Swaps& first, const Swaps& second);

// An SVG text taken apart into the groups that turn about a pivot. Lengths are the drawing's own, y down.
class Drawing {
 public:
  // In drawing order. What lies outside of all groups is a part too: "shadow" when it has the shadow's colour, else
  // "rest".
  struct Part {
    std::string name, parent;
    std::string state;  // shows only in this state
    Vec2 pivot;
    std::string content;
  };

  // Throws a FileError when the text is no drawing.
  Drawing(const std::string& svg, const std::string& name, const Materials& materials, const Swaps& swaps = {});

  Rect box;
  std::vector<Part> parts;
  std::string defs;          // the materials, which each part's content needs before it
  bool turns = false;        // has groups with a pivot; such figures may reach out of their box
  std::size_t standing = 0;  // how many parts stand behind the soldiers
  std::vector<Vec2> stands;  // where soldiers' feet are, the nearest first
  std::string soldier;       // who stands there: an address
  std::optional<Vec2> smoke, seat;

  // Everything in one text, but for the groups named in `without`, in a state (the drawing's first, when none is
  // named). `standing` is put behind whatever hides the soldiers' feet.
  std::string Whole(std::string_view state = {}, std::string_view without = {}, std::string_view standing = {}) const;

 private:
  void ReadMarks(std::string_view tag);
  void TakeApart(std::string_view body);
};

}  // namespace Engine
