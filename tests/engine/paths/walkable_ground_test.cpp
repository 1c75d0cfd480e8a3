#include "engine/paths/walkable_ground.h"

#include <queue>

#include "engine/base/json.h"
#include "engine/base/random.h"

namespace Engine {
namespace {

std::vector<Vec2> Box(float left, float bottom, float right, float top) {
  return {{left, bottom}, {right, bottom}, {right, top}, {left, top}};
}

// A yard with two huts that touch at a corner.
const WalkableGround yard({Box(0, 0, 10, 10), Box(2, 2, 4, 4), Box(4, 4, 6, 6)});

TEST(WalkableGround, FindsTheShortestWayRoundTheCorners) {
  using Path = std::vector<Vec2>;
  struct Case {
    const char* what;
    Vec2 from, to;
    Path path;
  };
  const Case cases[] = {
      {"straight", {1, 1}, {9, 1}, {{9, 1}}},
      {"nowhere to go", {1, 1}, {1, 1}, {{1, 1}}},
      {"round one corner", {1, 3}, {3.5f, 1}, {{2, 2}, {3.5f, 1}}},
      {"round two corners", {3, 1}, {3, 5}, {{2, 2}, {2, 4}, {3, 5}}},
      {"along an edge", {2, 4}, {2, 2}, {{2, 2}}},
      {"along an edge, a rounding error inside the hut", {2.0001f, 3.9f}, {2.0001f, 2}, {{2.0001f, 2}}},
      {"from where the huts touch, to one side", {4, 4}, {3, 5}, {{3, 5}}},
      {"from where the huts touch, to the other", {4, 4}, {5, 3}, {{5, 3}}},
      {"from inside a hut: out by the nearest edge", {2.1f, 3}, {1, 1}, {{2, 3}, {1, 1}}},
      {"from outside the yard", {-1, 5}, {1, 5}, {{0, 5}, {1, 5}}},
      {"into a hut", {1, 1}, {3, 3}, {}},
      {"out of the yard", {1, 1}, {11, 1}, {}},
  };
  for (const Case& c : cases) EXPECT_EQ(yard.FindPath(c.from, c.to), c.path) << c.what;
  EXPECT_TRUE(WalkableGround().FindPath({1, 1}, {2, 2}).empty());
}

TEST(WalkableGround, TheNearestEdgeIsGround) {
  EXPECT_EQ(yard.NearestEdge({3, 3.8f}), (Vec2{3, 4}));
  Random random(4);
  for (int i = 0; i < 200; i++) {
    Vec2 point{random.Float(-2, 12), random.Float(-2, 12)};
    EXPECT_TRUE(yard.Contains(yard.NearestEdge(point))) << point.x << ' ' << point.y;
  }
}

// Steps on a fine grid know nothing of corners. A step has one of eight directions, so they may be up to 8.3 % longer.
class Steps {
 public:
  explicit Steps(const WalkableGround& ground) : free(width * height) {
    for (int i = 0; i < width * height; i++) free[i] = ground.Contains(Place(i));
  }

  int Random(Engine::Random& random) const {
    int cell = 0;
    while (!free[cell]) cell = random.Int(0, width * height);
    return cell;
  }

  static Vec2 Place(int cell) { return {float(cell % width) * size - 12.5f, float(cell / width) * size - 7}; }

  std::vector<float> From(int start) const {
    std::vector<float> far(width * height, 1e9f);
    std::priority_queue<std::pair<float, int>> open;
    far[start] = 0;
    open.push({0, start});
    while (!open.empty()) {
      auto [near, cell] = open.top();
      open.pop();
      if (-near > far[cell]) continue;
      for (int y = -1; y <= 1; y++) {
        for (int x = -1; x <= 1; x++) {
          int to = cell + x + y * width;
          float way = far[cell] + size * std::hypot(float(x), float(y));
          if (to < 0 || to >= width * height || !free[to] || way >= far[to]) continue;
          far[to] = way;
          open.push({-way, to});
        }
      }
    }
    return far;
  }

 private:
  static constexpr int width = 250, height = 140;
  static constexpr float size = 0.1f;
  std::vector<char> free;
};

TEST(WalkableGround, NoWalkOnTheLargestMapIsShorter) {
  std::vector<std::vector<Vec2>> outlines;
  for (Json::Member outline : Json::Read("tests/engine/paths/large_map.json")) {
    outlines.emplace_back();
    for (Json::Member at : outline.value) outlines.back().push_back({at.value[0].Float(), at.value[1].Float()});
  }
  WalkableGround ground(outlines);
  Steps steps(ground);
  Random random(1);
  for (int i = 0; i < 4; i++) {
    int from = steps.Random(random);
    std::vector<float> far = steps.From(from);
    for (int k = 0; k < 40; k++) {
      int to = steps.Random(random);
      Vec2 at = Steps::Place(from);
      float length = 0;
      for (Vec2 corner : ground.FindPath(at, Steps::Place(to))) {
        for (float t = 0; t < 1; t += 0.05f) EXPECT_TRUE(ground.Contains(Lerp(at, corner, t)));
        length += Distance(at, corner);
        at = corner;
      }
      EXPECT_EQ(at, Steps::Place(to));
      EXPECT_LE(length, far[to] + 0.01f);
      EXPECT_GE(length, far[to] / 1.0824f - 0.2f);
    }
  }
}

}  // namespace
}  // namespace Engine
