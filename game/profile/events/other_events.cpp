#include "game/profile/events/other_events.h"

#include "game/core/event_ids.h"
#include "game/data/open_events.h"
#include "game/profile/user_data.h"

namespace Drevan {

CommunityEventUserData::JoinCommunityNotice* CommunityEventUserData::Find(CommunityChannel channel) {
  if (joinCommunityNotices.empty())
    joinCommunityNotices = {
        {CommunityChannel::Facebook}, {CommunityChannel::Discord}, {CommunityChannel::FacebookGroup}};
  auto found = std::find_if(joinCommunityNotices.begin(), joinCommunityNotices.end(),
                            [&](const JoinCommunityNotice& notice) { return notice.channel == channel; });
  return found == joinCommunityNotices.end() ? nullptr : &*found;
}

bool CommunityEventUserData::IsReceivedReward(CommunityChannel channel) {
  const JoinCommunityNotice* notice = Find(channel);
  if (channel != CommunityChannel::All) return !notice || notice->receivedReward;
  return std::all_of(joinCommunityNotices.begin(), joinCommunityNotices.end(),
                     [](const JoinCommunityNotice& each) { return each.receivedReward; });
}

bool CommunityEventUserData::SetAsClaimedReward(CommunityChannel channel) {
  JoinCommunityNotice* notice = Find(channel);
  return notice && !std::exchange(notice->receivedReward, true);
}

RECORD_OF(ViralOnlineUserData, BaseBundleData, listQuestData, timeResetNewDay, usedToOpen, seasonId)
static const AddLiveEvent<ViralOnlineUserData> tea{EventIds::VIRAL_ONLINE, "viral_tab_name", "ViralOnlineUserData"};

bool ViralOnlineUserData::CheckCanShow() {
  const CorvelUtils::EventCondition* condition = Condition();
  if (!condition) return false;
  std::int64_t now = TimeManager::NowInSeconds();
  // Its own time runs from the player's first look; the event closes with the server's.
  bool isListed = timeEnd < 1 || (condition->StartTime <= now && now <= condition->EndTime);
  if (isOpen) return isListed || Close();
  if (isListed) Open(condition->EndTime - condition->StartTime);
  return isListed;
}

bool ViralOnlineUserData::CanClaimAnyReward() const {
  return std::any_of(listQuestData.begin(), listQuestData.end(), [](auto& record) { return record->IsCanReceive(); });
}

std::int64_t ViralOnlineUserData::GetTimeRemainResetNewDay() {
  return SecondsUntil(TimeManager::EndTimeOfDaySeconds());
}

void ViralOnlineUserData::HandleResetNewDay() {
  SetTimeResetNewDay();
  listQuestData.clear();
}

void ViralOnlineUserData::ResetPlayerProgressByDay() {
  for (const QuestRecord& record : listQuestData) record->received = 0, record->durationTime = 0;
}

void ViralOnlineUserData::HandleResetNewSeason(std::int64_t newSeasonId) {
  seasonId = newSeasonId;
  usedToOpen = false;
  HandleResetNewDay();
}

}  // namespace Drevan
