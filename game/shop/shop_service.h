#pragma once

#include "game/data/shop.h"
#include "game/data/skins.h"
#include "game/shop/iap_manager.h"

namespace Drevan {

// Where screens buy what the store sells. They hear only of a success, with what it brought; a failure is told to the
// player.
class ShopService : public Singleton<ShopService> {
 public:
  using Done = IapManager::BuyDone;

  void Buy(const std::string& productId, Done callback, const std::string& source = "shop");
  void BuyPack(const ShopItemData& data, Done callback, const std::string& source) {
    Buy(data.productId, std::move(callback), source);
  }
  void BuyGem(const ShopItemData& data, Done callback) { Buy(data.productId, std::move(callback)); }
  void BuyHero(const ShopItemData& data, Done callback) { Buy(data.productId, std::move(callback)); }
  void BuyLimitedBundle(const ShopLitmitedItemData& data, Done callback) { Buy(data.productId, std::move(callback)); }
  void BuySkinBundle(const Skin::SkinStoreItem& data, Done callback) { Buy(data.productId, std::move(callback)); }

  // What follows a purchase, unless it waits for the home screen: the gift for the first one, then the offer to connect
  // an account. False when nothing comes.
  bool ShowPopup();
  // At home comes what had to wait, with the goods of purchases that were torn off. False when nothing comes.
  bool ShowWaiting();

  // Every 100 Acorns bring a point while its event runs. It belongs to the grant.
  static void AddPurchasePoints(const ShopItemData& item);

 private:
  static Engine::Routine OfferFirstGift();
  Engine::Routine HandlePurchaseSuccess();
  void CloudSaveClick();
};

}  // namespace Drevan
