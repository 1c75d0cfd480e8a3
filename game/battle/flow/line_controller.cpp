#include "game/battle/flow/line_controller.h"

namespace Drevan::Map {

using namespace Engine;

std::optional<Vec2> LineController::GetEndPoint() const {
  const Points& corners = GetPathWaypoints();
  return corners.empty() ? std::nullopt : std::optional(corners.back());
}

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

Vec2 LineController::GetBackwardPosition(Vec2 enemyPosition, float backwardUnit) const {
  const Points& corners = GetPathWaypoints();
  const int behind = CalculateTwoPointNearTarget(enemyPosition).first;
  if (behind < 0) return corners.empty() ? spawn : corners.front();
  float left = backwardUnit - Distance(corners[std::size_t(behind)], enemyPosition);
  if (left <= 0) return corners[std::size_t(behind)];
  for (std::size_t i = std::size_t(behind); i > 0; i--) {
    const float leg = Distance(corners[i], corners[i - 1]);
    if (left <= leg) return Lerp(corners[i], corners[i - 1], leg > 0 ? left / leg : 0);
    left -= leg;
  }
  return corners.front();
}

}  // namespace Drevan::Map
