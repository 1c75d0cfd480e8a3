#include "engine/contacts/contact_grid.h"

#include <set>

#include "engine/base/random.h"

namespace Engine {
namespace {

// A circle, or a box that is turned. Whether two of them touch is worked out in the plainest way.
struct Body {
  ContactGrid::Id id = -1;
  int layer = 0;
  bool heard = true, box = false;
  Vec2 at, half;
  float turn = 0;

  std::vector<Vec2> Corners() const {
    Affine place = Affine::Of(at, turn, {1, 1});
    return {place({-half.x, -half.y}), place({half.x, -half.y}), place({half.x, half.y}), place({-half.x, half.y})};
  }
};

// Boxes that have no line between them touch; such a line then runs along one of their sides.
bool Parted(const Body& a, const Body& b) {
  for (const Body* side : {&a, &b}) {
    for (Vec2 axis : {Affine::Of({}, side->turn, {1, 1})({1, 0}), Affine::Of({}, side->turn, {1, 1})({0, 1})}) {
      float low[2] = {1e9f, 1e9f}, high[2] = {-1e9f, -1e9f};
      for (int i = 0; i < 2; i++) {
        for (Vec2 corner : (i ? b : a).Corners()) {
          low[i] = std::min(low[i], Dot(corner, axis));
          high[i] = std::max(high[i], Dot(corner, axis));
        }
      }
      if (high[0] < low[1] || high[1] < low[0]) return true;
    }
  }
  return false;
}

bool Touch(const Body& a, const Body& b) {
  if (a.box && b.box) return !Parted(a, b);
  if (b.box) return Touch(b, a);
  if (!a.box) return Distance(a.at, b.at) <= a.half.x + b.half.x;
  Vec2 near = Affine::Of(a.at, a.turn, {1, 1}).Inverse()(b.at);
  return Distance(near, {std::clamp(near.x, -a.half.x, a.half.x), std::clamp(near.y, -a.half.y, a.half.y)}) <= b.half.x;
}

TEST(ContactGrid, TellsEveryChangeExactlyOnce) {
  // 0 meets 1, 1 meets itself, 2 would like to meet 0, which doesn't want to.
  const ContactGrid::Layers meetings[] = {0b010, 0b011, 0b001};
  ContactGrid grid;
  grid.SetMeetings(meetings);
  Random random(11);
  std::vector<Body> bodies(200);
  std::set<std::pair<int, int>> touching;
  std::size_t changes = 0;
  for (int step = 0; step < 120; step++) {
    for (Body& body : bodies) {
      if (body.id < 0 || random.Chance(0.02f)) {
        if (body.id >= 0) {
          std::set<int> told, expected;
          for (int other : grid.Remove(body.id)) told.insert(other);
          for (auto [a, b] : touching)
            if (a == body.id || b == body.id) expected.insert(a == body.id ? b : a);
          EXPECT_EQ(told, expected);
          for (int other : told) touching.erase(std::minmax(body.id, other));
        }
        body = {grid.Add(), random.Int(0, 3), random.Chance(0.6f), random.Chance(0.4f), {random.Float(-25, 25), 0}};
        body.half = {random.Float(0.1f, body.layer ? 0.6f : 3), random.Float(0.1f, 0.6f)};
      }
      if (random.Chance(0.02f)) body.layer = random.Int(0, 3);
      body.at += random.InCircle(0.3f);
      body.turn += 5;
      grid.SetLayer(body.id, body.layer);
      grid.SetHeard(body.id, body.heard);
      if (body.box) {
        grid.SetPolygon(body.id, body.Corners());
      } else {
        grid.SetCircle(body.id, body.at, body.half.x);
      }
    }
    grid.Step();
    for (auto [a, b] : grid.Begun()) EXPECT_TRUE(touching.insert(std::minmax(a, b)).second);
    for (auto [a, b] : grid.Ended()) EXPECT_TRUE(touching.erase(std::minmax(a, b)));
    changes += grid.Begun().size() + grid.Ended().size();

    std::set<std::pair<int, int>> expected;
    for (const Body& a : bodies) {
      for (const Body& b : bodies) {
        bool meet = (a.layer == 1 && b.layer == 1) || a.layer + b.layer == 1;
        if (a.id < b.id && meet && (a.heard || b.heard) && Touch(a, b)) expected.insert({a.id, b.id});
      }
    }
    ASSERT_EQ(touching, expected) << "in step " << step;
  }
  EXPECT_GT(changes, 2000u);
}

TEST(ContactGrid, OutlinesMayHaveBays) {
  const ContactGrid::Layers all[] = {1};
  const Vec2 bay[] = {{0, 0}, {6, 0}, {6, 6}, {4, 6}, {4, 2}, {2, 2}, {2, 6}, {0, 6}};
  ContactGrid grid;
  grid.SetMeetings(all);
  auto land = grid.Add(), ship = grid.Add();
  for (auto id : {land, ship}) grid.SetLayer(id, 0);
  grid.SetPolygon(land, bay);
  struct Case {
    Vec2 at;
    float radius;
    bool touches;
  };
  for (Case c : {Case{{3, 4}, 0.9f, false}, {{3, 4}, 1.1f, true}, {{1, 3}, 0.1f, true}, {{3, 9}, 1, false}}) {
    grid.SetCircle(ship, c.at, c.radius);
    grid.Step();
    EXPECT_EQ(grid.Touch(land, ship), c.touches) << c.at.x << ' ' << c.at.y << ' ' << c.radius;
  }
  EXPECT_TRUE(grid.Covers(land, {1, 5}));
  EXPECT_FALSE(grid.Covers(land, {3, 5}));
}

TEST(ContactGrid, WhatHasNoWidthTouchesNothing) {
  const ContactGrid::Layers all[] = {1};
  const Vec2 line[] = {{-1, 0}, {1, 0}, {1, 0}, {-1, 0}};
  ContactGrid grid;
  grid.SetMeetings(all);
  auto area = grid.Add(), other = grid.Add();
  for (auto id : {area, other}) grid.SetLayer(id, 0);
  grid.SetCircle(area, {0, 0}, 5);
  grid.SetCircle(other, {0, 0}, 0);
  grid.Step();
  EXPECT_TRUE(grid.Begun().empty());
  grid.SetPolygon(other, line);
  grid.Step();
  EXPECT_TRUE(grid.Begun().empty());
  grid.SetCircle(other, {0, 0}, 0.01f);
  grid.Step();
  EXPECT_EQ(grid.Begun().size(), 1u);
  grid.SetCircle(other, {NAN, 0}, 1);
  grid.Step();
  EXPECT_EQ(grid.Ended().size(), 1u);
}

}  // namespace
}  // namespace Engine
