// The mill cellar: the player digs until the board sinks, and wins a stage with score from elsewhere.
#include "events/excavation/ExcavationActivityModel.h"
#include "tests/harness/BoardEvents.h"
#include "tests/lives/Life.h"

namespace {
ExcavationActivityModel& Model() {
    return ExcavationActivityModel::Instance();
}

bool OpenBoard(Visitor& visitor) {
    visitor.GoToBoard();
    return Model().ActivityIsNowOpen() && visitor.Open(Cellar.door, Cellar.screen);
}

void EarnPickaxes(Visitor& visitor) {
    visitor.GoToBoard();
    // More than three pickaxes count as earned already, so a repeated visit spends no energy.
    if (!Model().ActivityIsNowOpen() || Model().Data.pickaxeNum > 3) return;
    visitor.SpendEnergy(33);
    // Energy has to bring the stock from three or fewer to at least four; the check catches a game
    // in which spending it no longer pays.
    Require(Model().Data.pickaxeNum > 3, "energy earned no pickaxe");
}

void DigDown(Visitor& visitor) {
    if (!OpenBoard(visitor)) return;
    EventBoardPlayer player(visitor, Cellar);
    // Digging stops at an empty stock, and supply refills it by five, so the depth can be reached
    // however many pickaxes were earned before.
    player.mayDig = [] { return Model().Data.pickaxeNum > 0; };
    player.supply = [&] { visitor.Credit(Model().Pickaxes(5)); };
    // Depth 100 itself is not enough; the play goes on until the board has sunk past it.
    player.PlayUntil([] { return Model().GetCurrDepth() > 100; });
}

void WinTwoStages(Visitor& visitor) {
    if (!OpenBoard(visitor)) return;
    // The score still wanted counts from the present stage: 60 at stage 0 and 40 at stage 1. A
    // score of 25 at stage 0 leaves 35, one of 12 at stage 1 leaves 28, and from stage 2 on
    // nothing is missing.
    const int missing =
        Model().Data.stage < 2 ? (Model().Data.stage == 0 ? 60 : 40) - Model().Data.score : 0;
    // The score may already exceed what is wanted, and a negative amount must not be credited.
    if (missing > 0) visitor.Credit({MergeItemDataType::Item, 6101, missing});
    // Runs even when nothing was credited, since a score that suffices may still have to be turned
    // into stages on the board.
    EventBoardPlayer(visitor, Cellar).PlayUntil([] { return Model().Data.stage >= 2; });
}

Life::Progress GetProgress() {
    // The number of stages is found by asking for the reward of 0, 1, 2 and so on until there is
    // none: rewards for 0 to 5 give 6. After the end the loop is not entered, and the total stays
    // 0.
    int stages = 0;
    while (!Model().Ended() && Model().GetRewardInfo(stages)) ++stages;
    return {Model().Data.recentScheduleID, 1.0 * Model().Data.stage, 1.0 * stages};
}

// The stations build on one another: pickaxes are earned first, then used to sink the board, and
// only then is score credited.
const Life::Row excavation({.feature = "Excavation",
                            .atlases = {"CellarAtlas", "EXCVBAtlas"},
                            .needs = {"Story", "Guide"},
                            .begin = Cellar.begin,
                            .end = Cellar.end,
                            .mustShow = {"ExcavationActivityReadyPanel", Cellar.screen,
                                         "ExcavationActivityEndPanel",
                                         "ExcavationActivityUnclaimedRewardPanel"},
                            .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
                                         {"earned", EarnPickaxes},
                                         {"sunk", DigDown},
                                         {"claimed", WinTwoStages}},
                            .openScreen = OpenBoard,
                            .isOver = [] { return Model().Ended(); },
                            .sources = {"Excavation"},
                            .schedule = {"DTExcavationActivity", "excavationActivitySchedules"},
                            .progress = GetProgress});
}  // namespace
