#include "game/shop/products_manager.h"

#include "game/core/base/text_format.h"
#include "game/data/event_database.h"
#include "game/data/game_container.h"
#include "game/data/hero_events.h"
#include "game/data/season_events.h"
#include "game/data/skins.h"
#include "game/data/tables.h"
#include "game/localization_catalogue/popup.h"

namespace Drevan {

namespace {

struct Catalogue {
  ProductsManager::Products consumable, nonConsumable, all;
  std::map<int, ShopItemData> heroes;
  std::map<int, Skin::SkinStoreItem> skins;
  std::map<std::string, std::string, std::less<>> priceTexts;
  std::map<std::string, double, std::less<>> prices;
};

Catalogue& Now() {
  static Catalogue catalogue;
  return catalogue;
}

void AddRows(const std::vector<ShopItemData>& rows, std::size_t most = SIZE_MAX) {
  for (std::size_t i = 0; i < std::min(most, rows.size()); i++) ProductsManager::AddProducts(rows[i], true);
}

template <class Table>
const std::vector<ShopItemData>& Shelf() {
  return ShopTable<Table>().shopItemDatas;
}

template <class Map, class Key>
auto Find(const Map& map, const Key& key) {
  auto found = map.find(key);
  return found == map.end() ? nullptr : &found->second;
}

}  // namespace

void ProductsManager::AddProducts(const ShopItemData& item, bool isConsumable) {
  if (item.productId.empty()) return;
  (isConsumable ? Now().consumable : Now().nonConsumable).insert_or_assign(item.productId, item);
  Now().all.insert_or_assign(item.productId, item);
}

// The store takes all of them as consumable: what can be bought only once is remembered in the player's state.
void ProductsManager::AddProductBundleShop() {
  auto& shop = GameContainer::Instance().Get<ShopDataBase>();
  auto& events = GameContainer::Instance().Get<EventDatabase>();
  AddRows(Shelf<ShopGemData>());
  AddRows(Shelf<ShopHeroData>());
  for (const ShopItemData& row : Shelf<ShopHeroData>())
    if (!row.rewards.empty()) Now().heroes.insert_or_assign(row.rewards.front().id, row);
  AddRows(Shelf<StarterPackData>(), 1);
  AddRows(Shelf<BuyNowData>(), 1);
  AddRows(Shelf<BuyNowNewData>(), 1);
  AddRows(Shelf<GloryRoadPremium>(), 1);
  AddRows(Shelf<RunePackageShopData>(), 3);
  AddRows(Shelf<Hero4BundleData>(), 1);
  AddRows(Shelf<Hero4ResourceFlashSaleData>(), 1);
  AddRows(Shelf<RuneFlashSaleData>(), 1);
  AddRows(Shelf<SpellFlashSaleData>(), 1);
  AddRows(Shelf<SpellpackageData>(), 3);
  for (const ShopLitmitedItemData& row : events.Get<NewHeroEventBundle>().shopLitmitItemDatas) {
    ShopItemData item;
    item.ConvertDataToLimitedBundle(row);
    AddProducts(item, true);
  }
  AddRows(Shelf<BattlePassPurchaseData>());
  AddRows(Shelf<OfferPackagePurchaseData>());
  AddRows(Shelf<Hero5BundleData>());
  for (const Skin::SkinStoreItem& row : shop.Get<Skin::SkinStoreData>().items) {
    ShopItemData item;
    item.ConvertDataToSkinBundle(row);
    AddProducts(item, true);
    if (!row.rewards.empty()) Now().skins.insert_or_assign(row.rewards.front().id, row);
  }
  AddRows(shop.Get<SubscriptionWeeklyInstantRewardData>().shopItemData);
  AddRows(shop.Get<SubscriptionMonthlyInstantRewardData>().shopItemData);
  AddRows(events.Get<UpcomingHeroBuyKeyData>().shopItemData);
  AddRows(events.Get<SevenDayBuyGiftData>().shopItemData);
  AddRows(events.Get<EventLuckyWheelBuyTokenData>().shopItemData);
}

const ProductsManager::Products& ProductsManager::ConsumableProducts() { return Now().consumable; }
const ProductsManager::Products& ProductsManager::NonConsumableProducts() { return Now().nonConsumable; }
const ShopItemData* ProductsManager::GetItemShopById(std::string_view id) { return Find(Now().all, id); }
const ShopItemData* ProductsManager::HeroShopProduct(int heroId) { return Find(Now().heroes, heroId); }
const Skin::SkinStoreItem* ProductsManager::SkinStoreProduct(int skinId) { return Find(Now().skins, skinId); }

void ProductsManager::AddPriceString(const std::string& id, const std::string& price) {
  Now().priceTexts.emplace(id, price);
}

void ProductsManager::AddPrice(const std::string& id, double price) { Now().prices.emplace(id, price); }

std::string ProductsManager::GetLocalPriceStringById(std::string_view id) {
  constexpr std::string_view placeholder = "$0.01";
  const std::string* price = Find(Now().priceTexts, id);
  return price && *price != placeholder ? *price : "";
}

double ProductsManager::GetPriceById(std::string_view id) {
  const double* price = Find(Now().prices, id);
  return price ? *price : -1;
}

std::string ProductsManager::PriceLabel(std::string_view id, float price) {
  std::string local = GetLocalPriceStringById(id);
  return local.empty() ? L::popup::acorns(Acorns(price)) : local;
}

// The store gives one price as a text, so the former one takes the place of its number, with as many decimals.
std::string ProductsManager::FormerPriceLabel(std::string_view productId, float price, float pricePrevious) {
  const std::string local = GetLocalPriceStringById(productId);
  const double asked = GetPriceById(productId);
  const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
  const auto first = std::find_if(local.begin(), local.end(), isDigit);
  const auto end = std::find_if(local.rbegin(), std::string::const_reverse_iterator(first), isDigit).base();
  if (first == local.end() || asked <= 0 || price <= 0) return std::to_string(Acorns(pricePrevious));
  const std::size_t mark = std::string_view(first, end).find_last_of(".,");
  const bool hasCents = mark != std::string_view::npos && std::size_t(end - first) - mark == 3;
  std::string number = Format(hasCents ? "{0:n2}" : "{0:n0}", asked / price * pricePrevious);
  if (hasCents && first[std::ptrdiff_t(mark)] == ',')
    for (char& c : number) c = c == ',' ? '.' : c == '.' ? ',' : c;
  return std::string(local.begin(), first) + number + std::string(end, local.end());
}

}  // namespace Drevan
