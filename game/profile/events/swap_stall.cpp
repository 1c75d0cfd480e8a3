#include "game/profile/events/swap_stall.h"

#include "game/core/event_ids.h"
#include "game/core/resource_type.h"
#include "game/data/open_events.h"
#include "game/data/season_events.h"
#include "game/data/tables.h"
#include "game/profile/items.h"
#include "game/profile/lists.h"
#include "game/profile/user_data.h"

namespace Drevan {

RECORD_OF(EventExchangeUserData, SeasonEventUserData, dictExchange, dictChooseForRuneItem)
static const AddLiveEvent<EventExchangeUserData> swapStall{EventIds::EVENT_EXCHANGE, "exchange_tab_name",
                                                           "EventExchangeUserData"};

int EventExchangeUserData::GetExchange(int itemId) const {
  const auto* exchanged = dictExchange.Find(itemId);
  const CorvelUtils::EventCondition* condition = Condition();
  return exchanged && condition && exchanged->first == condition->Season ? exchanged->second : 0;
}

void EventExchangeUserData::Exchange(int itemId) {
  const CorvelUtils::EventCondition* condition = Condition();
  if (!condition) return;
  dictExchange[itemId] = {condition->Season, GetExchange(itemId) + 1};
}

bool EventExchangeUserData::CheckCanExchange(int itemId) const { return Test(itemId, true); }

bool EventExchangeUserData::CheckAnyCanExchange() const {
  const auto& items = OnlineEventTable<EventExchangeData>().receivedRewards;
  return std::any_of(items.begin(), items.end(), [&](auto& item) { return Test(item.itemId, false); });
}

bool EventExchangeUserData::Test(int itemId, bool onlyChosenRunes) const {
  const auto& table = OnlineEventTable<EventExchangeData>();
  const EventExchangeRequireItem* price = table.GetRequireById(itemId);
  const EventExchangeReceiveItem* received = table.GetReceiveById(itemId);
  if (!Condition() || !price || !received) return false;
  if (GetExchange(itemId) >= received->limitExchange) return false;

  UserData& user = User();
  auto held = [&](const EventExchangeReward& need) -> std::int64_t {
    if (need.type == ResourceType::Money) return user.GetMoney(need.id);
    if (need.type != ResourceType::Inventory) return 0;
    if (need.itemType == InventoryType::Spell) {
      auto spells = user.GetListSpell();
      return std::count_if(spells.begin(), spells.end(), [&](auto& spell) {
        return spell->itemId == need.id && spell->heroIdEquip < 1 && spell->IsLevelMax();
      });
    }
    if (need.itemType == InventoryType::Rune) {
      if (onlyChosenRunes) return std::int64_t(GetChooseRuneItem(need.eventExchangeItemId).size());
      auto runes = user.GetListRune();
      return std::count_if(runes.begin(), runes.end(),
                           [&](auto& rune) { return rune->runeIdConvert == need.id && !rune->IsEquipped(); });
    }
    auto item = user.GetInventory(need.itemType, need.id);
    return item ? item->quantity : 0;
  };
  return std::all_of(price->rewards.begin(), price->rewards.end(),
                     [&](auto& need) { return held(need) >= need.number; });
}

std::vector<int> EventExchangeUserData::GetChooseRuneItem(int exchangeEventItemId) const {
  const std::vector<int>* chosen = dictChooseForRuneItem.Find(exchangeEventItemId);
  return chosen ? *chosen : std::vector<int>();
}

void EventExchangeUserData::SetChooseRuneItems(int exchangeEventItemId, std::vector<int> runeIds) {
  for (const auto& rune : User().GetListRune())
    if (rune->IsEquipped()) std::erase(runeIds, rune->itemId);
  dictChooseForRuneItem[exchangeEventItemId] = std::move(runeIds);
}

void EventExchangeUserData::UpdateChooseRuneItems() {
  std::vector<int> free;
  for (const auto& rune : User().GetListRune())
    if (!rune->IsEquipped()) free.push_back(rune->itemId);
  for (auto& [item, runes] : dictChooseForRuneItem)
    std::erase_if(runes, [&](int rune) { return !Contains(free, rune); });
}

void EventExchangeUserData::ForgetProgress() {
  dictExchange.Clear();
  dictChooseForRuneItem.Clear();
}

}  // namespace Drevan
