// Frames rest while the game is in the background, and so do its requests. Were the first frame
// after the return counted whole, it would end every wait at once.
#pragma once

#include <algorithm>

inline float TimeWaited(float realElapseSeconds) {
    constexpr float LongestStep = 1;
    return std::min(realElapseSeconds, LongestStep);
}
