#include "game/core/time/local_time.h"

#include <ctime>

namespace Drevan {

DateTime ToLocalTime(DateTime utc) {
  // Not by the system clock's own way, whose nanoseconds don't reach back to the year 1 of a date that was never set.
  const std::time_t time = std::chrono::floor<std::chrono::seconds>(utc).time_since_epoch().count();
  std::tm local{};
  localtime_r(&time, &local);
  return utc + std::chrono::seconds(local.tm_gmtoff);
}

}  // namespace Drevan
