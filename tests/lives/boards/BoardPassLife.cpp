// The board pass, on the mill cellar: two tasks are done, one is claimed, and the other paid at the end.
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "tests/harness/BoardEvents.h"
#include "tests/lives/Life.h"

namespace {
constexpr const char* PassForm = "SmallBoardPassMainPanel";

SmallBoardPassModel& Pass() {
    return SmallBoardPassModel::Instance();
}
ExcavationActivityModel& Dig() {
    return ExcavationActivityModel::Instance();
}

bool OpenBoard(Visitor& visitor) {
    visitor.GoToBoard();
    // The door is tried only while the dig is open, so false can mean a closed event as well as a
    // screen that did not come.
    return Dig().ActivityIsNowOpen() && visitor.Open(Cellar.door, Cellar.screen);
}

// Plays the dig itself, since the pass is earned by what happens there.
void DoTwoTasks(Visitor& visitor) {
    if (!OpenBoard(visitor)) return;
    EventBoardPlayer player(visitor, Cellar);
    // No digging without a pickaxe. When the player runs short, supply credits five more, so the
    // play cannot stall on an empty stock.
    player.mayDig = [] { return Dig().Data.pickaxeNum > 0; };
    player.supply = [&] { visitor.Credit(Dig().Pickaxes(5)); };
    // Both have to hold: twenty pickaxes used, and the prop collected. Twenty used without the
    // prop plays on, and so does the prop after twelve.
    player.PlayUntil(
        [] { return Dig().Data.recordedPickaxeUsedNum >= 20 && Dig().PropIsCollected(601103); });
}

bool OpenPass(Visitor& visitor) {
    // The board comes first, as the pass is entered from there; if it stays shut, the entrance is
    // not tried.
    return OpenBoard(visitor) && visitor.Open("SmallBoardPassMapTopEntrance", PassForm);
}

void ClaimTheFirst(Visitor& visitor) {
    // Only the first task is looked at, so the other's reward stays for the end. The list is read
    // after the pass has opened and must not be empty. If the first is claimed already, the pass
    // is opened but nothing is tapped.
    if (OpenPass(visitor) && !Pass().GetTasks().front().status.freeRewardClaimed)
        visitor.Tap("claimBtn");
}

// The days are those of the dig, because OpenPass leads through its board.
const Life::Row pass({.feature = "BoardPass",
                      .atlases = {"BoardPassAtlas"},
                      .needs = {"Excavation", "Story"},
                      .begin = Cellar.begin,
                      .end = Cellar.end,
                      .mustShow = {PassForm, "SmallBoardPassEndPanel"},
                      .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
                                   {"earned", DoTwoTasks},
                                   {"claimed", ClaimTheFirst}},
                      .openScreen = OpenPass,
                      .isOver = [] { return !Pass().IsRunning(); },
                      .sources = {"Small Board Pass", "SmallBoardPass"},
                      .schedule = {"DTSmallBoardPass", "smallBoardPassSchedules"}});
}  // namespace
