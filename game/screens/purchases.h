#pragma once

#include <functional>
#include <string>

#include "game/core/ui/screen.h"
#include "game/data/shop.h"

namespace Drevan {

// What one gets for which price. It buys nothing itself, and stays until its opener closes it.
struct BuyIAPWindowProperties {
  std::string title, lbButtonNo;
  ShopItemData shopItemData;
  std::function<void()> onYesCallBack;
};
SCREEN(popup_iap_confirm, BuyIAPWindowProperties)

struct BuyStaminaWindowProperties {
  std::function<void()> buyByGemOnClick, buyByAdsOnClick, noOnClick;
};
SCREEN(popup_buy_stamina, BuyStaminaWindowProperties)

SCREEN(popup_buy_token_event_lucky_wheel)
SCREEN(popup_buy_tournament_ticket)

}  // namespace Drevan
