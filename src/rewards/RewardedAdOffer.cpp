#include "rewards/RewardedAdOffer.h"

#include "ads/AdsComponent.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/Transform.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/GameDay.h"
#include "ui/UIExtension.h"

bool RewardedAdOffer::IsOpen(RVType type) {
    return GameManager::Ads && GameManager::Ads->CheckRewardedAdIsLoaded() &&
           RVManager::CheckRVRestTimeAvailable(type);
}

bool RewardedAdOffer::Show(const std::string& key, RVType type, const Component& button,
                           Action<> reward) {
    if (Pointer::IsTappingOn()) return false;
    if (!IsOpen(type) || !GameManager::Ads->ShowRewardedAd(key)) {
        UIExtension::ShowWeakHint("Common.Ad is still loading...",
                                  button.GetTransform().GetPosition() + Vector2(0, 0.1f));
        return false;
    }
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
    awaitedKey.clear();
    if (BeganToday()) RVManager::RecordRVTimes(awaitedType);
    std::exchange(awaitedReward, nullptr)();
}
