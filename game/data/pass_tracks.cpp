#include "game/data/pass_tracks.h"

#include "game/data/rows.h"

namespace Drevan {

std::vector<Reward> TrackStep::GetPremiumReward() const {
  return rewards.empty() ? std::vector<Reward>() : std::vector{rewards.back()};
}

bool TrackStep::IsCriticalPremiumReward() const {
  return !criticalRewards.empty() && criticalRewards[criticalRewards.size() > 1 ? 1 : 0] > 0;
}

int BattlePassLevelDatabase::GetBattlePassDataToken(int level) const { return RowUpToLevel(items, level).token; }
int GloryRoadDatabase::GetGloryDataPoint(int tierId) const { return RowUpToLevel(items, tierId).point; }

const BattlePassCondition::BattlePassEventCondition& BattlePassCondition::GetData() const {
  return RowAt(battlePassConditions, 0);
}

Reward BattlePassCondition::ExchangedReward(int token) const {
  return {ResourceType::Money, GetData().moneyTypeExchange, token * GetData().valueExchange, -1};
}

const BattlePassQuestBase* BattlePassQuestDataBase::GetQuestById(int questId) const {
  return FindRow(battlePassQuestBases, &BattlePassQuestBase::questId, questId);
}

}  // namespace Drevan
