// The board pass, on the mill cellar: two tasks are done, one is claimed, and the other paid at the end.
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "tests/harness/SideBoardPlayer.h"
#include "tests/lives/Life.h"

namespace {
// The pass has no play of its own here: its tasks are done by digging on the excavation's side
// board, and its panel is opened from that board too. So each way in leads through OpenBoard,
// which answers false while the excavation is not joined, and the stations then do nothing.
constexpr const char* BoardForm = "ExcavationActivityMainMenu";
constexpr const char* PassForm = "SmallBoardPassMainPanel";

SmallBoardPassModel& Pass() {
    return SmallBoardPassModel::Instance();
}
ExcavationActivityModel& Dig() {
    return ExcavationActivityModel::Instance();
}

bool OpenBoard(Visitor& visitor) {
    visitor.GoToBoard();
    return Dig().IsJoined() && visitor.Open("ExcavationActivityMergeBarUnit", BoardForm);
}

void DoTwoTasks(Visitor& visitor) {
    if (!OpenBoard(visitor)) return;
    SideBoardPlayer player(visitor, BoardForm);
    player.mayDig = [] { return Dig().Data.pickaxeNum > 0; };
    // Both must hold: after 20 pickaxes the digging goes on if prop 601103 is still missing, and
    // the other way round. More pickaxes come five at a time.
    player.PlayUntil(
        [] { return Dig().Data.recordedPickaxeUsedNum >= 20 && Dig().GetPropIsCollected(601103); },
        [&] { visitor.Credit(Dig().Pickaxes(5)); });
}

bool OpenPass(Visitor& visitor) {
    return OpenBoard(visitor) && visitor.Open("SmallBoardPassMapTopEntrance", PassForm);
}

// The panel is opened before the tasks are read. A reward already claimed is not tapped again.
void ClaimTheFirst(Visitor& visitor) {
    if (OpenPass(visitor) && !Pass().GetTasks().front().status.freeRewardClaimed)
        visitor.Tap("claimBtn");
}

// Excavation is needed because the pass is reached through its board. The life lasts from noon on
// 15 May to 16:00 on 20 May, so EndingRun, which adds two days, counts it as over on 22 May at
// 16:00.
const Life::Row pass({.feature = "BoardPass",
                      .needs = {"Excavation", "Story"},
                      .begin = DateTime::Of(2026, 5, 15, 12),
                      .end = DateTime::Of(2026, 5, 20, 16),
                      .mustShow = {PassForm, "SmallBoardPassEndPanel"},
                      .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
                                   {"earned", DoTwoTasks},
                                   {"claimed", ClaimTheFirst}},
                      .openScreen = OpenPass,
                      .isOver = [] { return !Pass().IsRunning(); },
                      .sources = {"Small Board Pass", "SmallBoardPass"},
                      .schedule = {"DTSmallBoardPass", "smallBoardPassSchedules"}});
}  // namespace
