#pragma once

#include "game/core/time/time_manager.h"

// Days and stamps as the player's state keeps them.
namespace Drevan {

constexpr DateTime noDate{std::chrono::sys_days(std::chrono::year(1) / 1 / 1)};

inline bool IsToday(DateTime date) { return TimeManager::ToDays(date) == TimeManager::NowInDays(); }
inline std::int64_t SecondsUntil(std::int64_t time) { return time - TimeManager::NowInSeconds(); }
inline std::int64_t SecondsUntilMidnight() { return 86400 - TimeManager::NowInSeconds() % 86400; }

// The stamp of what starts anew each day. Countdowns to it end in the last second of a day, so that second already
// counts as the next day.
inline std::int64_t NextNewDay() {
  std::int64_t end = TimeManager::EndTimeOfDaySeconds();
  return SecondsUntil(end) < 1 ? end + 86400 : end;
}
// A stamp from more than a day ahead was set while the clock was wrong.
inline bool IsNewDay(std::int64_t stamp) { return SecondsUntil(stamp) < 1 || SecondsUntil(stamp) > 86400; }

// The player was here on a later day already, so one of the two clocks was wrong, and it may be this one. What he has
// neither ends nor moves by it. An earlier clock is believed on its second day; at once when it goes on where he was
// before that later day.
bool IsClockInDoubt();

// What began while the clock was ahead begins now.
inline void BeginByNow(std::int64_t& start, std::int64_t& end) {
  const std::int64_t ahead = SecondsUntil(start);
  if (ahead > 0) start -= ahead, end -= ahead;
}

// Part of a record that has something to start anew each day.
class DailyReset {
 public:
  std::int64_t GetTimeRemainResetNewDay() const { return SecondsUntil(timeResetNewDay); }
  bool CheckCanResetNewDay() const { return IsNewDay(timeResetNewDay); }
  void SetTimeResetNewDay() { timeResetNewDay = NextNewDay(); }

  std::int64_t timeResetNewDay = 0;
};

}  // namespace Drevan
