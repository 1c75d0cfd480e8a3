#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/vec.h"

namespace Engine {

enum class Flow : std::uint8_t { Free, Row, Column, Grid };
enum class Fit : std::uint8_t { None, Cover, Height };

// How a widget wants to stand: lengths are units of the 1920 x 1080 screen, y points down. Two opposite edges stretch
// it, none centres it; a size of 0 is the natural one, else it fills. `pad` is kept free round a text and round the
// children of a row, column or grid.
struct Box {
  std::optional<float> left, top, right, bottom;
  Vec2 size, move, gap, scrolled;
  Vec2 align{0.5f, 0.5f};
  Edges pad;
  float scale = 1, grow = 0;
  Vec2 step;        // stretched between two edges it is x wide and whole steps of y: no cell of a strip is cut
  int columns = 0;  // 0: as many as there is room for
  Flow flow = Flow::Free;
  Fit fit = Fit::None;  // drawn in its own units and scaled as a whole
  bool bleed = false;   // goes to the glass, past the safe area
  bool loose = false;   // takes no place in its parent's row, column or grid
};

// A widget in a tree that stands in a list, parents before children. `end` is one past its last descendant.
struct Spot {
  const Box* box;
  int parent, end;
  Vec2 natural;
  bool scrolls = false;  // what has no room inside runs out of it
  bool shown = true;
};

// Where it stands: pixels, y down, and the factor from its own units to pixels. A hidden one has scale 0.
struct Place {
  Rect rect;
  float scale = 0;
};

// What a tree of widgets stands on: its size, and what notches and rounded corners hide, in pixels.
struct Ground {
  Vec2 size;
  Edges unsafe;
  float unit;  // pixels in one unit of the screen
  friend bool operator==(const Ground&, const Ground&) = default;
};

// One walk backwards (how large does each want to be?) and one forwards (where does it stand?).
void Arrange(const std::vector<Spot>& spots, const Ground& ground, std::vector<Place>& places);

}  // namespace Engine
