#include "game/profile/events/purchase_points.h"

#include "game/core/event_ids.h"
#include "game/core/resource_type.h"
#include "game/data/season_events.h"
#include "game/data/tables.h"
#include "game/profile/lists.h"
#include "game/profile/owned_rewards.h"
#include "game/profile/user_data.h"

namespace Drevan {

RECORD_OF(EventIAPPoolUserData, SeasonEventUserData, listCheatOpened, moneyRemain)
static const AddLiveEvent<EventIAPPoolUserData> purchasePoints{EventIds::EVENT_IAP_POOL, "stack_purchase",
                                                               "EventIapPoolUserData"};

bool EventIAPPoolUserData::CheckAnyRewardCanClaim() const {
  std::int64_t points = User().GetMoney(MoneyType::EventIAPPoolPoint);
  const auto& items = OnlineEventTable<EventIAPPool::EventIAPPoolData>().items;
  return std::any_of(items.begin(), items.end(), [&](auto& item) {
    return points >= item.numberRequired && !Contains(listCheatOpened, item.itemId);
  });
}

void EventIAPPoolUserData::PayWaiting(const PayGifts& pay) {
  const auto& table = OnlineEventTable<EventIAPPool::EventIAPPoolData>();
  for (const auto& item : table.items) {
    if (User().GetMoney(MoneyType::EventIAPPoolPoint) < item.numberRequired || Contains(listCheatOpened, item.itemId))
      continue;
    listCheatOpened.push_back(item.itemId);
    pay(WithoutOwned(item.rewards, table.overwriteRewardItems), "stack_purchase");
  }
}

void EventIAPPoolUserData::ForgetProgress() {
  listCheatOpened.clear();
  moneyRemain = 0;
  DropMoney(MoneyType::EventIAPPoolPoint);
}

}  // namespace Drevan
