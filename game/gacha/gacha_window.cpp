#include "game/gacha/gacha_window.h"

#include "engine/sound/sound.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"
#include "game/core/base/text_format.h"
#include "game/core/ui/ui_frame.h"
#include "game/core/utilities/popup_utils.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/game_container.h"
#include "game/data/inventory.h"
#include "game/data/spells.h"
#include "game/gacha/summoning.h"
#include "game/kit/reward_look.h"
#include "game/localization_catalogue/popup.h"
#include "game/localization_catalogue/worldmap.h"
#include "game/profile/feature_rules.h"
#include "game/screens/runes.h"
#include "game/screens/spells.h"

namespace Drevan {

using namespace Engine;
using Unlocks = Spell::UnlockFeatureUtilities;

// --- the room

void GachaWindowController::OnCreate() {
  AWindowController::OnCreate();
  tabsManager->changeImageAndLabel = true;
  btnClose->onClick.Add(this, [] {
    Sound::Play(SoundConstant::POPUP_CLOSE);
    CloseToHome(ScreenIds::gacha_scene);
  });
}

void GachaWindowController::OnPropertiesSet() {
  titleGacha->SetText(L::worldmap::name_gacha());
  if (Properties().tabId != GachaTabId::None) currTabId = int(Properties().tabId);
  tabsManager->InitTabManager(this, currTabId);
}

bool GachaWindowController::IsOpenTab(int tab) {
  return tab == int(GachaTabId::Rune) ? Unlocks::IsRuneAvailable() : Unlocks::IsSpellAvailable();
}

void GachaWindowController::OnTabBarChanged(int indexActive) {
  if (!IsOpenTab(indexActive)) {
    const int stages = indexActive == int(GachaTabId::Rune) ? Unlocks::RUNE_AVAILABLE_AT_STAGE_ID
                                                            : Unlocks::SPELL_AVAILABLE_AT_STAGE_ID;
    PopupUtils::ShowToastNoti(L::popup::spell_unlock_condition(stages + 1));
    const int other = 1 - indexActive;
    return IsOpenTab(other) ? tabsManager->SetSelected(other) : CloseToHome(ScreenIds::gacha_scene);
  }
  currTabId = indexActive;
  for (const auto& counter : groupKeySpell) counter->Object().SetActive(indexActive == int(GachaTabId::Spell));
  for (const auto& counter : groupKeyRune) counter->Object().SetActive(indexActive == int(GachaTabId::Rune));
  ShowPage(tabContainers, indexActive);
}

// --- the chances

const char* SpellRarityRateInfo::GetColorRarity(int rarity) {
  constexpr const char* colours[] = {"#6c7588", "#55961b", "#2f7ad0", "#a65af4", "#b97900"};
  return colours[rarity >= 1 && rarity <= 4 ? rarity : 0];
}

void SpellRarityRateInfo::SetInfo(int rarityId, float ratio) {
  nameRarity->SetText(Ultilities::GetRarity(rarityId));
  nameRarity->SetColour(Ultilities::GetColorFromHtmlString(GetColorRarity(rarityId)));
  rate->SetText(Phrase("{0:n2}%", ratio * 100));
}

void RateItem::SetData(const Reward& item) {
  const ItemLook look = LookOfItem(item);
  bgr->SetPicture(look.Background());
  border->SetPicture(look.Border());
  icon->SetPicture(look.stone.id ? look.stone : look.icon);
  iconSymbolRune->SetPicture(look.sign);
  btn->onClick.Set(this, [item] {
    if (item.itemType == InventoryType::Rune)
      return Open(ScreenIds::rune_item_inventory_info, {.runeIdConvert = item.id});
    Open(ScreenIds::popup_item_spell_info, {.spellId = item.id});
  });
}

template <class TProps>
void RateWindow<TProps>::Show(const std::string& name, const std::vector<std::pair<int, float>>& rates,
                              const std::vector<Reward>& items, Widget& group) {
  title->SetText(name);
  for (std::size_t i = 0; i < listRarity.size(); i++) {
    listRarity[i]->Object().SetActive(i < rates.size());
    if (i < rates.size()) listRarity[i]->SetInfo(rates[i].first, rates[i].second);
  }
  for (SceneObject* child : std::vector(group.Object().Children())) child->Destroy();
  for (const Reward& item : items) group.AddCell().template Get<RateItem>()->SetData(item);
  scrollRect->SetScrolled({});
}

// The rarest first.
static std::vector<std::pair<int, float>> PossibleRates(ChestKind kind, SummonType type) {
  std::vector<std::pair<int, float>> possible;
  const std::vector<float> rates = Summoning(kind, type).Rates();
  for (std::size_t rarity = rates.size(); rarity-- > 0;)
    if (rates[rarity] > 0) possible.emplace_back(int(rarity), rates[rarity]);
  return possible;
}

// All kinds of runes of each rarity.
void RuneGachaInfoWindowController::OnPropertiesSet() {
  const SummonType type = Properties().summonType;
  const auto rates = PossibleRates(ChestKind::Rune, type);
  std::vector<Reward> runes;
  for (const auto& [rarity, rate] : rates)
    for (int kind = 0; kind < 12; kind++)
      runes.push_back(Reward::CreateInventory(ResourceType::Inventory, InventoryType::Rune, kind * 100 + rarity, 1));
  Show(type == SummonType::Premium ? L::popup::premium_rune_rate() : L::popup::normal_rune_rate(), rates, runes,
       *groupRune);
}

void SpellGachaInfoWindowController::OnPropertiesSet() {
  const SummonType type = Properties().summonType;
  const auto rates = PossibleRates(ChestKind::Spell, type);
  const auto& all = GameContainer::Instance().Get<InventoryDataBase>().Get<Spell::SpellDataBases>().spellDataBases;
  std::vector<Reward> spells;
  for (const auto& [rarity, rate] : rates)
    for (const auto& spell : all)
      if (spell.spellStatDatas.rarity == rarity)
        spells.push_back(
            Reward::CreateInventory(ResourceType::Inventory, InventoryType::Spell, spell.spellStatDatas.id, 1));
  Show(type == SummonType::Premium ? L::popup::premium_spell_rate() : L::popup::normal_spell_rate(), rates, spells,
       *groupSpell);
}

}  // namespace Drevan
