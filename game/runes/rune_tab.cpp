#include "game/runes/rune_tab.h"

#include "engine/events/events.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/launch_flags.h"
#include "game/core/ui/common_properties.h"
#include "game/core/ui/ui_frame.h"
#include "game/core/utilities/popup_utils.h"
#include "game/kit/cell_rows.h"
#include "game/kit/notices.h"
#include "game/kit/reward_look.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/gameplay.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/lists.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"
#include "game/screens/runes.h"

namespace Drevan {

using Engine::Events;

// --- cells

void RuneItemUI::Show(const RuneItem& rune, bool isChosen) {
  const ItemLook look =
      LookOfItem(Reward::CreateInventory(ResourceType::Inventory, InventoryType::Rune, rune.runeIdConvert, 1));
  background->SetPicture(look.Background());
  frame->SetPicture(look.Border());
  runeIcon->SetPicture(look.stone);
  runeTypeIcon->SetPicture(look.sign);
  txtLevel->SetText(L::gameplay::level_short(rune.level));
  heroBadge->SetActive(rune.IsEquipped());
  if (rune.IsEquipped())
    equippedHero->SetPicture(ResourceUtils::GetSpriteHeroIcon(Format("hero_icon_info_{0}", rune.heroIdEquip)));
  selectedSign->SetActive(isChosen);
}

void RuneDismantleSubWindow::Show(const GrindRunes::Runes& chosen) {
  GrindRunes::Runes holes = chosen;
  holes.resize(DISMANTLE_INVENTORY_SIZE);
  itemContainer->Show(holes, [](RuneHole& hole, const std::shared_ptr<RuneItem>& rune) {
    hole.rune->Object().SetActive(rune != nullptr);
    if (rune) hole.rune->Show(*rune, false);
  });
  runeExpText->SetText(std::to_string(GrindRunes::SandFrom(chosen)));
  selectedRuneText->SetText(Format("{0}/{1}", chosen.size(), DISMANTLE_INVENTORY_SIZE));
}

// --- the bag

void RuneTab::OnCreate() {
  sortButton->onClick.Add(this, [this] { NextSort(); });
  dismantleButton->onClick.Add(this, [this] { OpenMill(true); });
  dismantleWindow->closeButton->onClick.Add(this, [this] { OpenMill(false); });
  dismantleWindow->fastSelectButton->onClick.Add(this, [this] { ChooseQuickly(); });
  dismantleWindow->dismantleButton->onClick.Add(this, [this] { Grind(); });
  Events::Listen(GamePlayEvent::OnRefreshRune, this, [this] { Repaint(); });
  upgradeAllRuneMaxButton->Object().SetActive(LaunchFlags::Current().isCheat);
  upgradeAllRuneMaxButton->onClick.Add(this, [this] {
    for (const auto& rune : Owned()) rune->level = rune->GetMaxLevel();
    Repaint();
  });
}

void RuneTab::ShowInfo(const HeroCacheData& hero, bool) { heroId = hero.HeroId(); }

void RuneTab::ShowContainer() {
  HeroRoomPage::ShowContainer();
  Repaint();
}

void RuneTab::HideContainer() {
  OpenMill(false);
  HeroRoomPage::HideContainer();
}

void RuneTab::OnDisable() { OpenMill(false); }

bool RuneTab::IsChosen(const std::shared_ptr<RuneItem>& rune) const { return Contains(chosen, rune); }

// In the order in which they came. Those that are worn can't be ground.
RuneTab::Runes RuneTab::Owned() const {
  Runes runes = User().GetListRune();
  if (IsGrinding()) std::erase_if(runes, [](const auto& rune) { return rune->IsEquipped(); });
  return runes;
}

RuneTab::Runes RuneTab::Sorted() const {
  Runes runes = Owned();
  const auto rank = [this](const std::shared_ptr<RuneItem>& rune) {
    switch (sortType) {
      case SortType::ByLevel:
        return std::tuple(rune->level, rune->rarity, 0);
      case SortType::ByRarity:
        return std::tuple(rune->rarity, 0, 0);
      default:
        return std::tuple(int(rune->IsEquipped() == (sortType == SortType::ByEquippedHero)), rune->rarity, rune->level);
    }
  };
  std::ranges::stable_sort(runes, std::greater(), rank);
  return runes;
}

void RuneTab::Repaint() {
  if (!Object().IsSwitchedOn()) return;
  const Runes runes = Sorted();
  runeQuantityText->SetText(Format("{0}/{1}", runes.size(), capacity));
  emptyHint->SetActive(User().GetListRune().empty());
  dismantleButton->Object().SetActive(!IsGrinding());
  const std::string names[] = {L::button::sort_by_level(), L::popup::in_use_txt(), L::popup::not_in_use_txt(),
                               L::button::Sort_by_rarity()};
  labelSortText->SetText(names[int(sortType)]);

  ShowInRows(*container, runes, &GroupRuneItemUI::listItemSpells,
             [this](RuneItemUI& cell, const std::shared_ptr<RuneItem>& rune) {
               cell.Show(*rune, IsChosen(rune));
               cell.runeButton->onClick.Set(this, [this, rune] { RuneClick(rune); });
             });
  if (IsGrinding()) dismantleWindow->Show(chosen);
}

void RuneTab::NextSort() {
  constexpr int kinds = 4;
  const int next = IsGrinding() && sortType == SortType::ByLevel ? int(SortType::ByRarity) : int(sortType) + 1;
  sortType = SortType(next % kinds);
  container->SetPlace(0);
  Repaint();
}

void RuneTab::RuneClick(const std::shared_ptr<RuneItem>& rune) {
  if (!IsGrinding()) {
    if (!UserHeroes().CheckHeroUnlocked(heroId))
      return PopupUtils::ShowToastNoti(L::popup::unlock_hero_to_equip_rune());
    return Open(ScreenIds::rune_inventory_info, {.runeItem = rune, .equipHero = heroId});
  }
  if (!std::erase(chosen, rune)) {
    if (IsFull()) return PopupUtils::ShowToastNoti(L::popup::dismantle_slots_full_txt());
    chosen.push_back(rune);
  }
  Repaint();
}

// --- the mill

void RuneTab::OpenMill(bool opens) {
  if (opens == IsGrinding()) return;
  dismantleWindow->dismantle->SetActive(opens);
  if (auto* room = Object().GetInParents<HeroRoomWindowController>()) {
    room->heroInfoStat->Object().SetActive(!opens);
    room->heroRuneInfo->Object().SetActive(!opens);
  }
  chosen.clear();
  if (opens) sortType = SortType::ByLevel;
  container->SetPlace(0);
  Repaint();
}

// The least precious ones first.
void RuneTab::ChooseQuickly() {
  if (IsFull()) return PopupUtils::ShowToastNoti(L::popup::dismantle_slots_full_txt());
  Runes runes = Owned();
  std::ranges::stable_sort(runes, {}, &RuneItem::rarity);
  for (const auto& rune : runes)
    if (!IsFull() && !IsChosen(rune)) chosen.push_back(rune);
  sortType = SortType::ByLevel;
  Repaint();
}

void RuneTab::Grind() {
  if (chosen.empty()) return PopupUtils::ShowToastNoti(L::popup::dismantle_warning_txt_4());
  constexpr int rare = 2;
  const bool hasPrecious = std::ranges::any_of(chosen, [](const auto& rune) { return rune->rarity > rare; });
  if (!hasPrecious || DontAskToday::IsSet(DontAskToday::DISMANTLE_DONT_ASK_TODAY)) return AskToGrind();
  Open(ScreenIds::popup_notice_dont_ask_again_today, {.title = L::popup::warning_txt(),
                                                      .content = L::popup::dismantle_warning_txt_3(),
                                                      .popupType = PopupNoticeWindowProperties::OneOption,
                                                      .lbButtonYes = L::button::btn_continue(),
                                                      .okOnClick = [this] { AskToGrind(); },
                                                      .hasSound = false});
}

void RuneTab::AskToGrind() {
  GrindRunes::Ask(chosen, L::popup::iaa_dismantle_rune_title(), L::popup::iaa_dismantle_rune_des(chosen.size()),
                  [this] {
                    chosen.clear();
                    sortType = SortType::ByLevel;
                    Repaint();
                  });
}

}  // namespace Drevan
