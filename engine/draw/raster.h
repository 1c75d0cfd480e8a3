#pragma once

#include "engine/draw/bitmap.h"

namespace Engine {

class DrawList;
class Stamps;

// Draws a list over what the bitmap holds: pictures between pixels are mixed from their neighbours, and edges are
// smooth, as on a graphics card. The rows are shared out among a few threads. The first `halved` commands are meant for
// half the size; they are enlarged and cover all that the bitmap held.
void Rasterise(const DrawList& list, Stamps& stamps, Bitmap& target, std::size_t halved = 0);

}  // namespace Engine
