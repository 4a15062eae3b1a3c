/*
 * Runs the rewarded ad unit and, once the developer console has asked for another kind, a second
 * one beside it. EachFrame drives both and starts the first load after a delay; NextUnit picks the
 * one that counts, for the check and for the showing alike, so both speak of the same ad as long
 * as nothing changes in between. Most of it does nothing until initialisation is complete.
 */
#include "ads/AdsComponent.h"

#include "engine/base/EngineLog.h"
#include "engine/frame/Clock.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"

void AdsComponent::EachFrame() {
    if (!isInitComplete || !unit) return;
    unit->Update(Clock::Delta());
    if (debugUnit) debugUnit->Update(Clock::Delta());
    if (untilFirstLoad <= 0) return;
    untilFirstLoad -= Clock::Delta();
    // Reached in the one frame that brings the rest to 0 or below; from then on the return above
    // ends the method earlier.
    if (untilFirstLoad <= 0) unit->LoadAd();
}

bool AdsComponent::IsRemovePopupAds() const {
    return GameManager::PlayerData->IsRemoveAds();
}
void AdsComponent::SetIsRemovePopupAds(bool on) {
    GameManager::PlayerData->SetIsRemoveAds(on);
}

bool AdsComponent::CheckRewardedAdIsLoaded() const {
    return isInitComplete && unit && NextUnit().IsLoaded();
}

// Of two ads the one that the developer console prefers, else the one that may earn more.
RewardAdUnit& AdsComponent::NextUnit() const {
    // Needs `unit` to exist. It comes back even when neither ad is loaded, so callers still have
    // to ask IsLoaded or heed what Show returns.
    if (!debugUnit || !debugUnit->IsLoaded()) return *unit;
    if (!unit->IsLoaded()) return *debugUnit;
    // At equal prices the regular unit goes first.
    const bool otherGoesFirst = debugHighPrioType
                                    ? debugUnit->GetKind() == *debugHighPrioType
                                    : debugUnit->GetNextPrice() > unit->GetNextPrice();
    return otherGoesFirst ? *debugUnit : *unit;
}

void AdsComponent::SetDebugHighPrioType(HighPrioType kind) {
    debugHighPrioType = kind;
    // The wish is kept in any case, and an empty one brings back the comparison of prices. A
    // second unit is made only once: asking for a further kind later does not replace it.
    if (!kind || !isInitComplete || !unit || unit->GetKind() == *kind || debugUnit) return;
    debugUnit = MakeUnit(*kind);
    debugUnit->LoadAd();
}

std::string AdsComponent::DEBUG_GETAdsState() const {
    if (!isInit) return "";
    return unit ? unit->GetAdUnitState() : "rewardAdUnit == null";
}

bool AdsComponent::ShowRewardedAd(const std::string& rewardType) {
    if (!isInitComplete || !unit) return false;
    for (const auto& each : {unit.get(), debugUnit.get()})
        if (each && each->HasAd())
            EngineLog::Info("{0} Ready , Price : {1}", each->GetName(), each->GetNextPrice());
    RewardAdUnit& next = NextUnit();
    if (next.GetKind() == debugHighPrioType)
        Log::Warning("注意：测试需要，跳过比价过程，一律优先展示{0}！",
                     next.GetKind() == Kind::Reward ? "Normal Reward" : "Native");
    // The events below count ads that were really shown, so a refused one must leave before them.
    if (!next.Show(rewardType)) return false;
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
    // Tells the two reasons for having no price apart: -3 before initialisation, -2 when no unit
    // is of this kind.
    if (!isInit) return {-3, -3};
    for (const auto& each : {unit.get(), debugUnit.get()})
        if (each && each->GetKind() == kind) return {each->GetPrice(), each->GetNextPrice()};
    return {-2, -2};
}
