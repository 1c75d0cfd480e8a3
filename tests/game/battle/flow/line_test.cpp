#include "game/battle/flow/line_controller.h"

namespace Drevan {

using Engine::Vec2;

static Map::LineController Line(PathLine::Points corners) {
  Map::LineController line;
  line.Set({-1, 0}, std::move(corners));
  return line;
}

TEST(LineController, LeadsBackAlongItsCorners) {
  const Map::LineController line = Line({{0, 0}, {4, 0}, {4, 3}, {8, 3}});
  const struct {
    Vec2 from;
    float back;
    Vec2 to;
  } cases[] = {
      {{6, 3}, 1, {4, 3}},   // not even to the corner behind: that one
      {{6, 3}, 3, {4, 2}},   // one unit beyond it
      {{6, 3}, 6, {3, 0}},   // round the next corner
      {{6, 3}, 99, {0, 0}},  // no further than the entry
      {{1, 0}, 0.5f, {0, 0}},
  };
  for (auto& one : cases) {
    const Vec2 to = line.GetBackwardPosition(one.from, one.back);
    EXPECT_NEAR(to.x, one.to.x, 1e-5f) << one.back;
    EXPECT_NEAR(to.y, one.to.y, 1e-5f) << one.back;
  }
}

TEST(LineController, FindsTheLegThatSomebodyIsOn) {
  const Map::LineController line = Line({{0, 0}, {2, 0}, {4, 0}});
  EXPECT_EQ(line.CalculateTwoPointNearTarget({2, 1}), std::pair(0, 1));  // as near to both: the earlier one
  EXPECT_EQ(line.CalculateTwoPointNearTarget({3, 0}), std::pair(1, 2));
  EXPECT_EQ(line.CalculateRemainPathWayPointsTest({3, 0}).size(), 2u);
  EXPECT_EQ(line.CalculateRemainPathWayPointsByIndex(2).size(), 1u);
  EXPECT_TRUE(line.CalculateRemainPathWayPointsByIndex(9).empty());
}

TEST(LineController, WithoutALegAnswersItsOwnPlace) {
  const Map::LineController none = Line({}), one = Line({{5, 5}});
  EXPECT_EQ(none.CalculateTwoPointNearTarget({}), std::pair(-1, -1));
  EXPECT_EQ(none.GetBackwardPosition({3, 3}, 1), (Vec2{3, 3}));  // and sends nobody anywhere
  EXPECT_EQ(one.GetBackwardPosition({3, 3}, 1), (Vec2{5, 5}));
  EXPECT_FALSE(none.GetEndPoint());
  EXPECT_FALSE(none.IsFirstSpawnPoint({}));
}

}  // namespace Drevan
