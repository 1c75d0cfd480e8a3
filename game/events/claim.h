#pragma once

#include <span>

#include "game/data/season_events.h"

// How events pay. Paying and marking happen in one frame, so a game that ends there has both or neither.
namespace Drevan {

// A hero or an outfit that the player has already.
bool IsOwnedAlready(const Reward& reward);
// What the player gets for it: in place of what is owned comes what the event names, or gems.
std::vector<Reward> WithoutOwned(std::span<const Reward> rewards, const std::vector<OverwriteReward>& others = {});

// Grants, and reports heroes and outfits; gives what came of random rewards, to be shown.
std::vector<Reward> GrantEventRewards(std::span<const Reward> rewards, const std::string& source,
                                      const std::string& sourceId);

}  // namespace Drevan
