#include "game/spells/spell_conversion.h"

#include "engine/events/events.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/game_container.h"
#include "game/data/inventory.h"
#include "game/data/spells.h"
#include "game/kit/reward_look.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/user_data.h"
#include "game/spells/spell_sheet.h"

namespace Drevan {

void ItemSpellConversionUi::SetData(const ItemInventoryBase& item) {
  const ItemLook look =
      LookOfItem(Reward::CreateInventory(ResourceType::Inventory, item.inventoryType, item.itemId, 1));
  bgr->SetPicture(look.Background());
  border->SetPicture(look.Border());
  icon->SetPicture(look.icon);
}

void SpellConversionWindowController::AddListeners() {
  slider->SetWhole(true);
  slider->onChanged.Add(this, [this](float value) { Choose(int(value)); });
  btnConvert->onClick.Add(this, [this] { ConvertClick(); });
  btnMinus->onClick.Add(this, [this] { Choose(numberFragment - 1); });
  btnPlus->onClick.Add(this, [this] { Choose(numberFragment + 1); });
  btnMin->onClick.Add(this, [this] { Choose(0); });
  btnMax->onClick.Add(this, [this] { Choose(ForNextLevel()); });
}

void SpellConversionWindowController::OnPropertiesSet() {
  if (!Properties().spellItem) return UIClose();
  ShowUi();
}

int SpellConversionWindowController::Held() const {
  const auto scraps = User().GetInventory(InventoryType::SpellFragment, Spell().rarity);
  return scraps ? int(std::max<std::int64_t>(0, scraps->quantity)) : 0;
}

// How many of them make one scrap of the spell.
int SpellConversionWindowController::Ratio() const {
  return std::max(1, GameContainer::Instance().Get<InventoryDataBase>().Get<FragmentSpellConvert>().GetRatioConvertById(
                         Spell().rarity));
}

int SpellConversionWindowController::Most() const {
  const auto& spells = GameContainer::Instance().Get<InventoryDataBase>().Get<Spell::SpellDataBases>();
  const std::int64_t room = spells.GetTotalFragmentToLevelMax(Spell().itemId) -
                            spells.GetTotalFragmentUsed(Spell().itemId, Spell().level) - Spell().GetFragments();
  return int(std::clamp<std::int64_t>(room, 0, Held() / Ratio()));
}

int SpellConversionWindowController::ForNextLevel() const {
  const SpellProgress progress(Spell());
  return progress.IsFull() ? Most() : int(progress.need - progress.have);
}

void SpellConversionWindowController::ShowUi() {
  const int most = Most();
  itemFragmentUi->SetData(SpellFragmentItem(Spell().rarity, 0, InventoryType::SpellFragment));
  itemSpellUi->SetData(Spell());
  btnConvert->Object().SetActive(most > 0);
  btnConvertDisable->SetActive(most == 0);
  slider->SetBounds(most > 0 ? 1 : 0, float(most));
  numberFragment = -1;
  Choose(1);

  const SpellProgress progress(Spell());
  const std::string counts =
      Format("<color=#{0}>{1}/{2}</color>", progress.IsFull() ? "69ae10" : "e91b24", progress.have, progress.need);
  descConversion->SetText(L::popup::spell_upgrade_require(Ultilities::GetNameSpell(Spell().itemId), counts));
}

// Kept within what there is and what can be used.
void SpellConversionWindowController::Choose(int amount) {
  const int most = Most();
  amount = std::clamp(amount, std::min(1, most), most);
  if (amount == numberFragment) return;
  numberFragment = amount;
  itemFragmentUi->txtValue->SetText(Format("{0}/{1}", amount * Ratio(), Held()));
  itemSpellUi->txtValue->SetText(std::to_string(amount));
  slider->SetValue(float(amount));
}

void SpellConversionWindowController::ConvertClick() {
  const int gained = std::min(numberFragment, Most());
  const auto scraps = User().GetInventory(InventoryType::SpellFragment, Spell().rarity);
  if (gained < 1 || !scraps) return;
  Spell().quantity += gained;
  scraps->quantity -= gained * Ratio();
  User().UpdateInventory(InventoryType::Spell, Properties().spellItem, "hero_room");
  User().UpdateInventory(InventoryType::SpellFragment, scraps, "hero_room");
  ShowUi();
  Engine::Events::Emit(GamePlayEvent::OnConvertFragmentSpell, Properties().spellItem);
  Engine::Events::Emit(GamePlayEvent::OnRefreshSpell);
}

}  // namespace Drevan
