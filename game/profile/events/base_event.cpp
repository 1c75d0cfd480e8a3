#include "game/profile/events/base_event.h"

#include "engine/record/record_json.h"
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
  return MayWait() && (now > timeEndEvent || (now < timeStartEvent && !IsClockInDoubt()));
}

bool BaseEventUserData::CheckWindow(Window window, bool isAllowed, const std::function<void()>& opened,
                                    bool isNewSeason) {
  std::int64_t now = TimeManager::NowInSeconds();
  if (MayWait() && now < timeStartEvent && IsClockInDoubt()) return isOpen;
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
                          seasonId != 0 && IsNewSeason());
}

void SeasonEventUserData::HandleOpen(std::int64_t season) {
  // Claims of an earlier season must not close the new one's gifts.
  if (seasonId != 0 && seasonId != season) HandleResetNewSeason(season);
  seasonId = season;
}

void SeasonEventUserData::BeginSeason() {
  if (CheckCanShow() && IsNewSeason()) HandleResetNewSeason(Condition()->Season);
}

void SeasonEventUserData::HandleResetNewSeason(std::int64_t newSeasonId) {
  const LeftSeason before = std::exchange(left, {});
  if (seasonId != 0) left = Leave();
  UserData& user = User();
  std::map<int, std::int64_t> had;
  for (int money = 0; money <= MoneyType::EventLuckyWheelToken; money++) had[money] = user.GetMoney(money);
  seasonId = newSeasonId;
  ForgetProgress();
  for (const auto& [money, balance] : had)
    if (user.GetMoney(money) < balance) left.money[money] = balance - user.GetMoney(money);
  if (before.season == newSeasonId && !before.state.empty()) GoOnWith(before);
}

LeftSeason SeasonEventUserData::Leave() const {
  Engine::JsonWriter json;
  Engine::RecordWriter(json, Engine::TypeNames::Yes).Write(*Kind().type->element, dynamic_cast<const void*>(this));
  return {seasonId, json.Take(), {}};
}

void SeasonEventUserData::GoOnWith(const LeftSeason& season) {
  const auto times = std::tuple(timeStartEvent, timeEndEvent, isOpen, isPaid);  // today's
  const LeftSeason other = left;
  Engine::RecordReader(Engine::ReadMode::Lenient)
      .Read(*Kind().type->element, dynamic_cast<void*>(this), Engine::Json::Parse(season.state, "season"));
  std::tie(timeStartEvent, timeEndEvent, isOpen, isPaid) = times;
  left = other;
  for (const auto& [money, balance] : season.money) User().AddMoney(money, balance, "");
}

}  // namespace Drevan
