#pragma once

#include <string>
#include <vector>

#include "engine/time/routine.h"

namespace Engine {

class Canvas;

// Draws the large pictures of screens that will probably be opened soon, the likeliest first: one by one while the
// frames go on, as long as there is room for them beside what is on the screen.
Routine DrawAhead(std::vector<std::string> layouts);

// The pictures that a canvas would show now and that must still be drawn.
std::vector<int> FindMissing(Canvas& canvas);
// Waits until they are there, while the frames go on.
Routine DrawMeanwhile(std::vector<int> stamps);

}  // namespace Engine
