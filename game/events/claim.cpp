#include "game/events/claim.h"

#include "game/core/base/text_format.h"
#include "game/core/ports/online.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

bool IsOwnedAlready(const Reward& reward) {
  const UserHeroData& heroes = *UserData::Instance().userHeroData;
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

std::vector<Reward> GrantEventRewards(std::span<const Reward> rewards, const std::string& source,
                                      const std::string& sourceId) {
  std::vector<Reward> gifts = Reward::GenRewards(WithoutOwned(rewards));
  Reward::AddToUserData(gifts, source, sourceId);
  for (const Reward& gift : gifts) {
    const bool isHero = gift.type == ResourceType::Hero;
    if (!isHero && gift.type != ResourceType::SkinHero) continue;
    const std::string kind = isHero ? "hero" : "hero_skin", id = std::to_string(gift.id);
    Port<Analytics>::Get().LogResource(kind, kind, id, kind + "_" + id, 1, 0, source, id, false);
  }
  return gifts;
}

}  // namespace Drevan
