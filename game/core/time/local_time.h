#pragma once

#include "game/core/time/device_clock.h"

namespace Drevan {

// What a clock on the player's wall shows at that moment.
DateTime ToLocalTime(DateTime utc);

}  // namespace Drevan
