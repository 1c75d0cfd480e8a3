#include "game/spells/spell_page.h"

#include "engine/events/events.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/launch_flags.h"
#include "game/core/ui/ui_frame.h"
#include "game/core/utilities/popup_utils.h"
#include "game/data/game_container.h"
#include "game/data/inventory.h"
#include "game/data/spells.h"
#include "game/kit/cell_rows.h"
#include "game/kit/reward_look.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/gameplay.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"
#include "game/screens/spells.h"
#include "game/spells/spell_sheet.h"

namespace Drevan {

void ItemSpellUi::InitSpell(const std::shared_ptr<SpellItem>& spell, int heroId) {
  const ItemLook look =
      LookOfItem(Reward::CreateInventory(ResourceType::Inventory, InventoryType::Spell, spell->itemId, 1));
  iconSpell->SetPicture(look.icon);
  border->SetPicture(look.Background());
  txtLevel->SetText(L::gameplay::level_short(spell->level));
  const bool isCarried = spell->heroIdEquip > 0;
  goLock->SetActive(isCarried);
  goAvatarHero->SetActive(isCarried);
  if (isCarried)
    avatarHeroUsed->SetPicture(ResourceUtils::GetSpriteHeroIcon(Format("hero_icon_info_{0}", spell->heroIdEquip)));
  SpellProgress(*spell).ShowOn(*progressFragment, *txtFragment, *iconUpgrade);
  btn->onClick.Set(this, [spell, heroId] { SpellClick(spell, heroId); });
}

void ItemSpellUi::SpellClick(const std::shared_ptr<SpellItem>& spell, int heroId) {
  if (!UserHeroes().CheckHeroUnlocked(heroId)) return PopupUtils::ShowToastNoti(L::popup::unlock_hero_to_equip());
  Open(ScreenIds::popup_spell_info, {.spellItem = spell, .currHero = heroId});
}

void HeroSpellController::OnCreate() {
  btnSort->onClick.Add(this, [this] {
    isByRarity = !isByRarity;
    Repaint();
  });
  Engine::Events::Listen(GamePlayEvent::OnRefreshSpell, this, [this] { Repaint(); });
  cheatPanel->SetActive(LaunchFlags::Current().isCheat);
  upgradeAllSpellMaxButton->onClick.Add(this, [this] {
    for (const auto& spell : User().GetListSpell())
      while (!spell->IsLevelMax()) spell->level++;
    Repaint();
  });
}

void HeroSpellController::ShowInfo(const HeroCacheData& hero, bool) { heroId = hero.HeroId(); }

void HeroSpellController::ShowContainer() {
  HeroRoomPage::ShowContainer();
  Repaint();
}

void HeroSpellController::Repaint() {
  if (!Object().IsSwitchedOn()) return;
  std::vector<std::shared_ptr<SpellItem>> spells = User().GetListSpell();
  std::ranges::stable_sort(spells, std::greater(), [this](const auto& spell) {
    return std::pair(spell->rarity, isByRarity ? 0 : spell->level);
  });
  const auto& all = GameContainer::Instance().Get<InventoryDataBase>().Get<Spell::SpellDataBases>().spellDataBases;
  txtNumbSpell->SetText(Format("{0}/{1}", spells.size(), all.size()));
  txtLabelSort->SetText(isByRarity ? L::button::Sort_by_rarity() : L::button::sort_by_level());
  emptyHint->SetActive(spells.empty());
  ShowInRows(
      *scroller, spells, &GroupItemSpells::listItemSpells,
      [heroId = heroId](ItemSpellUi& cell, const std::shared_ptr<SpellItem>& spell) { cell.InitSpell(spell, heroId); });
}

}  // namespace Drevan
