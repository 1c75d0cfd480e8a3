#include "game/data/heroes.h"

#include "game/data/rows.h"
#include "game/data/shown_values.h"

namespace Drevan {

RECORD_OF(HeroData1001, HeroData, active, passive1, passive2, passive3)
RECORD_OF(HeroData1002, HeroData, active, passive1, passive2, passive3)
RECORD_OF(HeroData1003, HeroData, active, passive1, passive2, passive3)
RECORD_OF(HeroData1004, HeroData, active, passive1, passive2, passive3, poisonStatuses)
RECORD_OF(HeroData1005, HeroData, active, passive1, passive2, passive3)
RECORD_OF(HeroData1006, HeroData, active, passive1, passive2, passive3)
RECORD_OF(HeroData1007, HeroData, active, passive1, passive2, passive3)
RECORD_OF(HeroData1009, HeroData, active, passive1, passive2, passive3)

constexpr std::array skillLists = {"active.", "passive1.", "passive2.", "passive3."};

const HeroStatBase& HeroData::GetDataBaseByLevel(int level) const { return RowUpToLevel(stats, level); }

std::vector<std::vector<float>> HeroData::GetDescStatSkill(int skillId) const {
  std::vector<std::vector<float>> values;
  const Engine::Record& record = RecordOfKind(*this);
  if (skillId < 0 || std::size_t(skillId) >= skillLists.size()) return values;
  ForEachWord(shown[std::size_t(skillId)], [&](std::string_view field) {
    values.push_back(ShownValues(record, this, skillLists[std::size_t(skillId)] + std::string(field)));
  });
  // Hero 1006 may be lucky twice in a critical blow: as it begins, and as it strikes.
  if (skillId == 1 && dynamic_cast<const HeroData1006*>(this))
    for (float& chance : values[0]) chance = std::round(100 - (100 - chance) * (100 - chance) / 100);
  return values;
}

StatChange HeroData1002::GetStatModifierBySkill(int skillId, int level) const {
  if (skillId != 2 || level < 1) return {};
  return {RPGStatType::RangeDetect, ModifierType::TotalPercent, RowUpToLevel(passive2, level).detectRangeBonus};
}

static std::vector<int>& Playable() {
  static std::vector<int> heroes;
  return heroes;
}

void PlayableHeroes::Add(int heroId) { Playable().push_back(heroId); }

bool PlayableHeroes::Has(int heroId) {
  const std::vector<int>& heroes = Playable();
  return heroes.empty() || std::find(heroes.begin(), heroes.end(), heroId) != heroes.end();
}

std::vector<int> HeroCollection::GetAllHeroes() const {
  std::vector<int> ids;
  for (const HeroCollectionInfo& hero : heroList) ids.push_back(hero.heroId);
  return ids;
}

std::vector<int> HeroCollection::GetHeroes(bool isFree) const {
  std::vector<int> ids;
  for (const HeroCollectionInfo& hero : heroList)
    if (hero.isFree == isFree) ids.push_back(hero.heroId);
  return ids;
}

}  // namespace Drevan
