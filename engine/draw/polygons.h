#pragma once

#include <array>

#include "engine/draw/draw_list.h"
#include "engine/draw/stamps.h"

namespace Engine {

// A convex piece of a draw list, ready to be filled: corners on the target and on a page of the stamps. Or the
// beginning or end of a group, which then has no corners but, at its end, a colour that fades it.
struct Polygon {
  DrawList::Kind kind = DrawList::Kind::Drawing;
  int page = -1;  // none: plain colour
  int clip = 0;
  int count = 0;
  bool even = true;  // one colour throughout
  std::array<DrawList::Vertex, 8> corners;
};

// The stamps that a list shows.
std::vector<int> Wanted(const DrawList& list);

// Hands over the pieces of some commands in drawing order. The stamps must be prepared.
void EachPolygon(const DrawList& list, std::span<const DrawList::Command> commands, const Stamps& stamps,
                 const std::function<void(const Polygon&)>& use);

}  // namespace Engine
