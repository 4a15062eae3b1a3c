/*
 * Turns a raw score into what the two bars draw, with pure arithmetic and no stored state. One
 * function cuts out the stretch between two milestones, the other bends the whole range onto a
 * slider by fixed points.
 */
#include "events/airdrop/screens/AirDropProgress.h"

#include <algorithm>

#include "events/airdrop/DTAirDropActivity.h"

AirDropProgress::Segment AirDropProgress::SegmentOf(int score,
                                                    const AirDropActivityConfigRow& row) {
    const int p1 = row.milestone1Point, p2 = row.milestone2Point, p3 = row.milestone3Point;
    int start = 0, end = std::max(p3, 1);
    if (p1 >= 1 && p1 <= p2 && p2 <= p3) {
        start = score < p1 ? 0 : score < p2 ? p1 : p2;
        end = score < p1 ? p1 : score < p2 ? p2 : p3;
    }
    // With milestones 10, 30 and 60, a score of 20 gives 10 of 20. The cap matters past the last
    // milestone: 75 gives 30 of 30.
    return {(start < end ? std::min(score, end) : score) - start, end - start};
}

float AirDropProgress::RemapAirDropActivityScoreToSliderValue(int score, int m1, int m2, int m3) {
    struct Point {
        int score;
        float value;
    };
    // Scores rise along the list and straight lines join the points. With milestones 10, 30 and
    // 60, a score of 20 lies halfway between 11 and 29, which gives 0.389.
    const Point points[] = {{0, 0.09f},      {m1 - 1, 0.216f}, {m1, 0.236f},     {m1 + 1, 0.238f},
                            {m2 - 1, 0.54f}, {m2, 0.562f},     {m2 + 1, 0.564f}, {m3, 1}};
    if (score <= 0) return points[0].value;
    for (std::size_t i = 1; score < m3 && i < std::size(points); ++i) {
        const Point from = points[i - 1], to = points[i];
        // Points below the score are passed over, so from here on it lies above `from` and not
        // above `to`.
        if (score > to.score) continue;
        if (to.score <= from.score) return to.value;
        const float part =
            static_cast<float>(score - from.score) / static_cast<float>(to.score - from.score);
        return Between(from.value, to.value, std::clamp(part, 0.0f, 1.0f));
    }
    return 1;
}
