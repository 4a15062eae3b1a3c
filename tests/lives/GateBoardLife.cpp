// The sewing rooms: the first door is opened and passed, and the collection pays at the end.
#include "events/gateboard/GateboardActivityManager.h"
#include "events/gateboard/GateboardActivityModel.h"
#include "framework/core/GameManager.h"
#include "merge/board/MergeComponent.h"
#include "tests/harness/SideBoardPlayer.h"
#include "tests/lives/Life.h"

namespace {
// Plays the sewing rooms in three stations: the event is announced, its first door is opened by
// merging pins, and the player goes through. GoThrough calls OpenTheDoor again, so it also works
// if the station before was cut short. Both stop early once the stage is past 1, so a repeat does
// not play the door again. The row at the end hands these steps to the lives, and takes a negative
// stage as the sign that the event is over.
constexpr const char* BoardForm = "GateboardActivityBoard";
constexpr int Pin = 501001, SunHat = 501009;

GateboardActivityManager& Event() {
    return GateboardActivityManager::Instance();
}

bool OpenBoard(Visitor& visitor) {
    visitor.GoToBoard();
    // When the event is closed the entrance is not looked for, and the caller learns that there is
    // no board to play on.
    return Event().ActivityIsNowOpen() && visitor.Open("GateboardActivityMergeBarUnit", BoardForm);
}

// The hat is a gift, and comes out of the generator behind the pins.
void OpenTheDoor(Visitor& visitor) {
    if (!OpenBoard(visitor) || Event().StageID() > 1) return;
    SideBoardPlayer player(visitor, BoardForm);
    // Only pins may be merged, so the hat stays as it was credited.
    player.mayMerge = [](int propID) { return propID == Pin; };
    player.PlayUntil([] { return Event().RecentStageGateUnlocked(); },
                     [&] {
                         visitor.Credit({MergeItemDataType::GateBoardProp, SunHat, 1});
                     });
    visitor.game.Pass(6);
}

void GoThrough(Visitor& visitor) {
    OpenTheDoor(visitor);
    // The board is missing if the event was closed.
    if (!Visitor::FindShown(BoardForm) || Event().StageID() > 1) return;
    SideBoardPlayer player(visitor, BoardForm);
    player.WaitForBoard();
    // The gate is used without a check, so it must be on the board: hence the look at the stage
    // and the wait above.
    player.Tap(*GameManager::Merge->FindGatePropOnBoard());
    if (visitor.SettleUntil("GeneralConfirmPopup")) visitor.Tap("confirmButton");
    visitor.game.Pass(5);
}

const Life::Row gate({.feature = "GateBoard",
                      .needs = {"Story", "Guide"},
                      .begin = DateTime::Of(2026, 4, 3, 12),
                      .end = DateTime::Of(2026, 4, 8, 16),
                      .mustShow = {"GateboardActivityOpenEndMenu", BoardForm,
                                   "GateboardOpenGateMenu", "GateboardActivityRewardMenu"},
                      .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
                                   {"opened", OpenTheDoor},
                                   {"passed", GoThrough}},
                      .openScreen = OpenBoard,
                      .isOver = [] { return GateboardActivityModel::Instance().Data.stageID < 0; },
                      .sources = {"Gateboard_FinalReward"},
                      .schedule = {"DTGateBoardActivitySchedule", "scheduleData"}});
}  // namespace
