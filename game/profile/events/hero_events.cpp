#include "game/profile/events/hero_events.h"

#include "game/core/event_ids.h"
#include "game/core/ports/online.h"
#include "game/data/hero_events.h"
#include "game/data/open_events.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/lists.h"
#include "game/profile/tables.h"
#include "game/profile/user_campaign_data.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

bool HeroAcademyUserData::CheckCanShow() {
  if (isOpen) return TimeRemain() > 0 || Close();
  if (timeEnd > 0) return false;
  Open(RowAt(EventTable<HeroAcademyCondition>().packConditions, 0).duration);
  return true;
}

bool DayByDayQuests::CanUnlockNewDay() const { return CheckCanResetNewDay() && currentDay < DayCount(); }

void DayByDayQuests::ResetQuest() {
  currentDay++;
  SetTimeResetNewDay();
}

void DayByDayQuests::CalculateQuest() {
  if (!CanUnlockNewDay()) return;
  ResetQuest();
  UserData::Instance().Save();
  Port<CloudSave>::Get().AutoSave(false);
}

int HeroChallengeUserData::DayCount() const {
  return int(EventTable<HeroChallengeDayQuest>().heroChallengeDayQuestDatas.size());
}

int UpcomingHeroEventQuestUserData::DayCount() const {
  return int(EventTable<UpcomingHeroEventDayQuest>().upcomingHeroDayQuestDatas.size());
}

void UpcomingHeroEventQuestUserData::ResetAllEventQuest() {
  DropMoney(MoneyType::UpcomingHeroQuestActivityPoint);
  dictQuestData.Clear();
  listCheatOpened.clear();
}

int UpcomingHeroEventQuestUserData::GetCheatCanReceive() const {
  std::int64_t points = UserData::Instance().GetMoney(MoneyType::UpcomingHeroQuestActivityPoint);
  const auto& chests = EventTable<UpcomingHeroProcessData>().conditions;
  return int(std::count_if(chests.begin(), chests.end(), [&](auto& chest) {
    return points >= chest.achievePoint && !Contains(listCheatOpened, chest.processId);
  }));
}

bool NewHeroEventUserData::CheckCanShow() {
  const auto& condition = RowAt(EventTable<NewHeroEventCondition>().eventConditions, 0);
  return CheckWindow({condition.startTime, condition.endTime},
                     UserData::Instance().campaignData->IsUnlockedStage(0, condition.mapUnlock));
}

void HeroBoxEvent::ResetNewDay() {
  countExchangeBox = countExchangeKey = levelBox = 0;
  canUpgrade = true;
  UserData::Instance().Save();
}

void HeroBoxEvent::ResetEvent() {
  countExchangeBox = countExchangeKey = levelBox = totalTotalActivityPoint = 0;
  canUpgrade = true;
  listCheatOpened.clear();
}

std::vector<AchievementDaily> HeroBoxEvent::GetAchievements() {
  return EventTable<AchievementHeroBox>().achievementDailyDatas;
}

bool HeroBoxEvent::CanRecieveCheatProcess() const {
  const auto& chests = EventTable<AchievementHeroBox>().achievementDailyDatas;
  return std::any_of(chests.begin(), chests.end(), [&](auto& chest) {
    return chest.pointRequire <= totalTotalActivityPoint && !Contains(listCheatOpened, chest.achievementId);
  });
}

bool HeroBoxEvent::CanUseKeyAndBox() {
  UserData& user = UserData::Instance();
  return user.GetMoney(MoneyType::KeyNewHero) > 1 && user.GetMoney(MoneyType::BoxNewHero) > 1;
}

bool UpcomingHeroEventUserData::CheckCanShow() {
  const auto& rows = OnlineEventTable<UpcomingHeroEventCondition>().eventConditions;
  const CorvelUtils::EventCondition* condition = FindEventCondition(EventIds::EVENT_UPCOMING_HERO);
  return condition && !rows.empty() &&
         CheckWindow({condition->StartTime, condition->EndTime},
                     UserData::Instance().campaignData->IsUnlockedStage(0, rows.front().mapUnlock),
                     [&] { ResetEvent(); });
}

void UpcomingHeroEventUserData::ResetEvent() {
  heroIdRent = 0;
  endTimeTrial = 0;
  UserData::Instance().userEventData->upcomingHeroEventQuestUserData->ResetAllEventQuest();
  heroBoxEvent.ResetEvent();
  for (int money : {MoneyType::KeyNewHero, MoneyType::BoxNewHero})
    DropMoney(money, "new_hero_event_reset_sources", "new_hero_event");
}

void UpcomingHeroEventUserData::SetStartTrialHero() {
  endTimeTrial = TimeManager::NowInSeconds() + 86400;
  UserData::Instance().Save();
}

std::int64_t UpcomingHeroEventUserData::GetTimeRemainTrial() const { return SecondsUntil(endTimeTrial); }

bool UpcomingHeroEventUserData::IsGuestWaiting() {
  return CheckCanShow() && GetTimeRemainTrial() < 1 && heroIdRent < 1 &&
         !UserData::Instance().userHeroData->CheckHeroUnlocked(GuestId);
}

}  // namespace Drevan
