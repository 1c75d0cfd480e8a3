#pragma once

#include "game/core/launch_flags.h"
#include "game/core/services/context.h"
#include "game/core/time/time_manager.h"
#include "tests/engine/world.h"

namespace Drevan {

// A program that has just begun, on the first of March 2024 at noon.
class GameTest : public Engine::WorldTest {
 protected:
  static constexpr DateTime noon{std::chrono::sys_days(std::chrono::year(2024) / 3 / 1) + std::chrono::hours(12)};

  GameTest() {
    Context::Current().Dispose();
    LaunchFlags::Current() = {};
    TimeManager::Restart();
    DeviceClock::FollowFrames(noon);
  }
  ~GameTest() override { DeviceClock::FollowDevice(); }
};

}  // namespace Drevan
