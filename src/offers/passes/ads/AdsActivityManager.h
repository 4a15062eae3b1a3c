// The ad pass: eleven steps a day, each claimed by watching an ad, with a pause between them. Its
// offer grants all steps that are left. The progress is part of the player's behaviour record.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/MergeItemData.h"

struct AdsActivityData {
    int ID = 0;
    int coolDownTimeInSeconds = 0;  // after the step before it
    std::string rewardString;       // one item
    FIELDS(AdsActivityData, ID, coolDownTimeInSeconds, rewardString)

    MergeItemData RewardItemData() const { return MergeItemData(rewardString); }
};

struct DTAdsActivity {
    std::vector<AdsActivityData> adsActivityData;
    FIELDS(DTAdsActivity, adsActivityData)

    const AdsActivityData* GetSingleRow(int id) const;  // or null
};

namespace AdsActivityManager {
inline constexpr int MAX_ADS_NUM = 11;

bool ShowEntrance();
int AdsActivityClaimedIndex();
bool IsFinished();
// Unix seconds; 0 when the next step need not wait.
std::int64_t CoolDownEnd();
bool CheckNeedPopUp();
void RecordLastAdsActivityAutoPopTimeStamp();
// These credit and queue; the caller shows the rewards.
void ClaimRewardAndStepToNext();
void PayStepOfFormerDay(int id);  // its ad outlasted the day; today's steps stay as they are
bool ClaimRestRewards();  // for one key of the offer; false without one, or when no step is left
}  // namespace AdsActivityManager
