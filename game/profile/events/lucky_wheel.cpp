#include "game/profile/events/lucky_wheel.h"

#include "game/core/base/random_from_distribution.h"
#include "game/core/event_ids.h"
#include "game/core/resource_type.h"
#include "game/data/season_events.h"
#include "game/data/tables.h"
#include "game/profile/day.h"
#include "game/profile/owned_rewards.h"
#include "game/profile/user_data.h"

namespace Drevan {

RECORD_OF(EventLuckyWheelUserData, SeasonEventUserData, currentRewardIndex, timeForResetFree)
static const AddLiveEvent<EventLuckyWheelUserData> luckyWheel{EventIds::EVENT_LUCKY_WHEEL, "event_7_tab",
                                                              "EventLuckyWheelUserData"};

bool EventLuckyWheelUserData::CanUseFree() const { return IsNewDay(timeForResetFree); }

bool EventLuckyWheelUserData::CanTurn() const {
  return CanUseFree() || User().GetMoney(MoneyType::EventLuckyWheelToken) > 0;
}

bool EventLuckyWheelUserData::UseTurn(int randomResult) {
  if (!CanTurn()) return false;
  if (CanUseFree()) {
    timeForResetFree = NextNewDay();
  } else {
    User().SubMoney(MoneyType::EventLuckyWheelToken, 1, "event_lucky_wheel");
  }
  currentRewardIndex = randomResult;
  return true;
}

void EventLuckyWheelUserData::PayWaiting(const PayGifts& pay) {
  const auto& table = OnlineEventTable<EventLuckyWheelData>();
  std::vector<float> chances;
  for (const auto& item : table.items) chances.push_back(item.percent);
  if (chances.empty()) return;
  const std::int64_t tokens = std::min(User().GetMoney(MoneyType::EventLuckyWheelToken), mostLateDraws);
  DropMoney(MoneyType::EventLuckyWheelToken, "event_lucky_wheel");
  for (std::int64_t i = 0; i < tokens; i++) {
    const int drawn = RandomFromDistribution::RandomChoiceFollowingDistribution(chances);
    pay(WithoutOwned({&RowAt(table.items, drawn).reward, 1}, table.overwriteRewardItems), "event_lucky_wheel");
  }
}

void EventLuckyWheelUserData::ForgetProgress() {
  timeForResetFree = 0;
  DropMoney(MoneyType::EventLuckyWheelToken);
}

}  // namespace Drevan
