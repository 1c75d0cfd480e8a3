#pragma once

#include <algorithm>

#include "game/battle/units/dummy.h"
#include "game/battle/units/hero_kind.h"

namespace Drevan {

// Whether those who look for heroes mean this ally, too. A hero's copies say so by the number that they share with him;
// who was only summoned has none.
inline bool CountsAsHero(const Dummy* ally) { return std::ranges::count(HeroKind::All(), ally->Id()) > 0; }

}  // namespace Drevan
