#pragma once

#include <array>
#include <tuple>

#include "game/profile/events/hero_events.h"
#include "game/profile/events/user_event_data.h"
#include "game/quests/quest_book.h"

// The quests of live events.
namespace Drevan {

class BattlePassUserData;
class BingoEventUserData;
class ViralOnlineUserData;
struct DayQuests;

// A book whose records are in one event's part of the player's state, and which is read once that event can be shown.
// The operations stand beside the books, which are made there alone.
template <class State, class Base = QuestBook>
class EventBook : public Base {
 protected:
  static State& Saved();
  bool CanLoad() override;
  std::vector<QuestRecord> Records() const override;
  void InsertData(const QuestItems& quests) override;
};

// Up to three missions a day, an easy, a normal and a hard one. None comes twice in a row.
class BattlePassQuest : public EventBook<BattlePassUserData> {
 public:
  void ReadQuests() override;
  void ReadAllQuests();  // for trials

 protected:
  bool BeginAnew() override;
  void ReadQuestsBackup(const std::vector<QuestRecord>& data) override;
};

class HeroAcademyCheckinEvent : public EventBook<HeroAcademyUserData> {
 public:
  void ReadQuests() override;
};

class NewHeroEventQuest : public EventBook<NewHeroEventUserData> {
 public:
  void ReadQuests() override;
};

// Some quests for each day, and every day one more is open. Their ids hold the day, from 0, the quest of the table and
// its level.
class DayByDayBook : public QuestBook {
 public:
  static int GetQuestIdConvert(int day, int questId, int level) { return DayByDayQuests::IdOf(day, questId, level); }
  static std::tuple<int, int, int> GetQuestId(int id) { return {id / 10000, id % 10000 / 100, id % 100}; }

  int GetCountCanReceive() const override;  // of the days that are open
  // Here days count from 1.
  QuestItems GetQuestsByDay(int day) const;
  int GetCountCanReceiveByDay(int day) const;

 protected:
  virtual int CurrentDay() const = 0;
  template <class Table>
  void ReadDays(const std::vector<DayQuests>& days, const Table& definitions);
};

class HeroChallengeQuestEvent : public EventBook<HeroChallengeUserData, DayByDayBook> {
 public:
  void ReadQuests() override;

 protected:
  bool BeginAnew() override;
  int CurrentDay() const override;
};

class UpcomingHeroQuestEvent : public EventBook<UpcomingHeroEventQuestUserData, DayByDayBook> {
 public:
  void ReadQuests() override;

 protected:
  bool BeginAnew() override;
  int CurrentDay() const override;
};

// A board of three by three quests, shuffled each season. Full lines pay.
class BingoQuestEvent : public EventBook<BingoEventUserData> {
 public:
  void ReadQuests() override;
  void UpdateDataQuests(const std::vector<QuestRecord>& data, bool isRefresh) override;
  int GetCountCanReceive() const override;  // lines
  std::array<bool, 9> CheckBingo() const;

 protected:
  bool BeginAnew() override;

 private:
  std::int64_t season = 0;  // whose table was read
};

// Time spent playing.
class OnlineTimeCheckinEvent : public EventBook<ViralOnlineUserData> {
 public:
  void ReadQuests() override;
  QuestItems GetAllQuests() const;  // first what can be claimed, last what was

 protected:
  bool BeginAnew() override;
};

std::vector<std::unique_ptr<QuestBook>> MakeHeroEventBooks();    // those that the app brings along
std::vector<std::unique_ptr<QuestBook>> MakeOnlineEventBooks();  // those that a server opens

}  // namespace Drevan
