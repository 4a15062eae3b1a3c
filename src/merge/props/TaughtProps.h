// The props that the tutorial teaches, and the steps that hang on one of them alone.
#pragma once

#include "player/MergeGuideType.h"

namespace TaughtProps {
inline constexpr int BreadBasket = 101554, BakersBasket = 101555, GrandBakersBasket = 101557;
inline constexpr int TulipBucket = 100004, GrandTulipBucket = 100006;
inline constexpr int Cow = 100360, Hen = 101613, Backpack = 100035;
inline constexpr int Wheat = 101580, Oven = 101654;
inline constexpr int Bun = 200036, Wrap = 200037;  // the first dishes

// Begins when the generator is full again, and ends when it turns into something.
// None for other props.
constexpr MergeGuideType StepOfFullGenerator(int propId) {
    switch (propId) {
        case Cow:
            return MergeGuideType::MergeGuide_11_2;
        case Hen:
            return MergeGuideType::MergeGuide_11_4;
        case Backpack:
            return MergeGuideType::MergeGuide_11_6;
        default:
            return MergeGuideType::None;
    }
}
}  // namespace TaughtProps
