#include "game/data/spells.h"

#include "game/data/rows.h"
#include "game/data/shown_values.h"

namespace Drevan::Spell {

namespace {

// The fragments of a spell's first rows, as long as `test(row, index)` holds.
template <class Test>
int Fragments(const SpellDataBases& spells, int spellId, Test test) {
  const SpellDataBase* spell = spells.GetSpellDataBase(spellId);
  int sum = 0;
  for (int i = 0; spell && std::size_t(i) < spell->spellUpgradeDatas.size(); i++) {
    const SpellUpgradeData& row = spell->spellUpgradeDatas[std::size_t(i)];
    if (!test(row, i)) break;
    sum += row.reqFragment;
  }
  return sum;
}

}  // namespace

std::vector<std::string> SpellData::GetDescStatSkillActive(int level) const {
  return ShownTexts(RecordOfKind(*this), this, shownActive, level);
}
std::vector<std::string> SpellData::GetDescStatSkillPassive(int level) const {
  return ShownTexts(RecordOfKind(*this), this, shownPassive, level);
}

const SpellDataBase* SpellDataBases::GetSpellDataBase(int spellId) const {
  for (const SpellDataBase& spell : spellDataBases)
    if (spell.spellStatDatas.id == spellId) return &spell;
  return nullptr;
}

int SpellDataBases::GetSpellLevelMax(int spellId) const {
  const SpellDataBase* spell = GetSpellDataBase(spellId);
  return spell ? int(spell->spellUpgradeDatas.size()) : 0;
}

const SpellUpgradeData* SpellDataBases::GetSpellDataUpgrade(int spellId, int level) const {
  const SpellDataBase* spell = GetSpellDataBase(spellId);
  return spell ? &RowUpToLevel(spell->spellUpgradeDatas, level) : nullptr;
}

Engine::Dict<int, std::vector<int>> SpellDataBases::GetDictSpellByRarity() const {
  Engine::Dict<int, std::vector<int>> ids;
  for (const SpellDataBase& spell : spellDataBases) ids[spell.spellStatDatas.rarity].push_back(spell.spellStatDatas.id);
  return ids;
}

int SpellDataBases::GetTotalFragmentToLevelMax(int spellId) const {
  return Fragments(*this, spellId, [](auto&, int) { return true; });
}
int SpellDataBases::GetTotalFragmentUpToLevel(int spellId, int level) const {
  return Fragments(*this, spellId, [&](const SpellUpgradeData& row, int) { return row.level <= level; });
}
int SpellDataBases::GetTotalFragmentUsed(int spellId, int level) const {
  return Fragments(*this, spellId, [&](auto&, int index) { return index < level; });
}

const SpellConfig& GetMoreSpellConfig::GetSpellConfig(int index) const {
  return RowAt(getMoreSpellConfigs, std::size_t(index) < getMoreSpellConfigs.size() ? index : 0);
}

}  // namespace Drevan::Spell
