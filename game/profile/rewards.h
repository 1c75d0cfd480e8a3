#pragma once

#include <span>
#include <string>

#include "game/data/reward.h"

namespace Drevan {

// The one way in which the player gets something, wherever it comes from. `source` and `sourceId` name that in reports.
// What is random or packed has to go through GenRewards() first.
void Grant(std::span<const Reward> rewards, const std::string& source, const std::string& sourceId = "",
           bool isPurchase = false);
void Grant(const Reward& reward, const std::string& source, const std::string& sourceId = "", bool isPurchase = false);

// Random and packed rewards become what the player gets. What a gift code does happens here.
std::vector<Reward> GenRewards(std::span<const Reward> rewards);
// A spell that is already held comes as copies, and as fragments once there are enough of them.
Reward CreateSpellReward(int spellId);

// What a gift code's server answered. Throws a FileError that says what is wrong with it: unknown kinds, or more than
// anybody would give.
RewardContainer ReadGiftRewards(std::string document);

}  // namespace Drevan
