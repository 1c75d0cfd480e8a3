#pragma once

#include <ctime>
#include <functional>
#include <string>
#include <vector>

#include "engine/draw/draw_list.h"
#include "engine/draw/raster.h"

namespace Engine {

// How long frames take that nobody sees. They follow each other as on a screen, and are drawn by the processor or,
// where a graphics card would do that, up to what the card gets.
class FrameTimes {
 public:
  explicit FrameTimes(bool withoutCard);
  ~FrameTimes();

  // One frame, whose work is done by `step`, and the wait for the next one.
  void Measure(const std::function<void()>& step);
  // What there was since the last call, as a JSON object.
  std::string Take();

 private:
  void Draw();

  const bool withoutCard;
  DrawList list;
  Kept kept;
  std::vector<double> times;  // milliseconds
  std::clock_t busy = std::clock();
  double passed = 0;
};

}  // namespace Engine
