#pragma once

#include "engine/assets/assets.h"
#include "game/core/battle_entry.h"
#include "game/core/launch_flags.h"
#include "game/core/ports/port.h"
#include "game/core/services/context.h"
#include "game/core/time/time_manager.h"
#include "tests/engine/widgets/stage.h"

namespace Drevan {

// The process as it is when the program has just begun.
struct FreshProcess {
  static constexpr DateTime noon = DeviceClock::firstDay;

  FreshProcess() {
    Context::Current().Dispose();
    LaunchFlags::Current() = {};
    TimeManager::Restart();
    DeviceClock::FollowFrames(noon);
    Leave();
  }
  ~FreshProcess() {
    Leave();
    LaunchFlags::Current() = {};
    DeviceClock::FollowDevice();
  }

 private:
  static void Leave() {
    Engine::Assets::Close();
    Ports::Empty();
    BattleEntry::playMode = PlayMode::None;
    BattleEntry::gameMode = GameMode::CampaignMode;
    BattleEntry::CampaignId = 0;
    BattleEntry::heroList.clear();
    BattleEntry::IsTrialCampaign = false;
    BattleEntry::heroSkinDict.clear();
    BattleEntry::RequestScreenOpenOnMenu.reset();
  }
};

class GameTest : public Engine::WorldTest, protected FreshProcess {};

// The same with a window that nobody sees.
class GameStageTest : public Engine::StageTest, protected FreshProcess {};

}  // namespace Drevan
