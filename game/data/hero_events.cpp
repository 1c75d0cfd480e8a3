#include "game/data/hero_events.h"

#include "game/core/base/random_from_distribution.h"

namespace Drevan {

void UpcomingHeroQuestBase::CopyQuestData(const UpcomingHeroQuestBase& from, int level) {
  QuestBase::CopyQuestData(from, level);
  skipPrice = from.skipPrice;
  skipMoneyType = from.skipMoneyType;
}

const UpcomingHeroProcessData::UpcomingHeroProcessItemData* UpcomingHeroProcessData::GetReceiveRewardsByProcessId(
    int processId) const {
  return FindRow(receiveRewards, &UpcomingHeroProcessItemData::processId, processId);
}
const UpcomingHeroProcessData::UpcomingHeroProcessItemData* UpcomingHeroProcessData::GetBonusRewardsByProcessId(
    int processId) const {
  return FindRow(bonusReceiveRewards, &UpcomingHeroProcessItemData::processId, processId);
}
const UpcomingHeroProcessData::UpcomingHeroConditionItemData* UpcomingHeroProcessData::GetConditionByProcessId(
    int processId) const {
  return FindRow(conditions, &UpcomingHeroConditionItemData::processId, processId);
}

std::pair<const Reward&, int> DrawBoxReward(const std::vector<BoxReward>& box) {
  std::vector<float> weights;
  for (const BoxReward& each : box) weights.push_back(float(each.rate));
  int index = box.empty() ? 0 : RandomFromDistribution::RandomChoiceFollowingDistribution(weights);
  return {RowAt(box, index).reward, index};
}

}  // namespace Drevan
