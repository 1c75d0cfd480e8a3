#pragma once

#include <chrono>

namespace Drevan {

// A moment in UTC.
using DateTime = std::chrono::sys_time<std::chrono::milliseconds>;

// The device's clocks. A run that is driven by a script or a test has none of its own: there the date moves with the
// frames.
class DeviceClock {
 public:
  static DateTime UtcNow();
  // Seconds since the program began; no clock setting, pause or game speed touches them.
  static double SecondsSinceStartup();

  static void FollowFrames(DateTime start);
  static void FollowDevice();
};

}  // namespace Drevan
