// The canoe trip: some stages are paid on the way, the rest in one go.
#include "events/jungle/JungleActivityModel.h"
#include "tests/lives/Life.h"
#include "tests/lives/events/LadderProgress.h"

namespace {
JungleActivityModel& Model() {
    return JungleActivityModel::Instance();
}

// Takes a total, not an addition. With 20 points held and 75 asked for, 55 are credited; a total
// that is already reached credits nothing, so the function can be called again.
void EarnUpTo(Visitor& visitor, int totalScore) {
    visitor.GoToBoard();
    const int missing = totalScore - Model().Data.totalScore;
    if (missing > 0) visitor.Credit(Model().Tokens(missing));
}

// Ends on the board even when the event is no longer held; in that case the menu is not asked for.
void OpenMenu(Visitor& visitor) {
    visitor.GoToBoard();
    if (Model().IsHeld()) visitor.Open("JungleActivityMergeBarUnit", "JungleActivityMainMenu");
}

// The score is lifted before the order is served, so whatever the order adds comes on top of the
// 75.
void PassTwoStages(Visitor& visitor) {
    EarnUpTo(visitor, 75);
    visitor.ServeOrder();
    visitor.Settle();
}

void FinishTheTrip(Visitor& visitor) {
    // This is again the whole score, so after the 75 of the station before at most 1125 are
    // credited, and less if the order brought points. The credit must come before the menu is
    // opened, so that the menu finds the trip complete.
    EarnUpTo(visitor, 1200);
    OpenMenu(visitor);
    visitor.Settle();
}

const Life::Row jungle({.feature = "Jungle",
                        .atlases = {"JungleAtlas"},
                        .begin = DateTime::Of(2026, 5, 1, 12),
                        .end = DateTime::Of(2026, 5, 3, 16),
                        .mustShow = {"JungleActivityMainMenu", "JungleActivityFinishMenu"},
                        .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                                     {"earned", PassTwoStages},
                                     {"claimed", FinishTheTrip}},
                        .openScreen = OpenMenu,
                        .isOver = [] { return !Model().IsHeld(); },
                        .sources = {"Jungle"},
                        .schedule = {"DTJungleActivity", "jungleActivitySchedules"},
                        .isTaught = true,
                        .progress = OnLadder<JungleActivityModel>});
}  // namespace
