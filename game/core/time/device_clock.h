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

  // When runs without a clock of their own begin: on a Friday at noon.
  static constexpr DateTime firstDay{std::chrono::sys_days(std::chrono::year(2024) / 3 / 1) + std::chrono::hours(12)};
  static void FollowFrames(DateTime start);
  static void FollowDevice();
  // Puts the clock of such a run forward or back, as a player may do with his; what has passed since startup stays.
  static void Move(std::chrono::milliseconds by);
};

}  // namespace Drevan
