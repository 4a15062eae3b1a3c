// The player's postcard jigsaw: one puzzle for each stage (JigsawCut.h). Orders pay pieces, placing
// one spends one, and a finished puzzle pays its stage's rewards.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "events/jigsaw/DTJigsawActivity.h"
#include "player/saves/BaseModel.h"

struct JigsawActivityData : BaseModelData {
    int recentScheduleID = 0;  // of the last run; 0: there was none
    int recentConfigID = 0;
    int stage = 0;  // from 1; -1: ended
    std::vector<int> jigsawPieceShapeData, jigsawStatusData;
    int itemNum = 0;  // pieces in hand
    FIELDS(JigsawActivityData, recentScheduleID, recentConfigID, stage, jigsawPieceShapeData,
           jigsawStatusData, itemNum)
};

class JigsawActivityModel : public BaseModel<JigsawActivityModel, JigsawActivityData> {
public:
    static constexpr int StagesShown = 7;  // what the screens are laid out for

    int GetStage() const { return Data.stage; }
    int GetItemNum() const { return Data.itemNum; }
    // What badges show: 0 once the run is over.
    int GetUsableItemNum() const;
    const std::vector<int>& GetShapes() const { return Data.jigsawPieceShapeData; }
    const std::vector<int>& GetStatuses() const { return Data.jigsawStatusData; }
    // Null for a stage that the run does not have.
    const JigsawActivityStageInfo* GetStageInfo(int stage) const;
    int GetPuzzleSize() const;  // of the current stage; 0 when ended
    // Of the schedule that runs now, else of the last run; 0 without either.
    std::int64_t GetShownEndTime() const;
    std::int64_t GetEndTime() const;  // of the last run; 0 without its row
    // An asset's name with the suffix of the last run, and of the schedule that runs now.
    std::string Skinned(const std::string& name) const;
    std::string SkinnedForCurrentSchedule(const std::string& name) const;

    // Also true for a saved stage that the table lacks.
    bool Ended() const;
    bool IsNewScheduleRunning() const;
    // There are puzzles left to lay, and there is time for it.
    bool IsRunning() const;
    // What an order with that Score2 pays; none when it comes to less than one piece.
    std::optional<MergeItemData> PiecesFor(int orderScore) const;

    // Starts the running schedule if it is new; an unfinished run is given up.
    void StartActivity();
    void EndActivity();
    // Ends a run whose schedule has left the table.
    void TryFixStaleScheduleAfterUnifiedScheduleTable();
    // Makes a saved puzzle playable: cuts it anew if it does not fit its stage, and offers three pieces.
    void FixJigsawPuzzleLost();

    void AddItems(int count);
    // Spends a piece on a slot that is on offer; returns the piece that is offered in its place.
    std::optional<int> OnJigsawPieceComplete(int index);
    // If the puzzle is complete: credits its rewards, queues them for the reward panel, and moves on.
    bool CheckStageFinishedAndEnterNextStage();

private:
    void InitStageData();
    void AnnounceStartOrEnd();
};
