#pragma once

#include <string>

// The short way to tell the player something. Rooms that know more add to it in headers of their own.
namespace Drevan::PopupUtils {

void ShowToastNoti(const std::string& content);
// Opens the shop where this currency is sold, or turns its pages.
void GoToShop(int moneyType);
// A currency is short: these offer to go there.
void ShowPopupSuggestBuyResource(int moneyType);
void ShowPopupNotEnough(int moneyType);

}  // namespace Drevan::PopupUtils
