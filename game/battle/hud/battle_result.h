#pragma once

namespace Drevan {

class GamePlayController;

// Opens the window of a campaign battle's result.
void ShowBattleResult(const GamePlayController& battle);

}  // namespace Drevan
