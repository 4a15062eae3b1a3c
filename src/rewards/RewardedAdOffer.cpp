/*
 * Starts rewarded ads and waits for the outcome event that carries the same key. Show checks the
 * limit for its kind, starts the ad through Begin, and keeps key, day and reward until
 * OnRewardAdEarned settles them. Callers of Begin alone handle the event themselves.
 */
#include "rewards/RewardedAdOffer.h"

#include "engine/scene/Pointer.h"
#include "engine/scene/Transform.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/GameDay.h"
#include "player/fronts/AdsFront.h"
#include "ui/UIExtension.h"

bool RewardedAdOffer::IsOpen(RVType type) {
    return AdsFront::Get().CheckRewardedAdIsLoaded() && RVManager::CheckRVRestTimeAvailable(type);
}

bool RewardedAdOffer::Begin(const std::string& key, const Component& button, bool isAllowed) {
    if (Pointer::IsTappingOn()) return false;
    AdsFront& ads = AdsFront::Get();
    if (isAllowed && ads.CheckRewardedAdIsLoaded() && ads.ShowRewardedAd(key)) return true;
    UIExtension::ShowWeakHint("Common.Ad is still loading...",
                              button.GetTransform().GetPosition() + Vector2(0, 0.1f));
    return false;
}

bool RewardedAdOffer::Show(const std::string& key, RVType type, const Component& button,
                           Action<> reward) {
    if (!Begin(key, button, RVManager::CheckRVRestTimeAvailable(type))) return false;
    awaitedKey = key;
    awaitedType = type;
    beganOnDay = GameDay::Today();
    awaitedReward = std::move(reward);
    GameManager::Event->Subscribe<RewardAdEarnedRewardEventArgs>(
        On(this, &RewardedAdOffer::OnRewardAdEarned));
    return true;
}

bool RewardedAdOffer::BeganToday() const {
    return beganOnDay == GameDay::Today();
}

void RewardedAdOffer::OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& outcome) {
    if (awaitedKey.empty() || outcome.UserData.Or<std::string>("") != awaitedKey) return;
    // Cleared before the reward runs, which may itself show another ad. An ad begun on day 10 that
    // ends on day 11 is not recorded, so it takes nothing from the new day's count.
    awaitedKey.clear();
    if (BeganToday()) RVManager::RecordRVTimes(awaitedType);
    std::exchange(awaitedReward, nullptr)();
}
