#include "game/battle/flow/line_controller.h"

namespace Drevan::Map {

using namespace Engine;

std::pair<int, int> LineController::CalculateTwoPointNearTarget(Vec2 position) const {
  const int end = CalculateCurrentIndex(position);
  return end > 0 ? std::pair(end - 1, end) : std::pair(-1, -1);
}

PathLine::Points LineController::CalculateRemainPathWayPointsTest(Vec2 position) const {
  return CalculateRemainPathWayPointsByIndex(CalculateTwoPointNearTarget(position).first);
}

PathLine::Points LineController::CalculateRemainPathWayPointsByIndex(int index) const {
  const Points& corners = GetPathWaypoints();
  return {corners.begin() + std::clamp(index, 0, int(corners.size())), corners.end()};
}

bool LineController::IsFirstSpawnPoint(Vec2 point) const {
  const Points& corners = GetPathWaypoints();
  return !corners.empty() && (corners.front() - point).LengthSquared() < 1e-10f;
}

}  // namespace Drevan::Map
