#include "game/data/season_events.h"

#include "game/core/time/time_manager.h"
#include "game/data/rows.h"

namespace Drevan {

const QuestBase* OnlineTimeQuestData::GetQuestById(int questId) const {
  return FindRow(onlineTimeQuestBases, &QuestBase::questId, questId);
}

const OnlineTimeConditionData::ViralOnlineEventCondition& OnlineTimeConditionData::GetData() const {
  return RowAt(onlineTimeConditions, 0);
}

std::int64_t OnlineTimeConditionData::TimeRemain() const { return GetData().endTime - TimeManager::NowInSeconds(); }

const EventExchangeRequireItem* EventExchangeData::GetRequireById(int id) const {
  return FindRow(requiredRewards, &EventExchangeRequireItem::itemId, id);
}
const EventExchangeReceiveItem* EventExchangeData::GetReceiveById(int id) const {
  return FindRow(receivedRewards, &EventExchangeReceiveItem::itemId, id);
}

const EventIAPPool::EventIAPPoolDataItem* EventIAPPool::EventIAPPoolData::GetItemById(int itemId) const {
  return FindRow(items, &EventIAPPoolDataItem::itemId, itemId);
}

const SevenDaysQuest* SevenDaysQuestDataBase::GetQuestById(int questId) const {
  return FindRow(sevenQuestBases, &SevenDaysQuest::questId, questId);
}

}  // namespace Drevan
