#pragma once

#include <string>

#include "game/battle/flow/landscape/terrain.h"

namespace Drevan {

// How a path is drawn. Lengths are hundredths of a unit of the world.
struct Pen {
  std::string colour;
  float width = 0;  // none: the path is filled
  float down = 0;   // how much lower than its points
  float opacity = 1;
  const char* dashes = "";  // lengths of strokes and gaps
  bool flatEnds = false;
};

// A drawing of a part of the world, put down as SVG.
class Sketch {
 public:
  explicit Sketch(const Engine::Rect& area) : area(area) {}

  std::string At(Engine::Vec2 place) const;  // "x y"
  std::string Area() const;                  // all of it
  std::string Line(Engine::Vec2 from, Engine::Vec2 to) const { return "M" + At(from) + " L" + At(to) + " "; }
  std::string Curve(const Terrain::Points& points, bool closed = false) const;  // smooth, through all of them

  void Draw(const std::string& path, const Pen& pen);
  void Oval(Engine::Vec2 middle, Engine::Vec2 radius, std::string_view colour);
  // Named by "url(#NAME)" as a colour. `shape`: the element's kind and place.
  void Gradient(const char* name, std::string_view kind, std::string_view place,
                std::initializer_list<std::pair<const char*, std::string>> steps);

  std::string Finish() const;  // what stands between <svg> and </svg>, in pixels of the screen

 private:
  Engine::Rect area;
  std::string gradients, shapes;
};

}  // namespace Drevan
