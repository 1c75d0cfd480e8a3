#pragma once

#include "game/profile/quest_item.h"

namespace Drevan {

struct QuestTarget;

// A quest that counts what the game tells of. Its row in the table of targets says which event that is and how much it
// adds.
class CountedQuest : public QuestItem {
 public:
  void InsertData(QuestRecord userData, bool isRefresh) override;
  void Init() override;
  void CleanEventQuest() override;
  void CheckQuests() override;
  void GoToTarget() override;

  std::int64_t clockStart = 0;  // seconds, of what lasts; 0 while it doesn't run

 private:
  void CountWhatIsThere(bool isRefresh);
  void Hear();

  const QuestTarget* target = nullptr;  // while it listens
};

}  // namespace Drevan
