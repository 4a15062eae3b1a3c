// How a score shows on the air drop's two bars.
#pragma once

struct AirDropActivityConfigRow;

namespace AirDropProgress {

struct Segment {
    int score = 0, length = 0;
};
// For the order bar: the way from the last milestone that was reached to the next. A row whose
// milestones do not rise is measured against the last one alone.
Segment SegmentOf(int score, const AirDropActivityConfigRow& row);
// For the main menu: 0 to 1, with a small jump at the first two milestones.
float RemapAirDropActivityScoreToSliderValue(int score, int m1, int m2, int m3);

}  // namespace AirDropProgress
