// The gate board: energy earns props of one long chain, which is climbed in four stages. Each stage
// has a board of its own and a highest prop that may be made on it; that prop opens its gate, which
// draws the board's props back into the queue and leads to the next stage.
#pragma once

#include "events/kit/collection/CollectingEvent.h"
#include "events/kit/edition/EditionManager.h"
#include "framework/core/Singleton.h"

struct GateboardActivityInfo;
struct GateboardActivityModelData;
struct SeasonDays;

class GateboardActivityManager : public EditionManager,
                                 public CollectingEvent,
                                 public Singleton<GateboardActivityManager> {
public:
    static constexpr const char* PassHostName = "GateBoardActivity";

    GateboardActivityManager();
    // The current or the recorded edition; null without one.
    const GateboardActivityInfo* Edition() const;
    int ActivityID() const;
    SeasonDays DaysOf(int activityID) const;  // none for an unknown edition

    // ---- Waiting items: props of the chain, and after a gate whatever lay on the board
    // True when the spend earned a prop; never more than one.
    bool ConsumeEnergy(Vector2 worldPosition, int energy);
    void AddActivityBoardNewProp(const MergeItemData& item);
    void AddActivityBoardNewProp_DefaultID();
    int GetNewPropNum() override;
    std::optional<MergeItemData> GetFirstNewProp() override;
    void RemoveFirstNewProp() override;

    // ---- Stages
    int StageID() const;
    // Places in the chain, from 0 on: of its last prop, and of the one that opens the gate, which is
    // 0 without an edition.
    static int GetLastPropLevel() { return 13; }
    int GetRecentStageTargetPropLevel() const;
    bool RecentStageGateUnlocked() const;
    // Whether two of these would make more than the stage allows.
    bool IsBeyondStage(int propID) const;
    // Columns as x, rows as y.
    static Vector2Int GetChessboardSizeOfTargetStage(int stageID);
    std::vector<ActivityBoardKind::Cell> FirstCells() const;
    // Queues what is free on the live gate board and releases that board; the next one is laid out
    // when it is loaded again.
    void GoToNextStage();

    // ---- Props made
    // A prop has appeared on the board. True when it is the highest of the chain so far.
    bool RecordGateboardActivityPropEverGet(int propID);
    // The highest level, once for each new one; 0 when the progress bar has shown it already.
    int TakeNewHighestLevel();
    BookTraits TraitsOfBook() const override;

    Rewards GetActivityNotClaimedRewardList() override;

private:
    const EditionRow* FindRow(int activityID) const override;
    const EditionRow* FindCurrentRow() const override;
    void OnStart(const EditionRow& edition) override;
    void OnEnd() override;
    bool WaitsForItsEnd() const override { return true; }
    void ResetLevels();
    void QueueLiveBoard();
    bool IsCollecting() const override { return Edition() != nullptr; }
    std::vector<CollectionBook::Group> BookGroups() const override;

    GateboardActivityModelData& data;
};
