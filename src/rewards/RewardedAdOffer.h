// Something that the player can have for watching an ad. A member of whoever offers it:
//
//   adButton->GetObject().SetActive(RewardedAdOffer::IsOpen(RVType::SkipCookingTime));
//   ad.Show("CookingSkip", RVType::SkipCookingTime, *adButton, On(oven, [oven] { ... }));
#pragma once

#include <string>

#include "ads/limits/RVManager.h"
#include "engine/base/Action.h"

class Component;
struct RewardAdEarnedRewardEventArgs;

class RewardedAdOffer : public Living {
public:
    // An ad is there, and the player may still watch one of this kind.
    static bool IsOpen(RVType type);
    // For callers that listen for the outcome themselves. False when no ad began; a hint at the button
    // says so, unless the finger was only tapping on.
    static bool Begin(const std::string& key, const Component& button, bool isAllowed = true);
    // The same, but however the ad ends, `reward` runs, once, and the ad counts for the day on which
    // it began.
    bool Show(const std::string& key, RVType type, const Component& button, Action<> reward);
    bool IsPlaying() const { return !awaitedKey.empty(); }
    // False for `reward` when the day ended while the ad played: what was used up is the old day's.
    bool BeganToday() const;

private:
    void OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& outcome);

    std::string awaitedKey;  // empty while no ad plays
    RVType awaitedType{};
    int beganOnDay = 0;
    Action<> awaitedReward;
};
