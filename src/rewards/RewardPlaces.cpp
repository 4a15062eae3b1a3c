#include "framework/core/Log.h"
#include "rewards/RewardArea.h"

namespace {
// So many icons at these places of a row, a distance apart: 3 stand at -310, 0 and 310.
struct Row {
    int count;
    float distance;
    float y;
};
constexpr int LargestTable = 12;
constexpr Row Rows[LargestTable][3] = {
    {{1, 0, 0}},
    {{2, 340, 0}},
    {{3, 310, 0}},
    {{2, 360, 180}, {2, 360, -180}},
    {{3, 310, 150}, {2, 320, -150}},
    {{3, 310, 150}, {3, 310, -150}},
    {{2, 320, 270}, {3, 310, 0}, {2, 320, -270}},
    {{3, 300, 270}, {3, 300, 0}, {2, 340, -270}},
    {{3, 300, 270}, {3, 300, 0}, {3, 300, -270}},
    {{3, 270, 260}, {4, 260, 0}, {3, 270, -260}},
    {{3, 270, 260}, {4, 260, 0}, {4, 260, -260}},
    {{4, 260, 260}, {4, 260, 0}, {4, 260, -260}},
};

// From the middle of a row of so many.
float StepsFromMiddle(int index, int count) {
    return static_cast<float>(index) - static_cast<float>(count - 1) / 2;
}

// The five upper icons hang on a wide arc, all others on a lower one.
constexpr int UpperCount = 5;

Vector2 OnUpperArc(int index) {
    float steps = StepsFromMiddle(index, UpperCount);
    if (std::abs(steps) == 1) steps *= 1.1f;
    return {steps * 200, 300 * std::cos(0.65f * steps)};
}

Vector2 OnLowerArc(int index, int count) {
    const float steps = StepsFromMiddle(index, count);
    return {steps * (count % 2 ? 120 : 150), 200 * std::cos(steps) - 260};
}

constexpr float OutermostPlace = 400;

// From the middle to the farthest icon, sideways and up or down.
Vector2 Reach(int count) {
    Vector2 reach;
    for (int i = 0; i < count; ++i) {
        const Vector2 place = RewardPlace(i, count);
        reach = {std::max(reach.x, std::abs(place.x)), std::max(reach.y, std::abs(place.y))};
    }
    return reach;
}
}  // namespace

Vector2 RewardPlace(int index, int count) {
    if (count < 1) {
        Log::Error("Reward Area rewardFlyObjects count is invalid");
        return {};
    }
    if (count > LargestTable)
        return index < UpperCount ? OnUpperArc(index)
                                  : OnLowerArc(index - UpperCount, count - UpperCount);
    for (const Row& row : Rows[count - 1]) {
        if (index < row.count) return {StepsFromMiddle(index, row.count) * row.distance, row.y};
        index -= row.count;
    }
    return {};
}

float RewardRowsScale(int count) {
    return OutermostPlace / std::max(Reach(count).x, OutermostPlace);
}

Vector2 RewardRowsSize(int count) {
    return Reach(count) * (2 * RewardRowsScale(count));
}
