#pragma once

#include "engine/record/record.h"
#include "game/core/ui/shop_properties.h"

namespace Drevan {

// The player's purse, what he bought from it, and the shop's adverts of today.
class UserShopData {
 public:
  bool CheckPackNonconsumePurchased(const std::string& productId) const;
  void AddProductIdNonconsumePurchased(const std::string& productId);

  // Purchases whose goods the player has. The store may report one again.
  bool IsDelivered(const std::string& transactionId) const;
  void SetDelivered(const std::string& transactionId);

  // Things that can be had for an advert instead of money, some times a day.
  void WatchAddProduct(const std::string& item_id, ShopTabId tab);
  bool CanWatchedAdProduct(const std::string& item_id, ShopTabId tab) const;
  static std::int64_t GetTimeCountDownEndDay();
  void ResetWatchedAds();

  std::vector<std::string> listProductIdNonconsume;  // what can be bought only once
  int totalPackageBuyed = 0;
  float totalRevenue = 0;         // 1 is 100 Acorns
  int acorns = -1;                // below 0: from before the purse was kept here
  bool stackedShowPopup = false;  // the popups after a purchase wait for the home screen
  bool isStackPurchased = false;  // they are still due
  Engine::Dict<std::string, int> dictProductWatchedAds;
  std::vector<std::string> deliveredTransactions;  // the oldest one first
};
RECORD(UserShopData, listProductIdNonconsume, totalPackageBuyed, totalRevenue, acorns, stackedShowPopup,
       isStackPurchased, dictProductWatchedAds, deliveredTransactions)

}  // namespace Drevan
