// The one clock of the game's rules, and the game's calendar. At the start the time service is
// asked once; from its answer on "now" is the server's time and does not follow changes of the
// device's clock. Without an answer the device's clock serves for the rest of the run.
//
// A game day begins at midnight at UTC+8, that is at 16:00 UTC.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/DateTime.h"

namespace TimeUtil {
inline constexpr int SERVER_RRFRESH_HOUR = 16;  // UTC
inline constexpr std::int64_t SECONDS_PER_MINUTE = 60;
inline constexpr std::int64_t SECONDS_PER_HOUR = 3600;
inline constexpr std::int64_t SECONDS_PER_DAY = 86400;

// Asks the time service; called at launch.
void RequestServerTime();
bool RequestFinished();  // answered, failed or timed out
bool HasServerTime();

// Now, in Unix time.
std::int64_t GetRecentTimeStampInSeconds();
std::int64_t GetRecentTimeStampInMilliSeconds();
double GetRecentTimeStamp_FractionalPart();  // of the current second
DateTime Now();                              // local
DateTime UtcNow();

// An offset that is added to every reading and saved between runs. The developer console and a save
// import set it.
int LocalTimeOffsetInSenconds();
void SetLocalTimeOffset(int seconds);

// Unix seconds and dates. A date's kind is ignored: its value counts as UTC.
DateTime TimeStampInSecondsToUtcDateTime(std::int64_t time);
DateTime TimeStampInSecondsToLocalDateTime(std::int64_t time);
std::int64_t DateTimeToTimeStampInSeconds(DateTime date);

// Game days, in Unix seconds. A moment on a boundary is its own last boundary.
std::int64_t GetLastServerMidnight(std::int64_t time);
std::int64_t GetNextServerMidnight(std::int64_t time);
std::int64_t GetNextServer_0_6_12_18(std::int64_t time);  // the next of four refreshes a day
// The game week ends at the first moment of the following Monday.
DateTime GetWeekWeekendDateTime(DateTime utc);
std::int64_t GetWeekWeekendTimestamp(DateTime utc);
std::int64_t GetThisWeekWeekendTimestamp();
// Calendar days of the device's time zone from a to b.
int GetDayDeltaBetweenAAndB(std::int64_t a, std::int64_t b);

// Parse table dates into Unix seconds, and throw on a malformed one. "2025/6/17" is the first
// second of that game day, or its last second as an end day; "2025/6/17 9:30:00" is that time on
// it.
std::int64_t ParseConfigTimeStringOfYMD(std::string_view text);
std::int64_t ParseConfigTimeStringOfYMDAsEndDay(std::string_view text);
std::int64_t ParseConfigTimeStringOfYMDHMS(std::string_view text);

// Countdowns: "01:05", "62:05"; with hours "01:02:05", from 61 minutes on.
std::string TranslateDeltaTimeToString(std::int64_t seconds);
std::string TranslateDeltaTimeToStringWithHour(std::int64_t seconds);
}  // namespace TimeUtil
