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

}  // namespace Engine
