#pragma once

#include "game/profile/events/live_event.h"
#include "game/profile/offers.h"
#include "game/profile/quest_user_data.h"

namespace Drevan {

enum class CommunityChannel { Facebook, Discord, FacebookGroup, All };  // the last one only asks for all others
ENUM(CommunityChannel, Facebook, Discord, FacebookGroup, All)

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

// Gifts for time spent playing, each day anew.
class ViralOnlineUserData : public BaseBundleData, public LiveEvent, public DailyReset {
 public:
  bool CheckCanShow() override;
  void InsertData(const QuestItems& listDatabase) { AddBlankRecords(listQuestData, listDatabase); }
  const std::vector<QuestRecord>& GetListQuestUserData() const { return listQuestData; }
  bool CanClaimAnyReward() const;
  bool IsWaiting() const override { return CanClaimAnyReward(); }
  static std::int64_t GetTimeRemainResetNewDay();  // also before the first reset
  void HandleResetNewDay();
  void ResetPlayerProgressByDay();
  void HandleResetNewSeason(std::int64_t newSeasonId);

  std::vector<QuestRecord> listQuestData;
  bool usedToOpen = false;
};

}  // namespace Drevan
