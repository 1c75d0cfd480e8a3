#pragma once

#include "engine/record/record.h"
#include "game/data/quest.h"

namespace Drevan {

class QuestItem;

// What the player has done of one quest. The running quest counts into the very record that is saved, so both hold it.
struct QuestUserData {
  QuestUserData() = default;
  QuestUserData(int id, int count, int received, int complete)
      : id(id), count(count), received(received), complete(complete) {}

  bool IsComplete() const { return complete > 0; }
  bool IsReceived() const { return received > 0; }
  bool IsCanReceive() const { return IsComplete() && !IsReceived(); }

  int id = 0, count = 0;
  int received = 0, complete = 0;  // 1 for yes
  int level = 0;                   // from 0
  std::int64_t durationTime = 0;   // seconds, of quests that count time
};
RECORD(QuestUserData, id, count, received, complete, level, durationTime)

using QuestRecord = std::shared_ptr<QuestUserData>;
using QuestItems = std::vector<std::shared_ptr<QuestItem>>;

// Adds a blank record for each quest that has none yet.
void AddBlankRecords(std::vector<QuestRecord>& records, const QuestItems& quests);

// Marks those that can be claimed as claimed, and says what they give by the rows of their table.
template <class Row>
std::vector<Reward> TakeRewards(const std::vector<QuestRecord>& records, const std::vector<Row>& quests) {
  std::vector<Reward> all;
  for (const Row& quest : quests)
    for (const QuestRecord& record : records) {
      if (record->id != quest.questId || !record->IsCanReceive() || quest.infoQuests.empty()) continue;
      record->received = 1;
      const std::vector<Reward>& gifts = quest.infoQuests.front().rewards;
      all.insert(all.end(), gifts.begin(), gifts.end());
    }
  return all;
}

// Progress by quest id, as most events keep it.
class QuestProgress {
 public:
  void InsertData(const QuestItems& listDatabase);  // blank records for those that have none yet
  std::vector<QuestRecord> GetListQuestUserData() const;

  Engine::Dict<int, QuestRecord> dictQuestData;
};

}  // namespace Drevan
