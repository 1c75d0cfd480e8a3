#pragma once

namespace Drevan {

// The scene of campaign battles, the maps, and what scripts may do there.
void InstallBattleFlow();

}  // namespace Drevan
