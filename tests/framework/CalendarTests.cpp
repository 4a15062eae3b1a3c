/*
 * Checks the game's calendar, whose days begin at midnight in UTC+8, which is 16:00 UTC. Expected
 * moments are written in UTC and turned into Unix seconds by At, so a wrong offset shows up at
 * once. The cases cover day, refresh and week limits, dates from config tables, and the two ways
 * to write a countdown.
 */
#include <gtest/gtest.h>

#include "framework/core/FrameworkError.h"
#include "framework/core/TimeUtil.h"

namespace {
using namespace TimeUtil;

// The text must be a valid date, since the result is used without a check.
std::int64_t At(const char* iso) {
    return DateTime::FromIso(iso)->UnixSeconds();
}

struct DayCase {
    const char *now, *lastMidnight, *nextRefresh, *weekEnd;
};
struct GameDays : testing::TestWithParam<DayCase> {};

TEST_P(GameDays, CountFromFourInTheAfternoonUtc) {
    const std::int64_t now = At(GetParam().now);
    EXPECT_EQ(GetLastServerMidnight(now), At(GetParam().lastMidnight));
    EXPECT_EQ(GetNextServerMidnight(now), At(GetParam().lastMidnight) + SECONDS_PER_DAY);
    // Refreshes at 0, 6, 12 and 18 o'clock in UTC+8 fall on 16, 22, 4 and 10 o'clock UTC. At the
    // very moment of a refresh the following one is returned: 04:00:00 gives 10:00.
    EXPECT_EQ(GetNextServer_0_6_12_18(now), At(GetParam().nextRefresh));
    EXPECT_EQ(GetWeekWeekendDateTime(DateTime::FromUnixSeconds(now)).UnixSeconds(),
              At(GetParam().weekEnd));
}
INSTANTIATE_TEST_SUITE_P(Moments, GameDays,
                         testing::Values(
                             // 2025-06-15 is a Sunday; its 16:00 UTC is Monday at UTC+8.
                             DayCase{"2025-06-15T16:00:00Z", "2025-06-15T16:00:00Z",
                                     "2025-06-15T22:00:00Z", "2025-06-22T16:00:00Z"},
                             DayCase{"2025-06-15T15:59:59Z", "2025-06-14T16:00:00Z",
                                     "2025-06-15T16:00:00Z", "2025-06-15T16:00:00Z"},
                             DayCase{"2025-06-18T03:59:59Z", "2025-06-17T16:00:00Z",
                                     "2025-06-18T04:00:00Z", "2025-06-22T16:00:00Z"},
                             DayCase{"2025-06-18T04:00:00Z", "2025-06-17T16:00:00Z",
                                     "2025-06-18T10:00:00Z", "2025-06-22T16:00:00Z"}));

TEST(TableDates, MeanTheWallClockOfGameDays) {
    EXPECT_EQ(ParseConfigTimeStringOfYMD("2025/1/1"), At("2024-12-31T16:00:00Z"));
    // An end day includes its last second, 23:59:59 in UTC+8, where the plain form gives the day's
    // first.
    EXPECT_EQ(ParseConfigTimeStringOfYMDAsEndDay("2025/01/01"), At("2025-01-01T15:59:59Z"));
    EXPECT_EQ(ParseConfigTimeStringOfYMDHMS("2025/6/17 9:30:05"), At("2025-06-17T01:30:05Z"));
    for (auto* text : {"", "2025/1", "2025/1/1/", "2025-1-1", "2025/13/1", "2025/1/x"}) {
        EXPECT_THROW(ParseConfigTimeStringOfYMD(text), FrameworkError) << text;
    }
}

struct Countdown {
    std::int64_t seconds;
    std::string plain, withHour;
};
struct Countdowns : testing::TestWithParam<Countdown> {};

TEST_P(Countdowns, AreWrittenAsPlayersReadThem) {
    EXPECT_EQ(TranslateDeltaTimeToString(GetParam().seconds), GetParam().plain);
    EXPECT_EQ(TranslateDeltaTimeToStringWithHour(GetParam().seconds), GetParam().withHour);
}
// The form with hours begins at 61 full minutes, not at 60: 3659 seconds stay 60:59, and 3660
// become 01:01:00. Negative times are written as zero.
INSTANTIATE_TEST_SUITE_P(
    Texts, Countdowns,
    testing::Values(Countdown{-3, "00:00", "00:00"}, Countdown{119, "01:59", "01:59"},
                    Countdown{3600, "60:00", "60:00"}, Countdown{3659, "60:59", "60:59"},
                    Countdown{3660, "61:00", "01:01:00"}, Countdown{90000, "1500:00", "25:00:00"}));
}  // namespace
