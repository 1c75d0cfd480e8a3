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
  UserData& user = User();
  if (std::int64_t balance = user.GetMoney(moneyType); balance > 0) user.SubMoney(moneyType, balance, source, sourceId);
}

std::int64_t BaseEventUserData::TimeRemain() const { return SecondsUntil(timeEndEvent); }

bool BaseEventUserData::IsToPay() const {
  const std::int64_t now = TimeManager::NowInSeconds();
  return MayWait() && (now > timeEndEvent || now < timeStartEvent);
}

bool BaseEventUserData::CheckWindow(Window window, bool isAllowed, const std::function<void()>& opened,
                                    bool isNewSeason) {
  std::int64_t now = TimeManager::NowInSeconds();
  const bool isSameTime = window.start == timeStartEvent;
  const bool isOther = !isSameTime && (isNewSeason || timeEndEvent <= window.start || window.end <= timeStartEvent);
  if (isOther && MayWait()) {
    timeEndEvent = std::min(timeEndEvent, now - 1);
    return false;
  }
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
  return isOpen;
}

bool SeasonEventUserData::CheckCanShow() {
  const CorvelUtils::EventCondition* condition = Condition();
  return condition && CheckWindow(
                          {condition->StartTime, condition->EndTime}, true, [&] { HandleOpen(condition->Season); },
                          seasonId != 0 && seasonId != condition->Season);
}

void SeasonEventUserData::HandleOpen(std::int64_t season) {
  // Claims of an earlier season must not close the new one's gifts.
  if (seasonId != 0 && seasonId != season) HandleResetNewSeason(season);
  seasonId = season;
}

void SeasonEventUserData::BeginSeason() {
  if (CheckCanShow() && seasonId != Condition()->Season) HandleResetNewSeason(Condition()->Season);
}

void SeasonEventUserData::HandleResetNewSeason(std::int64_t newSeasonId) {
  seasonId = newSeasonId;
  ForgetProgress();
}

}  // namespace Drevan
