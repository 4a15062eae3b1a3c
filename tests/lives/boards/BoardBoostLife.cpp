// The shared boost, on the rebate board: it is started without touch, and won with a merge.
#include "events/boardboost/SmallBoardBoostV2Model.h"
#include "events/kit/run/BoardEventModel.h"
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

// Also serves as openScreen: the rebate board is entered even when no boost is started, because
// one runs or is cooling down.
void Start(Visitor& visitor) {
    if (!Host().model().ActivityIsNowOpen()) return;
    Host().Player(visitor).Enter();
    // The cooldown is asked for the same value that is started below. A boost already running is
    // left as it is, so the call can be repeated.
    if (Boost().IsInBoost() || Boost().IsCoolingDown(UpToLevelSix)) return;
    Boost().StartBoost(UpToLevelSix);
    visitor.game.Pass(3);
}

// Merges up to its target, if one runs.
void MergeForIt(Visitor& visitor) {
    if (!Boost().IsInBoost() || !Host().model().ActivityIsNowOpen()) return;
    Host().Player(visitor).Enter();
    // Read once before the loop, so that its limit stays put while the merges change the boost.
    const int trigger = Boost().GetCurrTriggerPropID();
    // At most three props are tried: a trigger of 40 gives 40, 41 and 42. The loop ends sooner if
    // the boost does.
    for (int prop = trigger; Boost().IsInBoost() && prop < trigger + 3; ++prop) {
        // Two equal props go to the two cells of row 0 that the drag below joins, so the columns
        // here and there have to agree.
        for (const int column : {2, 3}) MainBoard::Put(visitor.game, prop, 0, column);
        Host().Player(visitor).WaitForRest();
        visitor.game.Drag(MainBoard::PointOf(0, 2), MainBoard::PointOf(0, 3));
        visitor.game.Pass(4);
    }
}

// Start leaves a running boost alone and begins one if none runs. If it is still cooling down,
// MergeForIt finds none and does nothing.
void Win(Visitor& visitor) {
    Start(visitor);
    MergeForIt(visitor);
}

// A merge that would start one, a quarter of an hour before the event ends.
void MergeLate(Visitor& visitor) {
    visitor.ComeBackAt(DateTime::FromUnixSeconds(Host().model().EndTime() - 900));
    Host().Player(visitor).Enter();
    Boost().Reset();  // none rests
    // The four props below need known cells, so whatever earlier play left on the board goes
    // first.
    MainBoard::Clear(visitor.game);
    // Levels count from 1 and the chain from 0, so level 4 is chain.at(3). Row 0 gets level 5 in
    // column 1 and level 4 in columns 2, 3 and 4, and the drag joins columns 2 and 3. A chain
    // shorter than five would make at() throw.
    const std::vector<int>& chain = Host().model().MainSeries();
    int column = 1;
    for (const int level : {5, 4, 4, 4})
        MainBoard::Put(visitor.game, chain.at(static_cast<std::size_t>(level - 1)), 0, column++);
    Host().Player(visitor).WaitForRest();
    visitor.game.Drag(MainBoard::PointOf(0, 2), MainBoard::PointOf(0, 3));
    visitor.game.Pass(3);
}

// Host() is called while this static is being built, so BoardEventRow::Of has to work that early.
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
                       .later = {{"merged late", MergeLate}},
                       .take = MergeForIt,
                       .sources = {"SmallBoardBoost"}});
}  // namespace
