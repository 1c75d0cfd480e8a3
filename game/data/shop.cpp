#include "game/data/shop.h"

#include "game/core/ports/online.h"
#include "game/data/rows.h"
#include "game/data/skins.h"

namespace Drevan {

void ShopItemData::ConvertDataToSkinBundle(const Skin::SkinStoreItem& itemData) { Take(itemData); }

const ShopItemData* OfferPackagePurchaseData::GetPurchaseDataById(const std::string& productId) const {
  return FindRow(shopItemDatas, &ShopItemData::productId, productId);
}

bool OfferPackagePurchaseData::CheckRewardHaveSkinOrHero(const std::string& productId) const {
  const ShopItemData* item = GetPurchaseDataById(productId);
  auto isHeroOrSkin = [](const Reward& reward) {
    return reward.type == ResourceType::Hero || reward.type == ResourceType::SkinHero;
  };
  return item && std::any_of(item->rewards.begin(), item->rewards.end(), isHeroOrSkin);
}

int Hero4BundleData::GetProfit() const {
  const ShopItemData& item = RowAt(shopItemDatas, 0);
  return item.price > 0 ? int(item.pricePrevious / item.price) * 100 : 0;
}

const ShopDFSPItemData& ShopDFSPData::GetShopDFSPItemData(int dfspId) const {
  const ShopDFSPItemData* item = FindRow(exchangePrices, &ShopDFSPItemData::defensivePointId, dfspId);
  if (!item) throw std::invalid_argument("item");
  return *item;
}

std::vector<int> ShopTournamentData::GetHeroIds() const {
  std::vector<int> ids;
  for (const HeroId& hero : heroIds) ids.push_back(hero.heroId);
  return ids;
}

int WatchAdsTrialSkinData::GetMaxCountWatchAds() const { return RowAt(ads, 0).maxUsePerDay; }

ShopDataBase::ShopDataBase() : TableFolder("CSV/Shops", [] { return Port<Analytics>::Get().GetIapDataId(); }) {}

const StaminaData::Stamina& StaminaData::GetDataConfig() const { return RowAt(dataConfig, 0); }

}  // namespace Drevan
