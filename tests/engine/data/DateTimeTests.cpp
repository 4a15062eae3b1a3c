/*
 * Checks the calendar arithmetic, the ISO text form and the time zone conversions of DateTime. A
 * date is a count of ticks from the first day of year 1, ten million to the second, together with
 * a kind that says whether it is UTC, local or unspecified. Zero ticks also stand for a missing
 * date, which is what impossible parts give. Tests that depend on the device's zone create a
 * TimeZone object first and keep it alive while they convert.
 */
#include "engine/base/DateTime.h"

#include <gtest/gtest.h>

#include "tests/harness/TimeZone.h"

namespace {
constexpr const char* Berlin = TimeZone::Berlin;
constexpr const char* NewYork = TimeZone::NewYork;

DateTime At(std::string_view iso) {
    return DateTime::FromIso(iso).value();
}
}  // namespace

TEST(DateTime, CountsTicksFromTheFirstDay) {
    EXPECT_EQ(DateTime::Of(2000, 1, 1).Ticks(), 630822816000000000);
    EXPECT_EQ(DateTime::Of(9999, 12, 31, 23, 59, 59).Ticks(), 3155378975990000000);
    EXPECT_EQ(DateTime::Of(1, 1, 1).Ticks(), 0);
    EXPECT_EQ(DateTime::FromUnixSeconds(0), DateTime::Of(1970, 1, 1));
}

TEST(DateTime, EveryDayOfFourCenturiesIsTakenApartAsItWasPutTogether) {
    DateTime day = DateTime::Of(1800, 1, 1);
    // The weekday is counted on separately from here, so a mistake in WeekDay() cannot hide behind
    // the same mistake in the expected value. The modulo below relies on DayOfWeek having the
    // values 0 to 6.
    int week = static_cast<int>(day.WeekDay());
    EXPECT_EQ(week, static_cast<int>(DayOfWeek::Wednesday));
    // 146,097 is 400 x 365 days plus 97 leap days: of the hundred years divisible by four, 1800,
    // 1900 and 2100 have none, but 2000 does. After that many steps the calendar stands at
    // 2200-01-01.
    for (int i = 0; i < 146'097; ++i) {
        ASSERT_EQ(DateTime::Of(day.Year(), day.Month(), day.Day()), day) << day.ToIso();
        ASSERT_EQ(static_cast<int>(day.WeekDay()), week) << day.ToIso();
        day = day.AddDays(1);
        week = (week + 1) % 7;
    }
    EXPECT_EQ(day, DateTime::Of(2200, 1, 1));
}

TEST(DateTime, ImpossiblePartsGiveNone) {
    EXPECT_EQ(DateTime::Of(2025, 2, 29).Ticks(), 0);
    EXPECT_EQ(DateTime::Of(1900, 2, 29).Ticks(), 0);
    EXPECT_EQ(DateTime::Of(2025, 13, 1).Ticks(), 0);
    EXPECT_EQ(DateTime::Of(2025, 1, 1, 24).Ticks(), 0);
    // The counterpart to the cases above: 2024 is a leap year, so the same day and month give a
    // real date.
    EXPECT_NE(DateTime::Of(2024, 2, 29).Ticks(), 0);
}

struct IsoCase {
    // Must be spelled exactly as ToIso() writes it, since the test also compares the way back;
    // ".50Z" would be read as the same ticks but written as ".5Z".
    const char* text;
    std::int64_t ticks;
    DateKind kind;
};
class IsoText : public testing::TestWithParam<IsoCase> {};
TEST_P(IsoText, ReadsAndWritesTheSame) {
    auto [text, ticks, kind] = GetParam();
    const auto read = DateTime::FromIso(text);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Ticks(), ticks);
    EXPECT_EQ(read->Kind(), kind);
    EXPECT_EQ(read->ToIso(), text);
}
// Half a second is 5,000,000 ticks, and the seventh decimal place is a single tick. The last case
// reads successfully although its ticks are zero, so a caller must test the result of FromIso()
// and not the ticks to notice a bad text.
INSTANTIATE_TEST_SUITE_P(
    Texts, IsoText,
    testing::Values(IsoCase{"2000-01-01T00:00:00", 630822816000000000, DateKind::Unspecified},
                    IsoCase{"2000-01-01T00:00:00Z", 630822816000000000, DateKind::Utc},
                    IsoCase{"2000-01-01T00:00:00.5Z", 630822816005000000, DateKind::Utc},
                    IsoCase{"2000-01-01T00:00:00.0000001", 630822816000000001,
                            DateKind::Unspecified},
                    IsoCase{"0001-01-01T00:00:00", 0, DateKind::Unspecified}));

TEST(DateTime, RefusesOtherTexts) {
    // In order: nothing, a year alone, a day that does not exist, a space for the T, a point
    // without digits, eight decimals where a tick allows seven, a doubled Z, a sign inside the
    // year and an unfinished offset.
    for (auto text : {"", "2025", "2025-02-30T00:00:00Z", "2025-01-01 00:00:00",
                      "2025-01-01T00:00:00.Z", "2025-01-01T00:00:00.12345678",
                      "2025-01-01T00:00:00ZZ", "+025-01-01T00:00:00", "2025-01-01T00:00:00+1"}) {
        EXPECT_FALSE(DateTime::FromIso(text)) << text;
    }
}

TEST(DateTime, ALocalTextKeepsItsMomentOnAnotherDevice) {
    std::string written;
    {
        TimeZone berlin(Berlin);
        written = DateTime::Of(2025, 7, 1, 12, 0, 0, DateKind::Local).ToIso();
        EXPECT_EQ(written, "2025-07-01T12:00:00+02:00");
    }
    TimeZone newYork(NewYork);
    // Noon at +02:00 is 10:00 UTC, which is 06:00 in New York's summer time. Without the offset in
    // the text, the reader would take noon as its own local time.
    EXPECT_EQ(At(written).ToIso(), "2025-07-01T06:00:00-04:00");
}

struct ZoneCase {
    const char* zone;
    const char* utc;
    const char* clock;  // what the device shows
    const char* back;   // the moment that this clock time is read as
};
class LocalTime : public testing::TestWithParam<ZoneCase> {};
TEST_P(LocalTime, FollowsDaylightSaving) {
    auto [zone, utc, clock, back] = GetParam();
    TimeZone set(zone);
    const DateTime local = At(utc).ToLocal();
    EXPECT_EQ(local, At(clock));
    // The way back starts from the clock time alone. 00:30 UTC shows as 02:30 in Berlin on the day
    // the clocks go back, and 02:30 is then read at +01:00 as 01:30 UTC, an hour later than the
    // start.
    EXPECT_EQ(local.ToUtc(), At(back));
    EXPECT_EQ(At(clock).ToUtc(), At(back)) << "an unspecified time counts as local";
    EXPECT_EQ(local.UnixSeconds(), At(back).UnixSeconds());
}
// The cases around a switch lie one second apart: in Berlin 00:59:59 UTC is still 01:59:59, and
// 01:00:00 UTC is already 03:00:00.
INSTANTIATE_TEST_SUITE_P(
    Zones, LocalTime,
    testing::Values(
        ZoneCase{Berlin, "2025-01-10T12:00:00Z", "2025-01-10T13:00:00", "2025-01-10T12:00:00Z"},
        ZoneCase{Berlin, "2025-03-30T00:59:59Z", "2025-03-30T01:59:59", "2025-03-30T00:59:59Z"},
        ZoneCase{Berlin, "2025-03-30T01:00:00Z", "2025-03-30T03:00:00", "2025-03-30T01:00:00Z"},
        // The hour from 2 to 3 comes twice; its clock times mean the second one.
        ZoneCase{Berlin, "2025-10-26T00:30:00Z", "2025-10-26T02:30:00", "2025-10-26T01:30:00Z"},
        ZoneCase{Berlin, "2025-10-26T01:30:00Z", "2025-10-26T02:30:00", "2025-10-26T01:30:00Z"},
        ZoneCase{NewYork, "2025-03-09T06:59:59Z", "2025-03-09T01:59:59", "2025-03-09T06:59:59Z"},
        ZoneCase{NewYork, "2025-03-09T07:00:00Z", "2025-03-09T03:00:00", "2025-03-09T07:00:00Z"},
        ZoneCase{"UTC0", "2025-03-09T07:00:00Z", "2025-03-09T07:00:00", "2025-03-09T07:00:00Z"}));

TEST(DateTime, AClockTimeThatNeverCameIsReadInStandardTime) {
    TimeZone berlin(Berlin);
    // Berlin's clocks jump from 2 to 3 on this day. Taking 02:30 at the winter offset of one hour
    // gives 01:30 UTC, a moment that the clock shows as 03:30.
    EXPECT_EQ(At("2025-03-30T02:30:00").ToUtc(), At("2025-03-30T01:30:00Z"));
}

TEST(DateTime, MissingDateStaysMissingInEveryZone) {
    TimeZone berlin(Berlin);
    // Shifting by the zone's offset would turn the missing date into a real one, so zero has to
    // pass through unchanged.
    EXPECT_EQ(DateTime().ToLocal().Ticks(), 0);
    EXPECT_EQ(DateTime().ToUtc().Ticks(), 0);
}

TEST(DateTime, AddingKeepsTheTickAndStopsAtTheEnds) {
    EXPECT_EQ(DateTime::Of(2025, 1, 1).AddSeconds(0.1).Ticks() % DateTime::TicksPerSecond,
              1'000'000);
    // The sum is near 6.4e17 ticks, where neighbouring doubles lie 128 apart. Multiplying the
    // whole number of seconds as a double would miss the expected remainder.
    EXPECT_EQ(
        DateTime::Of(1, 1, 2).AddSeconds(63'900'000'000.25).Ticks() % DateTime::TicksPerSecond,
        2'500'000);
    // Converting a double this large to an integer is undefined in C++, so the limits must take
    // effect before the conversion.
    EXPECT_EQ(DateTime::Of(2025, 1, 1).AddDays(-1e300).Ticks(), 0);
    EXPECT_EQ(DateTime::Of(2025, 1, 1).AddDays(1e300).Year(), 9999);
}
