#include "game/core/time/time_manager.h"

#include "game/core/time/local_time.h"
#include "tests/game/core/game_world.h"

namespace Drevan {
namespace {

using namespace std::chrono;

TEST_F(GameTest, TheServersTimeHoldsOnceItIsKnown) {
  Frames(100, 0.1f);
  EXPECT_EQ(TimeManager::NowUtc(), noon + 10s);

  DateTime server = noon + hours(30);
  TimeManager::Setup(noon, false);
  TimeManager::Setup(server, true);
  EXPECT_EQ(TimeManager::NowUtc(), server);  // not moved by the time before the answer
  TimeManager::Setup(noon, true);
  DeviceClock::FollowFrames(noon - days(400));
  TimeManager::SetNextDay();
  Frames(20, 0.1f);
  EXPECT_EQ(TimeManager::NowUtc(), server + 2s);

  // A skipped day counts from the device's time.
  DeviceClock::FollowFrames(noon);
  LaunchFlags::Current().cheatNewDay = true;
  EXPECT_EQ(TimeManager::GetMidnightTime(), floor<days>(noon) + days(1));
}

TEST_F(GameTest, WhoMovesTheClockMovesNoCountdown) {
  Frames(10, 0.1f);
  DeviceClock::Move(days(1));
  EXPECT_EQ(TimeManager::NowUtc(), noon + days(1) + 1s);
  DeviceClock::Move(-days(31));
  EXPECT_EQ(TimeManager::NowUtc(), noon - days(30) + 1s);
  EXPECT_NEAR(DeviceClock::SecondsSinceStartup(), 1, 1e-3);
}

TEST_F(GameTest, DaysStartAtMidnight) {
  std::int64_t midnight = TimeManager::ToSeconds(floor<days>(noon));
  EXPECT_EQ(TimeManager::GetStartTimeOfDaySeconds(), midnight);
  EXPECT_EQ(TimeManager::GetEndTimeOfDaySeconds(), midnight + 86399);
  EXPECT_EQ(TimeManager::GetEndTimeOfDaySeconds(2), midnight + 3 * 86400 - 1);
  EXPECT_EQ(TimeManager::GetEndTimeOfDaySecondsRemain(), 43199);
  std::int64_t week = TimeManager::GetEndTimeOfWeekSeconds();
  EXPECT_EQ(week % 86400, 0);
  EXPECT_GT(week, midnight);
  EXPECT_LE(week, midnight + 7 * 86400);
}

TEST_F(GameTest, ThePlayersClockShowsItsOwnTime) {
  const char* zone = std::getenv("TZ");
  const std::string before = zone ? zone : "";
  setenv("TZ", "Somewhere-2", 1);
  tzset();
  EXPECT_EQ(ToLocalTime(noon), noon + hours(2));
  zone ? setenv("TZ", before.c_str(), 1) : unsetenv("TZ");
  tzset();
}

TEST_F(GameTest, TimesAsTexts) {
  EXPECT_EQ(TimeManager::FormatSecondsToHHMMSS(90061), "25:01:01");
  EXPECT_EQ(TimeManager::FormatSecondsToHHMMSS(-5), "00:00:00");
  EXPECT_EQ(TimeManager::FormatByAutoDetect(90061), std::pair(std::string("1d 01:01:01"), false));
  EXPECT_EQ(TimeManager::FormatByAutoDetect(10800), std::pair(std::string("03:00:00"), true));
  EXPECT_FALSE(TimeManager::FormatByAutoDetect(10801).second);
  DateTime evening = sys_days(year(2024) / 3 / 5) + hours(17) + minutes(5);
  EXPECT_EQ(TimeManager::FormatToDDMMYYYYHHMM(evening), "5/3/2024 17:05");
  EXPECT_EQ(TimeManager::FormatSecondsToYyyymmdd(TimeManager::ToSeconds(evening)), "2024-03-05");
  EXPECT_EQ(TimeManager::FormatTimeToDays(evening), 20240305);
  EXPECT_EQ(TimeManager::FormatTimeToSeconds(evening), 20240305050500);
  EXPECT_EQ(TimeManager::ToDateTimeFromLongString("20240305050500"), evening - hours(12));
  for (const char* bad : {"20240305170500", "20240230010000", "2024", ""})
    EXPECT_EQ(TimeManager::ToDateTimeFromLongString(bad), noon) << bad;
}

}  // namespace
}  // namespace Drevan
