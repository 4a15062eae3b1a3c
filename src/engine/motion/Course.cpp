/*
 * Computes where a value stands after the share `part` of its way, for ways that hop, curve, swing
 * or jolt. Hops and Punch work from a formula alone. CurvedPath and Shake lay out points
 * beforehand, in Begin and in the constructor, and At then blends two neighbours. Until Begin has
 * run, CurvedPath has no samples and At just gives the end.
 */
#include "engine/motion/Course.h"

#include <numbers>
#include <random>

namespace {
constexpr float Pi = std::numbers::pi_v<float>;

Vector2 OnPiece(Vector2 start, Vector2 first, Vector2 second, Vector2 end, float t) {
    const float u = 1 - t;
    return start * (u * u * u) + first * (3 * u * u * t) + second * (3 * u * t * t) +
           end * (t * t * t);
}
}  // namespace

Vector4 Hops::At(const Vector4& from, const Vector4& to, float part) const {
    const float along = part * static_cast<float>(count);
    // The share of the current hop. With 2 hops and part 0.25 it is 0.5, where 4 * hop * (1 - hop)
    // is 1 and the lift is the full height; at 0 it is none.
    const float hop = along - std::floor(along);
    Vector4 value = part == 1 ? to : Between(from, to, part);
    value.y += height * 4 * hop * (1 - hop);
    return value;
}

void CurvedPath::Begin(const Vector4& from, bool relative) {
    constexpr int SamplesInPiece = 16;
    const Vector2 origin = relative ? Vector2(from.x, from.y) : Vector2();
    samples.assign(1, {{from.x, from.y}, 0});
    // Points come in threes: the end first, then both control points. One or two left over at the
    // end are ignored.
    for (std::size_t i = 0; i + 2 < given.size(); i += 3) {
        const Vector2 start = samples.back().place, end = origin + given[i];
        for (int step = 1; step <= SamplesInPiece; ++step) {
            const float t = static_cast<float>(step) / SamplesInPiece;
            // The last step takes the end itself, so the next piece starts there without a
            // rounding error.
            const Vector2 place = step == SamplesInPiece ? end
                                                         : OnPiece(start, origin + given[i + 1],
                                                                   origin + given[i + 2], end, t);
            const Sample before = samples.back();
            // Adds up the straight distances between samples; At needs them for the even pace.
            samples.push_back({place, before.way + (place - before.place).Length()});
        }
    }
}

Vector4 CurvedPath::At(const Vector4& from, const Vector4& to, float part) const {
    if (part >= 1 || samples.size() < 2) return to;
    // Distance, not the curve's own parameter, picks the place: with 200 in all, part 0.25 looks
    // for the two samples around 50.
    const float way = std::max(0.0f, part) * samples.back().way;
    std::size_t next = 1;
    while (next + 1 < samples.size() && samples[next].way < way) ++next;
    const Sample &before = samples[next - 1], &after = samples[next];
    // Zero when two samples coincide; the later one is then taken instead of dividing by it.
    const float length = after.way - before.way;
    const Vector2 place =
        Between(before.place, after.place, length > 0 ? (way - before.way) / length : 1.0f);
    return {place.x, place.y, from.z, from.w};
}

Punch::Punch(Vector4 strength, float seconds, int vibrato, float elasticity)
    : strength(strength),
      swings(std::max(1, static_cast<int>(static_cast<float>(vibrato) * seconds) - 1)),
      elasticity(elasticity) {}

Vector4 Punch::At(const Vector4& from, const Vector4& to, float part) const {
    if (part >= 1) return from;
    // Each swing is half a sine wave, the odd ones to the other side. With 4 swings, part 0.375 is
    // the middle of swing 1: fading 0.75, so the value is 0.75 * elasticity * strength on the far
    // side.
    const float along = part * static_cast<float>(swings);
    const int swing = static_cast<int>(along);
    const float fading = 1 - static_cast<float>(swing) / static_cast<float>(swings);
    const float side = swing % 2 == 0 ? 1 : -elasticity;
    return from + strength * (side * fading * std::sin((along - static_cast<float>(swing)) * Pi));
}

Shake::Shake(Vector2 strength, float seconds, int vibrato, bool fades) {
    // Pictures draw their chance from a source of their own: the game's stays the same without
    // them.
    static std::minstd_rand source;
    std::uniform_real_distribution<float> turn(-Pi / 2, Pi / 2);
    // At least 2, so that one real jolt precedes the closing rest; `jolts` ends up with exactly
    // `count` entries.
    const int count = std::max(2, static_cast<int>(static_cast<float>(vibrato) * seconds));
    float angle = 2 * turn(source);
    for (int i = 0; i + 1 < count; ++i) {
        const float left = fades ? 1 - static_cast<float>(i) / static_cast<float>(count) : 1;
        jolts.push_back(strength * Vector2(std::cos(angle), std::sin(angle)) * left);
        // Half a turn, give or take a quarter: each jolt goes roughly against the one before and
        // never further the same way.
        angle += Pi + turn(source);
    }
    jolts.push_back({});
}

Vector4 Shake::At(const Vector4& from, const Vector4& to, float part) const {
    if (part >= 1) return from;
    const float along = std::max(0.0f, part) * static_cast<float>(jolts.size());
    // `part` is below 1 here, which keeps the index within `jolts`. The first jolt starts from
    // rest.
    const std::size_t jolt = static_cast<std::size_t>(along);
    const Vector2 before = jolt > 0 ? jolts[jolt - 1] : Vector2();
    const Vector2 now = Between(before, jolts[jolt], along - static_cast<float>(jolt));
    return from + Vector4{now.x, now.y, 0, 0};
}
