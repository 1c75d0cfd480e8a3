#pragma once

#include "game/core/launch_flags.h"
#include "game/core/services/context.h"
#include "game/core/time/time_manager.h"
#include "tests/engine/widgets/stage.h"

namespace Drevan {

// The process as it is when the program has just begun, on the first of March 2024 at noon.
struct FreshProcess {
  static constexpr DateTime noon{std::chrono::sys_days(std::chrono::year(2024) / 3 / 1) + std::chrono::hours(12)};

  FreshProcess() {
    Context::Current().Dispose();
    LaunchFlags::Current() = {};
    TimeManager::Restart();
    DeviceClock::FollowFrames(noon);
  }
  ~FreshProcess() { DeviceClock::FollowDevice(); }
};

class GameTest : public Engine::WorldTest, protected FreshProcess {};

// The same with a window that nobody sees.
class GameStageTest : public Engine::StageTest, protected FreshProcess {};

}  // namespace Drevan
