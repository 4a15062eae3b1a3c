// The way into an event's board and out of it, when something on that way fails; for each of the
// five events with a chain.
#include <gmock/gmock.h>

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/board/EventBoardScreen.h"
#include "events/kit/board/LiveBoard.h"
#include "merge/board/Square.h"
#include "merge/props/PropLogic.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tables/tiers/DTPlayerActivityTier.h"
#include "tests/events/kit/board/ChainRun.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"
#include "ui/forms/FormFaults.h"

namespace {
// Opens and closes event boards under bad conditions and checks that the player always gets back
// to a main board that works. Each test gets a fresh ChainRun for the event named by its
// parameter, and that name also forms the names of bar unit and ready panel. The tests make a form
// fail, tamper with a prop or a table, or move the clock past the event's end, and then go on
// through the same touches as a player. The last test stands apart and covers the reward bubble of
// two events.
struct BoardScreen : testing::TestWithParam<std::string> {
    ChainRun run{GetParam()};

    // Faults are set through a static call and are not part of the fixture. The empty list
    // replaces them even when an assertion ended the test early, so that none reaches the next
    // test.
    ~BoardScreen() override { FormFaults::FailOnce({}); }
    // Ends the run, and leaves the player on the main board until the event comes again.
    void WaitForTheNextRun() {
        run.Event().ClaimUnclaimedRewardsAndEnd(true);
        // Eight weeks, 4,838,400 seconds.
        run.game.Sleep(8 * 7 * 86'400);
    }
    // Call this only while the screen is shown, since the result of FindShown is dereferenced
    // unchecked.
    EventBoardScreen& Board() const {
        return dynamic_cast<EventBoardScreen&>(*Visitor::FindShown(run.row.screen));
    }
};

TEST_P(BoardScreen, FailingToLoadLeavesTheMainBoardPlayable) {
    // With the announcement counted as given, the tap goes to the board itself, whose form is the
    // one set to fail.
    run.Event().SetStartPanelPoped();
    FormFaults::FailOnce({run.row.screen});
    ASSERT_TRUE(run.visitor.Tap(GetParam() + "ActivityMergeBarUnit"));
    run.ExpectTheMainBoardIsPlayable();
    // The fault was used up by the first attempt, so this one must reach a live board.
    run.player.Enter();
    EXPECT_TRUE(Board().IsLive());
}

TEST_P(BoardScreen, StoryThatFailsToLoadIsToldAtTheNextOpening) {
    FormFaults::FailOnce({"MergeStoryPanel"});
    run.player.Enter();
    EXPECT_FALSE(Board().IsStoryFinished());
    // Play has to go on without the story, so its failure may not block the board until the next
    // opening.
    run.player.PlayUntil([&] { return run.Event().GetHighestMainSeriesLevel() >= 2; });
    run.visitor.GoToBoard();
    run.player.Enter();
    EXPECT_TRUE(Board().IsStoryFinished());
}

TEST_P(BoardScreen, OpenedWithoutARunHidesAndTouchesNoBoard) {
    AllowErrors("requires an active schedule");
    // After eight days the run is over, and the way through the map settles it, which the
    // assertion on Ended() confirms.
    run.game.Sleep(8 * 86'400);
    run.visitor.GoToMap();
    run.visitor.GoToBoard();
    ASSERT_TRUE(run.Event().Ended());
    const std::string mainBoard = MainBoard::Text();
    // Asks for the form directly, because this is about the screen's own refusal and not about the
    // bar's.
    GameManager::UI->ShowUIFormWithGlobalMask(run.row.screen);
    run.game.Pass(1);
    EXPECT_FALSE(Visitor::FindShown(run.row.screen));
    EXPECT_EQ(MainBoard::Text(), mainBoard);
    run.ExpectTheMainBoardIsPlayable();
}

TEST_P(BoardScreen, PropThatNeverRestsDelaysTheClosingByTwoSecondsAtMost) {
    run.player.Enter();
    const Ref<PropLogic> restless = LiveBoard::Props().front();
    // Set again after every frame, so the prop never counts as resting however often the game
    // clears the flag. The reference is tested first because the prop can vanish with its board
    // while the hook keeps running.
    run.game.afterFrame = [restless] {
        if (restless) restless->isInMergeAnim = true;
    };
    run.game.TapOn("closeButton");
    // One second lies within the allowed wait, so the screen must still be there; three seconds in
    // all lie beyond it.
    run.game.Pass(1);
    EXPECT_TRUE(Visitor::FindShown(run.row.screen));
    run.game.Pass(2);
    EXPECT_FALSE(Visitor::FindShown(run.row.screen));
    run.ExpectTheMainBoardIsPlayable();
}

TEST_P(BoardScreen, PropWithoutAPictureKeepsNobodyOutOfTheBoard) {
    run.player.Enter();
    const int id = run.Event().MainSeries().front();
    // Changes the row in the shared table itself, so every later look at this prop finds the wrong
    // asset name.
    const_cast<MergePropData*>(TableOf<DTMergePropData>()->GetDataRow(id))->AssetName = "Nowhere";
    const Square& square = *GameManager::Merge->GetRandomEmptySquare();
    MainBoard::Put(run.game, id, square.row, square.col);
    // Leaving and entering again makes the board bring the prop back from what was saved, now
    // without a picture to load.
    run.visitor.GoToBoard();
    run.player.Enter();
    EXPECT_TRUE(LiveBoard::FindFree(id));
    run.player.PlayUntil([&] { return run.Event().GetHighestMainSeriesLevel() >= 3; });
}

// What is left can still be played, until the map settles the run.
TEST_P(BoardScreen, OnTheLastDaysEveningTheBarStillOpensABoardWithStages) {
    run.PlayThroughTheTutorial();
    // Stays on the main board from one minute before the end to half a minute after it, so the map
    // gets no chance to settle the run.
    run.PassOnTheMainBoard(run.Event().EndTime());
    ASSERT_FALSE(run.Event().ActivityIsNowOpen());
    ASSERT_TRUE(run.visitor.Tap(GetParam() + "ActivityMergeBarUnit"));
    run.game.Pass(2);
    // Must be shown with stages and must not be shown without them.
    EXPECT_EQ(Visitor::FindShown(run.row.screen) != nullptr, run.row.hasStages);
}

TEST_P(BoardScreen, OnceTheDaysAreOverTheWayOutNoLongerInvitesToEarnMore) {
    run.PlayThroughTheTutorial();
    // The way out is read with an empty stock. New props wait behind the bubble and are taken from
    // there first, the rest through the item button.
    while (run.Event().StockCount() > 0) {
        run.game.TapOn(run.Event().GetNewPropNum() > 0 ? "bubbleButton" : "itemButton");
        run.game.Pass(1);
    }
    // Looks the button up anew each time and tells a hidden one apart from one with a wrong text.
    const auto readWayOut = [&] {
        run.game.Pass(2);
        const auto* button = Board().GetObject().FindNamed("gotoBoardButton");
        return button->IsActive() ? button->FindBeneath<Text>()->GetText() : "hidden";
    };
    EXPECT_EQ(readWayOut(), "Earn more");
    // Sleeps with the board open, so the text must change without the screen being opened again.
    run.game.Sleep(static_cast<double>(run.Event().EndTime() - run.visitor.Now().UnixSeconds()));
    EXPECT_EQ(readWayOut(), "Leave");
    run.game.TapOn("gotoBoardButton");
    run.ExpectTheMainBoardIsPlayable();
}

// The announcement and the story welcome players to days that are over.
TEST_P(BoardScreen, AfterTheLastDayTheBarLeadsWhoWasNeverToldStraightToABoardWithStages) {
    run.PassOnTheMainBoard(run.Event().EndTime());
    // Takes back the mark that the start panel was shown, which makes this a player who was never
    // told.
    const_cast<BoardRunData&>(run.row.record()).startPanelPoped = false;
    ASSERT_TRUE(run.visitor.Tap(GetParam() + "ActivityMergeBarUnit"));
    run.game.Pass(2);
    EXPECT_EQ(Visitor::FindShown(run.row.screen) != nullptr, run.row.hasStages);
    EXPECT_FALSE(Visitor::FindShown("MergeStoryPanel"));
}

// The map was open when the event began, so no popup of the map has started the run.
TEST_P(BoardScreen, ReadyPanelStartsTheRunThatNoPopupHasStarted) {
    WaitForTheNextRun();
    Screens::Open(run.game, GetParam() + "ActivityReadyPanel");
    EXPECT_TRUE(run.Event().ActivityIsNowOpen());
    EXPECT_TRUE(run.Event().GetStartPanelPoped());
}

TEST_P(BoardScreen, TierWithoutAConfigStartsNoRun) {
    WaitForTheNextRun();
    const int lastRun = run.Event().ScheduleID();
    // A copy by value, because the next line replaces the table and the second half of the test
    // needs the old rows.
    const DTPlayerActivityTier tiers = *TableOf<DTPlayerActivityTier>();
    GiveTable(DTPlayerActivityTier());
    ExpectError("missing player tier/config");
    run.Event().StartActivity();
    EXPECT_TRUE(run.Event().Ended());
    // A failed start may not use up the schedule: the ID stays, and the start with the tables
    // restored gets the very next one.
    EXPECT_EQ(run.Event().ScheduleID(), lastRun);

    GiveTable(tiers);
    run.Event().StartActivity();
    EXPECT_EQ(run.Event().ScheduleID(), lastRun + 1);
}

INSTANTIATE_TEST_SUITE_P(Of, BoardScreen,
                         testing::Values("Farm", "Cake", "Colossal", "Wish", "Rebate"),
                         [](auto& info) { return info.param; });

// The board lies over the button that closes the bubble.
TEST(StageRewardBubble, ClosesWhenThePlayerGoesOnMerging) {
    struct Case {
        const char *event, *chest, *bubble;
    };
    for (const auto& [event, chest, bubble] : {Case{"Farm", "chestBtns", "rewardItemDisplayArea"},
                                               Case{"Wish", "trigger", "scaleRoot"}}) {
        SCOPED_TRACE(event);
        ChainRun run(event);
        run.PlayThroughTheTutorial();
        const SceneObject& shown =
            *Visitor::FindShown(run.row.screen)->GetObject().FindNamed(bubble);
        // A bubble counts as closed when it is inactive or scaled down to nothing, so one check
        // fits both events.
        const auto isOpen = [&] {
            return shown.IsActive() && shown.GetTransform().GetScale().x > 0;
        };
        run.game.TapOn(chest);
        run.game.Pass(1);
        EXPECT_TRUE(isOpen());
        // A drag across the board, with no tap on a closing button, has to be enough.
        run.game.Drag(MainBoard::PointOf(3, 3), MainBoard::PointOf(4, 4));
        run.game.Pass(1);
        EXPECT_FALSE(isOpen());
    }
}
}  // namespace
