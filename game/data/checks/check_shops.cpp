/*
 * Checks what the shops sell and the small tables around them: offers, exchange prices,
 * subscriptions, stamina, adverts and rating. CheckShelf holds the rules that the shop tables
 * share and returns the table, and CheckShopTables runs it for one shelf after another. The packs
 * it gets back are used again, to see that the offers lead to products in the store.
 */
#include "game/core/game_config.h"
#include "game/data/ads.h"
#include "game/data/checks/table_check.h"
#include "game/data/game_container.h"
#include "game/data/inventory.h"
#include "game/data/offers.h"
#include "game/data/rows.h"
#include "game/data/shop.h"
#include "game/data/spells.h"

namespace Drevan {

namespace {

// Each shelf has something, and says when it opens.
template <class Table>
const Table& CheckShelf(TableCheck& check, std::size_t least = 1) {
  auto& table = check.Read<Table>("CSV/Shops/");
  check.Expect(table.shopItemDatas.size() >= least, "shopItemDatas", "it needs {0} things", least);
  for (const ShopItemData& item : table.shopItemDatas)
    check.Expect(!item.productId.empty() && !item.rewards.empty(), "shopItemDatas",
                 "something without name or content");
  // Some tables lack these lists. ExpectRows takes a list by its name as text, so the compiler
  // couldn't tell that one is absent; the requires test leaves the call out for such tables.
  if constexpr (requires { table.packConditions; }) check.ExpectRows(table, "packConditions", 1);
  if constexpr (requires { table.unlockConditions; }) check.ExpectRows(table, "unlockConditions", 1);
  return table;
}

}  // namespace

void CheckShopTables(TableCheck& check) {
  CheckShelf<ShopGemData>(check);
  CheckShelf<ShopHeroData>(check);
  CheckShelf<BuyNowData>(check);
  CheckShelf<BuyNowNewData>(check);
  CheckShelf<GloryRoadPremium>(check);
  CheckShelf<BattlePassPurchaseData>(check, 2);
  CheckShelf<StarterPackData>(check);
  CheckShelf<Hero4BundleData>(check);
  CheckShelf<Hero5BundleData>(check);
  CheckShelf<Hero4ResourceFlashSaleData>(check);
  CheckShelf<RuneFlashSaleData>(check);
  CheckShelf<SpellFlashSaleData>(check);
  CheckShelf<RunePackageShopData>(check);
  CheckShelf<SpellpackageData>(check);
  // Kept because the offers below look up their products in it.
  auto& packs = CheckShelf<OfferPackagePurchaseData>(check, 17);

  auto& offers = check.Read<OfferPackageDatabase>("CSV/GameOpsEvent/OfferPackage/");
  // Walks the values of the enum, so a new one in OfferPackageIds needs its offer in the table as
  // soon as it is added. Negative values need none and are passed over.
  for (const Engine::EnumNames::Value& id : Engine::NamesOf<OfferPackageIds>().Values()) {
    const OfferPackageItem* offer = offers.GetItemById(OfferPackageIds(id.number));
    if (id.number < 0) continue;
    check.Expect(offer && packs.GetPurchaseDataById(offer->productId), "items", "no offer {0} that the store knows",
                 id.number);
    // Already reported above; without an offer there are no text keys to look up.
    if (!offer) continue;
    check.NeedText("popup", offer->nameKey);
    check.NeedText("popup", offer->descriptionKey);
  }

  check.Read<ShopCrystalData>("CSV/Shops/");
  auto& points = check.Read<ShopDFSPData>("CSV/Shops/").exchangePrices;
  for (int id : {8001, 8004, 8005})
    check.Expect(FindRow(points, &ShopDFSPItemData::defensivePointId, id), "exchangePrices", "no price for {0}", id);
  check.ExpectRows(check.Read<ShopStaminaData>("CSV/Shops/"), "shopStaminaDataBases", 1);
  for (int hero : check.Read<ShopTournamentData>("CSV/Shops/").GetHeroIds())
    check.Expect(GameContainer::Instance().GetHeroData(hero), "heroIds", "there is no hero {0}", hero);
  check.ExpectRows(check.Read<WatchAdsTrialSkinData>("CSV/Shops/"), "ads", 1);
  check.ExpectRows(check.Read<SubscriptionSlotCustomRewardData>("CSV/Shops/"), "slot", 2);
  check.ExpectRows(check.Read<SubscriptionWeeklyInstantRewardData>("CSV/Shops/"), "shopItemData", 1);
  check.ExpectRows(check.Read<SubscriptionMonthlyInstantRewardData>("CSV/Shops/"), "shopItemData", 1);
  check.Read<SubscriptionWeeklyCustomRewardData>("CSV/Shops/");
  check.Read<SubscriptionMonthlyCustomRewardData>("CSV/Shops/");

  auto& stamina = check.Read<StaminaData>("CSV/Stamina/");
  // The same limit stands in the table and in the code, so whoever changes one must change the
  // other.
  check.Expect(stamina.GetDataConfig().maxStamina == GameConfig::MaxStamina, "dataConfig, max_stamina",
               "the code counts up to {0}", GameConfig::MaxStamina);
  auto& ads = check.Read<AdRewardDatabase>("CSV/RewardedAd/");
  check.ExpectRows(ads, "ads", std::size_t(AdPlace::Count));
  // Ids are found by counting up, so the places from WindowFirst to WindowLast must stay in one
  // unbroken run, both ends included.
  for (int id = int(AdPlace::WindowFirst); id <= int(AdPlace::WindowLast); id++)
    check.Expect(ads.GetAdEntity(id) && !ads.GetAdEntity(id)->rewards.empty(), "ads, ad_id", "no gift for {0}", id);
  check.Read<RatingData>("CSV/RatingData/");
}

}  // namespace Drevan
