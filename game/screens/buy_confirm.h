#pragma once

#include <functional>
#include <string>

namespace Drevan {

// A question with a price. The popup has closed before it calls an action.
struct BuyConfirmWindowProperties {
  std::string title, content, currencyQuantity, lbButtonYes, lbButtonNo;
  std::function<void()> okOnClick, noOnClick;
};

}  // namespace Drevan
