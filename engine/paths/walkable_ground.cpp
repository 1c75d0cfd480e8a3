#include "engine/paths/walkable_ground.h"

#include "engine/base/geometry.h"

namespace Engine {

namespace {

constexpr float slack = 0.002f;  // far above rounding errors, far below the narrowest gap of a map
constexpr float never = 1e30f;

}  // namespace

WalkableGround::WalkableGround(std::vector<std::vector<Vec2>> outlines) {
  for (std::vector<Vec2>& outline : outlines) {
    outline.erase(std::unique(outline.begin(), outline.end()), outline.end());
    while (outline.size() > 1 && outline.front() == outline.back()) outline.pop_back();
    if (outline.size() < 3) continue;
    for (std::size_t i = 0; i < outline.size(); i++) edges.push_back({outline[i], outline[(i + 1) % outline.size()]});
  }
  for (const std::vector<Vec2>& outline : outlines) {
    std::size_t size = outline.size();
    if (size < 3) continue;
    for (std::size_t i = 0; i < size; i++) {
      Vec2 at = outline[i];
      Corner corner{at, (outline[(i + size - 1) % size] - at).Normalized(),
                    (outline[(i + 1) % size] - at).Normalized()};
      // Ways bend only where the ground is on the wide side of the corner.
      if (Covers(at - (corner.before + corner.after).Normalized() * (slack / 2))) corners.push_back(corner);
    }
  }
  Connect();
}

void WalkableGround::Connect() {
  std::size_t count = corners.size();
  ways.assign(count * count, never);
  next.assign(count * count, 0);
  for (std::size_t i = 0; i < count; i++) {
    for (std::size_t j = 0; j <= i; j++) {
      Vec2 a = corners[i].at, b = corners[j].at;
      if (i != j && !(Bends(corners[i], b) && Bends(corners[j], a) && Sees(a, b))) continue;
      ways[i * count + j] = ways[j * count + i] = Distance(a, b);
      next[i * count + j] = j, next[j * count + i] = i;
    }
  }
  for (std::size_t k = 0; k < count; k++) {
    for (std::size_t i = 0; i < count; i++) {
      for (std::size_t j = 0; j < count; j++) {
        float way = ways[i * count + k] + ways[k * count + j];
        if (way < ways[i * count + j]) ways[i * count + j] = way, next[i * count + j] = next[i * count + k];
      }
    }
  }
}

// Whether a way from there can go round the corner: then both of its edges lie on the same side.
bool WalkableGround::Bends(const Corner& corner, Vec2 from) {
  float before = Cross(corner.at - from, corner.before), after = Cross(corner.at - from, corner.after);
  return std::min(before, after) > -slack || std::max(before, after) < slack;
}

bool WalkableGround::Covers(Vec2 point) const {
  bool inside = false;
  for (const Edge& edge : edges) inside ^= CrossesRay(point, edge.from, edge.to);
  return inside;
}

bool WalkableGround::Contains(Vec2 point) const {
  return Covers(point) || (!edges.empty() && Distance(NearestEdge(point), point) <= slack);
}

Vec2 WalkableGround::NearestEdge(Vec2 point) const {
  Vec2 best = point;
  float least = never;
  for (const Edge& edge : edges) {
    Vec2 near = NearestOnLine(point, edge.from, edge.to);
    float distance = (near - point).LengthSquared();
    if (distance < least) least = distance, best = near;
  }
  return best;
}

bool WalkableGround::Sees(Vec2 from, Vec2 to) const {
  float length = Distance(from, to);
  if (length <= slack) return Contains(from) && Contains(to);
  Vec2 ahead = (to - from) / length;
  // The line may touch corners and run along edges. So it is cut where it does, and every piece must lie on the ground.
  std::vector<float> cuts;
  for (const Edge& edge : edges) {
    float a = Cross(ahead, edge.from - from), b = Cross(ahead, edge.to - from);
    if ((a > slack && b > slack) || (a < -slack && b < -slack)) continue;
    float at = Dot(ahead, edge.from - from);
    if (std::abs(a) > slack && std::abs(b) > slack) {
      Vec2 along = (edge.to - edge.from).Normalized();
      float start = Cross(along, from - edge.from), end = Cross(along, to - edge.from);
      if (std::max(start, end) < 0 || std::min(start, end) > 0) continue;
      if (std::min(std::abs(start), std::abs(end)) > slack) return false;
      at += Dot(ahead, edge.to - edge.from) * a / (a - b);
    } else if (std::abs(a) > slack) {
      continue;  // the next edge begins with the corner that is touched
    }
    if (at > slack && at < length - slack) cuts.push_back(at);
  }
  auto onGround = [&](float start, float end) {
    return end - start <= 2 * slack || Contains(from + ahead * ((start + end) / 2));
  };
  std::sort(cuts.begin(), cuts.end());
  float start = 0;
  for (float end : cuts) {
    if (!onGround(start, end)) return false;
    start = end;
  }
  return onGround(start, length);
}

std::vector<Vec2> WalkableGround::FindPath(Vec2 from, Vec2 to) const {
  std::vector<Vec2> path;
  if (!Contains(to)) return path;
  if (!Contains(from)) path.push_back(from = NearestEdge(from));
  if (Sees(from, to)) {
    path.push_back(to);
    return path;
  }
  // The way to each last corner by the best first one. The goal is looked for only from the most promising.
  std::size_t count = corners.size();
  std::vector<float> lengths(count, never);
  std::vector<std::uint16_t> first(count);
  for (std::size_t i = 0; i < count; i++) {
    if (!Bends(corners[i], from) || !Sees(from, corners[i].at)) continue;
    float start = Distance(from, corners[i].at);
    for (std::size_t j = 0; j < count; j++) {
      float length = start + ways[i * count + j];
      if (length < lengths[j]) lengths[j] = length, first[j] = i;
    }
  }
  for (std::size_t j = 0; j < count; j++) {
    lengths[j] = Bends(corners[j], to) ? lengths[j] + Distance(corners[j].at, to) : never;
  }
  while (count) {
    std::size_t last = std::min_element(lengths.begin(), lengths.end()) - lengths.begin();
    if (lengths[last] >= never) break;
    if (!Sees(corners[last].at, to)) {
      lengths[last] = never;
      continue;
    }
    std::size_t at = first[last];
    for (; at != last; at = next[at * count + last]) path.push_back(corners[at].at);
    path.push_back(corners[last].at);
    path.push_back(to);
    return path;
  }
  return {};
}

}  // namespace Engine
