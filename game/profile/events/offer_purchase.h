#pragma once

#include "engine/record/date.h"
#include "engine/record/record.h"
#include "game/data/offers.h"
#include "game/profile/day.h"

namespace Drevan {

// One offer package of the player's: open, bought or over. It may come again.
class UserOfferPurchaseDataItem {
 public:
  UserOfferPurchaseDataItem() = default;
  explicit UserOfferPurchaseDataItem(OfferPackageIds id) : id(id) {}
  virtual ~UserOfferPurchaseDataItem() = default;

  bool IsOpen() const { return isOpen; }
  bool IsBought() const { return isBought; }
  virtual bool CanOpen() const { return !isOpen; }
  virtual void SetOpen(bool value) { isOpen = value; }
  void SetBought(bool value) {
    wasBought |= isBought;
    isBought = value;
  }
  void SetTimeEnd(std::int64_t time) { timeEndEvent = time; }
  void SetTimeStart(std::int64_t time) { timeStartEvent = time; }
  std::int64_t TimeRemain() const { return SecondsUntil(timeEndEvent); }
  virtual void BuyPackage();
  void StartNewDay() { BeginByNow(timeStartEvent, timeEndEvent); }

  OfferPackageIds id = OfferPackageIds::None;
  std::int64_t timeEndEvent = 0, timeStartEvent = 0;
  bool isBought = false, isOpen = false;
  bool wasBought = false;  // the last time it was open; known also when its time is over
};
RECORD(UserOfferPurchaseDataItem, id, timeEndEvent, timeStartEvent, isBought, isOpen, wasBought)

// Spells of one rarity are offered once a day, and no more after five offers that weren't bought.
class GachaSpellOffer : public UserOfferPurchaseDataItem {
 public:
  using UserOfferPurchaseDataItem::UserOfferPurchaseDataItem;
  bool CanOpen() const override;
  void SetOpen(bool value) override;
  void BuyPackage() override;

 protected:
  virtual std::int64_t& TimeToReset() const = 0;
};
class UserOfferPurchaseGachaSpellRare : public GachaSpellOffer {
 public:
  using GachaSpellOffer::GachaSpellOffer;

 protected:
  std::int64_t& TimeToReset() const override;
};
class UserOfferPurchaseGachaSpellLegend : public GachaSpellOffer {
 public:
  using GachaSpellOffer::GachaSpellOffer;

 protected:
  std::int64_t& TimeToReset() const override;
};

class UserOfferPurchaseData {
 public:
  static constexpr int LIMIT_COUNT_LOCK_GACHA_SPELL = 5;

  const UserOfferPurchaseDataItem* Find(OfferPackageIds offerId) const;
  void StartEvent(std::shared_ptr<UserOfferPurchaseDataItem> packageItem);  // unless it is open already
  void ForceStartEvent(OfferPackageIds offerId);
  void EndPackage(OfferPackageIds offerId);
  void ClearOfferPackageData(OfferPackageIds offerId);
  bool CanOpenEvent(OfferPackageIds offerId) const;
  bool CanOpenEvent(std::span<const OfferPackageIds> offerIds) const;  // all of them
  bool CheckBought(OfferPackageIds offerId) const;
  bool CheckEndAndUnBought(OfferPackageIds offerId) const;

  // An outfit is offered some time after its hero was gained.
  std::int64_t timeForStartSkinPackage = 0;
  bool canStartSkinPackage = false;
  int currentIdHeroOfferPackage = 0;

  bool cacheTriggerSpellPackageCauseOfTutorial = false;
  int countToLockGachaSpell = 0;
  std::int64_t timeToResetRareSpell = 0, timeToResetLegendSpell = 0;
  bool alreadyTriggerFirstOffer = false;
  Engine::Dict<OfferPackageIds, std::shared_ptr<UserOfferPurchaseDataItem>> dictOfferPackages;

 private:
  void Run(UserOfferPurchaseDataItem& item);
};
RECORD(UserOfferPurchaseData, timeForStartSkinPackage, canStartSkinPackage, currentIdHeroOfferPackage,
       cacheTriggerSpellPackageCauseOfTutorial, countToLockGachaSpell, timeToResetRareSpell, timeToResetLegendSpell,
       alreadyTriggerFirstOffer, dictOfferPackages)

// A gift for the first purchase in the store.
class FirstPurchaseUserData {
 public:
  bool SetFirstPurchase(DateTime time);  // false when it isn't the first
  void SetClaimed() { isClaimed = true; }
  void SetShowToday(DateTime time) { lastAutoShow = time; }
  bool CanShowToday() const { return !isClaimed && !IsToday(lastAutoShow); }
  bool IsClaimed() const { return isClaimed; }
  bool CanClaim() const { return canClaim; }

  DateTime firstPurchaseTime = noDate;
  bool canClaim = false, isClaimed = false;
  DateTime lastAutoShow = noDate;
};
RECORD(FirstPurchaseUserData, firstPurchaseTime, canClaim, isClaimed, lastAutoShow, COMPUTED(IsClaimed),
       COMPUTED(CanClaim))

}  // namespace Drevan
