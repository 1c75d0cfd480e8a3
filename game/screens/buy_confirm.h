#pragma once

#include <functional>
#include <string>

#include "game/core/ui/screen.h"

namespace Drevan {

// A question with a price. The popup has closed before it calls an action.
struct BuyConfirmWindowProperties {
  std::string title, content, currencyQuantity, lbButtonYes, lbButtonNo;
  std::function<void()> okOnClick, noOnClick;
};
SCREEN(popup_reset_upgrade_tower, BuyConfirmWindowProperties)

}  // namespace Drevan
