#include "game/profile/user_shop_data.h"

#include <charconv>

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ui/shop_properties.h"
#include "game/data/game_container.h"
#include "game/data/rows.h"
#include "game/data/shop.h"
#include "game/profile/day.h"
#include "game/profile/lists.h"

namespace Drevan {

namespace {

std::string KeyOf(const std::string& item, ShopTabId tab) { return std::string(Engine::NameOf(tab)) + "_" + item; }

int LimitOf(const std::string& item, ShopTabId tab) {
  ShopDataBase& shop = GameContainer::Instance().Get<ShopDataBase>();
  if (tab == ShopTabId::Gem) {
    const ShopItemData* row = FindRow(shop.Get<ShopGemData>().shopItemDatas, &ShopItemData::productId, item);
    return row ? row->limitWatchAds : 0;
  }
  int id = 0;
  if (tab != ShopTabId::Crystal || std::from_chars(item.data(), item.data() + item.size(), id).ec != std::errc())
    return 0;
  const ShopCrystalItemData* row =
      FindRow(shop.Get<ShopCrystalData>().shopCrystalItemDatas, &ShopCrystalItemData::id, id);
  return row ? row->limitWatchAds : 0;
}

}  // namespace

bool UserShopData::CheckPackNonconsumePurchased(const std::string& productId) const {
  return Contains(listProductIdNonconsume, productId);
}

void UserShopData::AddProductIdNonconsumePurchased(const std::string& productId) {
  AddOnce(listProductIdNonconsume, productId);
}

bool UserShopData::IsDelivered(const std::string& transactionId) const {
  return Contains(deliveredTransactions, transactionId);
}

void UserShopData::SetDelivered(const std::string& transactionId) {
  constexpr std::size_t most = 1000;
  if (deliveredTransactions.size() >= most) deliveredTransactions.erase(deliveredTransactions.begin());
  deliveredTransactions.push_back(transactionId);
}

void UserShopData::WatchAddProduct(const std::string& item_id, ShopTabId tab) {
  dictProductWatchedAds[KeyOf(item_id, tab)]++;
}

bool UserShopData::CanWatchedAdProduct(const std::string& item_id, ShopTabId tab) const {
  const int* watched = dictProductWatchedAds.Find(KeyOf(item_id, tab));
  return !watched || *watched < LimitOf(item_id, tab);
}

std::int64_t UserShopData::GetTimeCountDownEndDay() { return SecondsUntil(NextNewDay()); }

void UserShopData::ResetWatchedAds() {
  dictProductWatchedAds.Clear();
  Engine::Events::Emit(GamePlayEvent::OnUpdateBadge);
}

}  // namespace Drevan
