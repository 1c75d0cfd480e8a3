#include "game/profile/events/seven_days.h"

#include "engine/base/random.h"
#include "game/core/event_ids.h"
#include "game/data/season_events.h"
#include "game/profile/tables.h"
#include "game/profile/user_data.h"

namespace Drevan {

bool EventSevenDaysUserData::CheckCanShow() {
  bool canShow = CheckSeason(EventIds::EVENT_SEVEN_DAYS, true);  // days are counted all the time
  if (!canShow && FindEventCondition(EventIds::EVENT_SEVEN_DAYS)) DropQuests();
  return canShow;
}

const QuestItems* EventSevenDaysUserData::GetQuestsToday() const { return _mapQuest.Find(std::clamp(day - 1, 0, 6)); }

void EventSevenDaysUserData::StopQuests() {
  for (auto& [day, quests] : _mapQuest)
    for (const auto& quest : quests) quest->CleanEventQuest();
}

void EventSevenDaysUserData::DropQuests() {
  StopQuests();
  _mapQuest.Clear();
}

void EventSevenDaysUserData::StartQuestsToday() {
  StopQuests();
  const QuestItems* quests = GetQuestsToday();
  if (!quests) return;
  for (const auto& quest : *quests) {
    // After a start each has a copy of its record, and has to count into the one in the list.
    for (const QuestRecord& record : listQuestData)
      if (record->id == quest->questId) quest->InsertData(record, true);
    quest->Init();
  }
}

void EventSevenDaysUserData::ReadQuests() {
  if (!_mapQuest.Empty()) return StartQuestsToday();
  int count = int(EventTable<SevenDaysQuestDataBase>().sevenQuestBases.size());
  if (count == 0) return;
  for (int today = 0; today < 7; today++) {
    // Neighbouring days share nothing but the last quest, which belongs to each of them.
    std::vector<int> pool, drawn;
    for (int i = today % 2; i < count - 1; i += 2) pool.push_back(i);
    while (drawn.size() < 3 && !pool.empty()) {
      auto place = pool.begin() + Engine::Random::Game().Int(0, int(pool.size()));
      drawn.push_back(*place);
      pool.erase(place);
    }
    drawn.push_back(count - 1);
    CreateQuest(today, drawn);
  }
  StartQuestsToday();
  UserData::Instance().Save();
}

void EventSevenDaysUserData::CreateQuest(int day, const std::vector<int>& idQuests) {
  QuestItems quests;
  for (int id : idQuests) {
    const SevenDaysQuest& definition = RowAt(EventTable<SevenDaysQuestDataBase>().sevenQuestBases, id);
    std::shared_ptr<QuestItem> quest = Port<QuestBooks>::Get().CreateQuest(definition.questType);
    if (!quest) continue;
    quest->InitData(definition);
    quests.push_back(std::move(quest));
  }
  if (!quests.empty()) _mapQuest[day] = std::move(quests);
}

void EventSevenDaysUserData::InsertData(const QuestItems* listDatabase) {
  if (!listDatabase) return;
  listQuestData.clear();
  AddBlankRecords(listQuestData, *listDatabase);
  for (std::size_t i = 0; i < listQuestData.size(); i++) (*listDatabase)[i]->InsertData(listQuestData[i], true);
}

void EventSevenDaysUserData::HandleNewDay() {
  day++;
  ReadQuests();
  InsertData(GetQuestsToday());
  UserData::Instance().Save();
}

bool EventSevenDaysUserData::CheckCanClaim() const {
  const QuestItems* quests = GetQuestsToday();
  return quests && std::any_of(quests->begin(), quests->end(), [](auto& quest) { return quest->IsCanReceive(); });
}

void EventSevenDaysUserData::AddPointProcess(int point) {
  UserData::Instance().AddMoney(MoneyType::EventSevenDaysCheckPoint, point, "");
}

void EventSevenDaysUserData::HandleResetNewSeason(std::int64_t newSeasonId) {
  seasonId = newSeasonId;
  DropQuests();
  listQuestData.clear();
  listChestOpened.clear();
  day = 0;
  DropMoney(MoneyType::EventSevenDaysCheckPoint);
}

}  // namespace Drevan
