#include "ads/AdsComponent.h"

#include "engine/frame/Clock.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"

void AdsComponent::EachFrame() {
    if (!isInitComplete || !unit) return;
    unit->Update(Clock::Delta());
    if (untilFirstLoad <= 0) return;
    untilFirstLoad -= Clock::Delta();
    if (untilFirstLoad <= 0) unit->LoadAd();
}

bool AdsComponent::CheckRewardedAdIsLoaded() const {
    return isInitComplete && unit && unit->IsLoaded();
}

bool AdsComponent::ShowRewardedAd(const std::string& rewardType) {
    if (!isInitComplete || !unit || !unit->Show(rewardType)) return false;
    const PlayerDataComponent& player = *GameManager::PlayerData;
    GameManager::Firebase->RecordMessageByEvent("Reward_Ads_Show");
    GameManager::Firebase->RecordMessageByEvent(
        "Reward_Ads_Show_Detail", {{"AdsType", rewardType},
                                   {"PlayerLevel", player.GetAnimLevel()},
                                   {"SingleWave", player.GetOrderSingleWaveRewardIndex()}});
    GameManager::Event->Fire(CommonEventType::RewardAdsShownEvent);
    return true;
}

AdsComponent::Price AdsComponent::PriceOf(Kind kind) const {
    if (!isInit) return {-3, -3};
    if (!unit || unit->GetKind() != kind) return {-2, -2};
    return {unit->GetPrice(), unit->GetNextPrice()};
}
