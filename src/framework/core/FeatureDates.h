// Fixed moments of dated offers and skins, in Unix seconds: the first second of a game day.
#pragma once

#include <chrono>
#include <cstdint>

constexpr std::int64_t ServerDayStart(int year, unsigned month, unsigned day) {
    using namespace std::chrono;
    const sys_seconds midnight =
        sys_days(std::chrono::year(year) / std::chrono::month(month) / std::chrono::day(day));
    return (midnight - hours(8)).time_since_epoch().count();
}

// The calendar of events begins. A device that shows an earlier date has lost the right one.
inline constexpr std::int64_t CalendarStartTimestamp = ServerDayStart(2026, 1, 5);

inline constexpr std::int64_t ChristmasOptionalGiftPackStartTimeStamp =
    ServerDayStart(2024, 12, 20);
inline constexpr std::int64_t ChristmasOptionalGiftPackEndTimeStamp = ServerDayStart(2024, 12, 27);
inline constexpr std::int64_t EasterOptionalGiftPackStartTimeStamp = ServerDayStart(2025, 4, 15);
inline constexpr std::int64_t EasterOptionalGiftPackEndTimeStamp = ServerDayStart(2025, 4, 19);
inline constexpr std::int64_t EasterOptionalGiftPackStartTimeStamp_2 = ServerDayStart(2025, 4, 19);
inline constexpr std::int64_t EasterOptionalGiftPackEndTimeStamp_2 = ServerDayStart(2025, 4, 23);
inline constexpr std::int64_t MidsummerChainPackEndTimestamp = ServerDayStart(2025, 6, 28);
inline constexpr std::int64_t Anniversary2StartTimestamp = ServerDayStart(2026, 8, 13);
inline constexpr std::int64_t Anniversary2EndTimestamp = ServerDayStart(2026, 9, 10);
inline constexpr std::int64_t Christmas2026StartTimestamp = ServerDayStart(2026, 12, 24);
inline constexpr std::int64_t Christmas2026EndTimestamp = ServerDayStart(2027, 1, 4);
