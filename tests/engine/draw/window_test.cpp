#include "engine/draw/window.h"

#include "engine/draw/graphics.h"

namespace Engine {

TEST(Window, HeadlessShowsAndAnswersLikeAnyOther) {
  Graphics graphics("assets");
  Window window({.width = 64, .height = 32, .headless = true}, graphics.pictures, graphics.stamps);
  DrawList list(graphics.pictures);
  list.Fill({0, 0, 32, 32}, {255, 0, 0, 255});
  window.Show(list);
  list.Clear();
  Bitmap picture = window.Picture();
  EXPECT_EQ(ToColour(picture.At(31, 5)), (Colour{255, 0, 0, 255}));
  EXPECT_EQ(ToColour(picture.At(32, 5)), (Colour{0, 0, 0, 255}));
  window.Inject({InputEvent::Kind::PointerDown, {10, 20}});
  window.Resize(100, 50);
  auto events = window.Poll();
  ASSERT_EQ(events.size(), 2u);
  EXPECT_EQ(events[0].at, (Vec2{10, 20}));
  EXPECT_EQ(events[1].kind, InputEvent::Kind::Resized);
  EXPECT_EQ(window.Picture().width, 100);
  EXPECT_TRUE(window.Poll().empty());
}

// Where the processor draws, the world may come in half the size.
TEST(Window, AHalvedWorldFillsTheWindowUnderASharpInterface) {
  Graphics graphics("assets");
  Window window({.width = 65, .height = 33, .headless = true}, graphics.pictures, graphics.stamps);
  EXPECT_FALSE(window.HalvesWorld());
  window.SetMostLines(20);
  EXPECT_TRUE(window.HalvesWorld());
  DrawList list(graphics.pictures);
  list.Fill({0, 0, 33, 17}, {0, 0, 0});
  list.Fill({0, 0, 16, 17}, {200, 0, 0});
  const std::size_t ofWorld = list.Commands().size();
  list.Fill({0, 0, 5, 5}, {0, 200, 0});
  window.Show(list, ofWorld);
  const Bitmap picture = window.Picture();
  const auto red = [&](int x, int y) { return int(ToColour(picture.At(x, y)).r); };
  for (int y : {20, 32}) {
    EXPECT_EQ(red(30, y), 200);
    EXPECT_NEAR(red(31, y), 150, 3);  // the edge is soft
    EXPECT_NEAR(red(32, y), 50, 3);
    EXPECT_EQ(red(64, y), 0);
  }
  EXPECT_EQ(ToColour(picture.At(4, 4)), (Colour{0, 200, 0}));
  EXPECT_EQ(ToColour(picture.At(5, 4)), (Colour{200, 0, 0}));
}

}  // namespace Engine
