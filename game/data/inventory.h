#pragma once

#include "game/core/assets/tables.h"
#include "game/data/unit_types.h"

// Runes: what they do, cost and give back. There are 12 kinds in 5 rarities.
namespace Drevan {

struct RuneStatBase {
  int level = 0;
  float ratioBonus = 0, valueBonus = 0;
  RPGStatType statBonus = RPGStatType::None;
  RPGStatType statApplyChance = RPGStatType::None;  // a second stat that some kinds change
};
RECORD(RuneStatBase, level, ratioBonus, valueBonus, statBonus, statApplyChance)

struct RuneDataBase {
  int runeId = 0, rarity = 0;
  std::vector<RuneStatBase> runeStatBases;

  const RuneStatBase& GetRuneStatBaseByLevel(int level) const;
};
RECORD(RuneDataBase, runeId, rarity, runeStatBases)

// One kind of rune, by rarity.
struct RuneDataBases {
  std::vector<RuneDataBase> runeDataBases;
};
RECORD(RuneDataBases, runeDataBases)

struct LevelEnhanceData {
  int level = 0;
  int dustReq = 0, crystalReq = 0;  // from this level to the next
};
RECORD(LevelEnhanceData, level, dustReq, crystalReq)
struct RuneEnhanceData {
  int rarity = 0;
  std::vector<LevelEnhanceData> levelEnhanceDatas;

  const LevelEnhanceData& GetLevelEnhanceData(int level) const;
};
RECORD(RuneEnhanceData, rarity, levelEnhanceDatas)
struct RuneEnhanceDatabase {
  std::vector<RuneEnhanceData> runeEnhanceDatas;
  const RuneEnhanceData* GetRuneEnhanceData(int rarity) const;
};
RECORD(RuneEnhanceDatabase, runeEnhanceDatas)

struct RuneDismantleData {
  int runeId = 0, rarityId = 0;
  int expValue = 0;  // of a rune at level 1
};
RECORD(RuneDismantleData, runeId, rarityId, expValue)

// What the tables need to know of a rune that the player holds.
struct HeldRune {
  int runeIdConvert = 0, rarity = 0, level = 1;
};

struct RuneDismantleDatabase {
  std::vector<RuneDismantleData> runeDismantles;

  const RuneDismantleData* GetDataBy(int runeId, int rarityId) const;
  // The rune experience that comes back. One rune without a price makes the whole list worth 0.
  int GetTotalExp(std::span<const HeldRune> runes) const;
  int TotalExpOfUpgradedRune(const HeldRune& rune) const;
};
RECORD(RuneDismantleDatabase, runeDismantles)

struct RuneDismantleRefundData {
  float refundRate = 0;  // of what was spent on its levels
};
RECORD(RuneDismantleRefundData, refundRate)
struct RuneDismantleRefundDatabase {
  RuneDismantleRefundData runeDismantleRefundData;
};
RECORD(RuneDismantleRefundDatabase, runeDismantleRefundData)

struct RuneSetBonusStat {
  int runeId = 0;
  std::vector<RPGStatType> statType;
  std::vector<float> statValue;  // of each of them
  int setQuantity = 0;
};
RECORD(RuneSetBonusStat, runeId, statType, statValue, setQuantity)
struct RuneSetBonusDatabase {
  std::vector<RuneSetBonusStat> setBonusStats;
  const RuneSetBonusStat* GetDataRuneSet(int runeId, int runeSetType) const;
};
RECORD(RuneSetBonusDatabase, setBonusStats)

// How likely a special random thing has each of the upper rarities.
struct DropInfo {
  float rarity2Rate = 0, rarity3Rate = 0, rarity4Rate = 0;

  std::array<float, 3> Weights() const { return {rarity2Rate, rarity3Rate, rarity4Rate}; }
};
RECORD(DropInfo, rarity2Rate, rarity3Rate, rarity4Rate)
struct SpecialRuneDrop {
  std::vector<DropInfo> specialRuneDrops;  // the first row counts
};
RECORD(SpecialRuneDrop, specialRuneDrops)
struct SpecialSpellDrop {
  std::vector<DropInfo> specialSpellDrops;
};
RECORD(SpecialSpellDrop, specialSpellDrops)

struct FragmentSpellConvertData {
  int id = 0;  // the spells' rarity
  int ratioConvert = 0;
};
RECORD(FragmentSpellConvertData, id, ratioConvert)
struct FragmentSpellConvert {
  std::vector<FragmentSpellConvertData> fragmentSpellConvertDatas;
  int GetRatioConvertById(int rarity) const;
};
RECORD(FragmentSpellConvert, fragmentSpellConvertDatas)

struct ConvertDustPercent {
  float percent = 0;
};
RECORD(ConvertDustPercent, percent)
// What an advert adds to dismantled runes.
struct DismantleAdsDustData {
  std::vector<ConvertDustPercent> convertDustPercents;
};
RECORD(DismantleAdsDustData, convertDustPercents)

class InventoryDataBase : public TableFolder {
 public:
  InventoryDataBase() : TableFolder("CSV/Inventory") {}

  // A rune's kind and rarity in one number.
  static int GetRuneIdConvert(int runeId, int rarity) { return runeId * 100 + rarity; }
  static std::pair<int, int> GetRuneId(int runeIdConvert) { return {runeIdConvert % 10000 / 100, runeIdConvert % 100}; }

  const RuneDataBases& GetRuneDatas(int runeId);
  const RuneDataBase* GetRuneData(int runeIdConvert);
};

}  // namespace Drevan
