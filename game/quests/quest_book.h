#pragma once

#include "game/profile/quest_item.h"

namespace Drevan {

class IEventQuest {
 public:
  virtual ~IEventQuest() = default;
  virtual void ReadQuests() = 0;  // makes the quests of its table
  virtual void UpdateDataQuests(const std::vector<QuestRecord>& data, bool isRefresh) = 0;
  virtual int GetCountCanReceive() const = 0;
  virtual bool CheckCanReceive() const = 0;  // there is something to claim
};

// The running quests of one list, in its order, joined to what the player has done of them. Each book says where its
// quests stand, where their records are saved, and when all begins anew.
class QuestBook : public IEventQuest, public Engine::Tracked {
 public:
  // Brings it up to date: after a start, on a new day, when a server's events or another state of the player's came.
  void Load();
  void Clear();  // its quests end; what is saved stays

  void UpdateDataQuests(const std::vector<QuestRecord>& data, bool isRefresh) override;
  int GetCountCanReceive() const override;
  bool CheckCanReceive() const override { return GetCountCanReceive() > 0; }

  // Marks those that can be claimed as claimed. What they give, summed up, is still to be granted, in the same frame.
  static std::vector<Reward> Collect(const QuestItems& list);

  const QuestItems& GetQuests() const { return quests; }
  std::shared_ptr<QuestItem> GetQuest(int questId) const;
  int GetIndexNextQuest() const;  // the id of the first one that isn't done; 0 when all are

 protected:
  virtual bool CanLoad() { return true; }
  // Whether a day or a season began since the last time, so that the table is read again. Old records are gone then.
  virtual bool BeginAnew() { return false; }
  // Goes on with the quests that have a record.
  virtual void ReadQuestsBackup(const std::vector<QuestRecord>& /*data*/) { ReadQuests(); }
  virtual bool IsRefresh() const { return false; }  // what was done before they began doesn't count
  virtual std::vector<QuestRecord> Records() const = 0;
  virtual void InsertData(const QuestItems& quests) = 0;  // blank records for those that have none

  template <class Row>
  void ReadAll(const std::vector<Row>& rows) {
    Clear();
    for (const Row& row : rows) Add(row);
  }
  void Add(const QuestBase& definition) { Add(definition, definition.questId); }
  void Add(const QuestBase& definition, int questId);

  QuestItems quests;

 private:
  bool HasAllOf(const std::vector<QuestRecord>& data) const;
};

}  // namespace Drevan
