#pragma once

#include "game/data/reward.h"

// Gifts and offers of the home screen.
namespace Drevan {

namespace DailyCheckin {

struct DailyCheckinRewardItem {
  int day = 0;  // from 1
  Reward reward;
};
RECORD(DailyCheckinRewardItem, day, reward)
struct DailyCheckinDatabase {
  std::vector<DailyCheckinRewardItem> rewardItems;
};
RECORD(DailyCheckinDatabase, rewardItems)

}  // namespace DailyCheckin

struct FirstPurchaseRewardDatabase {
  std::vector<Reward> rewards;
};
RECORD(FirstPurchaseRewardDatabase, rewards)

struct CommunityRewardDatabase {
  Reward joinCommunity;
};
RECORD(CommunityRewardDatabase, joinCommunity)

struct PreRegisterData {
  std::vector<Reward> rewards, rewardsPremium;
};
RECORD(PreRegisterData, rewards, rewardsPremium)

NAMED_ENUM(OfferPackageIds, None = -1, Crystal1, SpellGeneral, OfferPackageSkin1001Zezovod1, OfferPackageSkin1002Vavor1,
           OfferPackageSkin1003Zazuvi1, OfferPackageSkin1004Rovov1, OfferPackageSkin1005DidiZaz1,
           OfferPackageRuneEpicAtkPackage1, OfferPackageRuneEpicAtkSpeedPackage1, OfferPackageRuneLegendAtkPackage2,
           OfferPackageRuneLegendAtkSpeedPackage2, OfferPackageSpellRareRareBlizzard, OfferPackageSpellRareBlastSpirit,
           OfferPackageSpellRareBlessingOfNature, OfferPackageSpellLegendAncientTotem,
           OfferPackageSpellLegendStarGuardian, OfferPackageSpellRareMagicalLandmine)

struct OfferPackageItem {
  OfferPackageIds id = OfferPackageIds::None;
  std::string productId;  // the store's item whose rewards it holds
  std::string nameKey, descriptionKey;
  std::int64_t timeCountDown = 0;  // seconds that it stays
  int profit = 0, sale = 0;        // percentages; 0 shows none
  int customValue = 0;             // for outfits, the seconds before it opens
};
RECORD(OfferPackageItem, id, productId, nameKey, descriptionKey, timeCountDown, profit, sale, customValue)
struct OfferPackageDatabase {
  std::vector<OfferPackageItem> items;
  const OfferPackageItem* GetItemById(OfferPackageIds id) const;
};
RECORD(OfferPackageDatabase, items)

}  // namespace Drevan
