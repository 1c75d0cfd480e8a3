#include "game/core/base/math_utils.h"

namespace Drevan {

using Engine::Vec3;

static float DistanceSquared(const Vec3& a, const Vec3& b) {
  Vec3 way = a - b;
  return way.x * way.x + way.y * way.y + way.z * way.z;
}

bool MathUtils::IsSmallerThanRange(const Vec3& position1, const Vec3& position2, float range) {
  return DistanceSquared(position1, position2) < range * range;
}

bool MathUtils::IsBiggerThanRange(const Vec3& position1, const Vec3& position2, float range) {
  return DistanceSquared(position1, position2) > range * range;
}

bool MathUtils::IsInCircleRange(const Vec3& positionCurrent, const Vec3& position, float range) {
  return (positionCurrent.Flat() - position.Flat()).LengthSquared() < range;
}

static float OneTurnBack(float angle) {
  return angle < -Engine::pi ? angle + 2 * Engine::pi : angle > Engine::pi ? angle - 2 * Engine::pi : angle;
}

// A parabola through the sine's zeros and tops, bent towards it.
static float Wave(float x) {
  float s = 1.27323954f * x - 0.405284735f * x * std::abs(x);
  return 0.225f * (s * std::abs(s) - s) + s;
}

float MathUtils::FastSin(float angle) { return Wave(OneTurnBack(angle)); }

float MathUtils::FastCos(float angle) {
  float x = OneTurnBack(angle) + Engine::pi / 2;
  return Wave(x > Engine::pi ? x - 2 * Engine::pi : x);
}

bool MathUtils::CheckLimitPositionMap(const Vec3& position, float limitWidth, float limitHeight) {
  if (limitWidth == 0 || limitHeight == 0) return false;
  return std::abs(position.y) > limitHeight || std::abs(position.x) > limitWidth;
}

Vec3 MathUtils::GetPositionToMeleeAttack(const Vec3& owner, const Vec3& target, float offset) {
  return {target.x + (owner.x <= target.x ? -offset : offset), target.y, target.z};
}

}  // namespace Drevan
