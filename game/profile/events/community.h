#pragma once

#include "engine/record/record.h"

namespace Drevan {

NAMED_ENUM(CommunityChannel, Facebook, Discord, FacebookGroup, All)  // the last one only asks for all others

// Gifts for joining the game's communities.
class CommunityEventUserData {
 public:
  struct JoinCommunityNotice {
    CommunityChannel channel = CommunityChannel::Facebook;
    bool receivedReward = false;
  };

  bool IsReceivedReward(CommunityChannel channel);
  bool SetAsClaimedReward(CommunityChannel channel);  // false when it was already

  std::vector<JoinCommunityNotice> joinCommunityNotices;  // empty until it is first asked

 private:
  JoinCommunityNotice* Find(CommunityChannel channel);
};
RECORD(CommunityEventUserData::JoinCommunityNotice, channel, receivedReward)
RECORD(CommunityEventUserData, joinCommunityNotices)

}  // namespace Drevan
