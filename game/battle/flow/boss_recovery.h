#pragma once

#include <array>

namespace Drevan {

// After new lives the present wave begins again. Four stages have a boss whose phases follow the waves: he stays, or
// comes back in the phase that belongs to the wave.
struct BossRecovery {
  static constexpr std::array stays = {3017, 30351, 3020, 3037, 3038};
  static void Restore();  // once the wave has begun again
};

}  // namespace Drevan
