#include "game/core/base/random_from_distribution.h"

#include "engine/base/random.h"

namespace Drevan {

static float Uniform(float from, float to) { return Engine::Random::Game().Float(from, to); }

static float Directed(float value, RandomFromDistribution::Direction_e direction) {
  return direction == RandomFromDistribution::Left ? 1 - value : value;
}

int RandomFromDistribution::RandomChoiceFollowingDistribution(std::span<const float> probabilities) {
  if (probabilities.empty()) throw std::out_of_range("nothing to choose from");
  return std::max(Engine::Random::Game().Weighted(probabilities), 0);
}

float RandomFromDistribution::RandomRangeNormalDistribution(float min, float max, ConfidenceLevel_e cutoff) {
  // How many standard deviations hold so many of all draws.
  static constexpr float deviations[] = {0.841621f, 1.281552f, 1.644854f, 1.959964f,
                                         2.326348f, 2.575829f, 3.090232f, 3.290527f};
  return RandomNormalDistribution((min + max) / 2, (max - min) / 2 / deviations[cutoff]);
}

float RandomFromDistribution::RandomNormalDistribution(float mean, float std_dev) {
  return RandomFromStandardNormalDistribution() * std_dev + mean;
}

float RandomFromDistribution::RandomFromStandardNormalDistribution() {
  float a, b, s;
  do {
    a = Uniform(-1, 1), b = Uniform(-1, 1);
    s = a * a + b * b;
  } while (s == 0 || s >= 1);
  return std::sqrt(-2 * std::log(s) / s) * (Engine::Random::Game().Int(0, 2) ? b : a);
}

float RandomFromDistribution::RandomRangeSlope(float min, float max, float skew, Direction_e direction) {
  return min + (max - min) * RandomFromSlopedDistribution(skew, direction);
}

// The density is the squared secant from 0 to where it reaches the skew.
float RandomFromDistribution::RandomFromSlopedDistribution(float skew, Direction_e direction) {
  float end = std::acos(1 / std::sqrt(skew));
  return Directed(end > 0 ? std::atan(Uniform(0, std::tan(end))) / end : Uniform(0, 1), direction);
}

float RandomFromDistribution::RandomRangeLinear(float min, float max, float slope) {
  return min + (max - min) * RandomLinear(slope);
}

float RandomFromDistribution::RandomLinear(float slope) {
  if (slope == 0) return Uniform(0, 1);
  float steepness = std::abs(slope), offset = steepness < 1 ? (1 - steepness) / 2 : 0, x;
  do x = Uniform(0, 1);
  while (Uniform(0, 1) - offset > x * steepness);
  return slope < 0 ? 1 - x : x;
}

float RandomFromDistribution::RandomRangeExponential(float min, float max, float exponent, Direction_e direction) {
  return min + (max - min) * RandomFromExponentialDistribution(exponent, direction);
}

float RandomFromDistribution::RandomFromExponentialDistribution(float exponent, Direction_e direction) {
  return Directed(std::pow((exponent + 1) * Uniform(0, 1 / (exponent + 1)), 1 / (exponent + 1)), direction);
}

}  // namespace Drevan
