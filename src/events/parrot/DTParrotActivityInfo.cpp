/*
 * Finds rows by activity and stage, builds a ladder from them and sums its targets into running
 * totals.
 */
#include "events/parrot/DTParrotActivityInfo.h"

#include "engine/base/Numbers.h"

const ParrotActivityData* DTParrotActivityInfo::GetParrotActivityData(int activityID,
                                                                      int stage) const {
    for (const ParrotActivityData& row : parrotActivityData)
        if (row.activityID == activityID && row.stage == stage) return &row;
    return nullptr;
}

int DTParrotActivityInfo::GetMainPropID(int activityID) const {
    // The first row speaks for the whole activity; a different prop in a later row is ignored.
    const auto first =
        std::ranges::find(parrotActivityData, activityID, &ParrotActivityData::activityID);
    return first == parrotActivityData.end() ? DefaultMainPropID : first->mainPropID;
}

StageLadder DTParrotActivityInfo::GetLadder(int activityID) const {
    std::vector<LadderStageRow> stages;
    // Stages are looked up by number, so the order of the rows does not matter, but a gap ends the
    // ladder: 1, 2, 4 gives two stages.
    for (int stage = 1; const ParrotActivityData* row = GetParrotActivityData(activityID, stage);
         ++stage)
        stages.push_back({activityID, stage, row->rewardList, row->stageTarget});
    return {stages, activityID};
}

std::vector<int> DTParrotActivityInfo::GetStageTotalScores(int activityID) const {
    const StageLadder ladder = GetLadder(activityID);
    std::vector<int> totals;
    // The ladder counts from 0, the rows from 1. Targets 10, 20, 30 give 10, 30, 60.
    for (int stage = 0, total = 0; ladder.Has(stage); ++stage) {
        total = AddSaturated(total, ladder.At(stage).target);
        totals.push_back(total);
    }
    return totals;
}
