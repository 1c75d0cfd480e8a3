#pragma once

#include "engine/assets/assets.h"
#include "game/core/launch_flags.h"
#include "game/core/services/context.h"
#include "game/core/time/time_manager.h"
#include "tests/engine/widgets/stage.h"

namespace Drevan {

// The process as it is when the program has just begun.
struct FreshProcess {
  static constexpr DateTime noon = DeviceClock::firstDay;

  FreshProcess() {
    Engine::Assets::Close();
    Context::Current().Dispose();
    LaunchFlags::Current() = {};
    TimeManager::Restart();
    DeviceClock::FollowFrames(noon);
  }
  ~FreshProcess() {
    LaunchFlags::Current() = {};
    DeviceClock::FollowDevice();
  }
};

class GameTest : public Engine::WorldTest, protected FreshProcess {};

// The same with a window that nobody sees.
class GameStageTest : public Engine::StageTest, protected FreshProcess {};

}  // namespace Drevan
