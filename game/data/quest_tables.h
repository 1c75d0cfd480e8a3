#pragma once

#include "game/data/quest.h"
#include "game/data/rows.h"

// The quests of every day and the achievements.
namespace Drevan {

struct DailyQuestDataBase {
  std::vector<QuestBase> questDaily;
  const QuestBase* GetQuestDataById(int questId) const { return FindRow(questDaily, &QuestBase::questId, questId); }
};
RECORD(DailyQuestDataBase, questDaily)

struct AchievementDataBase {
  std::vector<QuestBase> achievementDatas;
  const QuestBase* GetQuestDataById(int questId) const {
    return FindRow(achievementDatas, &QuestBase::questId, questId);
  }
};
RECORD(AchievementDataBase, achievementDatas)

// A chest that opens with enough points.
struct AchievementDaily {
  int achievementId = 0, pointRequire = 0;
  std::vector<Reward> rewards;
};
RECORD(AchievementDaily, achievementId, pointRequire, rewards)
struct AchievementDailyQuest {
  std::vector<AchievementDaily> achievementDailyDatas;
};
RECORD(AchievementDailyQuest, achievementDailyDatas)

}  // namespace Drevan
