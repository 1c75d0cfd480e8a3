#include "game/shop/offers/offer_window.h"

#include "engine/events/events.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/events/game_play_event.h"
#include "game/data/reward_popups.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/user_data.h"
#include "game/profile/user_shop_data.h"
#include "game/shop/pocket_money.h"
#include "game/shop/products_manager.h"
#include "game/shop/shop_service.h"

namespace Drevan {

static bool IsBought(const ShopItemData& item) {
  return User().userShopData->CheckPackNonconsumePurchased(item.productId);
}

void OfferPack::ShowPrice(const ShopItemData& item) {
  const bool isBought = IsBought(item);
  price->SetText(isBought ? L::popup::purchased_txt() : ProductsManager::PriceLabel(item));
  acorn->SetActive(!isBought);
  buyButton->SetInteractable(!isBought);
  PocketMoney::Sell(*buyButton, isBought ? "" : item.productId);
}

void OfferPack::ShowGoods(std::span<const Reward> rewards, Engine::SceneObject& place, bool isTall) {
  for (const Reward& reward : rewards) {
    if (reward.number < 1) continue;
    Engine::SceneObject* made = ResourceUtils::GetRewardUi(int(reward.type), isTall, false, &place);
    auto* cell = made ? made->Get<RewardUI>() : nullptr;
    if (!cell) continue;
    cell->SetData(reward);
    cell->SetParent(place);
    cells.push_back(cell);
  }
}

void OfferPack::ReturnPool() {
  for (const auto& cell : std::exchange(cells, {}))
    if (cell) cell->ReturnPool();
}

void OfferWindow::ShowPack(OfferPack& pack, const ShopItemData& item) {
  if (pack.goods) pack.ShowGoods(item.rewards, *pack.goods);
}

void OfferWindow::OnCreate() {
  IWindowController::OnCreate();
  for (std::size_t i = 0; i < packs.size(); i++) packs[i]->buyButton->onClick.Add(this, [this, i] { Buy(i); });
  OutTransitionFinished.Add(this, [this](auto&) {
    for (const auto& pack : packs) pack->ReturnPool();
    ShowGifts();
  });
}

void OfferWindow::OnPropertiesSet() {
  offer = GetOffer();
  title->SetText(offer.title);
  for (std::size_t i = 0; i < packs.size(); i++) {
    packs[i]->ReturnPool();
    packs[i]->Object().SetActive(i < offer.packs.size());
    if (i >= offer.packs.size()) continue;
    packs[i]->ShowPrice(offer.packs[i]);
    ShowPack(*packs[i], offer.packs[i]);
  }
  ShowTime();
}

// Its last second may be over already: then it closes while it opens.
void OfferWindow::ShowTime() {
  if (!timer) return;
  timer->Object().SetActive(offer.secondsLeft.has_value());
  if (!offer.secondsLeft) return;
  timer->SetTitle(L::popup::end_time_txt());
  timer->SetData(*offer.secondsLeft, TimeRemainUi::TimeRemainFormatType::AutoDetect, [this] {
    OnTimeOver();
    Leave();
  });
}

void OfferWindow::Leave() {
  UIClose();
  Engine::Events::Emit(GamePlayEvent::OnUpdateSaleBundle);
}

void OfferWindow::Buy(std::size_t index) {
  if (index >= offer.packs.size() || IsBought(offer.packs[index])) return;
  auto bought = [self = Engine::Ref<OfferWindow>(this)](bool, const std::vector<Reward>& gifts) {
    if (!self) return PopupUtils::ShowMultipleReward(gifts);
    self->received = gifts;
    self->OnBought();
    self->Leave();
    if (self->IsHidden()) self->ShowGifts();  // the player closed it before the store answered
  };
  ShopService::Instance()->BuyPack(offer.packs[index], std::move(bought), Source());
}

void OfferWindow::ShowGifts() { PopupUtils::ShowMultipleReward(std::exchange(received, {}), AfterGifts(), Source()); }

}  // namespace Drevan
