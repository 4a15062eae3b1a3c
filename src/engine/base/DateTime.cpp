#include "engine/base/DateTime.h"

#include <charconv>
#include <cstdio>
#include <ctime>

namespace {
constexpr std::int64_t UnixStart = 719'162 * DateTime::TicksPerDay;     // 1970-01-01
constexpr std::int64_t Latest = 3'652'059 * DateTime::TicksPerDay - 1;  // the end of year 9999

struct CivilDate {
    int year, month, day;
};

// Days are counted in years that begin in March, so that the leap day comes last.
constexpr std::int64_t DaysOf(int year, int month, int day) {
    const int y = month <= 2 ? year - 1 : year;
    const int monthFromMarch = (month + 9) % 12;
    return y * std::int64_t{365} + y / 4 - y / 100 + y / 400 + (monthFromMarch * 153 + 2) / 5 +
           day - 1 - 306;
}

CivilDate CivilOf(std::int64_t ticks) {
    const std::int64_t days = ticks / DateTime::TicksPerDay + 306;
    const std::int64_t era = days / 146'097;
    const int dayOfEra = static_cast<int>(days % 146'097);
    const int yearOfEra =
        (dayOfEra - dayOfEra / 1460 + dayOfEra / 36'524 - dayOfEra / 146'096) / 365;
    const int dayOfYear = dayOfEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100);
    const int monthFromMarch = (5 * dayOfYear + 2) / 153;
    const int month = monthFromMarch < 10 ? monthFromMarch + 3 : monthFromMarch - 9;
    return {static_cast<int>(era * 400) + yearOfEra + (month <= 2), month,
            dayOfYear - (153 * monthFromMarch + 2) / 5 + 1};
}

int DaysIn(int year, int month) {
    constexpr int days[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    const bool leap = year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
    return days[month - 1] + (month == 2 && leap);
}

std::int64_t InRange(std::int64_t ticks) {
    return std::clamp<std::int64_t>(ticks, 0, Latest);
}

std::int64_t SecondsOf(std::int64_t ticks) {
    const std::int64_t since = ticks - UnixStart;
    return since / DateTime::TicksPerSecond - (since % DateTime::TicksPerSecond < 0);
}

// How far the device's clock is ahead of UTC at a moment, in seconds.
std::int64_t LocalOffset(std::int64_t unixSeconds) {
    const auto moment = static_cast<std::time_t>(unixSeconds);
    std::tm local{};
    tzset();  // the player may have travelled since the last call
    return localtime_r(&moment, &local) ? local.tm_gmtoff : 0;
}

// A clock time that comes twice (the clock was set back) or never (set forward) is read with the
// smaller offset, which is standard time.
std::int64_t OffsetOfLocal(std::int64_t localSeconds) {
    const std::int64_t before = LocalOffset(localSeconds - 86'400);
    const std::int64_t after = LocalOffset(localSeconds + 86'400);
    const auto [smaller, greater] = std::minmax(before, after);
    const bool onlyGreater = LocalOffset(localSeconds - smaller) != smaller &&
                             LocalOffset(localSeconds - greater) == greater;
    return onlyGreater ? greater : smaller;
}

// Takes a fixed number of digits off the front of a text.
bool TakeNumber(std::string_view& text, std::size_t digits, int& number) {
    if (text.size() < digits) return false;
    const char* end = text.data() + digits;
    for (const char* at = text.data(); at != end; ++at)
        if (*at < '0' || *at > '9') return false;
    std::from_chars(text.data(), end, number);
    text.remove_prefix(digits);
    return true;
}
bool TakeSign(std::string_view& text, char sign) {
    if (text.empty() || text.front() != sign) return false;
    text.remove_prefix(1);
    return true;
}
}  // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second,
                      DateKind kind) {
    const bool sound = year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 &&
                       day <= DaysIn(year, month) && hour >= 0 && hour < 24 && minute >= 0 &&
                       minute < 60 && second >= 0 && second < 60;
    if (!sound) return DateTime(0, kind);
    const std::int64_t seconds = hour * 3600 + minute * 60 + second;
    return DateTime(DaysOf(year, month, day) * TicksPerDay + seconds * TicksPerSecond, kind);
}

DateTime DateTime::FromUnixSeconds(std::int64_t seconds) {
    constexpr std::int64_t first = -UnixStart / TicksPerSecond;
    constexpr std::int64_t last = (Latest - UnixStart) / TicksPerSecond;
    return DateTime(UnixStart + std::clamp(seconds, first, last) * TicksPerSecond, DateKind::Utc);
}

std::optional<DateTime> DateTime::FromIso(std::string_view text) {
    int year, month, day, hour, minute, second;
    if (!TakeNumber(text, 4, year) || !TakeSign(text, '-') || !TakeNumber(text, 2, month) ||
        !TakeSign(text, '-') || !TakeNumber(text, 2, day) || !TakeSign(text, 'T') ||
        !TakeNumber(text, 2, hour) || !TakeSign(text, ':') || !TakeNumber(text, 2, minute) ||
        !TakeSign(text, ':') || !TakeNumber(text, 2, second)) {
        return std::nullopt;
    }
    std::int64_t fraction = 0;
    if (TakeSign(text, '.')) {
        int digit;
        std::int64_t worth = TicksPerSecond;
        while (worth > 1 && TakeNumber(text, 1, digit)) fraction += digit * (worth /= 10);
        if (worth == TicksPerSecond) return std::nullopt;
    }
    DateKind kind = DateKind::Unspecified;
    std::int64_t offset = 0;
    if (TakeSign(text, 'Z')) {
        kind = DateKind::Utc;
    } else if (!text.empty()) {
        const int sign = text.front() == '+' ? 1 : -1;
        int hours, minutes;
        if ((!TakeSign(text, '+') && !TakeSign(text, '-')) || !TakeNumber(text, 2, hours) ||
            !TakeSign(text, ':') || !TakeNumber(text, 2, minutes)) {
            return std::nullopt;
        }
        kind = DateKind::Local;
        offset = sign * (hours * 3600 + minutes * 60) * TicksPerSecond;
    }
    const DateTime whole = Of(year, month, day, hour, minute, second, kind);
    const bool isNone = whole.ticks == 0 && !(year == 1 && month == 1 && day == 1 && hour == 0 &&
                                              minute == 0 && second == 0);
    if (isNone || !text.empty()) return std::nullopt;
    if (kind != DateKind::Local) return DateTime(whole.ticks + fraction, kind);
    return DateTime(InRange(whole.ticks + fraction - offset), DateKind::Utc).ToLocal();
}

std::string DateTime::ToIso() const {
    const CivilDate date = CivilOf(ticks);
    char buffer[48];
    int length = std::snprintf(buffer, sizeof buffer, "%04d-%02d-%02dT%02d:%02d:%02d", date.year,
                               date.month, date.day, Hour(), Minute(), Second());
    std::string text(buffer, length);
    if (const auto fraction = ticks % TicksPerSecond) {
        length = std::snprintf(buffer, sizeof buffer, ".%07d", static_cast<int>(fraction));
        text.append(buffer, length);
        text.erase(text.find_last_not_of('0') + 1);
    }
    if (kind == DateKind::Utc) text += 'Z';
    if (kind == DateKind::Local) {
        const auto minutes = static_cast<int>((ticks - ToUtc().ticks) / TicksPerSecond / 60);
        length = std::snprintf(buffer, sizeof buffer, "%c%02d:%02d", minutes < 0 ? '-' : '+',
                               std::abs(minutes) / 60, std::abs(minutes) % 60);
        text.append(buffer, length);
    }
    return text;
}

std::int64_t DateTime::UnixSeconds() const {
    return SecondsOf(kind == DateKind::Local ? ToUtc().ticks : ticks);
}

int DateTime::Year() const {
    return CivilOf(ticks).year;
}
int DateTime::Month() const {
    return CivilOf(ticks).month;
}
int DateTime::Day() const {
    return CivilOf(ticks).day;
}
int DateTime::Hour() const {
    return static_cast<int>(ticks % TicksPerDay / (3600 * TicksPerSecond));
}
int DateTime::Minute() const {
    return static_cast<int>(ticks / (60 * TicksPerSecond) % 60);
}
int DateTime::Second() const {
    return static_cast<int>(ticks / TicksPerSecond % 60);
}
DayOfWeek DateTime::WeekDay() const {
    return static_cast<DayOfWeek>((ticks / TicksPerDay + 1) % 7);  // the first day was a Monday
}

// "None" stays "none" in either clock.
DateTime DateTime::ToLocal() const {
    if (kind == DateKind::Local || ticks == 0) return DateTime(ticks, DateKind::Local);
    return DateTime(InRange(ticks + LocalOffset(SecondsOf(ticks)) * TicksPerSecond),
                    DateKind::Local);
}

DateTime DateTime::ToUtc() const {
    if (kind == DateKind::Utc || ticks == 0) return DateTime(ticks, DateKind::Utc);
    return DateTime(InRange(ticks - OffsetOfLocal(SecondsOf(ticks)) * TicksPerSecond),
                    DateKind::Utc);
}

// Whole seconds and their rest are added apart, so that long spans stay exact to the tick.
DateTime DateTime::AddSeconds(double seconds) const {
    constexpr double longest = static_cast<double>(Latest / TicksPerSecond) + 1;
    if (std::isnan(seconds)) return *this;
    seconds = std::clamp(seconds, -longest, longest);
    const double whole = std::trunc(seconds);
    const auto rest = static_cast<std::int64_t>(std::llround((seconds - whole) * TicksPerSecond));
    return DateTime(InRange(ticks + static_cast<std::int64_t>(whole) * TicksPerSecond + rest),
                    kind);
}
