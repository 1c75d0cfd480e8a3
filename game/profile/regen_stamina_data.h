#pragma once

#include "engine/record/record.h"

namespace Drevan {

// When stamina comes back, in seconds; all 0 while nothing is missing.
struct RegenStaminaData {
  std::int64_t timeStart = 0;  // of the point that is coming
  std::int64_t nextTimeRegenSeconds = 0, timeRegenFullSeconds = 0;

  void ResetRegen() { *this = {}; }
};
RECORD(RegenStaminaData, timeStart, nextTimeRegenSeconds, timeRegenFullSeconds)

}  // namespace Drevan
