// The shared boost, on the rebate board: it is started without touch, and won with a merge.
#include "events/boardboost/SmallBoardBoostV2Model.h"
#include "tests/harness/BoardEvents.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"

namespace {
constexpr int UpToLevelSix = 302;

SmallBoardBoostV2Model& Boost() {
    return SmallBoardBoostV2Model::Instance();
}

const BoardEventRow& Host() {
    return BoardEventRow::Of("Rebate");
}

void Start(Visitor& visitor) {
    Host().Player(visitor).Enter();
    if (Boost().IsInBoost() || Boost().IsCoolingDown(UpToLevelSix)) return;
    Boost().StartBoost(UpToLevelSix);
    visitor.game.Pass(3);
}

void Win(Visitor& visitor) {
    Start(visitor);
    Host().Player(visitor).WaitForRest();
    if (!Boost().IsInBoost()) return;
    for (const int column : {2, 3})
        MainBoard::Put(visitor.game, Boost().GetCurrTriggerPropID(), 0, column);
    Host().Player(visitor).WaitForRest();
    visitor.game.Drag(MainBoard::PointOf(0, 2), MainBoard::PointOf(0, 3));
    visitor.game.Pass(4);
}

const Life::Row boost({.feature = "BoardBoost",
                       .needs = {"Rebate", "Story"},
                       .begin = Host().begin,
                       .end = Host().end,
                       .mustShow = {"SmallBoardBoostV2MainPanel"},
                       .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                                    {"started", Start},
                                    {"won", Win}},
                       .openScreen = Start,
                       .isOver = [] { return !Boost().IsInBoost(); },
                       .sources = {"SmallBoardBoost"}});
}  // namespace
