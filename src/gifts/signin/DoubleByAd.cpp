/*
 * Brings in the two buttons and ties an ad to the sign-in by one key: ShowAd hands it over, and
 * IsOurAd looks for it in the outcome.
 */
#include "gifts/signin/DoubleByAd.h"

#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "framework/events/GameEvents.h"
#include "gifts/signin/DailySignIn.h"
#include "rewards/RewardedAdOffer.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

namespace {
Tween Grow(DelayButton& button) {
    button.GetObject().SetActive(true);
    // Starts at nothing, so a delayed button is active but has no size until its turn.
    button.GetTransform().SetScale(0);
    return Motion::Scale(button, 1, 0.3f).Ease(Ease::OutBack);
}
}  // namespace

void DoubleByAd::GrowButton(DelayButton& button, float delay) {
    Grow(button).Delay(delay);
}

void DoubleByAd::GrowAdButton(DelayButton& button, Skeleton& sign) {
    // The sign waits until the button has its full size, or it would play on one still growing.
    sign.GetObject().SetActive(false);
    Grow(button).OnComplete(On(sign, [&sign] {
        sign.GetObject().SetActive(true);
        PlayThenLoop(sign, "appear", "idle");
    }));
}

bool DoubleByAd::ShowAd(const DelayButton& button) {
    return RewardedAdOffer::Begin(DailySignIn::AdKey, button);
}

bool DoubleByAd::IsOurAd(const RewardAdEarnedRewardEventArgs& outcome) {
    return outcome.UserData.Or<std::string>("") == DailySignIn::AdKey;
}
