#pragma once

namespace Drevan {

// Starts anew what goes by the day, when a day has begun since the last time; true when it did. All screens that show
// something of it call this first, so it doesn't matter which one is opened first.
bool RunDailyPass();
bool IsTodayGreeted();  // today's pass is over

}  // namespace Drevan
