#include "game/profile/events/live_events.h"

#include "game/core/event_ids.h"
#include "game/data/open_events.h"
#include "game/profile/events/hero_events.h"
#include "game/profile/events/other_events.h"
#include "game/profile/events/season_events.h"
#include "game/profile/events/seven_days.h"
#include "game/profile/events/user_event_data.h"

namespace Drevan {

template <auto part>
static bool CanShow(UserEventData& events) {
  return (events.*part)->CheckCanShow();
}

template <auto part, int id>
static void BeginSeason(UserEventData& events) {
  auto& event = *(events.*part);
  if (!event.CheckCanShow()) return;
  const std::int64_t season = FindEventCondition(id)->Season;
  if (event.seasonId != season) event.HandleResetNewSeason(season);
}

std::span<const LiveEvent> LiveEvents() {
  using All = UserEventData;
  static const LiveEvent events[] = {
      {EventIds::VIRAL_ONLINE, "viral_tab_name", &CanShow<&All::viralOnlineUserData>,
       [](All& all) { return all.viralOnlineUserData->CanClaimAnyReward(); }},
      {EventIds::BINGO, "bingo_tab_name", &CanShow<&All::bingoEventUserData>,
       [](All&) { return Port<QuestBooks>::Get().HasFullBingoLine(); }},
      {EventIds::EVENT_EXCHANGE, "exchange_tab_name", &CanShow<&All::eventExchangeUserData>,
       [](All& all) {
         all.eventExchangeUserData->UpdateChooseRuneItems();
         return all.eventExchangeUserData->CheckAnyCanExchange();
       },
       nullptr, &BeginSeason<&All::eventExchangeUserData, EventIds::EVENT_EXCHANGE>},
      {EventIds::EVENT_IAP_POOL, "stack_purchase", &CanShow<&All::eventIapPoolUserData>,
       [](All& all) { return all.eventIapPoolUserData->CheckAnyRewardCanClaim(); }, nullptr,
       &BeginSeason<&All::eventIapPoolUserData, EventIds::EVENT_IAP_POOL>},
      {EventIds::EVENT_SEVEN_DAYS, "seven_day_mission_tab", &CanShow<&All::eventSevenDaysUserData>,
       [](All& all) { return all.eventSevenDaysUserData->CheckCanClaim(); },
       [](All& all) { all.eventSevenDaysUserData->HandleNewDay(); },
       &BeginSeason<&All::eventSevenDaysUserData, EventIds::EVENT_SEVEN_DAYS>},
      {EventIds::EVENT_LUCKY_WHEEL, "event_7_tab", &CanShow<&All::eventLuckyWheelUserData>,
       [](All& all) { return all.eventLuckyWheelUserData->CanTurn(); }, nullptr,
       &BeginSeason<&All::eventLuckyWheelUserData, EventIds::EVENT_LUCKY_WHEEL>},
      {EventIds::EVENT_UPCOMING_HERO, "", &CanShow<&All::upcomingHeroEventUserData>,
       [](All& all) {
         const HeroBoxEvent& boxes = all.upcomingHeroEventUserData->heroBoxEvent;
         return boxes.CanRecieveCheatProcess() || HeroBoxEvent::CanUseKeyAndBox();
       },
       [](All& all) { all.upcomingHeroEventUserData->heroBoxEvent.ResetNewDay(); }},
  };
  return events;
}

const LiveEvent* FindLiveEvent(int id) {
  for (const LiveEvent& event : LiveEvents())
    if (event.id == id) return &event;
  return nullptr;
}

}  // namespace Drevan
