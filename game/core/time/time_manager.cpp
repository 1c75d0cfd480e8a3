#include "game/core/time/time_manager.h"

#include <langinfo.h>

#include <clocale>

#include "engine/base/log.h"
#include "engine/time/frame.h"
#include "game/core/base/text_format.h"
#include "game/core/launch_flags.h"
#include "game/core/text/localization.h"
#include "game/core/text/tongue.h"

namespace Drevan {

using namespace std::chrono;
using Engine::Log::Info;

namespace {

struct State {
  bool isSynced = false;
  DateTime baseTime;    // the server's
  double baseReal = 0;  // when that was
  int nextDays = 0;     // skipped by testers
  DateTime stopwatch;
};
State state;

struct Parts {
  std::int64_t year, month, day, hour, minute, second;
};

Parts Split(DateTime time) {
  auto midnight = floor<days>(time);
  year_month_day date(midnight);
  hh_mm_ss clock(floor<seconds>(time - midnight));
  return {int(date.year()),      unsigned(date.month()),  unsigned(date.day()),
          clock.hours().count(), clock.minutes().count(), clock.seconds().count()};
}

std::string Clock(std::int64_t seconds) {
  return Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

// 0 is Sunday.
unsigned FirstDayOfWeek() {
  static const unsigned first = [] {
    locale_t device = newlocale(LC_TIME_MASK, "", nullptr);
    if (!device) return 0u;
    unsigned day = static_cast<unsigned char>(*nl_langinfo_l(_NL_TIME_FIRST_WEEKDAY, device));
    // Days are counted from a date that is a Sunday or a Monday.
    bool fromMonday = reinterpret_cast<std::uintptr_t>(nl_langinfo_l(_NL_TIME_WEEK_1STDAY, device)) == 19971201;
    freelocale(device);
    return (day - 1 + fromMonday) % 7;
  }();
  return first;
}

}  // namespace

void TimeManager::Setup(DateTime timeServer, bool isSyncSuccess) {
  if (state.isSynced && !LaunchFlags::Current().cheatNewDay) return;
  state.isSynced = isSyncSuccess;
  if (isSyncSuccess) {
    state.baseTime = timeServer;
    state.baseReal = DeviceClock::SecondsSinceStartup();
    Info("[Time] Delta Seconds With Server: " +
         std::to_string(duration<double>(timeServer - DeviceClock::UtcNow()).count()));
  }
  Info("[Time] Current time UTC: " + FormatToDDMMYYYYHHMM(NowUtc()));
  Info(std::string("[Time] Is sync time success: ") + (isSyncSuccess ? "true" : "false"));
}

bool TimeManager::IsSyncedTimeWithServer() { return state.isSynced; }
void TimeManager::SetIsSyncedTimeWithServer(bool isSynced) { state.isSynced = isSynced; }
void TimeManager::SetNextDay() { state.nextDays++; }
void TimeManager::Restart() { state = {}; }

DateTime TimeManager::NowUtc() {
  if (!state.isSynced || LaunchFlags::Current().cheatNewDay) return DeviceClock::UtcNow() + days(state.nextDays);
  return state.baseTime + milliseconds(std::llround((DeviceClock::SecondsSinceStartup() - state.baseReal) * 1000));
}

DateTime TimeManager::GetMidnightTime() { return floor<days>(NowUtc()); }
DateTime TimeManager::StartTimeOfDay() { return GetMidnightTime() + 999ms; }
DateTime TimeManager::EndTimeOfDay() { return GetMidnightTime() + days(1) - 1ms; }

std::int64_t TimeManager::GetEndTimeOfWeekSeconds() {
  auto today = floor<days>(NowUtc());
  unsigned ahead = (FirstDayOfWeek() + 7 - weekday(today).c_encoding()) % 7;
  return ToSeconds(today + days(ahead ? ahead : 7));
}

void TimeManager::SetTimeCountCurrent() { state.stopwatch = NowUtc(); }
std::int64_t TimeManager::GetTimeCountSeconds() { return (NowUtc() - state.stopwatch).count() / 1000; }

DateTime TimeManager::ToDateTimeFromLongString(const std::string& timeString) {
  auto number = [&](int from, int length) {
    return std::stoi(timeString.substr(std::size_t(from), std::size_t(length)));
  };
  if (timeString.size() == 14 &&
      std::all_of(timeString.begin(), timeString.end(), [](char c) { return c >= '0' && c <= '9'; })) {
    year_month_day date(year(number(0, 4)), month(unsigned(number(4, 2))), day(unsigned(number(6, 2))));
    int hour = number(8, 2), minute = number(10, 2), second = number(12, 2);
    if (date.ok() && hour >= 1 && hour <= 12 && minute < 60 && second < 60)
      return sys_days(date) + hours(hour % 12) + minutes(minute) + seconds(second);
  }
  Engine::Log::Error("no time: " + timeString);
  return NowUtc();
}

std::int64_t TimeManager::FormatTimeToDays(DateTime timeInput) {
  Parts parts = Split(timeInput);
  return (parts.year * 100 + parts.month) * 100 + parts.day;
}

std::int64_t TimeManager::FormatTimeToSeconds(DateTime timeInput) {
  Parts parts = Split(timeInput);
  std::int64_t hour = (parts.hour + 11) % 12 + 1;
  return ((FormatTimeToDays(timeInput) * 100 + hour) * 100 + parts.minute) * 100 + parts.second;
}

std::string TimeManager::FormatSecondsToYyyymmdd(std::int64_t time) {
  Parts parts = Split(ToDateTimeFromSeconds(time));
  return Format("{0:0000}-{1:00}-{2:00}", parts.year, parts.month, parts.day);
}

std::string TimeManager::FormatSecondsToHHMMSS(std::int64_t duration) {
  return Clock(std::max<std::int64_t>(duration, 0));
}

std::string TimeManager::FormatToDDMMYYYY(DateTime timeInput) {
  Parts parts = Split(timeInput);
  return Format(Tongue::Current().date, parts.year, parts.month, parts.day);
}

std::string TimeManager::FormatToDDMMYYYYHHMM(DateTime timeInput) {
  Parts parts = Split(timeInput);
  return FormatToDDMMYYYY(timeInput) + Format(" {0}:{1:00}", parts.hour, parts.minute);
}

std::pair<std::string, bool> TimeManager::FormatByAutoDetect(std::int64_t duration) {
  if (duration < 86400) return {FormatSecondsToHHMMSS(duration), duration <= 3 * 3600};
  const std::string day = Localization::Current().Get("common", "format_day");
  return {Format("{0}{1} {2}", duration / 86400, day, Clock(duration % 86400)), false};
}

std::string TimeManager::FormatSecondsToDdhhmmss(std::int64_t time, const std::string& formatDay,
                                                 const std::string& formatHour, const std::string& formatMinutes,
                                                 const std::string& formatSeconds) {
  // Asked each time, so that it follows the language.
  std::string pattern = Localization::Current().Get("gameplay", "format_dd_hh_mm_ss");
  if (!IsFormat(pattern, 4)) {
    Engine::Log::Error("no format of four numbers: " + pattern);
    return Phrase(pattern, 0, 0, 0, 0);
  }
  return Phrase(pattern, std::to_string(time / 86400) + formatDay, std::to_string(time / 3600 % 24) + formatHour,
                std::to_string(time / 60 % 60) + formatMinutes, std::to_string(time % 60) + formatSeconds);
}

float TimeManager::GetDeltaTime() { return Engine::Time::Delta(); }
void TimeManager::SetTimeScale(float time) { Engine::Time::SetScale(time); }
float TimeManager::GetTimeScale() { return Engine::Time::Scale(); }
float TimeManager::GetRealtimeSinceStartup() { return std::max(float(DeviceClock::SecondsSinceStartup()), 0.f); }

}  // namespace Drevan
