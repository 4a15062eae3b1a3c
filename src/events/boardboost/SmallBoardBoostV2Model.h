// The one boost of the game, whichever board event started it: for a fixed time the player may
// merge the event's main chain up to a target level. Two may start a day, and each config rests
// after its success or failure. A host event calls Reset when a new run of it begins.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/base/SlotMap.h"
#include "events/boardboost/DTSmallBoardBoostV2.h"
#include "player/saves/BaseModel.h"

class Transform;
struct CommonEventArgs;
struct MergedProp;

struct SmallBoardBoostV2ModelData : BaseModelData {
    std::int64_t currentEndTimeStamp = 0;  // 0: none runs, and none waits to be recorded as failed
    int todayTriggerChance = 0;
    SlotMap<int, std::int64_t> coolDownDic;  // by config: it cannot start before this moment
    int currentConfigID = 0;                 // of the running or the last boost
    int lastStepShown = 0;
    int currstep = 0;  // levels above the trigger level that were reached
    HAS_FIELDS
};

enum class SmallBoardBoostV2Result { Success = 0, Fail = 1 };

// What the common event SmallBoardBoostV2StatusChange says. It is delivered at once.
struct SmallBoardBoostV2Status {
    std::optional<SmallBoardBoostV2Result> result;  // none: a boost has started
    Ref<Transform> place;                           // of the square on which it succeeded

    // None for any other event.
    static std::optional<SmallBoardBoostV2Status> Of(const CommonEventArgs& event);
};

class SmallBoardBoostV2Model
    : public BaseModel<SmallBoardBoostV2Model, SmallBoardBoostV2ModelData> {
public:
    static constexpr int DailyChance = 2;

    bool IsInBoost() const;
    std::int64_t GetEndTime() const { return Data.currentEndTimeStamp; }
    int GetCurrStep() const { return Data.currstep; }
    int GetLastStepShown() const { return Data.lastStepShown; }
    void SetLastStepShown(int step) { Change(Data.lastStepShown, step); }
    // Of the running or the last boost; null, or -1, without one.
    const SmallBoardBoostV2Config* GetCurrConfig() const;
    int GetCurrTargetPropID() const;
    int GetCurrTriggerPropID() const;
    int GetCurrTargetPropLevel() const;
    bool HasChanceToday() const { return Data.todayTriggerChance > 0; }
    bool IsCoolingDown(int configID) const;

    void StartBoost(int configID);
    // A merge on a host's board while a boost runs.
    void OnBoostMerge(const MergedProp& merged, int configGroupID);
    // Records a boost whose time is over. No timer of the model does: a host's screen calls it.
    void OnBoostFail();
    void Reset();
    void OnNewDay() { Change(Data.todayTriggerChance, DailyChance); }

protected:
    void Repair(SmallBoardBoostV2ModelData& data) const override;

private:
    void OnBoostSuccess(const MergedProp& merged, const SmallBoardBoostV2Config& config);
    void EndAndRest(int coolDownSeconds);
};
