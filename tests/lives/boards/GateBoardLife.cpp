// The sewing rooms: the first door is opened and passed, and the collection pays at the end.
#include "events/gateboard/GateboardActivityManager.h"
#include "events/gateboard/GateboardActivityModel.h"
#include "framework/core/GameManager.h"
#include "merge/board/MergeComponent.h"
#include "tests/harness/BoardEvents.h"
#include "tests/lives/Life.h"

namespace {
constexpr int Pin = 501001, SunHat = 501009;

GateboardActivityManager& Event() {
    return GateboardActivityManager::Instance();
}

bool OpenBoard(Visitor& visitor) {
    visitor.GoToBoard();
    // False for a closed event, without trying the door; both stations give up on it.
    return Event().ActivityIsNowOpen() && visitor.Open(Sewing.door, Sewing.screen);
}

// The hat is a gift, and comes out of the generator behind the pins.
void OpenTheDoor(Visitor& visitor) {
    // A stage above 1 means that the first door lies behind the player, and nothing is left to
    // open.
    if (!OpenBoard(visitor) || Event().StageID() > 1) return;
    EventBoardPlayer player(visitor, Sewing);
    // Only pins may be merged, so a hat that has been credited stays whole.
    player.mayMerge = [](int propID) { return propID == Pin; };
    // Each call for supply brings a single hat, in place of the generator's own yield.
    player.supply = [&] { visitor.Credit({MergeItemDataType::GateBoardProp, SunHat, 1}); };
    player.PlayUntil([] { return Event().RecentStageGateUnlocked(); });
    // Time for the opening to play out before the next station touches the board.
    visitor.game.Pass(6);
}

void GoThrough(Visitor& visitor) {
    // Called again so that this station also works alone; it brings up the board as well.
    OpenTheDoor(visitor);
    // OpenTheDoor returns nothing, so whether it got onto the board is seen from the screen.
    if (!Visitor::FindShown(Sewing.screen) || Event().StageID() > 1) return;
    EventBoardPlayer player(visitor, Sewing);
    player.WaitForRest();
    // The gate is looked up after the board has come to rest, so that the tap goes to where it
    // lies now. It has to be on the board here, as the pointer is followed at once.
    player.Tap(*GameManager::Merge->FindGatePropOnBoard());
    // The question may not come; the tap is made only if it does.
    if (visitor.SettleUntil("GeneralConfirmPopup")) visitor.Tap("confirmButton");
    visitor.game.Pass(5);
}

// The end is read from the model's stageID falling below zero, not from the manager's view of the
// event.
const Life::Row gate({.feature = "GateBoard",
                      .needs = {"Story", "Guide"},
                      .begin = Sewing.begin,
                      .end = Sewing.end,
                      .mustShow = {"GateboardActivityOpenEndMenu", "MergeStoryPanel", Sewing.screen,
                                   "GateboardOpenGateMenu", "GateboardActivityRewardMenu"},
                      .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
                                   {"opened", OpenTheDoor},
                                   {"passed", GoThrough}},
                      .openScreen = OpenBoard,
                      .isOver = [] { return GateboardActivityModel::Instance().Data.stageID < 0; },
                      .sources = {"Gateboard_FinalReward"},
                      .schedule = {"DTGateBoardActivitySchedule", "scheduleData"}});
}  // namespace
