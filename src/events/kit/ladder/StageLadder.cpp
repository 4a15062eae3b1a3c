/*
 * Builds one ladder out of a table's rows and walks a score up it. The constructor leaves the
 * stages sorted by number with targets of at least 1, and climbing relies on both.
 */
#include "events/kit/ladder/StageLadder.h"

#include "engine/base/Lists.h"

float LadderStage::Fill(int score) const {
    return std::clamp(static_cast<float>(score) / static_cast<float>(target), 0.0f, 1.0f);
}

StageLadder::StageLadder(const std::vector<LadderStageRow>& rows, int infoID) {
    for (const LadderStageRow& row : rows) {
        if (row.infoID != infoID) continue;
        LadderStage& stage = stages.emplace_back();
        stage.number = row.stage;
        // Without this floor a target of 0 would make Fill divide by zero and let Climb pass
        // stages for free.
        stage.target = std::max(row.stageTarget, 1);
        MergeItemData::ParseMergeItemDataList(row.rewardString, stage.rewards);
    }
    std::ranges::stable_sort(stages, {}, &LadderStage::number);
}

LadderStatus StageLadder::Climb(int stage, int score) const {
    LadderStatus status{stage, score};
    while (Has(status.stage) && status.score >= At(status.stage).target) {
        const LadderStage& passed = At(status.stage++);
        status.score -= passed.target;
        AddAll(status.rewards, passed.rewards);
        status.isComplete = status.stage == Length();
    }
    return status;
}

LadderStatus StageLadder::ClimbToLastStage(int stage, int score) const {
    LadderStatus status = Climb(stage, score);
    if (status.isComplete) {
        // With targets 10 and 20, a score of 35 climbs from stage 0 to stage 2 with 5 left; this
        // makes it stage 1 with 25.
        status.stage = Length() - 1;
        status.score += Last().target;
    }
    return status;
}
