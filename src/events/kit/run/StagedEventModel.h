// An event whose board opens step by step, and whose score fills stages: farm, cake and wish. It is
// fed by the energy that is spent on the main board.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/TimedBoost.h"

class SavedModel;
class Settlement;
class Transform;
struct BoardEventTraits;
struct EventStageRewardInfo;
struct EventUnlockInfo;
struct PlayerActivityTier;

struct StagedRunData : BoardRunData {
    std::vector<int> propInStatueList;  // leave from the front
    int stage = 0;                      // stages completed; -1 once the run has ended
    int score = 0;                      // toward the current stage
    int unlockStep = 0;                 // the step to open next, from 1 on
    int currentTopRow = 0;
    int nextItemTarget = 0, nextItemExpectedTarget = 0;
    bool boardClear = false;
    std::int64_t activityStartTimeStamp = 0, lastUnlockTimestamp = 0;
    // The timed boost.
    std::int64_t currBoostEndTimestamp = 0;
    int currBoostConfigID = 0;
    bool boostPoped = false, boostRewardAlreadyClaimed = false;
    int boostTriggerTimes = 0;

    void Repair();
};

class StagedEventModel : public BoardEventModel {
public:
    StagedEventModel(const BoardEventTraits& traits, StagedRunData& data, SavedModel& saved)
        : BoardEventModel(traits, data, saved), data(data) {}

    bool Ended() const override { return data.stage < 0 || data.recentScheduleID < 1; }

    // ---- Energy and items
    // `eventPos` is where the energy was spent.
    void OnEnergyConsume(int consumeNum, Transform& eventPos);
    void AddItem(int itemNum);
    // Spends one and returns the prop that it becomes; 0 without an item.
    int UseItem();
    // What one item is worth on average, in props of level 1.
    float AverageItemValue() const;
    void CountComingProps(int madePropID, std::map<int, int>& held) const override;

    // ---- Score and stages
    int GetStage() const { return data.stage; }
    int GetScore() const { return data.score; }
    void AddScore(int points);
    std::vector<const EventStageRewardInfo*> GetCurrentRewardInfos() const;
    int StageCount() const { return static_cast<int>(GetCurrentRewardInfos().size()); }
    bool AllStageCompleted() const { return data.stage >= StageCount(); }
    // The row and the target of a stage; null and 0 when there is no such stage.
    const EventStageRewardInfo* GetRewardInfo(int stage) const;
    const EventStageRewardInfo* GetCurrentRewardInfo() const { return GetRewardInfo(data.stage); }
    int TargetOf(int stage) const;
    // Pays one stage when its target is reached; the rewards wait to be shown.
    bool TryClaimStageReward();
    // Of the whole track, 0 to 1.
    float GetStagePercentage() const;

    const std::vector<int>& GetPropsInStatue() const { return data.propInStatueList; }
    void StorePropsInStatue(const std::vector<int>& props);
    std::optional<int> PopPropFromStatue();

    // ---- Unlocking
    int GetUnlockStep() const { return data.unlockStep; }
    int UnlockStepCount() const;
    bool AllStepsOpen() const { return data.unlockStep > UnlockStepCount(); }
    const EventUnlockInfo* GetUnlockInfo(int step) const;
    const EventUnlockInfo* CurrentUnlockInfo() const { return GetUnlockInfo(data.unlockStep); }
    // What is added to the rows that a step names to get rows of the board as it stands.
    virtual int RowOffsetOf(const EventUnlockInfo& step) const;
    // The current step is open.
    void AdvanceUnlockStep();
    // Rows that the board has yet to move for the step that was opened last.
    int RowsToMove() const;
    int CurrentTopRow() const override { return data.currentTopRow; }
    void SetCurrentTopRow(int row) override { Set(data.currentTopRow, row); }
    // Nothing on the board is covered any more: reported once, from the last step on.
    void RecordBoardClear();

    // ---- The timed boost
    TimedBoost Boost() { return TimedBoost(*this, data, BoostRules()); }

    // For the end panel.
    virtual bool IsWon() const { return AllStepsOpen(); }

protected:
    friend class TimedBoost;

    virtual TimedBoost::Rules BoostRules() const = 0;
    virtual bool StagesRepeat() const { return false; }
    virtual void PayStage(const Rewards& rewards);
    virtual void ReportStage() const;
    // While so few props were got, the player is still finding the way.
    bool IsBeginner() const { return data.propsEverGot.size() <= 3; }

    void OnStart(const PlayerActivityTier& tier) override;
    void OnEnd() override { data.stage = -1; }
    void AddOwed(Settlement& owed, const Rewards& ofBook) const override;
    PropsToCome GetPropsToCome() const override;
    int RowsToCome() const override;
    // A step is as good as open once its prop lies free on the board.
    int FirstClosedStep() const;
    bool PaysOddGoods() const override { return true; }

private:
    StagedRunData& data;
};
