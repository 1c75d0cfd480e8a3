#include "game/profile/events/claim.h"

#include "game/core/ports/online.h"
#include "game/data/reward.h"

namespace Drevan {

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
