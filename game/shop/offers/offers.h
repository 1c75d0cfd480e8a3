#pragma once

#include "game/screens/rewards.h"
#include "game/shop/offers/offer_window.h"

// The kinds of stalls on the market.
namespace Drevan {

// For some hours after a moment of need. The player can have it stay away for the day.
class FlashSaleWindow : public PlainOffer {
 public:
  Engine::Ref<Engine::Toggle> dontShowToday;

 protected:
  virtual class FlashSaleUserData& State() const = 0;
  Offer OfferOf(const std::string& name, const ShopData& shelf) const;
  void OnPropertiesSet() override;
  void WhileHiding() override;
};
COMPONENT_OF(FlashSaleWindow, OfferWindow, dontShowToday)

class RuneFlashSaleWindowController : public FlashSaleWindow {
 protected:
  Offer GetOffer() const override;
  FlashSaleUserData& State() const override;
};
COMPONENT_OF(RuneFlashSaleWindowController, FlashSaleWindow)

class SpellFlashSaleWindowController : public FlashSaleWindow {
 protected:
  Offer GetOffer() const override;
  FlashSaleUserData& State() const override;
};
COMPONENT_OF(SpellFlashSaleWindowController, FlashSaleWindow)

class Hero4ResourceFlashSaleWindowController : public FlashSaleWindow {
 public:
  Engine::Ref<Engine::Label> slogan, hotDealText;

 protected:
  Offer GetOffer() const override;
  FlashSaleUserData& State() const override;
  void ShowPack(OfferPack& pack, const ShopItemData& item) override;
};
COMPONENT_OF(Hero4ResourceFlashSaleWindowController, FlashSaleWindow, slogan, hotDealText)

// A hero with luggage.
class Hero4BundleWindowController : public PlainOffer {
 public:
  Engine::Ref<BigRewardUI> heroRewardUI;
  Engine::Ref<Engine::SceneObject> tagProfit;
  Engine::Ref<Engine::Label> profitTag;

 protected:
  Offer GetOffer() const override;
  void ShowPack(OfferPack& pack, const ShopItemData& item) override;
  void OnBought() override;
};
COMPONENT_OF(Hero4BundleWindowController, OfferWindow, heroRewardUI, tagProfit, profitTag)

// A hero alone, or with luggage.
class Hero5BundleWindowController : public PlainOffer {
 public:
  Engine::Ref<Engine::Label> txtTip, txtLevel;

 protected:
  Offer GetOffer() const override;
  void OnPropertiesSet() override;
  void OnBought() override;
};
COMPONENT_OF(Hero5BundleWindowController, OfferWindow, txtTip, txtLevel)

// Comes with the premium pass of the glory road.
class BuyNowWindowController : public PlainOffer {
 public:
  Engine::Ref<Engine::Button> btnGoTo1StPurchase, btnGoToGloryRoad;
  Engine::Ref<Engine::SceneObject> tagProfit;
  Engine::Ref<Engine::Label> txtSalePercent;

  void OnCreate() override;

 protected:
  Offer GetOffer() const override;
  void OnPropertiesSet() override;
  void OnBought() override;

 private:
  void GoToFirstPurchase();
  void GoToGloryRoad();
};
COMPONENT_OF(BuyNowWindowController, OfferWindow, btnGoTo1StPurchase, btnGoToGloryRoad, tagProfit, txtSalePercent)

class BuyNowNewWindowController : public PlainOffer {
 protected:
  Offer GetOffer() const override;
};
COMPONENT_OF(BuyNowNewWindowController, OfferWindow)

class StarterPackWindowController : public PlainOffer {
 public:
  Engine::Ref<Engine::Label> txtTip, txtSalePercent;
  Engine::Ref<Engine::SceneObject> panelSale;

 protected:
  Offer GetOffer() const override;
  void ShowPack(OfferPack& pack, const ShopItemData& item) override;
};
COMPONENT_OF(StarterPackWindowController, OfferWindow, txtTip, txtSalePercent, panelSale)

// Three sizes. The first one that is bought ends the offer.
class RunePackageWindowController : public PlainOffer {
 protected:
  Offer GetOffer() const override;
};
COMPONENT_OF(RunePackageWindowController, OfferWindow)

class SpellPackageWindowController : public PlainOffer {
 protected:
  Offer GetOffer() const override;
};
COMPONENT_OF(SpellPackageWindowController, OfferWindow)

// What the player may want after something that has just happened. The table has many; one window shows them all.
class OfferPackageWindowController : public Corvel::UIFramework::OpenedWith<OfferWindow, OfferPackageWindowProperties> {
 public:
  Engine::Ref<Engine::Image> imgOffer;
  Engine::Ref<Engine::Label> txtDescription, txtSale, txtProfit, txtPriceSale;
  Engine::Ref<Engine::SceneObject> tagProfit, formerPrice, scrollViewForHorizontal, horizontalRoot, scrollViewForGrid;

 protected:
  Offer GetOffer() const override;
  const char* Source() const override { return "offer_package"; }
  void ShowPack(OfferPack& pack, const ShopItemData& item) override;
  void OnBought() override;
  void OnTimeOver() override;
  std::function<void()> AfterGifts() const override { return Properties().SuccessCallBack; }

 private:
  const OfferPackageItem* Row() const;
};
COMPONENT_OF(OfferPackageWindowController, OfferWindow, imgOffer, txtDescription, txtSale, txtProfit, txtPriceSale,
             tagProfit, formerPrice, scrollViewForHorizontal, horizontalRoot, scrollViewForGrid)

// What a purchase ends or opens beyond its goods.
void InstallOfferEffects();

}  // namespace Drevan
