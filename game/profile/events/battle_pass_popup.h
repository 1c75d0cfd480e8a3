#pragma once

namespace Drevan::BattlePass {

enum class BattlePassPopup { FinishBattlePass, UnlockPremium };

struct BattlePassPopupWindowProperty {
  BattlePassPopup popupType = BattlePassPopup::FinishBattlePass;
};

}  // namespace Drevan::BattlePass
