#include "game/guide/things_chapters.h"

#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/text/localization.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/game_container.h"
#include "game/data/inventory.h"
#include "game/data/spells.h"
#include "game/localization_catalogue/gameplay.h"
#include "game/localization_catalogue/rune.h"

namespace Drevan {

using namespace Engine;

void GuideItemChapter::OnCreate() {
  GuideChapter::OnCreate();
  leftStarBtn->onClick.Add(this, [this] { TurnRarity(-1); });
  rightStarBtn->onClick.Add(this, [this] { TurnRarity(1); });
  leftLevelBtn->onClick.Add(this, [this] { TurnLevel(-1); });
  rightLevelBtn->onClick.Add(this, [this] { TurnLevel(1); });
}

void GuideItemChapter::ShowInfo(const GuideItem& item) {
  shown = item;
  itemIcon->SetPicture(item.icon);
  if (itemSign) itemSign->SetPicture(item.sign);
  itemFrame->SetTint(Ultilities::GetColorRarity(item.rarity));
  txtRuneName->SetText(item.name);
  for (int star = 0; const auto& one : goLightStars) one->SetActive(star++ <= item.rarity);
  level = 1;
  TurnLevel(0);
}

// Both go round.
void GuideItemChapter::TurnRarity(int by) {
  const std::vector<GuideItem> all = Listed();
  const auto now = std::ranges::find_if(all, [&](const GuideItem& one) { return one.Is(shown); });
  const int count = int(all.size());
  if (now != all.end()) Choose(all[std::size_t((int(now - all.begin()) + by + count) % count)]);
}

void GuideItemChapter::TurnLevel(int by) {
  level = (level - 1 + by + MostLevels()) % MostLevels() + 1;
  txtLevel->SetText(Format("{0} {1}", L::gameplay::level(), level));
  ShowLevel(shown, level);
}

// --- runes

static std::string RuneName(int kind) { return Localization::Current().Get("rune", Format("rune_name_{0}", kind)); }
static Picture RunePicture(const char* pattern, int number) {
  return ResourceUtils::GetSpriteAtlas("rune", Format(pattern, number));
}

std::vector<GuideItem> EncyRuneTabContainer::Kinds() const {
  std::vector<GuideItem> kinds;
  for (int kind = 0; kind < 12; kind++)
    kinds.push_back({.id = kind, .icon = RunePicture("icon_{0}", kind), .name = RuneName(kind)});
  return kinds;
}

std::vector<GuideItem> EncyRuneTabContainer::Entries(int kind) const {
  std::vector<GuideItem> runes;
  for (int rarity = 0; rarity < 5; rarity++)
    runes.push_back({.id = kind,
                     .step = rarity,
                     .icon = RunePicture("icon_rune_{0}", rarity),
                     .sign = RunePicture("icon_{0}", kind),
                     .name = RuneName(kind),
                     .rarity = rarity});
  return runes;
}

void EncyRuneTabContainer::ShowLevel(const GuideItem& item, int level) {
  const RuneDataBase* rune = GameContainer::Instance().Get<InventoryDataBase>().GetRuneData(
      InventoryDataBase::GetRuneIdConvert(item.id, item.rarity));
  if (!rune) return;
  const RuneStatBase& stat = rune->GetRuneStatBaseByLevel(level);
  const std::string ratio = Phrase("{0}%", stat.ratioBonus * 100);
  constexpr int healing = 6, nutcracker = 10, moth = 11;
  std::string names[2] = {Ultilities::GetNameStat(stat.statBonus)}, values[2] = {ratio};
  if (item.id == nutcracker || item.id == moth) {
    names[0] = L::rune::bonus_damage_chance_enhanced();
    names[1] = L::rune::bonus_damage_condition_enhanced(item.id == moth ? L::gameplay::name_resistance()
                                                                        : L::gameplay::name_armor());
    values[1] = Phrase("{0:n2}%", stat.valueBonus * 100);
  } else if (item.id == healing) {
    names[1] = Ultilities::GetNameStat(stat.statApplyChance);
    values[1] = Phrase("{0}", stat.valueBonus);
  } else if (stat.ratioBonus <= 0) {
    values[0] = Phrase("{0}", stat.valueBonus);
  }
  for (std::size_t row = 0; row < listStatInfo.size(); row++) {
    listStatInfo[row]->Object().SetActive(!names[row].empty());
    listStatInfo[row]->SetData(names[row], values[row], "");
  }
}

// --- spells

static Picture SpellPicture(int id) { return ResourceUtils::GetSpriteSpell(Format("{0}_0", id)); }

static std::vector<Spell::SpellStatData> SpellsByRarity() {
  std::vector<Spell::SpellStatData> all;
  for (const auto& spell :
       GameContainer::Instance().Get<InventoryDataBase>().Get<Spell::SpellDataBases>().spellDataBases)
    all.push_back(spell.spellStatDatas);
  std::ranges::stable_sort(all, {}, &Spell::SpellStatData::rarity);
  return all;
}

std::vector<GuideItem> EncySpellTabContainer::Kinds() const {
  std::vector<GuideItem> kinds;
  for (const Spell::SpellStatData& spell : SpellsByRarity()) {
    const int family = Ultilities::GetSpellIdFamily(spell.id);
    if (std::ranges::none_of(kinds, [&](const GuideItem& one) { return one.id == family; }))
      kinds.push_back({.id = family, .icon = SpellPicture(spell.id), .name = Ultilities::GetNameSpell(family)});
  }
  std::ranges::stable_sort(kinds, {}, &GuideItem::id);
  return kinds;
}

std::vector<GuideItem> EncySpellTabContainer::Entries(int kind) const {
  std::vector<GuideItem> spells;
  for (const Spell::SpellStatData& spell : SpellsByRarity())
    if (Ultilities::GetSpellIdFamily(spell.id) == kind)
      spells.push_back({.id = spell.id,
                        .icon = SpellPicture(spell.id),
                        .name = Ultilities::GetNameSpell(kind),
                        .rarity = spell.rarity});
  return spells;
}

void EncySpellTabContainer::ShowLevel(const GuideItem& item, int level) {
  for (bool isActive = true; const auto& half : infoSkillSpell)
    half->Show(item.id, level, std::exchange(isActive, false));
}

}  // namespace Drevan
