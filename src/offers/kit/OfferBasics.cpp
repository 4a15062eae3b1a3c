/*
 * Gathers the clock, the player's progress, the experiment group and event reporting behind free
 * functions that keep no state of their own. ReportProgress adds level and wave to the parameters
 * and then goes through Report.
 */
#include "offers/kit/OfferBasics.h"

#include "engine/base/Lists.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "services/experiments/ABTestManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/tiers/DTPlayerActivityTier.h"

std::int64_t Offers::Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

int Offers::ShownLevel() {
    return GameManager::PlayerData->GetAnimLevel();
}

int Offers::Wave() {
    return GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
}

bool Offers::IsIAPScheme() {
    return ABTestManager::PlayerIsIAPScheme();
}

int Offers::TableVersion() {
    // Values 0 and 1 give catalogue 1; 2, 3 and above give 2.
    return ABTestManager::RemoteConfig_UseShopPackageV2OrV3() < 2 ? 1 : 2;
}

int Offers::ActivityTier() {
    const PlayerActivityTier* tier = TableOf<DTPlayerActivityTier>()->GetTier();
    // Without a matching tier row the answer is 0 instead of a failure.
    return tier ? tier->tier : 0;
}

std::vector<ProductNameType> Offers::Ladder(ProductNameType first, int count) {
    std::vector<ProductNameType> packages;
    // Counts up from the number of the first package: a first of 10 and a count of 3 give 10, 11
    // and 12. The enumerators must therefore stay consecutive, and a count of 0 or less gives an
    // empty list.
    for (int i = 0; i < count; ++i)
        packages.push_back(static_cast<ProductNameType>(static_cast<int>(first) + i));
    return packages;
}

void Offers::Report(const std::string& event, const Json::Object& parameters) {
    GameManager::Firebase->RecordMessageByEvent(event, parameters);
}

void Offers::ReportProgress(const std::string& event, const Json::Object& more) {
    Json::Object parameters{{"PlayerLevel", ShownLevel()}, {"SingleWave", Wave()}};
    AddAll(parameters, more);
    Report(event, parameters);
}
