#pragma once

#include <string>

// The short way to tell the player something. Rooms that know more add to it in headers of their own.
namespace Drevan::PopupUtils {

void ShowToastNoti(const std::string& content);
// A currency is short: offers to go to the shop.
void ShowPopupSuggestBuyResource(int moneyType);

}  // namespace Drevan::PopupUtils
