#pragma once

#include <span>

#include "game/data/reward.h"

namespace Drevan {

// A hero or an outfit that the player has already.
bool IsOwnedAlready(const Reward& reward);
// What the player gets for it: in place of what is owned comes what the event names, or gems.
std::vector<Reward> WithoutOwned(std::span<const Reward> rewards, const std::vector<OverwriteReward>& others = {});

}  // namespace Drevan
