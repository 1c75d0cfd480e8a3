#include "engine/widgets/ahead.h"

#include "engine/draw/workers.h"
#include "tests/engine/widgets/stage.h"

namespace Engine {

// Only small things are left to be drawn when the screen opens.
TEST_F(StageTest, BackdropsAreDrawnAhead) {
  if (Workers::Count() == 1) GTEST_SKIP() << "nobody could draw meanwhile";
  Graphics& graphics = Drawing();
  graphics.pictures.always = false;
  const RoutineHandle drawing = canvas->Component::Run(DrawAhead({"quest_scene"}), Scope::Active);
  for (; drawing.IsRunning(); graphics.stamps.NextFrame()) {
    graphics.stamps.Finish();
    Frames(1);
  }
  layouts.Make("quest_scene", &canvas->Object());
  const std::vector<int> missing = FindMissing(*canvas);
  EXPECT_FALSE(missing.empty());
  graphics.stamps.Prepare(missing);
  for (const int id : missing) EXPECT_LT(graphics.stamps[id].width * graphics.stamps[id].height, 100'000);
  EXPECT_TRUE(FindMissing(*canvas).empty());
}

}  // namespace Engine
