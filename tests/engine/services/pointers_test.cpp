#include "engine/services/pointers.h"

namespace Engine {

TEST(Pointers, OnlyAFingerCountsAsATouchScreen) {
  const std::string keyboard =
                        "N: Name=\"Keyboard\"\nB: PROP=0\nB: EV=120013\nB: KEY=1000000000007 ff800000000007ff\n\n",
                    screen = "N: Name=\"Touch\"\nB: PROP=2\nB: EV=b\nB: KEY=400 0 0 0 0 0\nB: ABS=260800000000003\n\n",
                    mouse = "N: Name=\"Mouse\"\nB: PROP=0\nB: EV=17\nB: REL=1943\n\n",
                    pad = "N: Name=\"Pad\"\nB: PROP=5\nB: EV=b\nB: ABS=260800000000003\n\n",
                    pen = "N: Name=\"Pen\"\nB: PROP=2\nB: ABS=1000003\n\n";
  EXPECT_TRUE(HasOnlyTouchScreen(keyboard + screen));
  EXPECT_TRUE(HasOnlyTouchScreen(screen + pen));
  for (const std::string& others : {keyboard, screen + mouse, pad + screen, pen, std::string()})
    EXPECT_FALSE(HasOnlyTouchScreen(others)) << others;
}

}  // namespace Engine
