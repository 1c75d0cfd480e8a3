#include "game/core/time/local_time.h"

#include <ctime>

namespace Drevan {

DateTime ToLocalTime(DateTime utc) {
  const std::time_t time = std::chrono::system_clock::to_time_t(utc);
  std::tm local{};
  localtime_r(&time, &local);
  return utc + std::chrono::seconds(local.tm_gmtoff);
}

}  // namespace Drevan
