#include "game/install.h"

#include "engine/program/drive.h"
#include "game/core/app/game_launch.h"

namespace Drevan {

// "cheat": a script becomes a tester. The next home and battle have his button.
void InstallTestTools() {
  Engine::Drive::AddCommand("cheat", [](auto) { GameLaunch::SetCheat(true); });
}

}  // namespace Drevan
