#pragma once

#include "game/data/event_database.h"
#include "game/data/game_container.h"
#include "game/data/hero_events.h"
#include "game/data/pass_tracks.h"
#include "game/data/season_events.h"
#include "game/data/tables.h"

namespace Drevan {

// What a server sends for each event, in the order of CorvelEventCsvDatabase: calls `visit(event, rows)` for each
// table, where `rows` gives the list that its rows belong into.
template <class Visit>
void VisitEventTables(Visit visit) {
  static constexpr auto online = []<class T>(T*) -> T& { return OnlineEventTable<T>(); };
  static constexpr auto container = [] { return &GameContainer::Instance(); };
#define ROWS(Table, field) \
  []() -> auto& { return online(static_cast<Table*>(nullptr)).field; }
  visit(
      2, []() -> auto& { return container()->GetOnlineTimeQuestDataBase().onlineTimeQuestBases; });

  visit(3, ROWS(BingoEventQuestLocalData, bingoQuestDatas));
  visit(3, ROWS(BingoEventRewardLocalData, bingoRewards));

  visit(4, ROWS(EventExchangeData, requiredRewards));
  visit(4, ROWS(EventExchangeData, receivedRewards));

  visit(5, ROWS(EventIAPPool::EventIAPPoolData, items));
  visit(5, ROWS(EventIAPPool::EventIAPPoolData, overwriteRewardItems));

  visit(6, ROWS(SevenDaysProcessData, sevenDaysDatas));
  visit(6, ROWS(SevenDaysQuestDataBase, sevenQuestBases));
  visit(6, ROWS(SevenDayBuyGiftData, shopItemData));

  visit(7, ROWS(EventLuckyWheelData, items));
  visit(7, ROWS(EventLuckyWheelData, overwriteRewardItems));
  visit(7, ROWS(EventLuckyWheelBuyTokenData, shopItemData));

  visit(30, ROWS(AchievementHeroBox, achievementDailyDatas));
  visit(30, ROWS(TrialHeroData, trialDatas));
  visit(30, ROWS(UpcomingHeroProcessData, bonusReceiveRewards));
  visit(30, ROWS(UpcomingHeroBuyKeyData, shopItemData));
  visit(30, ROWS(UpcomingHeroEventCondition, eventConditions));
  visit(30, ROWS(UpcomingHeroEventDayQuest, upcomingHeroDayQuestDatas));
  visit(30, ROWS(UpcomingHeroExchangeResourcesData, exchangeResourceses));
  visit(30, ROWS(UpcomingHeroProcessData, conditions));
  visit(30, ROWS(UpcomingHeroEventQuest, upcomingHeroQuestBases));
  visit(30, ROWS(UpcomingHeroRewardBoxNormalData, exchangeResourceses));
  visit(30, ROWS(UpcomingHeroRewardBoxVipData, exchangeResourceses));
  visit(30, ROWS(UpcomingHeroProcessData, receiveRewards));
  visit(30, ROWS(UpcomingHeroUpgradeBoxData, upgradeBoxData));

  visit(
      31, []() -> auto& { return container()->GetBattlePassBuyTokenData().items; });
  visit(
      31, []() -> auto& { return container()->GetBattlePassConditionData().battlePassConditions; });
  visit(
      31, []() -> auto& { return container()->GetBattlePassLevelData().items; });
  visit(
      31, []() -> auto& { return container()->GetBattlePassQuestDataBase().battlePassQuestBases; });
#undef ROWS
}

}  // namespace Drevan
