#pragma once

#include <span>
#include <vector>

namespace Engine::Sound {

// The last thing before the ear: brings all that sounds to its full loudness and keeps it below the ceiling. It looks
// ahead, so that it goes down softly before a peak arrives. What goes in comes out `delay` frames later.
class Limiter {
 public:
  void Run(std::span<float> block);  // left, right, left, right ...

  static constexpr std::size_t delay = 220;  // 5 ms
  static constexpr float ceiling = 0.84f, gain = 1.26f;

 private:
  // Of the last frames, in turn: what was heard ahead, what its peaks allow, and how far all was turned down.
  std::vector<float> ahead = std::vector<float>(2 * delay), allowed = std::vector<float>(delay + 1, 1.0f),
                     levels = std::vector<float>(delay, 1.0f);
  std::size_t frame = 0, lastPeak = 0;
  float level = 1;
  double sum = delay;
};

}  // namespace Engine::Sound
