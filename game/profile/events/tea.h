#pragma once

#include "game/profile/events/live_event.h"
#include "game/profile/offers.h"
#include "game/profile/quest_user_data.h"

namespace Drevan {

// Stay for Tea: gifts for time spent playing, each day anew.
class ViralOnlineUserData : public BaseBundleData, public LiveEvent, public DailyReset {
 public:
  bool CheckCanShow() override;
  void InsertData(const QuestItems& listDatabase) { AddBlankRecords(listQuestData, listDatabase); }
  const std::vector<QuestRecord>& GetListQuestUserData() const { return listQuestData; }
  bool CanClaimAnyReward() const;
  bool IsWaiting() const override { return CanClaimAnyReward(); }
  static std::int64_t GetTimeRemainResetNewDay();  // also before the first reset
  void HandleResetNewDay();
  void ResetPlayerProgressByDay();  // the time counts from now
  void HandleResetNewSeason(std::int64_t newSeasonId);

  std::vector<QuestRecord> listQuestData;
  bool usedToOpen = false;
};

}  // namespace Drevan
