// What the calendar and its reward panel share: the pair of buttons, and the ad that doubles.
#pragma once

class DelayButton;
class Skeleton;
struct RewardAdEarnedRewardEventArgs;

namespace DoubleByAd {
// Switches it on and lets it grow from nothing.
void GrowButton(DelayButton& button, float delay = 0);
void GrowAdButton(DelayButton& button, Skeleton& sign);
// False when no ad began.
bool ShowAd(const DelayButton& button);
bool IsOurAd(const RewardAdEarnedRewardEventArgs& outcome);
}  // namespace DoubleByAd
