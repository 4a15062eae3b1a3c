#include "gifts/signin/DoubleByAd.h"

#include "ads/AdsComponent.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "framework/events/GameEvents.h"
#include "gifts/signin/DailySignIn.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

namespace {
Tween Grow(DelayButton& button) {
    button.GetObject().SetActive(true);
    button.GetTransform().SetScale(0);
    return Motion::Scale(button, 1, 0.3f).Ease(Ease::OutBack);
}
}  // namespace

void DoubleByAd::GrowButton(DelayButton& button, float delay) {
    Grow(button).Delay(delay);
}

void DoubleByAd::GrowAdButton(DelayButton& button, Skeleton& sign) {
    sign.GetObject().SetActive(false);
    Grow(button).OnComplete(On(sign, [&sign] {
        sign.GetObject().SetActive(true);
        PlayThenLoop(sign, "appear", "idle");
    }));
}

bool DoubleByAd::ShowAd(const DelayButton& button) {
    AdsComponent& ads = *GameManager::Ads;
    if (ads.CheckRewardedAdIsLoaded() && ads.ShowRewardedAd(DailySignIn::AdKey)) return true;
    UIExtension::ShowWeakHint("Common.Ad is still loading...",
                              button.GetTransform().GetPosition() + Vector2(0, 0.1f));
    return false;
}

bool DoubleByAd::IsOurAd(const RewardAdEarnedRewardEventArgs& outcome) {
    return outcome.UserData.Or<std::string>("") == DailySignIn::AdKey;
}
