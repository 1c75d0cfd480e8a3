/*
 * Checks runes, summons, spell copies and outfits, with CheckItemTables as the way in. CheckRunes
 * goes over each pair of kind and rarity and asks several tables about it, since stats,
 * dismantling and enhancing are kept in different places. CheckSummons looks at the odds and
 * offers of the draws and then at the copy rate of each spell; it takes those spells from the
 * GameContainer, not from the TableCheck. The outfits come last, held against the heroes and the
 * store.
 */
#include "game/data/checks/table_check.h"
#include "game/data/gacha.h"
#include "game/data/game_container.h"
#include "game/data/inventory.h"
#include "game/data/rows.h"
#include "game/data/skins.h"
#include "game/data/spells.h"

namespace Drevan {

namespace {

// Both are counted from 0: kinds 0 to 11 also name the files, Rune0DataBases to Rune11DataBases,
// and rarities go from 0 to 4.
constexpr int runeKinds = 12, rarities = 5;

void CheckRunes(TableCheck& check) {
  auto& prices = check.Read<RuneDismantleDatabase>("CSV/Inventory/");
  auto& enhance = check.Read<RuneEnhanceDatabase>("CSV/Inventory/");
  check.ExpectRows(enhance, "runeEnhanceDatas", rarities);
  for (int kind = 0; kind < runeKinds; kind++) {
    auto& runes = check.Read<RuneDataBases>(Format("CSV/Inventory/Rune{0}DataBases", kind)).runeDataBases;
    for (int rarity = 0; rarity < rarities; rarity++) {
      const RuneDataBase* rune = FindRow(runes, &RuneDataBase::rarity, rarity);
      check.Expect(rune && rune->runeId == kind && !rune->runeStatBases.empty(), "runeDataBases",
                   "no rune {0} of rarity {1}", kind, rarity);
      check.Expect(prices.GetDataBy(kind, rarity), "RuneDismantleDatabase", "no price for rune {0} of rarity {1}", kind,
                   rarity);
      const RuneEnhanceData* costs = enhance.GetRuneEnhanceData(rarity);
      // Prices belong to the steps between levels, so ten levels need nine prices. The 1 is added
      // on the left because taking it from an unsigned size of 0 would wrap around.
      check.Expect(rune && costs && costs->levelEnhanceDatas.size() + 1 >= rune->runeStatBases.size(),
                   "RuneEnhanceDatabase", "rarity {0} lacks the price of a level", rarity);
    }
  }
  auto& sets = check.Read<RuneSetBonusDatabase>("CSV/Inventory/");
  // Each kind needs all three sizes, which makes 36 bonuses.
  for (int kind = 0; kind < runeKinds; kind++)
    for (int size : {2, 4, 6})
      check.Expect(sets.GetDataRuneSet(kind, size), "setBonusStats", "no bonus for {0} runes of kind {1}", size, kind);
  for (const RuneSetBonusStat& set : sets.setBonusStats)
    check.Expect(set.statType.size() == set.statValue.size(), "setBonusStats, stat_value", "each stat needs one");

  check.Expect(check.Read<RuneDismantleRefundDatabase>("CSV/Inventory/").runeDismantleRefundData.refundRate > 0,
               "refund_rate", "nothing comes back");
  check.ExpectRows(check.Read<SpecialRuneDrop>("CSV/Inventory/"), "specialRuneDrops", 1);
  check.ExpectRows(check.Read<SpecialSpellDrop>("CSV/Inventory/"), "specialSpellDrops", 1);
  check.ExpectRows(check.Read<DismantleAdsDustData>("CSV/Inventory/"), "convertDustPercents", 1);
  check.ExpectRows(check.Read<FragmentSpellConvert>("CSV/Inventory/"), "fragmentSpellConvertDatas", rarities);
}

// What is drawn is known by its place, so the rates stand in the order of rarities.
template <class Rates>
void CheckRates(TableCheck& check, std::string_view list, const Rates& rates) {
  // No fixed total is asked of the rates: 3, 1, 0 passes and 0, 0, 0 fails. An empty list also
  // sums to 0 and is reported.
  float sum = 0;
  for (std::size_t i = 0; i < rates.size(); i++) {
    check.Expect(rates[i].rarity == int(i), Format("{0} {1}, rarity", list, i + 1), "it must be {0}", i);
    sum += rates[i].rate;
  }
  check.Expect(sum > 0, list, "nothing could be drawn");
}

template <class Offers>
void CheckOffers(TableCheck& check, std::string_view list, const Offers& offers) {
  for (int number : {1, 10})
    check.Expect(std::any_of(offers.begin(), offers.end(), [&](auto& offer) { return offer.numberKey == number; }),
                 list, "no offer of {0}", number);
}

void CheckSummons(TableCheck& check) {
  auto& runes = check.Read<GachaRuneData>("CSV/Gacha/");
  for (SummonType type : {SummonType::Normal, SummonType::Premium}) {
    // Runes keep both types in one table and are asked by type, while spells have a table for each
    // type, though with the same list names.
    CheckRates(check, "gachaRuneRateDatas", runes.GetDataGachaRate(type));
    for (int number : {1, 10})
      check.Expect(runes.GetDataGacha(number, type), "gachaRuneDataBases", "no offer of {0}", number);
  }
  auto& normal = check.Read<GachaSpellNormal>("CSV/Gacha/");
  CheckRates(check, "gachaSpellRateDatas", normal.gachaSpellRateDatas);
  CheckOffers(check, "gachaSpellDataBases", normal.gachaSpellDataBases);
  auto& premium = check.Read<GachaSpellPremium>("CSV/Gacha/");
  CheckRates(check, "gachaSpellRateDatas", premium.gachaSpellRateDatas);
  CheckOffers(check, "gachaSpellDataBases", premium.gachaSpellDataBases);
  check.Read<GachaRuneRateProtection>("CSV/Gacha/");
  check.Read<GachaSpellRateProtection>("CSV/Gacha/");

  auto& copies = check.Read<GachaSpellCopyRate>("CSV/Gacha/");
  auto& spells = GameContainer::Instance().Get<InventoryDataBase>().Get<Spell::SpellDataBases>();
  for (const Spell::SpellDataBase& spell : spells.spellDataBases)
    check.Expect(copies.GetRateConvertCopy(spell.spellStatDatas.id) > 0, "spellCopyRates", "no rate for spell {0}",
                 spell.spellStatDatas.id);
}

}  // namespace

void CheckItemTables(TableCheck& check) {
  CheckRunes(check);
  CheckSummons(check);

  auto& skins = check.Read<Skin::SkinDatabase>("CSV/HeroRoom/");
  auto& store = check.Read<Skin::SkinStoreData>("CSV/Shops/").items;
  for (const Skin::SkinItem& skin : skins.items) {
    check.Expect(GameContainer::Instance().GetHeroData(skin.GetHeroId()), "skin_id", "there is no hero {0}",
                 skin.GetHeroId());
    // The first reward alone tells what a store item sells; further ones don't count here. front()
    // needs the test for an empty list before it.
    auto isIt = [&](const Skin::SkinStoreItem& item) {
      return !item.rewards.empty() && item.rewards.front().id == skin.skinId;
    };
    // Compared as equal, so both mistakes show: an outfit marked for sale that the store lacks,
    // and one in the store that isn't marked.
    check.Expect(skin.isPurchase == std::any_of(store.begin(), store.end(), isIt), "items",
                 "whether {0} is sold, the outfits and the store see in two ways", skin.skinId);
  }
}

}  // namespace Drevan
