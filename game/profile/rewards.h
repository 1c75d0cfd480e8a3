#pragma once

#include <string>

#include "game/data/reward.h"

namespace Drevan {

// What a gift code's server answered. Throws a FileError that says what is wrong with it: unknown kinds, or more than
// anybody would give.
RewardContainer ReadGiftRewards(std::string document);

}  // namespace Drevan
