// The cherry blossom: one round of five petals, and its box.
#include "events/petal/PetalActivityModel.h"
#include "tests/lives/Life.h"

namespace {
PetalActivityModel& Model() {
    return PetalActivityModel::Instance();
}

// True from the start of the event until the first round is finished. The functions below ask it
// again between their steps, because each step may change the answer.
bool IsBoxDue() {
    return Model().ActivityActive() && Model().GetFinishedRoundNum() == 0;
}

void GatherFivePetals(Visitor& visitor) {
    visitor.GoToBoard();
    // Ends when the round is full, or when the box is no longer due, for instance because the
    // event is over. Twenty orders may be served; if the round is still not full after them, the
    // check fails.
    for (int served = 0; IsBoxDue() && !Model().IsRoundFull(); ++served) {
        Require(served < 20, "the round does not fill");
        visitor.ServeOrder();
        // Serving may lead away from the board, and the next order is served from there.
        visitor.GoToBoard();
    }
}

void OpenPanel(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.Open("PetalActivityMainboardEntrance", "PetalActivityMainPanel");
}

void OpenTheBox(Visitor& visitor) {
    if (IsBoxDue()) OpenPanel(visitor);
    // Asked a second time because opening the panel may have settled the matter; the button is
    // tapped only if the box is still waiting.
    if (IsBoxDue()) visitor.Tap("claimButton");
    visitor.Settle();
}

// The props are drawn, and go to the board without being credited.
Life::Amounts BoxesEmptied(const Life::Amounts&) {
    // A finished round counts only once its rewards have all left the waiting list. With one round
    // finished and a reward still unsent the result is 0; when the list is empty it is 1.
    return {{"boxes", Model().Data.unsentRewards.empty() ? Model().GetFinishedRoundNum() : 0}};
}

const Life::Row petal({.feature = "Petal",
                       .atlases = {"PetalAtlas"},
                       .begin = DateTime::Of(2026, 5, 17, 12),
                       .end = DateTime::Of(2026, 5, 18, 9),
                       .mustShow = {"PetalActivityOpenPanel", "PetalActivityAnimPanel",
                                    "PetalActivityMainPanel", "PetalActivityEndPanel"},
                       .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                                    {"earned", GatherFivePetals},
                                    {"claimed", OpenTheBox}},
                       .openScreen = OpenPanel,
                       .isOver = [] { return !Model().IsHeld(); },
                       .measure = BoxesEmptied,
                       .schedule = {"DTPetalActivity", "petalActivitySchedules"},
                       .isTaught = true});
}  // namespace
