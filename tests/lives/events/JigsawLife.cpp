// The postcard jigsaw: its first puzzle is laid piece by piece.
#include "events/jigsaw/JigsawActivityModel.h"
#include "events/jigsaw/JigsawCut.h"
#include "events/jigsaw/puzzle/JigsawActivityPanel.h"
#include "tests/events/jigsaw/JigsawFinger.h"
#include "tests/lives/Life.h"

namespace {
JigsawActivityModel& Model() {
    return JigsawActivityModel::Instance();
}

// Serves an order first and then tops the pieces up to 12. With 5 in hand after the order, 7 are
// credited; with 12 or more, none are. The order may bring pieces itself, so the number is read
// after it has settled.
void EarnPieces(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.ServeOrder();
    visitor.Settle();
    if (Model().GetItemNum() < 12)
        visitor.Credit({1, MergeItemData::PUZZLE_ITEM, 12 - Model().GetItemNum()});
}

// Goes to the board first, since the puzzle is opened from a unit in its merge bar.
void OpenPuzzle(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.Open("JigsawActivityMergeBarUnit", "JigsawActivityPanel");
}

// Works only while the model is at stage 1, so a puzzle that is already finished is neither opened
// nor touched. The model's stage, not the number of pieces laid, decides when the loop ends.
void LayTheFirstPuzzle(Visitor& visitor) {
    if (Model().GetStage() == 1) OpenPuzzle(visitor);
    for (int placed = 0; Model().GetStage() == 1; ++placed) {
        // The panel is looked up again on each turn, because laying a piece may close it. A panel
        // that is gone ends the loop without a failure.
        const auto* panel = Visitor::FindShown<JigsawActivityPanel>();
        if (!panel) break;
        // Nine pieces may be laid, with placed running from 0 to 8. If the stage is still 1 when
        // placed reaches 9, the check fails instead of looping forever.
        Require(placed < 9, "the pieces do not stay");
        visitor.WaitForTouch();
        JigsawFinger::PlaceOne(visitor.game, *panel->board);
    }
    visitor.Settle();
}

Life::Progress GetProgress() {
    // The factor 1.0 makes the stage a double, since a braced list does not accept a variable int
    // where a double is wanted.
    return {Model().Data.recentScheduleID, 1.0 * Model().Data.stage,
            JigsawActivityModel::StagesShown};
}

const Life::Row jigsaw({.feature = "Jigsaw",
                        .atlases = {"JigsawAtlas"},
                        .begin = DateTime::Of(2026, 5, 11, 12),
                        .end = DateTime::Of(2026, 5, 17, 16),
                        .answers = {{"JigsawActivityOpenPanel", "goBtn"}},
                        .mustShow = {"JigsawActivityOpenPanel", "JigsawActivityPanel",
                                     "JigsawActivityEndPanel"},
                        .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
                                     {"earned", EarnPieces},
                                     {"claimed", LayTheFirstPuzzle}},
                        .openScreen = OpenPuzzle,
                        .isOver = [] { return Model().GetUsableItemNum() == 0; },
                        .sources = {"Jigsaw"},
                        .schedule = {"DTJigsawActivity", "jigsawActivitySchedules"},
                        .isTaught = true,
                        .progress = GetProgress});
}  // namespace
