#pragma once

#include "engine/base/vec.h"

namespace Drevan {

struct MathUtils {
  static bool IsSmallerThanRange(const Engine::Vec3& position1, const Engine::Vec3& position2, float range);
  static bool IsBiggerThanRange(const Engine::Vec3& position1, const Engine::Vec3& position2, float range);
  // Without the depth; the range is a squared radius.
  static bool IsInCircleRange(const Engine::Vec3& positionCurrent, const Engine::Vec3& position, float range);
  // Good to a thousandth from -3 pi to 3 pi.
  static float FastSin(float angle);
  static float FastCos(float angle);
  // Whether it lies outside a map of that half width and height; never when one of them is 0.
  static bool CheckLimitPositionMap(const Engine::Vec3& position, float limitWidth, float limitHeight);
  // Where to stand to hit the target: beside it, on the owner's side.
  static Engine::Vec3 GetPositionToMeleeAttack(const Engine::Vec3& owner, const Engine::Vec3& target, float offset);
};

struct UnitPositionUtils {
  // Units lower on the screen are drawn in front.
  static float ComputeZCoordinateFollowYCoordinate(float yCoordinate) { return yCoordinate / 10; }
};

}  // namespace Drevan
