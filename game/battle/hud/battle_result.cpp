#include "game/battle/hud/battle_result.h"

#include "game/battle/hud/defeat_window.h"
#include "game/battle/hud/victory_window.h"
#include "game/core/ui/ui_frame.h"

namespace Drevan {

void ShowBattleResult(const GamePlayController& battle) {
  UIFrame* frame = UIFrame::Instance();
  const auto& result = battle.GetResult();
  if (!frame || !result) return;
  if (result->isWin)
    frame->OpenWindow(ScreenIds::game_victory,
                      GameVictoryWindowProperties(battle.ModeId, battle.WorldId, battle.MapId, result->star,
                                                  result->rewards, result->heroes));
  else
    frame->OpenWindow(ScreenIds::game_defeat, GameDefeatWindowProperties(battle.ModeId, battle.WorldId, battle.MapId));
}

}  // namespace Drevan
