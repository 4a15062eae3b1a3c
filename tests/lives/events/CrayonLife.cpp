// The school picture: two strokes after an order, then the other eight.
#include "events/crayon/CrayonActivityModel.h"
#include "tests/lives/Life.h"

namespace {
// Tokens, stage and completion are all read from this one model, so the stations need to pass
// nothing to each other.
CrayonActivityModel& Model() {
    return CrayonActivityModel::Instance();
}

void EarnUpTo(Visitor& visitor, int totalScore) {
    visitor.GoToBoard();
    // The wanted amount is a total, not an addition: with 12 on record and 45 wanted, 33 is
    // credited, and a higher total is left as it is.
    const int missing = totalScore - Model().Data.totalScore;
    if (missing > 0) visitor.Credit({1, MergeItemData::CRAYON_ACTIVITY_TOKEN_ID, missing});
}

void OpenMenu(Visitor& visitor) {
    visitor.GoToBoard();
    // After the event the menu has no place on the board, so it is opened only while the event is
    // held.
    if (Model().IsHeld()) visitor.Open("CrayonActivityMergeBarUnit", "CrayonActivityMainMenu");
}

void DrawTwoStrokes(Visitor& visitor) {
    // The credit comes before the order, so the order's own tokens are added to at least 45 when
    // the screens settle.
    EarnUpTo(visitor, 45);
    visitor.ServeOrder();
    visitor.Settle();
}

void FinishThePicture(Visitor& visitor) {
    // The tokens of the first two strokes count towards the 950, so only the rest is paid.
    EarnUpTo(visitor, 950);
    OpenMenu(visitor);
    // No strokes are tapped here; the open menu is given time to draw. Waiting also ends when the
    // event is no longer held, since completion could then never be seen, and 30 is the limit in
    // any case.
    visitor.game.Until([] { return Model().IsActivityCompleted() || !Model().IsHeld(); }, 30);
    visitor.Settle();
}

Life::Progress GetProgress() {
    // The stage is measured against the final index, so the two are equal when the picture is
    // done.
    return {Model().Data.scheduleID, 1.0 * Model().Data.stage,
            CrayonActivityModel::FinalStageIndex};
}

// The last station needs the menu that OpenMenu brings up, while the one before it works through
// an order alone.
const Life::Row crayon({.feature = "Crayon",
                        .atlases = {"CrayonAtlas"},
                        .begin = DateTime::Of(2026, 4, 20, 12),
                        .end = DateTime::Of(2026, 4, 26, 16),
                        .mustShow = {"CrayonActivityMainMenu", "CrayonActivityEndMenu"},
                        .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                                     {"earned", DrawTwoStrokes},
                                     {"claimed", FinishThePicture}},
                        .openScreen = OpenMenu,
                        .isOver = [] { return !Model().IsHeld(); },
                        .sources = {"Crayon"},
                        .schedule = {"DTCrayonActivity", "crayonActivitySchedules"},
                        .isTaught = true,
                        .progress = GetProgress});
}  // namespace
