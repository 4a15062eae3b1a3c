#include "engine/base/Numbers.h"

#include <cmath>

namespace {
template <class Whole>
Whole Truncated(double value) {
    if (std::isnan(value)) return 0;
    // The upper end is not exactly a double for 64 bits, so it is compared as a power of two.
    const double end = std::ldexp(1.0, std::numeric_limits<Whole>::digits);
    if (value >= end) return std::numeric_limits<Whole>::max();
    if (value < -end) return std::numeric_limits<Whole>::min();
    return static_cast<Whole>(value);
}
}  // namespace

double RoundHalfEven(double value) {
    const double down = std::floor(value);
    const double rest = value - down;
    if (rest != 0.5) return rest < 0.5 ? down : down + 1;
    return std::fmod(down, 2) == 0 ? down : down + 1;
}

std::int32_t ToInt(double value) {
    return Truncated<std::int32_t>(value);
}
std::int64_t ToInt64(double value) {
    return Truncated<std::int64_t>(value);
}
