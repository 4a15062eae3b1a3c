// The rag cart comes to a crowded board and gives energy for old props: three groups a day, each
// on offer for three hours.
#pragma once

#include <cstdint>
#include <vector>

#include "player/saves/BaseModel.h"
#include "tables/items/MergeItemData.h"

struct RecycleTaskModelData : BaseModelData {
    std::int64_t lastRecycleOverTimestamp = 0;
    bool ended = true;
    std::int64_t currentRecycleStartTime = 0;
    std::vector<int> candidatePropIDs;  // for later groups
    std::vector<int> currentTaskPropIDs;
    int todayRecycleTaskNum = 0, totalRecycleTaskNum = 0;
    int currentRecycleEnergyReward = 0;
    bool needFocus = false;  // the order bar is to scroll to the cart
    FIELDS(RecycleTaskModelData, lastRecycleOverTimestamp, ended, currentRecycleStartTime,
           candidatePropIDs, currentTaskPropIDs, todayRecycleTaskNum, totalRecycleTaskNum,
           currentRecycleEnergyReward, needFocus)
};

class RecycleTaskModel : public BaseModel<RecycleTaskModel, RecycleTaskModelData> {
public:
    static constexpr int FirstWave = 86, TasksPerDay = 3;
    static constexpr int RecycleLastTime = 3 * 3600, CoolDownTime = 3 * 86'400;

    bool RecycleTaskVaild() const { return !Data.ended && Data.todayRecycleTaskNum < TasksPerDay; }
    std::int64_t CurrentRecycleEndTime() const {
        return Data.currentRecycleStartTime + RecycleLastTime;
    }
    // Both are empty without an offer.
    std::vector<MergeItemData> Targets() const;
    std::vector<MergeItemData> Rewards() const;

    bool CheckAndStartRecycle();
    void CheckAndEndOrContinueRecycle();
    // The group was handed in.
    void OnRecycleTaskEnd();
    void EndRecycle();
    void ClearNeedFocus() { Change(Data.needFocus, false); }

protected:
    void Repair(RecycleTaskModelData& data) const override;

private:
    bool AcceptNewRecycleTask();
    void Report(const char* event) const;
};
