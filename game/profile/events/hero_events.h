#pragma once

#include "game/profile/events/base_event.h"
#include "game/profile/offers.h"
#include "game/profile/quest_user_data.h"

// Events about one hero.
namespace Drevan {

struct AchievementDaily;
struct DayQuests;

// Runs once for each player, from its first look.
class HeroAcademyUserData : public BaseBundleData {
 public:
  bool CheckCanShow() override;
  void InsertData(const QuestItems& listDatabase) { AddBlankRecords(listQuestData, listDatabase); }
  // Of lunches, homework and the road, which nobody can reach any more once the school is over.
  void PayWaiting(const PayGifts& pay);

  bool receivedExchange = false;  // the medals that were left were exchanged
  std::vector<QuestRecord> listQuestData;
};
RECORD_OF(HeroAcademyUserData, BaseBundleData, receivedExchange, listQuestData)

// Quests of which each day unlocks some more.
class DayByDayQuests : public QuestProgress, public DailyReset {
 public:
  virtual ~DayByDayQuests() = default;
  std::int64_t GetTimeRemainReset() const { return GetTimeRemainResetNewDay(); }
  bool CanUnlockNewDay() const;
  void ResetQuest();      // unlocks one more day
  void CalculateQuest();  // does so when it is time
  // A quest's id holds the day, from 0, the quest of the table and its level.
  static int IdOf(int day, int questId, int level) { return day * 10000 + questId * 100 + level; }
  void PayDays(const std::vector<DayQuests>& days, const PayGifts& pay, const char* source);

  int currentDay = 0;  // how many are unlocked

 protected:
  virtual int DayCount() const = 0;
};

class HeroChallengeUserData : public DayByDayQuests {
 protected:
  int DayCount() const override;
};
RECORD(HeroChallengeUserData, timeResetNewDay, currentDay, dictQuestData)

class UpcomingHeroEventQuestUserData : public DayByDayQuests {
 public:
  void ResetAllEventQuest();
  void PayWaiting(const PayGifts& pay);
  int GetCheatCanReceive() const;  // how many chests can be opened

  std::vector<int> listCheatOpened;

 protected:
  int DayCount() const override;
};
RECORD(UpcomingHeroEventQuestUserData, timeResetNewDay, currentDay, dictQuestData, listCheatOpened)

// Each time it opens it begins anew.
class NewHeroEventUserData : public BaseEventUserData, public QuestProgress {
 public:
  void PayWaiting(const PayGifts& pay) override;
  bool CheckCanShow() override;

  int numberBuyCrystalPack = 0, numberBuyRunePack = 0, numberBuySpellPack = 0;
};

// Boxes that keys open, and the points for it.
class HeroBoxEvent {
 public:
  void AddActivityPoint(int number) { totalTotalActivityPoint += number; }
  void SetLevelBox(int lv) { levelBox = lv; }
  void AddCountExchangeBox(int quantity) { countExchangeBox += quantity; }
  void AddCountExchangeKey(int quantity) { countExchangeKey += quantity; }
  void ResetNewDay();
  void ResetEvent();
  void PayWaiting(const PayGifts& pay);  // a parcel for each key, and then the chests
  static std::vector<AchievementDaily> GetAchievements();
  bool CanRecieveCheatProcess() const;  // a chest can be opened
  static bool CanUseKeyAndBox();        // there are two of each
  int GetTotalActivityPoint() const { return totalTotalActivityPoint; }
  int GetLevelBox() const { return levelBox; }

  int totalTotalActivityPoint = 0;
  int levelBox = 0;
  bool canUpgrade = false;  // once more today
  std::int64_t lastTimeClickExchangeBox = 0;
  int countExchangeBox = 0;
  std::int64_t lastTimeClickExchangeKey = 0;
  int countExchangeKey = 0;
  std::vector<int> listCheatOpened;
};
RECORD(HeroBoxEvent, totalTotalActivityPoint, levelBox, canUpgrade, lastTimeClickExchangeBox, countExchangeBox,
       lastTimeClickExchangeKey, countExchangeKey, listCheatOpened, COMPUTED(GetTotalActivityPoint),
       COMPUTED(GetLevelBox))

// Each time it opens it begins anew.
class UpcomingHeroEventUserData : public BaseEventUserData {
 public:
  static constexpr int GuestId = 1009;

  bool CheckCanShow() override;
  void PayWaiting(const PayGifts& pay) override;
  bool IsWaiting() const override { return heroBoxEvent.CanRecieveCheatProcess() || HeroBoxEvent::CanUseKeyAndBox(); }
  void HandleNewDay() override {
    if (!HadLastDay()) heroBoxEvent.ResetNewDay();
  }
  void ResetEvent();
  void SetStartTrialHero();  // for one day
  std::int64_t GetTimeRemainTrial() const;
  bool CanRent() const { return GetTimeRemainTrial() < 1 && heroIdRent < 1; }  // once while the event runs
  bool IsGuestWaiting();                                                       // who can still be lent

  bool usedToClickIconMainMenu = false;
  int heroIdRent = 0;
  std::int64_t endTimeTrial = 0;
  HeroBoxEvent heroBoxEvent;
};

}  // namespace Drevan
