#include "game/profile/events/community.h"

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

}  // namespace Drevan
