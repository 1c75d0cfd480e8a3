#include "game/data/gacha.h"

#include "game/data/rows.h"

namespace Drevan {

const GachaRuneDataBase* GachaRuneData::GetDataGacha(int numberGacha, SummonType summonType) const {
  for (const GachaRuneDataBase& offer : gachaRuneDataBases)
    if (offer.numberKey == numberGacha && offer.summonType == summonType) return &offer;
  return nullptr;
}

std::vector<GachaRuneRateData> GachaRuneData::GetDataGachaRate(SummonType summonType) const {
  std::vector<GachaRuneRateData> rates;
  for (const GachaRuneRateData& rate : gachaRuneRateDatas)
    if (rate.summonType == summonType) rates.push_back(rate);
  return rates;
}

int GachaSpellCopyRate::GetRateConvertCopy(int spellId) const {
  const SpellCopyRate* row = FindRow(spellCopyRates, &SpellCopyRate::idSpell, spellId);
  return row ? row->rate : 0;
}

}  // namespace Drevan
