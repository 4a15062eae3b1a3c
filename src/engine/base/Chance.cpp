#include "engine/base/Chance.h"

#include <random>

namespace Chance {
namespace {
std::mt19937_64 source{std::random_device{}()};
}

void Seed(std::uint64_t seed) {
    source.seed(seed);
}

double Unit() {
    return static_cast<double>(source() >> 11) * 0x1p-53;
}

std::int32_t Range(std::int32_t low, std::int32_t high) {
    if (high <= low) return low;
    const double width = static_cast<double>(high) - low;
    return static_cast<std::int32_t>(low + std::floor(Unit() * width));
}

float Range(float low, float high) {
    return low + static_cast<float>(Unit()) * (high - low);
}

Vector2 InCircle() {
    const double angle = Unit() * 6.283185307179586;
    const double distance = std::sqrt(Unit());
    return {static_cast<float>(std::cos(angle) * distance),
            static_cast<float>(std::sin(angle) * distance)};
}
}  // namespace Chance
