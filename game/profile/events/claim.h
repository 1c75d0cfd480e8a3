#pragma once

#include "game/profile/owned_rewards.h"

// How events pay. Paying and marking happen in one frame, so a game that ends there has both or neither.
namespace Drevan {

// Grants, and reports heroes and outfits; gives what came of random rewards, to be shown.
std::vector<Reward> GrantEventRewards(std::span<const Reward> rewards, const std::string& source,
                                      const std::string& sourceId);

}  // namespace Drevan
