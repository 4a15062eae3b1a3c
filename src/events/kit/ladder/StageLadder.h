// Stages that a score climbs one after the other. Each target counts from the start of its stage,
// and what is left over carries into the next.
#pragma once

#include <string>
#include <vector>

#include "tables/items/MergeItemData.h"

// One stage as a table holds it.
struct LadderStageRow {
    int infoID = 0;  // the ladder that it belongs to
    int stage = 0;   // sorts the stages of a ladder
    std::string rewardString;
    int stageTarget = 0;
    FIELDS(LadderStageRow, infoID, stage, rewardString, stageTarget)
};

struct LadderStage {
    int number = 0;  // as in the table
    int target = 1;
    std::vector<MergeItemData> rewards;

    // For events whose stages pay one item; an empty item when the row has none.
    MergeItemData Reward() const { return rewards.empty() ? MergeItemData() : rewards.front(); }
    // How much of the stage `score` fills, from 0 to 1.
    float Fill(int score) const;
};

// A place on a ladder, and what the way there pays.
struct LadderStatus {
    int stage = 0;  // an index
    int score = 0;
    std::vector<MergeItemData> rewards{};
    bool isComplete = false;  // the last target is met
};

class StageLadder {
public:
    StageLadder() = default;
    // The ladder `infoID` of a table; empty when it has no such rows.
    StageLadder(const std::vector<LadderStageRow>& rows, int infoID);

    int Length() const { return static_cast<int>(stages.size()); }
    bool Has(int stage) const { return 0 <= stage && stage < Length(); }
    // Throws for a stage that it does not have.
    const LadderStage& At(int stage) const { return stages.at(static_cast<std::size_t>(stage)); }
    const LadderStage& Last() const { return At(Length() - 1); }

    // Passes every stage whose target is met; a complete ladder gives the stage Length().
    LadderStatus Climb(int stage, int score) const;
    // The same, but a complete ladder stays on its last stage with that stage's score, as screens
    // show it.
    LadderStatus ClimbToLastStage(int stage, int score) const;

private:
    std::vector<LadderStage> stages;
};
