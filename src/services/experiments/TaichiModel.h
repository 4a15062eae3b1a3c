// What the ads that the player saw within a day were worth. Analytics hears when that reaches what
// only the upper half, 40, 30, 20 or 10 percent of players reach.
#pragma once

#include <cstdint>

#include "player/saves/BaseModel.h"

struct TaichiModelData : BaseModelData {
    float accumulatedAdsValue = 0;
    std::int64_t startAccumulatedTimeStamp = 0;  // of the day
    float top10ThresholdCache = 0;
    float top20ThresholdCache = 0;
    float top30ThresholdCache = 0;
    float top40ThresholdCache = 0;
    float top50ThresholdCache = 0;
    FIELDS(TaichiModelData, accumulatedAdsValue, startAccumulatedTimeStamp, top10ThresholdCache,
           top20ThresholdCache, top30ThresholdCache, top40ThresholdCache, top50ThresholdCache)
};

class TaichiModel : public BaseModel<TaichiModel, TaichiModelData> {
public:
    // Takes over the thresholds that are set from afar.
    void FetchThresholds();
    void RecordAdValue(float value);
};
