#include "game/data/reward.h"

namespace Drevan {

std::vector<Reward> Reward::MergeRewards(std::initializer_list<std::span<const Reward>> lists) {
  std::vector<Reward> merged;
  for (std::span<const Reward> list : lists) {
    for (const Reward& reward : list) {
      auto same = std::find(merged.begin(), merged.end(), reward);
      if (same == merged.end()) {
        merged.push_back(reward);
      } else {
        same->number += reward.number;
      }
    }
  }
  return merged;
}

std::vector<Reward> Reward::GenRewards(std::span<const Reward> rewards) {
  return Port<RewardRules>::Get().GenRewards(rewards);
}

void Reward::AddToUserData(bool isSave, const std::string& source, const std::string& sourceId, bool isPurchase) const {
  Port<RewardRules>::Get().AddToUserData({this, 1}, isSave, source, sourceId, isPurchase);
}

void Reward::AddToUserData(std::span<const Reward> rewards, const std::string& source, const std::string& sourceId,
                           bool isPurchase) {
  Port<RewardRules>::Get().AddToUserData(rewards, true, source, sourceId, isPurchase);
}

}  // namespace Drevan
