/*
 * Adds up the value of watched ads and reports an analytics event for each threshold that the sum
 * passes. FetchThresholds puts the remote thresholds into the saved record, and RecordAdValue
 * compares against those stored copies, so it needs no remote answer of its own. A threshold still
 * at its default of 0 reports nothing.
 */
#include "services/experiments/TaichiModel.h"

#include "framework/core/TimeUtil.h"
#include "services/remote/FirebaseComponent.h"

namespace {
// Ties the member that stores a threshold to its remote key and to the event sent on reaching it,
// so that both methods can share one loop.
struct Threshold {
    float TaichiModelData::*value;
    const char* key;
    const char* event;
};
constexpr Threshold thresholds[] = {
    {&TaichiModelData::top50ThresholdCache, "top50Threshold", "AdLTV_OneDay_Top50Percent"},
    {&TaichiModelData::top40ThresholdCache, "top40Threshold", "AdLTV_OneDay_Top40Percent"},
    {&TaichiModelData::top30ThresholdCache, "top30Threshold", "AdLTV_OneDay_Top30Percent"},
    {&TaichiModelData::top20ThresholdCache, "top20Threshold", "AdLTV_OneDay_Top20Percent"},
    {&TaichiModelData::top10ThresholdCache, "top10Threshold", "AdLTV_OneDay_Top10Percent"},
};

// No threshold reaches this: one as high is switched off.
constexpr float Off = 10;
// Both lie above Off, so neither can cause an event, yet the saved record still tells them apart.
constexpr float Unknown = 11, NotSet = 12;
}  // namespace

void TaichiModel::FetchThresholds() {
    for (const Threshold& each : thresholds) {
        const auto value = static_cast<float>(GameManager::Firebase->GetDouble(each.key, Unknown));
        Data.*each.value = value > 0 ? value : NotSet;
    }
    SaveToLocal();
}

void TaichiModel::RecordAdValue(float value) {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // The period is no calendar day: it starts with the first ad that comes more than a day after
    // the previous start.
    if (Data.startAccumulatedTimeStamp + TimeUtil::SECONDS_PER_DAY < now) {
        Data.startAccumulatedTimeStamp = now;
        Data.accumulatedAdsValue = 0;
    }
    const float before = Data.accumulatedAdsValue;
    Data.accumulatedAdsValue += value;
    for (const Threshold& each : thresholds) {
        const float threshold = Data.*each.value;
        // True only for the ad that carries the sum across: with a threshold of 0.5, going from
        // 0.4 to 0.6 reports and going on to 0.7 does not. One valuable ad can cross several
        // thresholds at once.
        const bool isReached = before < threshold && threshold <= Data.accumulatedAdsValue;
        if (isReached && threshold > 0 && threshold < Off)
            GameManager::Firebase->RecordMessageByEvent(each.event);
    }
    SaveToLocal();
}
