#pragma once

#include <cstddef>
#include <cstdint>
#include <span>

#include "engine/base/vec.h"

namespace Engine {

// A seeded source of chance. The same seed gives the same numbers on every machine.
class Random {
 public:
  explicit Random(std::uint64_t seed = 1) { Seed(seed); }

  // What the game decides by; and what only the eye sees, so that drawing never changes a battle.
  static Random& Game();
  static Random& Looks();
  // Both begin alike in every run, so that scripts and tests repeat exactly. A player's luck must not.
  static void Surprise();

  void Seed(std::uint64_t seed);
  std::uint64_t Next();
  int Int(int from, int end);         // from <= n < end; `from` when the range is empty
  float Float();                      // 0 <= n < 1
  float Float(float from, float to);  // both ends possible
  bool Chance(float share) { return Float() < share; }
  Vec2 InCircle(float radius = 1);
  // An index, each as likely as its weight; -1 when no weight is above 0.
  int Weighted(std::span<const float> weights);

 private:
  std::uint64_t state[2];
};

}  // namespace Engine
