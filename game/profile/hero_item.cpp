#include "game/profile/hero_item.h"

#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/core/game_config.h"
#include "game/core/ports/online.h"
#include "game/data/game_container.h"
#include "game/data/heroes.h"
#include "game/data/inventory.h"
#include "game/data/rows.h"
#include "game/data/skins.h"
#include "game/profile/user_data.h"

namespace Drevan {

std::vector<RuneStatChange> RuneSetItem::GetStatChanges(const std::function<bool(RPGStatType)>& hasStat) const {
  const RuneSetBonusStat* row =
      GameContainer::Instance().Get<InventoryDataBase>().Get<RuneSetBonusDatabase>().GetDataRuneSet(id, runeSet);
  if (!row || row->statType.empty() || row->statValue.empty()) return {};
  RPGStatType stat = row->statType.front();
  float value = row->statValue.front();
  switch (id) {
    case 5:
    case 7:
    case 9:
      return {{{stat, ModifierType::TotalAdd, value}}};
    case 6:
      return {{{stat, ModifierType::TotalPercent, value}, true},
              {{RowAt(row->statType, 1), ModifierType::TotalAdd, -RowAt(row->statValue, 1)}, true}};
    case 8:
      return {{{stat, hasStat(stat) ? ModifierType::BasePercent : ModifierType::TotalPercent, value}}};
    case 10:
    case 11:
      return {{{stat, hasStat(stat) ? ModifierType::TotalAdd : ModifierType::TotalPercent, value}}};
    default:
      return {{{stat, ModifierType::TotalPercent, value}, true}};
  }
}

void HeroItem::SetLevel(int level) { this->level = std::clamp(level, 1, GameConfig::HeroLevelMax); }

bool HeroItem::IsLevelMax() const { return level >= GameConfig::HeroLevelMax; }

void HeroItem::SetExp(int exp) {
  const HeroData* data = GameContainer::Instance().GetHeroData(heroId);
  if (IsLevelMax() || !data) return;
  int reached = level;
  while (reached < GameConfig::HeroLevelMax) {
    int need = int(data->GetDataBaseByLevel(reached + 1).maxExp);
    if (exp < need) {
      this->exp = exp;
      break;
    }
    exp -= need;
    reached++;
    skillPoint++;
    Port<Analytics>::Get().LogHeroStatChange(heroId);
  }
  if (reached == level) return;
  SetLevel(reached);
  Engine::Events::Emit(GamePlayEvent::OnHeroLevelUp, heroId);
}

bool HeroItem::IsFirstUpdateSkill() const {
  return levelSkills[0] <= 1 &&
         std::all_of(levelSkills.begin() + 1, levelSkills.end(), [](int level) { return level <= 0; });
}

bool HeroItem::CanImproveSkill() const {
  const auto& costs = GameContainer::Instance().GetHeroSkillUpgrade().skillUpgradeDatas;
  return std::ranges::any_of(levelSkills, [&](int level) {
    return level < GameConfig::HeroSkillLevelMax && std::size_t(level) < costs.size() &&
           skillPoint >= costs[std::size_t(level)].cost;
  });
}

void HeroItem::ResetAllSkill() {
  const auto& costs = GameContainer::Instance().GetHeroSkillUpgrade().skillUpgradeDatas;
  int sum = 0;
  for (int level : levelSkills)
    for (int i = 0; i < std::min(level, int(costs.size())); i++) sum += costs[std::size_t(i)].cost;
  skillPoint += sum - 1;
  levelSkills = {1, 0, 0, 0};
}

bool HeroItem::CanEquipRune() const {
  return std::any_of(runeEquips.begin(), runeEquips.end(), [](int rune) { return rune < 0; });
}

int HeroItem::GetRuneBySlot(int slotId) const {
  return slotId >= 0 && slotId < int(runeEquips.size()) ? runeEquips[std::size_t(slotId)] : -1;
}

void HeroItem::EquipRune(const RuneItem& runeItem) {
  countSetRune[runeItem.GetRuneKind()]++;
  auto slot = std::find_if(runeEquips.begin(), runeEquips.end(), [](int rune) { return rune < 0; });
  if (slot != runeEquips.end()) *slot = runeItem.itemId;
  CheckSetRune();
}

void HeroItem::UnequipRune(const RuneItem& runeItem) {
  int kind = runeItem.GetRuneKind();
  if (int* count = countSetRune.Find(kind); count && --*count < 1) countSetRune.Remove(kind);
  std::replace(runeEquips.begin(), runeEquips.end(), runeItem.itemId, -1);
  CheckSetRune();
}

void HeroItem::CheckSetRune() {
  for (auto& [kind, count] : countSetRune) {
    if (count < 2) {
      dictRuneSets.Remove(kind);
    } else {
      dictRuneSets[kind] = {kind, std::min(count / 2 * 2, 6)};
    }
  }
}

int HeroItem::GetRuneSetType(const RuneItem& runeItem) const {
  const RuneSetItem* set = dictRuneSets.Find(runeItem.GetRuneKind());
  return set ? set->runeSet : 0;
}

bool HeroItem::CheckSet6SameRarity(int rarityCheck) const {
  if (countSetRune.Size() != 1 || countSetRune.First()->value != 6) return false;
  auto rune = User().GetInventory(InventoryType::Rune, runeEquips[0]);
  return rune && rune->rarity == rarityCheck;
}

bool HeroItem::CheckCurrSkinIsSpecial() const {
  const Skin::SkinItem* skin = GameContainer::Instance().GetHeroSkinDatabase().GetSkin(currentSkin);
  return skin && skin->isSpecial;
}

}  // namespace Drevan
