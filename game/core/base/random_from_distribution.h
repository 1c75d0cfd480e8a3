#pragma once

#include <span>

namespace Drevan {

// Numbers by chance that follow a distribution. All chances of the game are rolled by the weighted pick; the curves are
// for skills and gifts whose numbers should crowd around one value.
class RandomFromDistribution {
 public:
  enum ConfidenceLevel_e { _60, _80, _90, _95, _98, _99, _998, _999 };
  enum Direction_e { Right, Left };

  // An index, each as likely as its weight. For a yes or no give {1 - p, p}: 1 is yes.
  static int RandomChoiceFollowingDistribution(std::span<const float> probabilities);
  static int RandomChoiceFollowingDistribution(std::initializer_list<float> probabilities) {
    return RandomChoiceFollowingDistribution(std::span(probabilities.begin(), probabilities.size()));
  }

  // Between the two with that confidence.
  static float RandomRangeNormalDistribution(float min, float max, ConfidenceLevel_e confidence_level_cutoff);
  static float RandomNormalDistribution(float mean, float std_dev);
  static float RandomFromStandardNormalDistribution();
  // More often near one end; the skew says how much more.
  static float RandomRangeSlope(float min, float max, float skew, Direction_e direction);
  static float RandomFromSlopedDistribution(float skew, Direction_e direction);
  static float RandomRangeLinear(float min, float max, float slope);
  static float RandomLinear(float slope);
  static float RandomRangeExponential(float min, float max, float exponent, Direction_e direction);
  static float RandomFromExponentialDistribution(float exponent, Direction_e direction);
};

}  // namespace Drevan
