#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/vec.h"

namespace Engine {

// Where units may walk: an outline with holes in it. Built once for a map; every question is answered inside the call.
// Whoever stands on an edge, or a rounding error beside it, stands on the ground.
class WalkableGround {
 public:
  // The outline first, then the holes. Their direction doesn't matter.
  explicit WalkableGround(std::vector<std::vector<Vec2>> outlines = {});

  // The shortest way: the corners to go round, then `to`. Empty when there is none. Who starts outside is led to the
  // nearest edge first; a goal outside can't be reached.
  std::vector<Vec2> FindPath(Vec2 from, Vec2 to) const;
  bool Contains(Vec2 point) const;
  Vec2 NearestEdge(Vec2 point) const;  // the point itself when there is no ground at all
  bool Sees(Vec2 from, Vec2 to) const;

 private:
  struct Edge {
    Vec2 from, to;
  };
  // A corner that ways bend round, with the directions of its two edges.
  struct Corner {
    Vec2 at, before, after;
  };

  bool Covers(Vec2 point) const;
  static bool Bends(const Corner& corner, Vec2 from);
  void Connect();

  std::vector<Edge> edges;
  std::vector<Corner> corners;
  // For each pair of corners: how far it is from the first to the second, and the next corner on the way.
  std::vector<float> ways;
  std::vector<std::uint16_t> next;
};

}  // namespace Engine
