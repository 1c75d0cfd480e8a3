#pragma once

namespace Drevan {

void InstallBattleHud();

}  // namespace Drevan
