// The hungry chicks: two stages are claimed in the panel, two more are left for the run's end.
#include "events/parrot/DTParrotActivityInfo.h"
#include "events/parrot/ParrotActivityModel.h"
#include "tables/DataTableComponent.h"
#include "tests/lives/Life.h"

namespace {
ParrotActivityModel& Model() {
    return ParrotActivityModel::Instance();
}

// The table holds running totals, while GetScore counts only from the start of the current stage,
// so the total of the stages behind is taken off as well. With totals of 10, 25, 45 and 70, a
// player at stage 3 with 5 points who is to fill stage 4 lacks 70 - 25 - 5 = 40.
void EarnUpToStage(Visitor& visitor, int stage) {
    visitor.GoToBoard();
    const std::vector<int> totals = TableOf<DTParrotActivityInfo>()->GetStageTotalScores(1);
    // At stage 1 nothing lies behind, and the index would be -1, so the claimed part is 0.
    const int claimed = Model().GetStage() > 1 ? totals.at(Model().GetStage() - 2) : 0;
    const int missing = totals.at(stage - 1) - claimed - Model().GetScore();
    if (missing > 0) visitor.Credit(Model().Tokens(missing));
}

void OpenPanel(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.Open("ParrotActivityMergeBarUnit", "ParrotActivityMainPanel");
}

// The score for both stages is there before the panel opens. No claim button is tapped: opening
// the panel and letting it settle is all that is done for the claims.
void ClaimTwoStages(Visitor& visitor) {
    EarnUpToStage(visitor, 2);
    visitor.MergeTwo(101584);
    OpenPanel(visitor);
    visitor.Settle();
}

Life::Progress GetProgress() {
    // Stages count from 1, so one less is the number of stages behind the player: stage 3 means 2
    // are done.
    return {Model().Data.scheduleID, Model().Data.stage - 1.0, ParrotActivityModel::LastStage};
}

const Life::Row parrot(
    {.feature = "Parrot",
     .atlases = {"ParrotAtlas"},
     .begin = DateTime::Of(2026, 4, 13, 12),
     .end = DateTime::Of(2026, 4, 19, 16),
     .mustShow = {"ParrotActivityMainPanel", "ParrotActivityFailPanel", "UnclaimedRewardPanel"},
     .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
                  {"claimed", ClaimTwoStages},
                  {"earned", [](Visitor& visitor) { EarnUpToStage(visitor, 4); }}},
     .openScreen = OpenPanel,
     .isOver = [] { return !Model().IsHeld(); },
     .later = {{"filled",
                [](Visitor& visitor) { EarnUpToStage(visitor, ParrotActivityModel::LastStage); }}},
     .sources = {"Parrot"},
     .schedule = {"DTParrotActivitySchedule", "parrotActivityScheduleData"},
     .isTaught = true,
     .progress = GetProgress});
}  // namespace
