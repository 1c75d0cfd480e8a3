#pragma once

#include <cmath>
#include <map>
#include <string>

#include "game/data/shop.h"

namespace Drevan {

// Everything that is sold at the store, by the store's product id, and what the store asks for it. Built at the start
// from the tables.
class ProductsManager {
 public:
  using Products = std::map<std::string, ShopItemData, std::less<>>;

  static void AddProductBundleShop();
  // A product that is already there is replaced.
  static void AddProducts(const ShopItemData& item, bool isConsumable);

  static const Products& ConsumableProducts();
  static const Products& NonConsumableProducts();
  static const ShopItemData* GetItemShopById(std::string_view productId);
  static const ShopItemData* HeroShopProduct(int heroId);
  static const Skin::SkinStoreItem* SkinStoreProduct(int skinId);

  // What the store said first counts.
  static void AddPriceString(const std::string& productId, const std::string& price);
  static void AddPrice(const std::string& productId, double price);
  static std::string GetLocalPriceStringById(std::string_view productId);  // empty when the store said nothing
  static double GetPriceById(std::string_view productId);                  // or -1

  // What a button says: the store's price, else the catalogue's in Acorns.
  static std::string PriceLabel(std::string_view productId, float price);
  static std::string PriceLabel(const ShopItemData& item) { return PriceLabel(item.productId, item.price); }
  // What the tables' prices are in the shop's own money.
  static int Acorns(float price) { return int(std::lround(price * 100)); }
  // The price that is crossed out, in the store's money too; of ours only the number.
  static std::string FormerPriceLabel(std::string_view productId, float price, float pricePrevious);
  static std::string FormerPriceLabel(const ShopItemData& item) {
    return FormerPriceLabel(item.productId, item.price, item.pricePrevious);
  }
};

}  // namespace Drevan
