#pragma once

#include "engine/events/events.h"
#include "engine/files/folders.h"
#include "engine/files/safe_file.h"
#include "engine/services/platform.h"
#include "game/core/ports/player_state.h"
#include "game/data/reward.h"
#include "game/data/tower_upgrades.h"
#include "game/install.h"
#include "game/profile/other_user_data.h"
#include "game/profile/resource_controller.h"
#include "game/profile/save_file.h"
#include "game/profile/user_data.h"
#include "tests/game/core/game_world.h"

namespace Drevan {

// A player who begins, in a folder of its own.
class ProfileTest : public GameTest {
 protected:
  ProfileTest() : platform(Engine::Settings(), {folder.path, folder.path}) { InstallProfile(); }
  ~ProfileTest() override { SaveFile::Close(); }

  // The program ends and is started again some time later.
  static void Restart(std::chrono::seconds later = {}) {
    SaveFile::Close();
    Pass(later);
  }
  static void Pass(std::chrono::seconds time) {
    passed += time;
    DeviceClock::FollowFrames(noon + passed);
  }
  void SetUp() override {
    GameTest::SetUp();
    passed = {};
  }

  // Says the event with its number whenever it comes.
  static void Hear(Engine::Name event, const std::string& word) {
    static Engine::Tracked& listener = *new Engine::Tracked;
    Engine::Events::Listen(event, &listener,
                           [event, word] { Say(word + std::to_string(Engine::Events::Get<std::int64_t>(event))); });
  }

  inline static std::chrono::seconds passed{};
  Engine::TemporaryFolder folder;
  Engine::Platform platform;
};

}  // namespace Drevan
