#pragma once

#include <functional>
#include <string>

#include "game/data/shop.h"

namespace Drevan {

// popup_iap_confirm: what one gets for which price. It buys nothing itself, and stays until its opener closes it.
struct BuyIAPWindowProperties {
  std::string title, lbButtonNo;
  ShopItemData shopItemData;
  std::function<void()> onYesCallBack;
};

}  // namespace Drevan
