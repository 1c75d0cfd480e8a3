#pragma once

#include "game/core/ui/screen.h"

namespace Drevan::BattlePass {

enum class BattlePassPopup { FinishBattlePass, UnlockPremium };

struct BattlePassPopupWindowProperty {
  BattlePassPopup popupType = BattlePassPopup::FinishBattlePass;
};

}  // namespace Drevan::BattlePass

namespace Drevan {
SCREEN(popup_battle_pass, BattlePass::BattlePassPopupWindowProperty)
}  // namespace Drevan
