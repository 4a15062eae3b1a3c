// Rounding and arithmetic with defined edge cases, so that each rule can name the one it needs.
#pragma once

#include <cstdint>
#include <limits>

// Halves go to the even neighbour.
double RoundHalfEven(double value);
// Toward zero; NaN gives 0, values outside the range its nearest end.
std::int32_t ToInt(double value);
std::int64_t ToInt64(double value);

// Sums and products that stop at the ends of the range instead of wrapping.
constexpr std::int32_t Saturated(std::int64_t value) {
    constexpr std::int64_t low = std::numeric_limits<std::int32_t>::min();
    constexpr std::int64_t high = std::numeric_limits<std::int32_t>::max();
    return static_cast<std::int32_t>(value < low ? low : value > high ? high : value);
}
constexpr std::int32_t AddSaturated(std::int32_t a, std::int32_t b) {
    return Saturated(std::int64_t{a} + b);
}
constexpr std::int32_t MultiplySaturated(std::int32_t a, std::int32_t b) {
    return Saturated(std::int64_t{a} * b);
}
