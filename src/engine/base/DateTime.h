// A moment as the saves keep it: 100 ns ticks since 0001-01-01 and what kind of clock it means.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

enum class DateKind : std::uint8_t { Unspecified = 0, Utc = 1, Local = 2 };
enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

class DateTime {
public:
    static constexpr std::int64_t TicksPerSecond = 10'000'000;
    static constexpr std::int64_t TicksPerDay = 86'400 * TicksPerSecond;

    constexpr DateTime() = default;  // the least moment, 0001-01-01: "none" in saves
    constexpr explicit DateTime(std::int64_t ticks, DateKind kind = DateKind::Unspecified)
        : ticks(ticks), kind(kind) {}
    // Out-of-range parts give "none".
    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                       DateKind kind = DateKind::Unspecified);
    static DateTime FromUnixSeconds(std::int64_t seconds);  // UTC
    // "2025-03-01T16:00:00Z", with up to seven decimals of a second.
    static std::optional<DateTime> FromIso(std::string_view text);
    std::string ToIso() const;

    std::int64_t Ticks() const { return ticks; }
    DateKind Kind() const { return kind; }
    std::int64_t UnixSeconds() const;  // a local time is converted first
    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    DayOfWeek WeekDay() const;
    DateTime Date() const { return DateTime(ticks - ticks % TicksPerDay, kind); }

    // By the device's time zone, daylight saving included; an unspecified time counts as the other
    // kind.
    DateTime ToLocal() const;
    DateTime ToUtc() const;

    DateTime AddSeconds(double seconds) const;
    DateTime AddDays(double days) const { return AddSeconds(days * 86'400); }
    double SecondsSince(DateTime earlier) const {
        return static_cast<double>(ticks - earlier.ticks) / TicksPerSecond;
    }
    // Compares ticks alone, whatever the kind.
    constexpr bool operator==(const DateTime& o) const { return ticks == o.ticks; }
    constexpr auto operator<=>(const DateTime& o) const { return ticks <=> o.ticks; }

private:
    std::int64_t ticks = 0;
    DateKind kind = DateKind::Unspecified;
};
