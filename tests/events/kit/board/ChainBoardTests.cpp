// The boards of the colossal and the rebate event, and the boost that all strips share.
#include <gmock/gmock.h>

#include "events/boardboost/SmallBoardBoostV2Model.h"
#include "events/colossal/ColossalActivityModel.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "merge/board/Square.h"
#include "merge/props/PropLogic.h"
#include "plugins/BoardBehaviours.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tests/events/kit/board/ChainRun.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"

namespace {
constexpr int TwelfthProp = 1101112;

struct ColossalBoard : testing::Test {
    ChainRun run{"Colossal"};
    ColossalActivityModel& colossal = ColossalActivityModel::Instance();

    // Sets up the move by hand: a prop in the top row, which four rows upwards will push out, and
    // two in row 5, which will land in row 1. The rest is awaited twice with six seconds between,
    // so that what only starts after the first rest is over as well.
    void EarnTheMove() {
        run.player.Enter();
        MainBoard::Clear(run.game);
        MainBoard::Put(run.game, 1101101, 0, 0);
        MainBoard::Put(run.game, 1101102, 5, 1);
        MainBoard::Put(run.game, TwelfthProp, 5, 3);
        LiveBoard::Changed();
        run.game.Pass(1);
        run.player.WaitForRest();
        run.game.Pass(6);
        run.player.WaitForRest();
    }
};

TEST_F(ColossalBoard, TwelfthPropMovesTheBoardOnceByFourRows) {
    DTColossalActivity table = *TableOf<DTColossalActivity>();
    // Changes a copy of the table, which must be given back before the board moves. The altered
    // cell names 0 ahead of its slash, and the expected text below lists nothing for it.
    table.layoutRows[12].column1 = "0/8001";
    GiveTable(std::move(table));
    const int queued = colossal.GetNewPropNum();
    EarnTheMove();
    // What left waits in the queue; empty squares of the layout stay empty, whatever would hold them.
    EXPECT_EQ(MainBoard::Text(),
              "1101102 at 1,1; 1101112 at 1,3; 100503 at 6,2; 100503 at 6,4; 100511 at 7,1; "
              "1101206 at 7,3; 100511 at 7,5; 100521 at 9,3");
    // Only 1101101 stood in a row that left the board, so the queue grows by one and that prop is
    // at its front.
    EXPECT_EQ(colossal.GetNewPropNum(), queued + 1);
    EXPECT_EQ(colossal.GetFirstActivityBoardNewPropID(), 1101101);
    // The 0 of an empty square must not enter the collection as if it were a find.
    EXPECT_FALSE(colossal.PropIsCollected(0));

    // The twelfth prop is still on the board, now at 1,3. Coming back must neither set off a
    // second move nor bring back the squares from before the first.
    const std::string moved = MainBoard::Text();
    run.visitor.GoToBoard();
    run.player.Enter();
    EXPECT_EQ(MainBoard::Text(), moved);
}

TEST_F(ColossalBoard, MissingRowOfTheLayoutKeepsTheBoardWhereItIs) {
    DTColossalActivity table = *TableOf<DTColossalActivity>();
    table.layoutRows.pop_back();
    GiveTable(std::move(table));
    // The error has to be announced before the move that raises it. As the last row of the layout
    // is gone, the twelfth prop stays at 5,3 instead of going to 1,3.
    ExpectError("missing board row 13");
    EarnTheMove();
    EXPECT_THAT(MainBoard::Text(), testing::HasSubstr("1101112 at 5,3"));
    run.visitor.GoToBoard();
    run.ExpectTheMainBoardIsPlayable();
}

TEST_F(ColossalBoard, AfterTheLastSecondTheGeneratorShowsThatItRests) {
    run.player.Enter();
    const auto& board = dynamic_cast<EventMainBoard&>(*Visitor::TopForm());
    const DelayButton& button = *board.newPropGenerator->bubbleButton;
    EXPECT_TRUE(button.IsInteractable());
    // Sleeps until one second after the event's end. The further second gives the board, which
    // stays open, time to refresh its button.
    run.game.Sleep(run.row.end.SecondsSince(run.visitor.Now()) + 1);
    run.game.Pass(1);
    EXPECT_FALSE(button.IsInteractable());
}

TEST_F(ColossalBoard, BubbleWithoutContentIsDropped) {
    run.player.Enter();
    const int queued = colossal.GetNewPropNum();
    colossal.AddBubbleInSmallBoardToBubble({});
    const std::size_t props = LiveBoard::Props().size();
    // The first tap uses up the empty bubble and adds no prop to the board, the second brings the
    // next real one. In the end the queue is one shorter than before the empty bubble came.
    for (const std::size_t dropped : {0, 1}) {
        run.game.TapOn("bubbleButton");
        run.game.Pass(1.5);
        EXPECT_EQ(LiveBoard::Props().size(), props + dropped);
    }
    EXPECT_EQ(colossal.GetNewPropNum(), queued - 1);
}

// The boost of an event's main series, from level 3 to 5.
struct StripBoost : testing::TestWithParam<std::pair<const char*, int>> {};

// Without a tap from the player, the panel has to come up twice: once after the start and once
// after the merge that ends the boost. Both times the board must come to rest, and after the start
// no mask may remain.
TEST_P(StripBoost, StartAndSuccessArePresentedAlsoBelowTheLevelAtWhichAStatueGrows) {
    ChainRun run(GetParam().first, {"BoardBoost"});
    run.player.Enter();
    MainBoard::Clear(run.game);
    SmallBoardBoostV2Model& boost = SmallBoardBoostV2Model::Instance();
    boost.StartBoost(GetParam().second);
    LiveBoard::Changed();
    EXPECT_TRUE(run.game.Until([] { return Visitor::FindShown("SmallBoardBoostV2MainPanel"); }));
    run.player.WaitForRest();
    EXPECT_FALSE(Screens::IsMasked());

    const std::vector<int>& series = run.Event().MainSeries();
    // The merge is reported to the boost directly instead of being played. Indices count from 0,
    // so series[3] is the prop of level 4 and series[4] the one of level 5 that comes out of it.
    boost.OnBoostMerge({.propData = TableOf<DTMergePropData>()->GetDataRow(series[3]),
                        .newPropId = series[4],
                        .place = &MainBoard::At(2, 2).GetTransform()},
                       run.Event().Traits().sharedBoost.group);
    EXPECT_FALSE(boost.IsInBoost());
    // The same merge may complete a stage, whose chest must not hold the boost's reward.
    auto* staged = dynamic_cast<StagedEventModel*>(&run.Event());
    // Adds the whole target of the current stage, so that the stage is completed right beside the
    // boost. The cast gives null for an event whose model has no stages, and then this part is
    // left out.
    if (staged) staged->AddScore(staged->TargetOf(staged->GetStage()));
    EXPECT_TRUE(run.game.Until([] { return Visitor::FindShown("SmallBoardBoostV2MainPanel"); }));
    EXPECT_FALSE(RewardManager::Instance().CurrentRewardPanel());
    run.player.WaitForRest();
    // The step last shown must have caught up with the current one, or the success would still
    // count as not presented.
    EXPECT_EQ(boost.GetLastStepShown(), boost.GetCurrStep());
    if (staged) EXPECT_EQ(staged->GetStage(), 1);
}

TEST_P(StripBoost, WhoLeavesInTheMomentOfItsStartIsToldFirst) {
    ChainRun run(GetParam().first, {"BoardBoost"});
    run.player.Enter();
    MainBoard::Clear(run.game);
    // Two of the lowest props lie side by side, so that the drag below is a real merge. No time is
    // let pass between the drag, the start of the boost and the back key.
    for (const int column : {2, 3})
        MainBoard::Put(run.game, run.Event().MainSeries().front(), 1, column);
    run.player.WaitForRest();
    run.game.Drag(MainBoard::PointOf(1, 2), MainBoard::PointOf(1, 3));
    SmallBoardBoostV2Model::Instance().StartBoost(GetParam().second);
    run.game.Back();
    EXPECT_TRUE(run.game.Until([] { return Visitor::FindShown("SmallBoardBoostV2MainPanel"); }));
    run.player.WaitForRest();
    // The first press of the back key was answered with the panel. Once that is over, a second
    // press must really close the screen.
    run.game.Back();
    EXPECT_TRUE(run.game.Until([&] { return !Visitor::FindShown(run.row.screen); }));
}

INSTANTIATE_TEST_SUITE_P(Of, StripBoost,
                         testing::Values(std::pair("Cake", 101), std::pair("Farm", 201),
                                         std::pair("Rebate", 301), std::pair("Colossal", 401)),
                         [](auto& info) { return std::string(info.param.first); });
}  // namespace
