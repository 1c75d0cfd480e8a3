#include "game/profile/events/offer_purchase.h"

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/data/game_container.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

RECORD_OF(UserOfferPurchaseGachaSpellRare, UserOfferPurchaseDataItem)
RECORD_OF(UserOfferPurchaseGachaSpellLegend, UserOfferPurchaseDataItem)

static UserOfferPurchaseData& Offers() { return *UserEvents().userOfferPurchaseData; }

void UserOfferPurchaseDataItem::BuyPackage() {
  isBought = true;
  isOpen = false;
}

bool GachaSpellOffer::CanOpen() const {
  return Offers().countToLockGachaSpell < UserOfferPurchaseData::LIMIT_COUNT_LOCK_GACHA_SPELL &&
         IsNewDay(TimeToReset()) && !isOpen;
}

void GachaSpellOffer::SetOpen(bool value) {
  isOpen = value;
  if (!value) return;
  Offers().alreadyTriggerFirstOffer = true;
  TimeToReset() = NextNewDay();
  Offers().countToLockGachaSpell++;
}

void GachaSpellOffer::BuyPackage() {
  Offers().countToLockGachaSpell = 0;
  UserOfferPurchaseDataItem::BuyPackage();
  Engine::Events::Emit(GamePlayEvent::OnRefreshHeroRoom, 0);
  Engine::Events::Emit(GamePlayEvent::OnRefreshSpell);
}

std::int64_t& UserOfferPurchaseGachaSpellRare::TimeToReset() const { return Offers().timeToResetRareSpell; }
std::int64_t& UserOfferPurchaseGachaSpellLegend::TimeToReset() const { return Offers().timeToResetLegendSpell; }

const UserOfferPurchaseDataItem* UserOfferPurchaseData::Find(OfferPackageIds offerId) const {
  const auto* found = dictOfferPackages.Find(offerId);
  return found ? found->get() : nullptr;
}

void UserOfferPurchaseData::Run(UserOfferPurchaseDataItem& item) {
  const OfferPackageItem* row = GameContainer::Instance().GetOfferPackageDatabase().GetItemById(item.id);
  std::int64_t now = TimeManager::NowInSeconds();
  item.SetOpen(true);
  item.wasBought = false;
  item.SetTimeStart(now);
  item.SetTimeEnd(now + (row ? row->timeCountDown : 0));
}

void UserOfferPurchaseData::StartEvent(std::shared_ptr<UserOfferPurchaseDataItem> packageItem) {
  auto& item = dictOfferPackages[packageItem->id];
  if (!item) item = std::move(packageItem);
  if (!item->IsOpen()) {
    item->SetBought(false);
    Run(*item);
  }
}

void UserOfferPurchaseData::ForceStartEvent(OfferPackageIds offerId) {
  auto& item = dictOfferPackages[offerId];
  if (!item) item = std::make_shared<UserOfferPurchaseDataItem>(offerId);
  Run(*item);
}

void UserOfferPurchaseData::EndPackage(OfferPackageIds offerId) {
  if (const auto* item = dictOfferPackages.Find(offerId)) (*item)->SetOpen(false);
  ClearOfferPackageData(offerId);
}

void UserOfferPurchaseData::ClearOfferPackageData(OfferPackageIds offerId) {
  if (const auto* item = dictOfferPackages.Find(offerId)) (*item)->SetBought(false);
}

bool UserOfferPurchaseData::CanOpenEvent(OfferPackageIds offerId) const {
  const UserOfferPurchaseDataItem* item = Find(offerId);
  return !item || item->CanOpen();
}

bool UserOfferPurchaseData::CanOpenEvent(std::span<const OfferPackageIds> offerIds) const {
  return std::all_of(offerIds.begin(), offerIds.end(), [&](OfferPackageIds id) { return CanOpenEvent(id); });
}

bool UserOfferPurchaseData::CheckBought(OfferPackageIds offerId) const {
  const UserOfferPurchaseDataItem* item = Find(offerId);
  return item && item->IsBought();
}

bool UserOfferPurchaseData::CheckEndAndUnBought(OfferPackageIds offerId) const {
  const UserOfferPurchaseDataItem* item = Find(offerId);
  return item && !item->IsBought() && item->TimeRemain() < 1;
}

bool FirstPurchaseUserData::SetFirstPurchase(DateTime time) {
  if (canClaim) return false;
  firstPurchaseTime = time;
  canClaim = true;
  return true;
}

}  // namespace Drevan
