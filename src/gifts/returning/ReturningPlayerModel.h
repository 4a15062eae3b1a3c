// Who comes back after five days or more gets a gift on each of the next three days of play. The
// longer the absence, the higher its level.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/DateTime.h"
#include "player/saves/BaseModel.h"
#include "tables/items/MergeItemData.h"

struct ReturningPlayerModelData : BaseModelData {
    int returningRewardLevel = 0;  // 1 to 3; 0 while no gift runs
    std::int64_t startTimeStamp = 0;
    std::int64_t lastClaimRewardTimeStamp = 0;
    int accumulatedClaimedRewardNum = 0;  // also the index of today's day
    FIELDS(ReturningPlayerModelData, returningRewardLevel, startTimeStamp, lastClaimRewardTimeStamp,
           accumulatedClaimedRewardNum)
};

class ReturningPlayerModel : public BaseModel<ReturningPlayerModel, ReturningPlayerModelData> {
public:
    static constexpr int Days = 3;

    // A gift that still runs begins anew.
    void CheckNeedToTriggerReturningReward(DateTime lastLogin);
    void StartActivity(int level);
    void EndActivity();
    bool NeedToPopUpReturningReward();
    // Credits today's gift and lets its icons fly.
    void ClaimReturningReward(Action<> landed);
    std::vector<MergeItemData> GetRewardMIDList(int dayIndex) const;

protected:
    void Repair(ReturningPlayerModelData& record) const override;
};
