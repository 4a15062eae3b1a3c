// The tombola: two lists of tasks earn tokens, and each token draws one of twelve prizes. The
// critical prize brings the next of five wheels. The one-plus-one pack: LotteryWheelModelPack.cpp.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

#include "events/wheel/DTLotteryWheel.h"
#include "events/wheel/LotteryWheelRewardPool.h"
#include "framework/steps/TaskPool.h"
#include "player/saves/BaseModel.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"

struct LotteryWheelModelData : BaseModelData {
    int recentScheduleID = 0;  // of the period last started
    int recentConfigID = 0;
    int currentPoolRewardStatus = 0;  // one bit for each slot that was drawn on this wheel
    int tokenNum = 0;
    int level = 0;  // -1 once the period has ended
    int task1Progress = 0, task2Progress = 0;
    int task1Index = 0, task2Index = 0;
    std::int64_t packEndTimestamp = 0;
    int packLevel = 0;
    bool packPurchased = false;  // and its free part is not claimed yet
    int noPurchasePeriod = 0;    // pack periods begun since it was last taken
    std::int64_t lastPackPopupTimestamp = 0;
    int activityRewardConfigIndex = -1;
    FIELDS(LotteryWheelModelData, recentScheduleID, recentConfigID, currentPoolRewardStatus,
           tokenNum, level, task1Progress, task2Progress, task1Index, task2Index, packEndTimestamp,
           packLevel, packPurchased, noPurchasePeriod, lastPackPopupTimestamp,
           activityRewardConfigIndex | KeepsDefault)
};

class LotteryWheelModel : public BaseModel<LotteryWheelModel, LotteryWheelModelData> {
public:
    static constexpr int LevelCount = 5;
    static constexpr std::int64_t PackPeriodSeconds = 21600;

    struct Draw {
        int slot = 0;
        int place = 0;  // on the wheel that it was drawn from
        bool isCrit = false;
    };
    struct TaskState {
        int index = 0, progress = 0;
    };

    // ---- Periods. Rows are null when the table lacks them.
    bool Ended() const { return Data.recentScheduleID == 0 || Data.level < 0; }
    const LotteryWheelSchedule* Schedule() const;
    const LotteryWheelConfig* Config() const;
    std::int64_t EndTime() const;
    bool IsScheduleOver() const;
    int GetEffectiveActivityRewardConfigIndex() const;
    // Starts the table's current period, if it is a new one and all its rows are there.
    void StartActivity();
    // Also pays the free part of a pack that was taken.
    void EndActivity();
    void TryFixStaleScheduleAfterUnifiedScheduleTable();

    // ---- The wheel
    void AddTokens(int count);
    const LotteryWheelPrizes* RewardPool() const;
    bool FirstStrike() const { return Data.currentPoolRewardStatus == 0 && Data.level == 0; }
    bool GetTargetRewardClaimed(int slot) const {
        return (Data.currentPoolRewardStatus >> slot & 1) != 0;
    }
    // Of the next draw, by slot. A period's first draw always gives slot 0.
    LotteryWheelPrizes::Chances GetProbabilities() const;
    // Spends a token; credits the prize and queues it to be shown. None without a token or a wheel.
    std::optional<Draw> Gacha();

    // ---- Tasks; `pool` is 1 or 2.
    const LotteryWheelTaskPool* TaskPool(int pool) const;
    TaskState Task(int pool) const;
    // As the main screen showed it last.
    TaskState RecordedTask(int pool);
    void RecordTaskProgress();
    void UpdateTask(int taskType, int count);

    // ---- The pack
    ProductNameType GetCurrentPackage() const;
    std::vector<MergeItemData> GetFreeReward() const;
    bool IsPackOnOffer() const;
    std::int64_t PackEndTime() const;
    // Begins a pack period when the last one ran out; the level drops for a player who takes none.
    void CheckAndStartNewPeriod();
    // Whether the pack opens by itself now, which is then noted.
    bool TryNotePackPopup();
    void PackPaid();
    // The free part was claimed: the next pack is one level higher.
    void RefreshPack();

    // The free part that the end of the period paid, for the end screen to list.
    std::vector<MergeItemData> unClaimedReawrdCache;

    void ClearCache() override { recordedTasks = {}; }

protected:
    void Repair(LotteryWheelModelData& data) const override;

private:
    int DrawSlot(const LotteryWheelPrizes& prizes) const;
    void CompleteLevel();
    // Returns whether a task was completed.
    bool AdvanceTask(const LotteryWheelTaskPool& pool, int& index, int& progress, int count);
    void StartPackPeriod();
    void TryChangePackLevel(int level);
    void SettlePack();

    std::array<std::optional<TaskState>, 2> recordedTasks;
};
