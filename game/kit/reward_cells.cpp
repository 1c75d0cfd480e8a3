#include "game/kit/reward_cells.h"

#include "engine/events/events.h"
#include "engine/object/pool.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ui/ui_frame.h"
#include "game/core/utilities/popup_utils.h"
#include "game/core/utilities/ultilities.h"
#include "game/kit/reward_look.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/events/swap_stall.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/items.h"
#include "game/profile/user_data.h"
#include "game/screens/rewards.h"

namespace Drevan {

using namespace Engine;

// --- the base

void RewardUI::OnCreate() {
  if (buttonClick) buttonClick->onClick.Add(this, [this] { ItemClick(); });
}

void RewardUI::SetData(const EventExchangeReward& reward) {
  data = reward;
  UpdateUi();
}

void RewardUI::SetParent(SceneObject& parent) {
  Object().SetParent(&parent);
  Object().SetLocalScale(1);
  if (auto* widget = Get<Widget>()) widget->SetOffset({});
}

void RewardUI::SetShaded(bool isShaded) {
  if (SceneObject* shade = Object().Child("shade")) shade->SetActive(isShaded);
}

void RewardUI::ReturnPool() {
  SetShaded(false);
  Pool::Despawn(Object());
}

void RewardUI::ShowItemInfo(bool isShard) { Open(ScreenIds::item_info, {data, isShard}); }

void RewardUI::ItemClick() { ShowItemInfo(false); }

void CountedRewardUI::ShowNumber() {
  txtValue->SetText(data.number > 0 ? std::to_string(data.number) : "");
  SetActiveTextCost(data.number > 0);
}

// Cells lift it to make room for the number.
static void PlacePicture(Image& picture, bool isLifted) {
  picture.SetOffset({0, isLifted ? 0 : picture.GetBox().move.y});
}

void CountedRewardUI::SetActiveTextCost(bool isActive) {
  txtValue->Object().SetActive(isActive);
  PlacePicture(*icon, isActive);
}

void CountedRewardUI::ReturnPool() {
  RewardUI::ReturnPool();
  SetActiveTextCost(true);
}

// --- money, heroes, skins, defensive points

static void PaintMoney(int money, Image& icon, Image& border, Image& bgr) {
  icon.SetPicture(ResourceUtils::GetIconMoneyReward(money));
  border.SetPicture(ResourceUtils::GetBorderMoney(money));
  bgr.SetPicture(ResourceUtils::GetBgrMoney(money));
}

void MoneyUI::UpdateUi() {
  PaintMoney(data.id, *icon, *border, *bgr);
  ShowNumber();
}

static Picture HeroIcon(const char* pattern, int id) { return ResourceUtils::GetSpriteHeroIcon(Format(pattern, id)); }

void HeroUi::UpdateUi() {
  icon->SetPicture(HeroIcon("hero_icon_{0}", data.id));
  ShowNumber();
}

void SkinUI::UpdateUi() { icon->SetPicture(HeroIcon("hero_icon_{0}", data.id)); }

void DFSPItemUi::UpdateUi() {
  icon->SetPicture(ResourceUtils::GetSpriteAtlas("dfsp_icons", Format("icon_defense_point_{0}", data.id)));
}

void BigRewardUI::UpdateUi() {
  if (data.type == ResourceType::SkinHero) {
    nameTxt->SetText(Ultilities::GetNameSkin(data.id));
    image->SetPicture(ResourceUtils::GetSpriteAtlas("hero_skin_avatars", Format("hero_skin_item_avatar_{0}", data.id)));
  } else if (data.type == ResourceType::Hero) {
    nameTxt->SetText(Ultilities::GetNameHero(data.id));
    image->SetPicture(HeroIcon("hero_icon_large_{0}", data.id));
  }
}

// --- inventory

// Cells differ in what else they show; what a thing looks like is the same in all.
template <class Cell>
static void PaintItem(Cell& cell, const Reward& item) {
  const ItemLook look = LookOfItem(item);
  cell.bgr->SetPicture(look.Background());
  cell.border->SetPicture(look.Border());
  cell.icon->SetPicture(look.icon);
  cell.iconRune->SetPicture(look.stone);
  cell.iconSymbolRune->SetPicture(look.sign);
  cell.icon->Object().SetActive(bool(look.icon));
  cell.iconRune->Object().SetActive(bool(look.stone));
}

// For cells that show rewards of any kind.
template <class Cell>
static void PaintReward(Cell& cell, const Reward& reward) {
  if (reward.type == ResourceType::Inventory) return PaintItem(cell, reward);
  if (reward.type == ResourceType::Money) {
    PaintMoney(reward.id, *cell.icon, *cell.border, *cell.bgr);
  } else {
    const ItemLook look{.rarity = DescribeItem(reward, false).rarity, .icon = HeroIcon("hero_icon_{0}", reward.id)};
    cell.bgr->SetPicture(look.Background());
    cell.border->SetPicture(look.Border());
    cell.icon->SetPicture(look.icon);
  }
  cell.icon->Object().SetActive(true);
  cell.iconRune->Object().SetActive(false);
}

static bool HasSpareCopies(const Reward& item) {
  return item.type == ResourceType::Inventory && item.itemType == InventoryType::Spell && item.number > 1;
}

void InventoryUi::SetActiveTextCost(bool isActive) {
  CountedRewardUI::SetActiveTextCost(isActive);
  PlacePicture(*iconRune, isActive);
}

void InventoryUi::UpdateUi() {
  PaintReward(*this, data);
  iconFragment->SetActive(HasSpareCopies(data));
  ShowNumber();
}

void InventoryUi::ItemClick() { ShowItemInfo(iconFragment->IsSwitchedOn()); }

// --- what an exchange needs

static std::string OwnedOf(std::int64_t owned, int needed) {
  return Format("{0}/{1}", std::min<std::int64_t>(owned, needed), needed);
}

void MoneyLimitUI::SetShowLimit(bool value, bool masks, int) { showLimit = value, useMask = masks; }
void MoneyLimitUI::OnEnable() { Events::Listen(GamePlayEvent::OnRepaintEventExchange, this, &MoneyLimitUI::UpdateUi); }
void MoneyLimitUI::OnDisable() { Events::StopAll(this); }

void MoneyLimitUI::UpdateUi() {
  MoneyUI::UpdateUi();
  const std::int64_t owned = User().GetMoney(data.id);
  txtValue->SetText(showLimit ? OwnedOf(owned, data.number) : std::to_string(data.number));
  mask->SetActive(showLimit ? owned < data.number : useMask);
}

void InventoryLimitUi::SetShowLimit(bool value, bool masks, int exchangeEventItemId) {
  _showLimit = value, _useMask = masks, _exchangeEventItemId = exchangeEventItemId;
}
void InventoryLimitUi::OnEnable() {
  Events::Listen(GamePlayEvent::OnRepaintEventExchange, this, &InventoryLimitUi::UpdateUi);
}
void InventoryLimitUi::OnDisable() { Events::StopAll(this); }

std::int64_t InventoryLimitUi::Owned() const {
  UserData& user = User();
  if (data.itemType == InventoryType::Spell) {
    const auto spells = user.GetListSpell();
    return std::count_if(spells.begin(), spells.end(), [&](const auto& spell) {
      return spell->itemId == data.id && spell->heroIdEquip < 1 && spell->IsLevelMax();
    });
  }
  if (data.itemType == InventoryType::Rune)
    return std::int64_t(
        user.userEventData->Get<EventExchangeUserData>().GetChooseRuneItem(_exchangeEventItemId).size());
  const auto item = user.GetInventory(data.itemType, data.id);
  return item ? item->quantity : 0;
}

void InventoryLimitUi::UpdateUi() {
  InventoryUi::UpdateUi();
  const bool isShort = _showLimit && Owned() < data.number;
  txtValue->SetText(_showLimit ? OwnedOf(Owned(), data.number) : std::to_string(data.number));
  mask->SetActive(_showLimit ? isShort : _useMask);
  plusIcon->SetActive(isShort && data.itemType == InventoryType::Rune);
  levelMaxIcon->SetActive(_showLimit && data.itemType == InventoryType::Spell);
}

void InventoryLimitUi::ItemClick() {
  if (data.itemType != InventoryType::Rune || !_showLimit) return InventoryUi::ItemClick();
  const auto runes = User().GetListRune();
  const bool hasOne = std::any_of(runes.begin(), runes.end(), [&](const auto& rune) {
    return !rune->IsEquipped() && rune->runeIdConvert == data.id;
  });
  if (!hasOne) return PopupUtils::ShowToastNoti(L::popup::popup_exchange());
  Open(ScreenIds::popup_select_rune_event_exchange, {.reward = data});
}

// --- chosen rewards

void CustomRewardUI::OnStart() {
  reselectBtn->onClick.Add(this, [this] {
    if (auto act = onReselect) act();
  });
}

void CustomRewardUI::SetStatus(FillCustomRewardStatus wanted) {
  status = wanted;
  objCustomContainer->SetActive(status == FillCustomRewardStatus::None);
  objAfterCustomContainer->SetActive(status == FillCustomRewardStatus::Display);
}

void CustomRewardUI::Mark(bool isSelected) {
  objCustomContainer->SetActive(false);
  objAfterCustomContainer->SetActive(true);
  objSelected->SetActive(isSelected);
}

void CustomRewardUI::SetEventChoseItem(std::function<void()> onclick) {
  if (!btnChoseReward) return;
  btnChoseReward->onClick.Remove(choosing);
  choosing = btnChoseReward->onClick.Add(this, std::move(onclick));
}

void CustomRewardUI::UpdateUi() {
  PaintReward(*this, data);
  const bool isSpell = data.type == ResourceType::Inventory && data.itemType == InventoryType::Spell;
  border->Object().SetActive(!isSpell || HasSpareCopies(data));
  txtValue->SetText(data.number > 0 ? std::to_string(data.number) : "");
}

void CustomRewardUI::ItemClick() {
  if (typeCustomBtn == TypeCustomBtn::InCustomBtn) {
    SetStatus(FillCustomRewardStatus::None);
    if (auto act = onUnSelect) act(*this);
  } else if (auto act = onCallBack) {
    act(data, *this);
  }
}

// The next screen may use it for something else.
void CustomRewardUI::ReturnPool() {
  RewardUI::ReturnPool();
  SetReselect(false);
  objSelected->SetActive(false);
  btnChoseReward->Object().SetActive(true);
  typeCustomBtn = TypeCustomBtn::SelectBtn;
  onCallBack = nullptr;
  onReselect = nullptr;
  onUnSelect = nullptr;
}

// --- lists

template <class Cell>
static Cell* Fill(SceneObject* made, const Reward& reward, SceneObject& parent) {
  Cell* cell = made ? made->Get<Cell>() : nullptr;
  if (!cell) {
    if (made) Pool::Despawn(*made);
    return nullptr;
  }
  cell->SetData(reward);
  cell->SetParent(parent);
  return cell;
}

RewardUI* MakeRewardCell(const Reward& reward, SceneObject& parent) {
  auto* cell = Fill<RewardUI>(ResourceUtils::GetRewardUi(int(reward.type), false, false, &parent), reward, parent);
  // Money is counted; one spell, rune or hero is just itself.
  if (cell && reward.number == 1 && reward.type != ResourceType::Money) cell->SetActiveTextCost(false);
  return cell;
}

RewardUI* ReplaceRewardCell(const Reward& reward, SceneObject& parent) {
  if (auto* old = parent.GetInChildren<RewardUI>(Search::All)) old->ReturnPool();  // lists fill hidden rows
  return MakeRewardCell(reward, parent);
}

void GridReward::SetData(std::span<const Reward> rewards) {
  data.assign(rewards.begin(), rewards.end());
  for (const Reward& reward : data)
    if (reward.number > 0)
      if (RewardUI* cell = MakeRewardCell(reward, *root)) uiList.push_back(cell);
}

void GridReward::SetDataCustomUI(std::span<const Reward> rewards) {
  data.assign(rewards.begin(), rewards.end());
  int index = 0;
  for (const Reward& reward : data) {
    if (reward.number < 1) continue;
    auto* cell = Fill<CustomRewardUI>(ResourceUtils::GetCustomRewardUi(false, &*root), reward, *root);
    if (!cell) continue;
    cell->SetStatus(FillCustomRewardStatus::Display);
    cell->indexInListRw = index++;
    listCustomRewards.push_back(cell);
  }
}

}  // namespace Drevan
