// Days, weeks, table dates and countdown texts.
#include <charconv>

#include "engine/base/Format.h"
#include "framework/core/FrameworkError.h"
#include "framework/core/TimeUtil.h"

namespace {
using namespace TimeUtil;

// From UTC to the wall clock that counts game days.
constexpr std::int64_t ToServerTime = (24 - SERVER_RRFRESH_HOUR) * SECONDS_PER_HOUR;

// Division in C++ rounds toward zero, but times before 1970 must round down: -1 by 86400 gives -1
// here, not 0. The divisor must be positive.
constexpr std::int64_t FloorDivide(std::int64_t value, std::int64_t by) {
    return value / by - (value % by < 0);
}

// Reads whole numbers that stand between the signs of `separators`.
template <std::size_t Count>
std::array<int, Count> ReadNumbers(std::string_view text, const char (&separators)[Count]) {
    // A string literal's array includes its closing zero, so Count is one more than the number of
    // signs: "//" reads three numbers and "// ::" reads six.
    std::array<int, Count> numbers{};
    const char* at = text.data();
    const char* const end = at + text.size();
    for (std::size_t i = 0; i < Count; ++i) {
        const auto [next, error] = std::from_chars(at, end, numbers[i]);
        const bool isLast = i + 1 == Count;
        // The last number must reach the end of the text, and each earlier one must be followed by
        // its own sign. So "2025/6" and "2025/6/17 " both fail.
        if (error != std::errc() ||
            (isLast ? next != end : next == end || *next != separators[i])) {
            throw FrameworkError(Format("\"{0}\" is not a date.", text));
        }
        // Steps over the sign, but after the last number stays at the end.
        at = next + !isLast;
    }
    return numbers;
}

// The moment at which the clock at UTC+8 shows this.
std::int64_t OfServerTime(std::string_view text, const std::array<int, 6>& parts) {
    const DateTime date =
        DateTime::Of(parts[0], parts[1], parts[2], parts[3], parts[4], parts[5], DateKind::Utc);
    // A default DateTime is taken as the mark of a date that does not exist.
    if (date == DateTime()) throw FrameworkError(Format("\"{0}\" is not a date.", text));
    // The parts were read as if they were UTC, so the eight hours are taken off again: 2025/6/17
    // 0:00 becomes 16:00 UTC on June 16.
    return date.UnixSeconds() - ToServerTime;
}
}  // namespace

DateTime TimeUtil::TimeStampInSecondsToUtcDateTime(std::int64_t time) {
    return DateTime::FromUnixSeconds(time);
}

DateTime TimeUtil::TimeStampInSecondsToLocalDateTime(std::int64_t time) {
    return DateTime::FromUnixSeconds(time).ToLocal();
}

std::int64_t TimeUtil::DateTimeToTimeStampInSeconds(DateTime date) {
    // Rounds down, so half a second before 1970 gives -1.
    return FloorDivide(date.Ticks() - DateTime::FromUnixSeconds(0).Ticks(),
                       DateTime::TicksPerSecond);
}

std::int64_t TimeUtil::GetLastServerMidnight(std::int64_t time) {
    // Shifts to UTC+8, cuts to whole days and shifts back. For 100000 that is 128800, then day 1,
    // then 86400 - 28800 = 57600. The time 57600 itself gives 57600 again.
    return FloorDivide(time + ToServerTime, SECONDS_PER_DAY) * SECONDS_PER_DAY - ToServerTime;
}

std::int64_t TimeUtil::GetNextServerMidnight(std::int64_t time) {
    return GetLastServerMidnight(time) + SECONDS_PER_DAY;
}

std::int64_t TimeUtil::GetNextServer_0_6_12_18(std::int64_t time) {
    constexpr std::int64_t quarter = SECONDS_PER_DAY / 4;
    const std::int64_t midnight = GetLastServerMidnight(time);
    // The result is later than the given time, even on a boundary. For 100000 the midnight is
    // 57600 and one quarter of 21600 has passed, so the second one ends at 100800.
    return midnight + ((time - midnight) / quarter + 1) * quarter;
}

DateTime TimeUtil::GetWeekWeekendDateTime(DateTime utc) {
    const std::int64_t midnight = GetLastServerMidnight(DateTimeToTimeStampInSeconds(utc));
    const std::int64_t day = (midnight + ToServerTime) / SECONDS_PER_DAY;
    // Day 4, a Monday, gives 0 and so a full week to go; day 3, a Sunday, gives 6 and so one day.
    const std::int64_t sinceMonday = (day + 3) % 7;  // day 0 was a Thursday
    return DateTime::FromUnixSeconds(midnight + (7 - sinceMonday) * SECONDS_PER_DAY);
}

std::int64_t TimeUtil::GetWeekWeekendTimestamp(DateTime utc) {
    return DateTimeToTimeStampInSeconds(GetWeekWeekendDateTime(utc));
}

std::int64_t TimeUtil::GetThisWeekWeekendTimestamp() {
    return GetWeekWeekendTimestamp(UtcNow());
}

// Counts changes of date, not spans of 24 hours: from 23:59 to 00:01 is one day. The result is
// negative when b lies on an earlier day.
int TimeUtil::GetDayDeltaBetweenAAndB(std::int64_t a, std::int64_t b) {
    auto day = [](std::int64_t time) {
        return TimeStampInSecondsToLocalDateTime(time).Ticks() / DateTime::TicksPerDay;
    };
    return static_cast<int>(day(b) - day(a));
}

std::int64_t TimeUtil::ParseConfigTimeStringOfYMD(std::string_view text) {
    const auto [year, month, day] = ReadNumbers(text, "//");
    return OfServerTime(text, {year, month, day, 0, 0, 0});
}

std::int64_t TimeUtil::ParseConfigTimeStringOfYMDAsEndDay(std::string_view text) {
    // One second before the next game day begins, so the end day itself is included.
    return ParseConfigTimeStringOfYMD(text) + SECONDS_PER_DAY - 1;
}

std::int64_t TimeUtil::ParseConfigTimeStringOfYMDHMS(std::string_view text) {
    return OfServerTime(text, ReadNumbers(text, "// ::"));
}

std::string TimeUtil::TranslateDeltaTimeToString(std::int64_t seconds) {
    // A moment already past shows as zero, not as negative parts.
    seconds = std::max<std::int64_t>(seconds, 0);
    const std::int64_t minutes = seconds / 60;
    if (minutes / 60 % 24 != 0) return Format("{0}:{1:D2}", minutes, seconds % 60);
    return Format("{0:D2}:{1:D2}", minutes % 60, seconds % 60);
}

std::string TimeUtil::TranslateDeltaTimeToStringWithHour(std::int64_t seconds) {
    seconds = std::max<std::int64_t>(seconds, 0);
    const std::int64_t minutes = seconds / 60;
    // The whole 60th minute still has the short form: 3659 seconds give "60:59", and 3660 give
    // "01:01:00".
    if (minutes <= 60) return Format("{0:D2}:{1:D2}", minutes, seconds % 60);
    return Format("{0:D2}:{1:D2}:{2:D2}", minutes / 60, minutes % 60, seconds % 60);
}
