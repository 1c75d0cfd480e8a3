#include "game/shop/offers/purchase_popups.h"

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ui/shop_properties.h"
#include "game/core/ui/ui_frame.h"
#include "game/data/game_container.h"
#include "game/data/offers.h"
#include "game/data/reward.h"
#include "game/data/reward_popups.h"
#include "game/profile/events/offer_purchase.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/offers.h"
#include "game/profile/user_data.h"
#include "game/screens/offers.h"
#include "game/shop/pocket_money.h"
#include "game/shop/products_manager.h"

namespace Drevan {

void BuyIAPWindowController::OnCreate() {
  AWindowController::OnCreate();
  gridReward.emplace(*grid);
  btnYes->onClick.Add(this, [this] {
    if (Properties().onYesCallBack) Properties().onYesCallBack();
  });
  OutTransitionFinished.Add(this, [this](auto&) { gridReward->ReturnPool(); });
}

void BuyIAPWindowController::OnPropertiesSet() {
  gridReward->ReturnPool();
  gridReward->SetData(Properties().shopItemData.rewards);
  txtTile->SetText(Properties().title);
  txtNo->SetText(Properties().lbButtonNo);
  const ShopItemData& item = Properties().shopItemData;
  txtYes->SetText(ProductsManager::PriceLabel(item));
  PocketMoney::Sell(*btnYes, item.productId);
}

void FirstPurchaseWindowController::OnCreate() {
  AWindowController::OnCreate();
  gridReward.emplace(*rewardContainer);
  claimButton->onClick.Add(this, [this] { ClaimClick(); });
  buyLinkButton->onClick.Add(this, [this] { BuyClick(); });
  OutTransitionFinished.Add(this, [this](auto&) { gridReward->ReturnPool(); });
}

void FirstPurchaseWindowController::OnPropertiesSet() {
  gridReward->ReturnPool();
  gridReward->SetData(GameContainer::Instance().GetFirstPurchaseReward().rewards);
  const bool canClaim = UserEvents().firstPurchase->CanClaim();
  claimButton->Object().SetActive(canClaim);
  buyLinkButton->Object().SetActive(!canClaim);
}

void FirstPurchaseWindowController::BuyClick() {
  UIClose();
  if (UserEvents().buyNowUserData->CheckCanShow()) return Open(ScreenIds::popup_buy_now);
  Open(ScreenIds::shop_scene, {.shopTabId = ShopTabId::Gem});
}

void FirstPurchaseWindowController::ClaimClick() {
  const FirstPurchaseUserData& state = *UserEvents().firstPurchase;
  if (!state.CanClaim() || state.IsClaimed()) return;
  User().SetClaimedFirstPurchase();
  const std::vector<Reward> gifts = Reward::GenRewards(GameContainer::Instance().GetFirstPurchaseReward().rewards);
  Reward::AddToUserData(gifts, "");
  UIClose();
  PopupUtils::ShowReward(gifts);
  Engine::Events::Emit(GamePlayEvent::FIRST_PURCHASE_CLAIMED);
}

void FirstPurchaseButton::OnCreate() {
  firstPurchaseButton->onClick.Add(this, [] { Open(ScreenIds::first_purchase_popup); });
  Engine::Events::Listen(GamePlayEvent::FIRST_PURCHASE_CLAIMED, this, [this] { Object().SetActive(false); });
}

void FirstPurchaseButton::OnEnable() {
  if (UserEvents().firstPurchase->IsClaimed()) Object().SetActive(false);
}

}  // namespace Drevan
