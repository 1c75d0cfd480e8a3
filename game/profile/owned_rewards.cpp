#include "game/profile/owned_rewards.h"

#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

bool IsOwnedAlready(const Reward& reward) {
  const UserHeroData& heroes = UserHeroes();
  return (reward.type == ResourceType::Hero && heroes.CheckHeroUnlocked(reward.id)) ||
         (reward.type == ResourceType::SkinHero && heroes.CheckSkinUnlocked(reward.id));
}

std::vector<Reward> WithoutOwned(std::span<const Reward> rewards, const std::vector<OverwriteReward>& others) {
  constexpr int worth = 150;  // gems
  std::vector<Reward> all;
  for (const Reward& reward : rewards) {
    const auto got = IsOwnedAlready(reward) ? OverwrittenReward(others, reward) : std::vector{reward};
    for (const Reward& one : got)
      all.push_back(IsOwnedAlready(one) ? Reward::Create(ResourceType::Money, MoneyType::Diamond, worth) : one);
  }
  return Reward::MergeRewards({all});
}

}  // namespace Drevan
