// Where the rewards of a served order appear, and when they leave. Times are seconds. Coins,
// experience and energy are the first wave: they leave before all others.
#pragma once

#include <algorithm>

#include "engine/base/Geometry.h"

namespace MergeTopBarRewardPresentationPolicy {
inline constexpr float MinimumItemWidth = 80;
inline constexpr float RowInterval = 100;
inline constexpr float RewardRevealDuration = 0.3f, RewardRevealOvershoot = 3;
inline constexpr float RewardCollectStartDelay = 0.2f;
inline constexpr float FirstWaveStageFadeDelay = 0.2f, FirstWaveStageFadeDuration = 0.3f;
inline constexpr float FirstWaveSlotReleaseDelayAfterCollect = 0.3f;
inline constexpr float OtherRewardInterval = 0.1f;
inline constexpr float RewardBarScrollDuration = 0.4f;

// The arc to the place above a unit. Its controls count from its start and from its end.
inline constexpr float FirstLegDuration = 0.6f, FirstLegEffectStartDelay = 0.5f;
inline constexpr float FirstLegEndYOffset = 240;
inline constexpr Vector2 FirstLegControl1{50, 200}, FirstLegControl2{50, 100};
inline constexpr float ActivityRewardHoverDuration = 0.8f;

// Of the rewards that fly to units, counted from 0.
constexpr float ResolveStartDelay(bool hasFirstWaveReward, int collectOrder) {
    return (hasFirstWaveReward ? 0.8f : 0.5f) +
           static_cast<float>(collectOrder) * OtherRewardInterval;
}
// From its start: none is collected before the last has reached its place.
constexpr float ResolveFinalCollectDelay(int count) {
    return std::max(ActivityRewardHoverDuration,
                    FirstLegDuration + static_cast<float>(count) * OtherRewardInterval);
}

constexpr float ResolveRowX(int index, int rowCount, float cellWidth) {
    if (rowCount < 2) return 0;
    const float width = std::min(cellWidth, static_cast<float>(rowCount) * MinimumItemWidth);
    return width / static_cast<float>(rowCount - 1) * static_cast<float>(index) - width / 2;
}
// From the middle of the card: in one row where there is room for one more, otherwise in two.
constexpr Vector2 ResolvePosition(int index, int count, float cellWidth) {
    if (count < 2 || cellWidth >= static_cast<float>(count + 1) * MinimumItemWidth)
        return {ResolveRowX(index, count, cellWidth), 0};
    const int upper = (count + 1) / 2;
    if (index < upper) return {ResolveRowX(index, upper, cellWidth), RowInterval / 2};
    return {ResolveRowX(index - upper, count - upper, cellWidth), -RowInterval / 2};
}
}  // namespace MergeTopBarRewardPresentationPolicy
