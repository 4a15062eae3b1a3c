// Each of the five events with a chain, played by touch on the real game.
#include <gtest/gtest.h>

#include "engine/frame/Device.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/board/EventBoardScreen.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/EventTables.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/kit/run/TimedBoost.h"
#include "events/kit/scene/BoardLock.h"
#include "framework/core/GameManager.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/CreditEffects.h"
#include "tables/items/MergeItemData.h"
#include "tests/events/kit/board/ChainRun.h"
#include "tests/harness/Darkness.h"

namespace {
// Plays events with a chain through touches and passing time, and checks what the player ends up
// with. BoardPlay runs for each event from BoardEvents(), BoardUnlock for those from WithStages();
// both take their player, visitor and game from EachChain. BoardPlay follows a run to its goal and
// watches what fills the stock. BoardUnlock clears the tutorial, then breaks an unlocking off at
// several moments by back key, end of the event or restart, and also counts the timed gifts
// credited meanwhile.
struct BoardPlay : EachChain {};
struct BoardUnlock : EachChain {};

TEST_P(BoardPlay, ADiligentPlayerReachesTheLastPropTheLastStageAndAFullBook) {
    player.PlayUntil([&] {
        // Ended() is asked first, so the book is not read once the run is over. std::ssize gives a
        // signed size, which compares with the signed count without a conversion.
        const bool isBookFull = !Event().Ended() && Event().Book().FoundCount() ==
                                                        std::ssize(Event().Book().AllProps());
        // Staged() is null for an event without stages, and such an event needs only the book and
        // the last prop.
        return isBookFull && Event().PropIsCollected(Event().MainSeries().back()) &&
               (!Staged() || (Staged()->AllStepsOpen() && Staged()->AllStageCompleted()));
    });
    game.Pass(1);
    player.WaitForRest();
    // The cast to a reference throws when the form on top is not an event board, so this line also
    // checks that the board is still in front.
    EXPECT_TRUE(dynamic_cast<EventBoardScreen&>(*Visitor::TopForm()).IsStoryFinished());
    // For most events the top row must pass the board's full height, so that none of the rows of
    // the beginning is left in view. For Rebate any move at all is enough.
    EXPECT_GT(Event().CurrentTopRow(), row.name == "Rebate" ? 0 : Event().Traits().rows);
    // A week of orders and energy brings about 550.
    EXPECT_GT(drops, 400);
    EXPECT_LT(drops, 750);
    RecordProperty("drops", drops);

    ExpectTheMainBoardUnharmed();
}

TEST_P(BoardPlay, OrdersFeedItAndEnergyFeedsThoseWithStages) {
    PlayThroughTheTutorial();
    visitor.GoToBoard();
    const int atFirst = Event().StockCount();
    visitor.SpendEnergy(32);
    visitor.Settle();
    const int afterEnergy = Event().StockCount();
    // This checks both directions at once: with stages the 32 energy must raise the stock, without
    // stages it must not.
    EXPECT_EQ(afterEnergy > atFirst, Staged() != nullptr);
    for (int orders = 0; orders < 3; ++orders) {
        visitor.ServeOrder();
        visitor.Settle();
    }
    // Measured against the stock after the energy, so that for an event with stages the energy
    // alone cannot satisfy it.
    EXPECT_GT(Event().StockCount(), afterEnergy);
}

INSTANTIATE_TEST_SUITE_P(Of, BoardPlay, testing::ValuesIn(BoardEvents()),
                         [](auto& info) { return info.param.name; });

TEST_P(BoardUnlock, NeitherTheBackKeyNorTheEndOfTheEventInTheMiddleHarmsTheMainBoard) {
    PlayThroughTheTutorial();
    // A running tutorial step takes no back key.
    TutorialFront::Get().MarkFinished(MergeGuideType::CakeActivity_A1_G1_S1);
    // The 2.0 stands last and occurs once because it marks the round in which the event ends. That
    // round uses up the event's time, so no other could follow it.
    for (const double seconds : {0.4, 1.5, 3.0, 4.5, 5.5, 2.0}) {
        const bool isLast = seconds == 2.0;
        visitor.GoToBoard();
        // The check that ends each round drags a prop of its own to 4,3. The board is therefore
        // laid out anew and its text recorded again, or the next round would compare with an
        // outdated one.
        MainBoard::Clear(game);
        MainBoard::Put(game, 101583, 4, 3);
        mainBoard = MainBoard::Text();
        player.Enter();
        BeginUnlock(seconds);
        if (isLast) {
            game.Sleep(row.end.SecondsSince(visitor.Now()));
        } else {
            game.Back();
        }
        game.Pass(0.3);
        ExpectTheMainBoardUnharmed();
    }
}

// Killed at one moment after another between the step's prop and the end of the move.
TEST_P(BoardUnlock, AStepThatIsBrokenOffOpensOnceAndMovesTheBoardOnce) {
    PlayThroughTheTutorial();
    for (const double seconds : {0.4, 1.5, 3.0, 4.5, 5.5}) {
        player.Enter();
        // A copy, not a reference, so the step's number and target row are still at hand after the
        // restart.
        const EventUnlockInfo step = *Staged()->CurrentUnlockInfo();
        BeginUnlock(seconds);
        game.KillAndRestart();

        // The step number alone is not enough: play goes on until no row is left to move, so that
        // the top row is read at rest.
        player.PlayUntil(
            [&] { return Staged()->GetUnlockStep() > step.step && Staged()->RowsToMove() == 0; });
        // Exactly one more, since a step opened again after the restart would count twice.
        EXPECT_EQ(Staged()->GetUnlockStep(), step.step + 1) << seconds;
        EXPECT_EQ(Event().CurrentTopRow(), step.topRowAfterUnlock) << seconds;
        player.Enter();
        const Vector2 lock = GameRun::PointOf(
            Visitor::TopForm()->GetObject().FindBeneath<BoardLock>()->lockTrans->GetObject());
        EXPECT_NEAR(lock.y, MainBoard::PointOf(Event().Traits().rows - 1, 3).y + 72, 1)
            << "the lock stands between the clouded rows";
    }
    ExpectTheMainBoardUnharmed();
}

TEST_P(BoardUnlock, APlayerWhoFellBehindGetsATimedGiftForTheNextStepOnce) {
    PlayThroughTheTutorial();
    visitor.GoToBoard();
    game.Sleep(2 * 86'400);
    visitor.GoToMap();
    visitor.GoToBoard();
    visitor.Tap(row.name + "ActivityMergeBarUnit");
    ASSERT_TRUE(visitor.SettleUntil(row.name + "ActivityBoostPanel"));
    game.Pass(1);
    game.TapOn("closeButton2");
    game.Pass(0.5);
    // 40 frames of 0.034 seconds watch about 1.4 seconds of the flight, and each frame is checked
    // because a short darkening would slip between wider samples.
    for (int frame = 0; frame < 40; ++frame) {
        game.Pass(0.034);
        EXPECT_EQ(DarknessOfScreen(), 0) << "the gift flies over the bright board";
    }
    Living listening;
    int gifts = 0;
    RewardCredited().Add(On(listening, [&](const MergeItemData&, const std::string& source) {
        // The comparison adds 1 for a credit from this event's boost and 0 for one from another
        // source.
        gifts += source == row.name + "ActivityBoost";
    }));
    // Play continues past step 2, so a gift paid again on the way would make the count 2.
    player.PlayUntil([&] { return Staged()->GetUnlockStep() > 2; });
    EXPECT_EQ(gifts, 1);
}

TEST_P(BoardUnlock, TheTimedGiftIsWonWithTheStepsPropWhateverFollows) {
    PlayThroughTheTutorial();
    // Its lesson would come between the tap and the unlocking.
    TutorialFront::Get().MarkFinished(MergeGuideType::CakeActivity_A1_G1_S1);
    enum class Case { TimeRunsOutInTheFlight, TooLate, KilledInTheFlight };
    for (const Case each : {Case::TimeRunsOutInTheFlight, Case::TooLate, Case::KilledInTheFlight}) {
        SCOPED_TRACE(static_cast<int>(each));
        Living listening;
        int gifts = 0;
        RewardCredited().Add(On(listening, [&](const MergeItemData&, const std::string& source) {
            gifts += source == row.name + "ActivityBoost";
        }));
        visitor.GoToBoard();
        game.Sleep(1.5 * 86'400);
        player.Enter();
        const int step = Staged()->GetUnlockStep();
        Staged()->Boost().TryStartActivityBoost();  // where the board's opening was too busy
        ASSERT_TRUE(Staged()->Boost().ActivityBoostAvailable());
        // The added second carries the sleep past the end: with 100 seconds left it lasts 101.
        const auto untilItIsOver = static_cast<double>(Staged()->Boost().EndTime() -
                                                       TimeUtil::GetRecentTimeStampInSeconds() + 1);
        // Only TooLate lets the time run out before the unlocking begins. The other two begin
        // within the time and let it run out afterwards, KilledInTheFlight after a restart as
        // well.
        if (each == Case::TooLate) game.Sleep(untilItIsOver);
        player.Enter();
        BeginUnlock(0.2);
        if (each == Case::KilledInTheFlight) game.KillAndRestart();
        if (each != Case::TooLate) game.Sleep(untilItIsOver);
        player.PlayUntil([&] { return Staged()->GetUnlockStep() > step; });
        EXPECT_EQ(gifts, each == Case::TooLate ? 0 : 1);
    }
}

// These tests dereference Staged() without a check, so events without stages must stay out of the
// list.
INSTANTIATE_TEST_SUITE_P(Of, BoardUnlock, testing::ValuesIn(WithStages()),
                         [](auto& info) { return info.param.name; });
}  // namespace
