#include "game/events/swap_stall.h"

#include "engine/events/events.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ui/ui_frame.h"
#include "game/data/reward_popups.h"
#include "game/data/tables.h"
#include "game/kit/reward_look.h"
#include "game/localization_catalogue/game_event.h"
#include "game/localization_catalogue/gameplay.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/events/claim.h"
#include "game/profile/events/swap_stall.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/items.h"
#include "game/profile/lists.h"
#include "game/profile/user_data.h"
#include "game/screens/notices.h"

namespace Drevan {

namespace {

constexpr const char* source = "event_exchange_event";

EventExchangeUserData& Stall() { return UserEvents().Get<EventExchangeUserData>(); }
const EventExchangeData& Table() { return OnlineEventTable<EventExchangeData>(); }

// A thing in its slot. What is needed says how much of it is there; what would be won lies in the dark meanwhile.
void Put(const EventExchangeReward& thing, Engine::SceneObject& slot, bool isNeeded, bool isDark) {
  Engine::SceneObject* made = ResourceUtils::GetRewardUi(int(thing.type), false, true, &slot);
  if (!made) made = ResourceUtils::GetRewardUi(int(thing.type), false, false, &slot);
  RewardUI* cell = made ? made->Get<RewardUI>() : nullptr;
  if (!cell) return;
  if (auto* limit = dynamic_cast<ILimit*>(cell)) limit->SetShowLimit(isNeeded, isDark, thing.eventExchangeItemId);
  cell->SetData(thing);
  cell->SetParent(slot);
}

void Lay(const std::vector<EventExchangeReward>& things, const std::vector<Engine::Ref<Engine::SceneObject>>& slots,
         bool isNeeded, bool isDark) {
  for (std::size_t i = 0; i < slots.size(); i++) {
    Engine::SceneObject& slot = *slots[i]->Children().front();
    if (auto* old = slot.GetInChildren<RewardUI>(Engine::Search::All)) old->ReturnPool();
    slots[i]->SetActive(i < things.size());
    if (i < things.size()) Put(things[i], slot, isNeeded, isDark);
  }
}

void Take(const EventExchangeReward& thing, const std::string& id) {
  UserData& user = User();
  if (thing.type == ResourceType::Money) return user.SubMoney(thing.id, thing.number, source, id);
  if (thing.type != ResourceType::Inventory) return;
  if (thing.itemType == InventoryType::Spell) {
    auto spells = user.GetListSpell();
    std::erase_if(spells, [&](const auto& spell) {
      return spell->itemId != thing.id || spell->heroIdEquip > 0 || !spell->IsLevelMax();
    });
    if (int(spells.size()) > thing.number) spells.resize(std::size_t(thing.number));
    return user.RemoveSpells(spells, source);
  }
  if (thing.itemType == InventoryType::Rune) {
    const std::vector<int> chosen = Stall().GetChooseRuneItem(thing.eventExchangeItemId);
    auto runes = user.GetListRune();
    std::erase_if(runes, [&](const auto& rune) { return !Contains(chosen, rune->itemId); });
    return user.RemoveRunes(runes, source);
  }
  if (const UserData::Item item = user.GetInventory(thing.itemType, thing.id)) {
    item->quantity = std::max<std::int64_t>(item->quantity - thing.number, 0);
    user.UpdateInventory(thing.itemType, item, source);
  }
}

}  // namespace

bool SwapThings(int itemId, std::vector<Reward>& won) {
  Stall().UpdateChooseRuneItems();
  const auto* require = Table().GetRequireById(itemId);
  const auto* receive = Table().GetReceiveById(itemId);
  if (!require || !receive || !Stall().CheckCanExchange(itemId)) return false;
  const std::string id = std::to_string(itemId);
  for (const EventExchangeReward& thing : require->rewards) Take(thing, id);
  won = GrantEventRewards(std::vector<Reward>(receive->rewards.begin(), receive->rewards.end()), source, id);
  Stall().Exchange(itemId);
  Stall().UpdateChooseRuneItems();
  return true;
}

void EventExchangeItemUI::InitData(const EventExchangeReceiveItem& receive, const EventExchangeRequireItem& require) {
  const int itemId = receive.itemId;
  const bool canExchange = Stall().CheckCanExchange(itemId);
  timeExchange->SetText(Format("{0}/{1}", Stall().GetExchange(itemId), receive.limitExchange));
  exchangeButton->Object().SetActive(canExchange);
  exchangeButtonDisabled->Object().SetActive(!canExchange);
  for (std::size_t i = 0; i < arrPlus.size(); i++) arrPlus[i]->Object().SetActive(require.rewards.size() > i + 1);
  Lay(require.rewards, leftSideTransforms, true, false);
  Lay(receive.rewards, rightSideTransforms, false, !canExchange);
  const std::size_t lines = (std::max({receive.rewards.size(), require.rewards.size(), std::size_t(1)}) + 2) / 3;
  auto* widget = Get<Engine::Widget>();
  widget->SetSize({widget->GetBox().size.x, 125 * float(lines)});
  exchangeButton->onClick.Set(this, [this, itemId, rewards = receive.rewards] {
    Open(ScreenIds::popup_event_exchange_rewards,
         {.rewards = {rewards.begin(), rewards.end()},
          .onConfirm = [self = Engine::Ref<EventExchangeItemUI>(this), itemId] {
            if (self) self->OnClaimReward(itemId);
          }});
  });
}

void EventExchangeItemUI::OnClaimReward(int itemId) {
  std::vector<Reward> won;
  if (SwapThings(itemId, won)) PopupUtils::ShowReward(won);
  Engine::Events::Emit(GamePlayEvent::OnRepaintEventExchange);
  Engine::Events::Emit(GamePlayEvent::OnUpdateBadge);
}

void EventExchangeContainer::OnCreate() {
  btnInfo->onClick.Add(this, [] {
    Open(ScreenIds::popup_info, {.title = L::popup::notice_txt(), .content = L::game_event::exchange_information()});
  });
}

void EventExchangeContainer::OnEnable() {
  Engine::Events::Listen(GamePlayEvent::OnRepaintEventExchange, this, &EventExchangeContainer::UpdateUI);
}

void EventExchangeContainer::OnDisable() { Engine::Events::StopAll(this); }

void EventExchangeContainer::ShowContainer() {
  Stall().UpdateChooseRuneItems();
  Object().SetActive(true);
  UpdateUI();
}

void EventExchangeContainer::UpdateUI() {
  std::vector<EventExchangeReceiveItem> swaps = Table().receivedRewards;
  std::erase_if(swaps, [](const auto& swap) { return !Table().GetRequireById(swap.itemId); });
  contentParent->Show(swaps, [](EventExchangeItemUI& row, const EventExchangeReceiveItem& swap) {
    row.InitData(swap, *Table().GetRequireById(swap.itemId));
  });
}

// --- the runes

void RuneSelectItemUi::Repaint(const RuneItem& rune, bool isSelected) {
  const ItemLook look =
      LookOfItem(Reward::CreateInventory(ResourceType::Inventory, InventoryType::Rune, rune.runeIdConvert, 1));
  runeIcon->SetPicture(look.stone);
  runeTypeIcon->SetPicture(look.sign);
  frame->SetPicture(look.Border());
  background->SetPicture(look.Background());
  txtLevel->SetText(L::gameplay::level_short(rune.level));
  selectedSign->Object().SetActive(isSelected);
}

using Picker = PopupEventExchangeSelectRuneWindowController;

void Picker::OnCreate() {
  AWindowController::OnCreate();
  confirmBtn->onClick.Add(this, [this] { Confirm(); });
}

void Picker::OnPropertiesSet() {
  Stall().UpdateChooseRuneItems();
  selected = Stall().GetChooseRuneItem(Properties().reward.eventExchangeItemId);
  RepaintUI();
}

// The best first.
void Picker::RepaintUI() {
  auto runes = User().GetListRune();
  std::erase_if(runes,
                [&](const auto& rune) { return rune->IsEquipped() || rune->runeIdConvert != Properties().reward.id; });
  std::ranges::stable_sort(runes, [](const auto& one, const auto& other) { return one->level > other->level; });
  container->Show(runes, [this](RuneSelectItemUi& cell, const std::shared_ptr<RuneItem>& rune) {
    cell.Repaint(*rune, Contains(selected, rune->itemId));
    cell.runeButton->onClick.Set(this, [this, id = rune->itemId] { ToggleModifyItem(id); });
  });
  selectText->SetText(Format("{0}/{1}", selected.size(), Properties().reward.number));
}

void Picker::ToggleModifyItem(int rune) {
  if (std::erase(selected, rune) == 0 && int(selected.size()) < Properties().reward.number) selected.push_back(rune);
  RepaintUI();
}

void Picker::Confirm() {
  Stall().SetChooseRuneItems(Properties().reward.eventExchangeItemId, selected);
  Engine::Events::Emit(GamePlayEvent::OnRepaintEventExchange);
  UIClose();
}

}  // namespace Drevan
