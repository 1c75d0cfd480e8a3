#include "game/profile/events/base_event.h"

#include "game/data/game_container.h"
#include "game/data/open_events.h"
#include "game/profile/day.h"
#include "game/profile/user_data.h"

namespace Drevan {

const CorvelUtils::EventCondition* FindEventCondition(int eventId) {
  const auto& open = GameContainer::Instance().Get<CorvelUtils::OpeningEventData>().DictEventConditions;
  return open ? open->Find(eventId) : nullptr;
}

void DropMoney(int moneyType, const std::string& source, const std::string& sourceId) {
  UserData& user = UserData::Instance();
  if (std::int64_t balance = user.GetMoney(moneyType); balance > 0)
    user.SubMoney(moneyType, balance, source, sourceId, false, false);
  user.Save();
}

std::int64_t BaseEventUserData::TimeRemain() const { return SecondsUntil(timeEndEvent); }

bool BaseEventUserData::IsToPay() const {
  const std::int64_t now = TimeManager::NowInSeconds();
  return (isOpen || !isPaid) && (now > timeEndEvent || now < timeStartEvent);
}

bool BaseEventUserData::CheckWindow(Window window, bool isAllowed, const std::function<void()>& opened) {
  std::int64_t now = TimeManager::NowInSeconds();
  if (isOpen) isPaid = false;
  const bool isSameTime = window.start == timeStartEvent;
  const bool isOther = !isSameTime && (timeEndEvent <= window.start || window.end <= timeStartEvent);
  if (isOther && !isPaid) return false;
  bool canBeOpen = isAllowed && now <= window.end && (isOpen || now >= window.start);
  bool isSame = canBeOpen == isOpen && (!isOpen || (timeStartEvent == window.start && timeEndEvent == window.end));
  if (isSame) return isOpen;
  if (canBeOpen) {
    timeStartEvent = window.start;
    timeEndEvent = window.end;
    if (!isOpen && !isSameTime && opened) opened();
    isPaid = false;
  }
  isOpen = canBeOpen;
  UserData::Instance().Save();
  return isOpen;
}

bool SeasonEventUserData::CheckSeason(int eventId, bool isFirstNew) {
  const CorvelUtils::EventCondition* condition = FindEventCondition(eventId);
  return condition && CheckWindow({condition->StartTime, condition->EndTime}, true, [&] {
           // Claims of an earlier season must not close the new one's gifts.
           if ((SeasonId() != 0 || isFirstNew) && SeasonId() != condition->Season)
             HandleResetNewSeason(condition->Season);
           SeasonId() = condition->Season;
         });
}

}  // namespace Drevan
