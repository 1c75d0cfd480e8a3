#pragma once

#include "engine/draw/bitmap.h"

namespace Engine {

class DrawList;
class Stamps;

// Draws a list over what the bitmap holds: pictures between pixels are mixed from their neighbours, and edges are
// smooth, as on a graphics card. The rows are shared out among a few threads. The first `halved` commands are meant for
// half the size; they are enlarged and cover all that the bitmap held.
void Rasterise(const DrawList& list, Stamps& stamps, Bitmap& target, std::size_t halved = 0);

// A picture that is drawn again and again, by lists that cover all of it: only the parts that have changed are drawn.
struct Kept {
  Bitmap picture;
  std::vector<std::uint64_t> tiles;  // what each part shows
};
void Rasterise(const DrawList& list, Stamps& stamps, Kept& kept);

}  // namespace Engine
