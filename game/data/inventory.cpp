#include "game/data/inventory.h"

#include "engine/base/log.h"
#include "game/core/base/text_format.h"
#include "game/data/game_container.h"
#include "game/data/rows.h"

namespace Drevan {

const RuneStatBase& RuneDataBase::GetRuneStatBaseByLevel(int level) const { return RowUpToLevel(runeStatBases, level); }

const LevelEnhanceData& RuneEnhanceData::GetLevelEnhanceData(int level) const {
  return RowUpToLevel(levelEnhanceDatas, level);
}

const RuneEnhanceData* RuneEnhanceDatabase::GetRuneEnhanceData(int rarity) const {
  return FindRow(runeEnhanceDatas, &RuneEnhanceData::rarity, rarity);
}

const RuneDismantleData* RuneDismantleDatabase::GetDataBy(int runeId, int rarityId) const {
  for (const RuneDismantleData& row : runeDismantles)
    if (row.runeId == runeId && row.rarityId == rarityId) return &row;
  return nullptr;
}

int RuneDismantleDatabase::TotalExpOfUpgradedRune(const HeldRune& rune) const {
  auto& inventory = GameContainer::Instance().Get<InventoryDataBase>();
  const RuneDismantleData* price = GetDataBy(InventoryDataBase::GetRuneId(rune.runeIdConvert).first, rune.rarity);
  if (!price) throw std::out_of_range(Format("no price for taking apart rune {0}", rune.runeIdConvert));
  if (rune.level <= 1) return price->expValue;

  const RuneEnhanceData* costs = inventory.Get<RuneEnhanceDatabase>().GetRuneEnhanceData(rune.rarity);
  if (!costs) throw std::out_of_range(Format("no prices for levels of rarity {0}", rune.rarity));
  float spent = 0;
  for (int level = 1; level < rune.level; level++) spent += float(costs->GetLevelEnhanceData(level).dustReq);
  return int(float(price->expValue) +
             inventory.Get<RuneDismantleRefundDatabase>().runeDismantleRefundData.refundRate * spent);
}

int RuneDismantleDatabase::GetTotalExp(std::span<const HeldRune> runes) const {
  int sum = 0;
  try {
    for (const HeldRune& rune : runes) sum += TotalExpOfUpgradedRune(rune);
  } catch (const std::exception& error) {
    Engine::Log::Error(error.what());
    return 0;
  }
  return sum;
}

const RuneSetBonusStat* RuneSetBonusDatabase::GetDataRuneSet(int runeId, int runeSetType) const {
  for (const RuneSetBonusStat& row : setBonusStats)
    if (row.runeId == runeId && row.setQuantity == runeSetType) return &row;
  return nullptr;
}

int FragmentSpellConvert::GetRatioConvertById(int rarity) const {
  auto* row = FindRow(fragmentSpellConvertDatas, &FragmentSpellConvertData::id, rarity);
  return row ? row->ratioConvert : 0;
}

const RuneDataBases& InventoryDataBase::GetRuneDatas(int runeId) {
  return Get<RuneDataBases>(Format("Rune{0}DataBases", runeId));
}

const RuneDataBase* InventoryDataBase::GetRuneData(int runeIdConvert) {
  auto [runeId, rarity] = GetRuneId(runeIdConvert);
  return FindRow(GetRuneDatas(runeId).runeDataBases, &RuneDataBase::rarity, rarity);
}

}  // namespace Drevan
