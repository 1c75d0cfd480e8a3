#pragma once

#include <algorithm>
#include <span>

#include "engine/base/vec.h"

namespace Engine {

// The point of a line from `from` to `to` that is nearest to `point`.
inline Vec2 NearestOnLine(Vec2 point, Vec2 from, Vec2 to) {
  Vec2 along = to - from;
  float length = along.LengthSquared();
  return length > 0 ? from + along * std::clamp(Dot(point - from, along) / length, 0.f, 1.f) : from;
}

// Whether the line crosses the ray that leaves the point to the right. Where an odd number of a polygon's edges do, the
// point lies inside.
inline bool CrossesRay(Vec2 point, Vec2 from, Vec2 to) {
  if ((from.y > point.y) == (to.y > point.y)) return false;
  return (Cross(to - from, point - from) > 0) == (to.y > from.y);
}

inline bool IsInside(Vec2 point, std::span<const Vec2> polygon) {
  bool inside = false;
  for (std::size_t i = 0, last = polygon.size() - 1; i < polygon.size(); last = i++) {
    inside ^= CrossesRay(point, polygon[last], polygon[i]);
  }
  return inside;
}

}  // namespace Engine
