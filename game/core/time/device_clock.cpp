#include "game/core/time/device_clock.h"

#include <ctime>

#include "engine/time/frame.h"

namespace Drevan {

using namespace std::chrono;

static std::optional<DateTime> frameStart;

// Goes on while the machine sleeps.
static double SecondsSinceBoot() {
  timespec now;
  clock_gettime(CLOCK_BOOTTIME, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

static const double start = SecondsSinceBoot();

double DeviceClock::SecondsSinceStartup() { return frameStart ? Engine::Time::RealNow() : SecondsSinceBoot() - start; }

DateTime DeviceClock::UtcNow() {
  if (!frameStart) return time_point_cast<milliseconds>(system_clock::now());
  return *frameStart + milliseconds(std::llround(Engine::Time::RealNow() * 1000));
}

void DeviceClock::FollowFrames(DateTime start) { frameStart = start; }

void DeviceClock::FollowDevice() { frameStart.reset(); }

void DeviceClock::Move(milliseconds by) {
  if (!frameStart) throw std::logic_error("only a clock that follows the frames can be moved");
  *frameStart += by;
}

}  // namespace Drevan
