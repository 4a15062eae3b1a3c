// The cat up a tree: some stages are paid on the way, the rest in one go.
#include "events/catrescue/CatRescueActivityModel.h"
#include "tests/lives/Life.h"
#include "tests/lives/events/LadderProgress.h"

namespace {
CatRescueActivityModel& Model() {
    return CatRescueActivityModel::Instance();
}

void EarnUpTo(Visitor& visitor, int totalScore) {
    visitor.GoToBoard();
    // The target is a running total, so only the gap is credited: with 40 on record and 105
    // wanted, 65 is paid. A total at or above the target gets nothing.
    const int missing = totalScore - Model().Data.totalScore;
    if (missing > 0) visitor.Credit(Model().Tokens(missing));
}

void OpenMenuOnTheMap(Visitor& visitor) {
    visitor.GoToMap();
    // Once the event is no longer held the entrance is not looked for, and the visitor just stays
    // on the map.
    if (Model().IsHeld())
        visitor.Open("CatRescueActivityMapTopEntrance", "CatRescueActivityMainMenu");
}

void PassTwoStages(Visitor& visitor) {
    // The tokens are credited first, so the order served next adds its own on top before the
    // screens are settled.
    EarnUpTo(visitor, 105);
    visitor.ServeOrder();
    visitor.Settle();
}

void RescueTheCat(Visitor& visitor) {
    // What PassTwoStages earned counts towards the 1350, so a repeated visit credits little or
    // nothing.
    EarnUpTo(visitor, 1350);
    OpenMenuOnTheMap(visitor);
    visitor.Settle();
}

// The first two stations play on the board and the last one on the map, where the menu's entrance
// is. Progress comes from the shared ladder template, given this event's model.
const Life::Row rescue({.feature = "CatRescue",
                        .atlases = {"CatRescueAtlas"},
                        .begin = DateTime::Of(2026, 5, 8, 12),
                        .end = DateTime::Of(2026, 5, 10, 16),
                        .mustShow = {"CatRescueActivityMainMenu", "CatRescueActivityFinishMenu"},
                        .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                                     {"earned", PassTwoStages},
                                     {"claimed", RescueTheCat}},
                        .openScreen = OpenMenuOnTheMap,
                        .isOver = [] { return !Model().IsHeld(); },
                        .sources = {"CatRescue"},
                        .schedule = {"DTCatRescueActivity", "catRescueActivitySchedules"},
                        .isTaught = true,
                        .progress = OnLadder<CatRescueActivityModel>});
}  // namespace
