#pragma once

#include "game/core/ui/properties.h"

namespace Drevan::BattlePass {

enum class BattlePassPopup { FinishBattlePass, UnlockPremium };

struct BattlePassPopupWindowProperty : WindowProperties {
  explicit BattlePassPopupWindowProperty(BattlePassPopup popupType = BattlePassPopup::FinishBattlePass)
      : popupType(popupType) {}
  BattlePassPopup popupType;
};

}  // namespace Drevan::BattlePass
