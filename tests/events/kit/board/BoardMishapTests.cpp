// What must not harm an event's board, or the main board beneath it: bad moments, bad tables.
#include <gmock/gmock.h>

#include <cmath>
#include <set>

#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/SkeletonData.h"
#include "engine/scene/SceneObject.h"
#include "events/farm/FarmActivityModel.h"
#include "events/kit/scene/BoardScroll.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/StageBar.h"
#include "events/wish/WishActivityMainBoard.h"
#include "events/wish/WishActivityModel.h"
#include "events/wish/WishActivityStatue.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "merge/props/PropLogic.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardPanel.h"
#include "rewards/panels/ChestScreens.h"
#include "services/experiments/ABTestModel.h"
#include "tables/tiers/DTPlayerActivityTier.h"
#include "tests/events/kit/board/ChainRun.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/Screens.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

namespace {
// ---- Every event

struct BoardMishap : EachChain {};

// The tests take the next run to be open eight weeks, or 56 days, after the present moment.
constexpr double Day = 86'400, UntilTheNextRun = 8 * 7 * Day;

TEST_P(BoardMishap, BetweenTwoRunsItsScreenLeavesTheMainBoardAlone) {
    AllowErrors("requires an active schedule");
    // Sleeps through what is left of the run and three days more, which lands in the gap before
    // the next one.
    game.Sleep(row.end.SecondsSince(visitor.Now()) + 3 * 86'400);
    visitor.GoToMap();
    visitor.GoToBoard();
    ASSERT_TRUE(Event().Ended());
    mainBoard = MainBoard::Text();
    const std::string saved = Event().GetSaveDataString();
    // Opened by its name while no run is active, so the screen itself has to cope. The main
    // board's text and the event's save must both come out as they went in.
    GameManager::UI->ShowUIFormWithGlobalMask(Event().AssetName("MainBoard"));
    game.Pass(2);
    EXPECT_TRUE(Visitor::IsBoardAtRest());
    EXPECT_EQ(MainBoard::Text(), mainBoard);
    EXPECT_EQ(Event().GetSaveDataString(), saved);
}

TEST_P(BoardMishap, ARunIsSettledOnce) {
    constexpr int CoinPile = 100502;
    // One prop is credited first, so that the first settlement surely has something to return and
    // the empty second one means something.
    visitor.Credit({Event().Traits().propType, CoinPile, 1});
    EXPECT_FALSE(Event().ClaimUnclaimedRewardsAndEnd(true).empty());
    EXPECT_TRUE(Event().GetAllUnClaimedRewards().empty());
    EXPECT_TRUE(Event().ClaimUnclaimedRewardsAndEnd(true).empty());
    EXPECT_FALSE(Event().GetPreviewPoped()) << "the next run is not announced";
}

TEST_P(BoardMishap, WhoSleepsIntoTheNextRunPlaysItFromTheFirstVisitOn) {
    const int last = Event().ScheduleID();
    game.Sleep(UntilTheNextRun);
    // Going to the map is the only step taken after the sleep, so this visit alone has to close
    // the old run and open the next.
    visitor.GoToMap();
    EXPECT_GT(Event().ScheduleID(), last);
    EXPECT_TRUE(Event().ActivityIsNowOpen());
}

TEST_P(BoardMishap, ARunThatAClockMonthsAheadHasBegunKeepsThePresentOneNotAway) {
    const int present = Event().ScheduleID();
    // The right date has to last before it is trusted.
    for (const double seconds : {UntilTheNextRun, -UntilTheNextRun, Day, Day, Day}) {
        // The game restarts eight weeks ahead, then back at the present, then on each of three
        // following days. By the last of them the run with the first schedule ID must be open
        // again.
        game.RestartAfter(seconds);
        visitor.GoToMap();
    }
    EXPECT_TRUE(Event().ActivityIsNowOpen());
    EXPECT_EQ(Event().ScheduleID(), present);
}

INSTANTIATE_TEST_SUITE_P(Of, BoardMishap, testing::ValuesIn(BoardEvents()),
                         [](auto& info) { return info.param.name; });

// ---- Those whose board opens step by step

struct StageByStage : EachChain {
    // Null when none comes.
    const RewardPanel* AwaitRewardPanel() {
        const RewardManager& rewards = RewardManager::Instance();
        // Waits up to 15 seconds of game time. The panel is asked for again afterwards, so a wait
        // that ran out gives null and not an old pointer.
        game.Until([&] { return rewards.CurrentRewardPanel() != nullptr; }, 15);
        return rewards.CurrentRewardPanel();
    }
};

struct StagedMishap : StageByStage {};

TEST_P(StagedMishap, AMoveBeyondTheLayoutTakesEveryPropBackAndFillsNoEmptyCell) {
    ExpectError("Move Too Much");
    player.Enter();
    const auto& board = dynamic_cast<EventMainBoard&>(*Visitor::TopForm());
    // One row more than the layout has, which is what brings up the expected error.
    const int rows = Event().Traits().rows + 1;
    for (int moves = 0; moves < 4; ++moves) {
        // Counts what lies on the board together with what waits in stock. After the move the
        // stock alone must reach this number: no prop is lost, and cells that were empty add none.
        const int held = static_cast<int>(LiveBoard::Props().size()) + Event().GetNewPropNum();
        board.animHelper->PlayMoveAnim(rows, {});
        game.Pass(BoardScroll::AnimTimePerRow * static_cast<float>(rows) + 1.6);
        EXPECT_EQ(Event().GetNewPropNum(), held) << "move " << moves;
        for (const PropLogic* prop : LiveBoard::Props()) EXPECT_GT(prop->propId, 0);
        player.WaitForRest();
    }
    EXPECT_THAT(LiveBoard::Props(), testing::IsEmpty());
}

TEST_P(StagedMishap, AStepOpensOnceHoweverOftenItsPropIsReported) {
    PlayThroughTheTutorial();
    player.Enter();
    // A copy, because the current step changes once the unlock is through, and the reports and the
    // last check need the old one.
    const EventUnlockInfo step = *Staged()->CurrentUnlockInfo();
    BeginUnlock(0);
    // Fifty reports at 0.1 seconds spread over 5 seconds, so they fall before, during and after
    // the opening, yet the step may rise by one only.
    for (int reports = 0; reports < 50; ++reports) {
        GameManager::Event->Fire(Event().Traits().events.mainPropGot, {step.unlockByProp});
        game.Pass(0.1);
    }
    player.WaitForRest();
    EXPECT_EQ(Staged()->GetUnlockStep(), step.step + 1);
}

TEST_P(StagedMishap, AStageIsPaidOnceWheneverThePlayerLeaves) {
    PlayThroughTheTutorial();
    TutorialFront::Get().MarkFinished(MergeGuideType::CakeActivity_A1_G1_S1);
    int stage = Staged()->GetStage();
    // How long the player stays after the score is reached. Each round completes one more stage
    // and leaves at another moment of the celebration.
    for (const double seconds : {0.2, 1.5, 3.5, 5.0, 8.0}) {
        visitor.GoToBoard();
        MainBoard::Clear(game);
        MainBoard::Put(game, 101583, 4, 3);
        // Noted after the prop is put down, so the comparison at the end of the round covers a
        // board with something on it.
        mainBoard = MainBoard::Text();
        player.Enter();
        // Adds just what is missing to the stage's target: with a target of 50 and a score of 20
        // it would be 30.
        Staged()->AddScore(Staged()->TargetOf(stage) - Staged()->GetScore());
        game.Pass(seconds);
        GameManager::UI->HideUIForm(Event().AssetName("MainBoard"));
        game.Pass(0.5);
        ExpectTheMainBoardUnharmed();
        // The increment moves the expected stage on for the next round too; the macro evaluates
        // its arguments once.
        EXPECT_EQ(Staged()->GetStage(), ++stage) << seconds;
    }
}

std::vector<std::string> ChestsIn(const SceneObject& bar) {
    std::vector<std::string> shown;
    for (const Image* image : bar.FindAllBeneath<Image>()) {
        const std::string address = image->GetPicture() ? image->GetPicture()->address : "";
        // An image without a picture has an empty address and drops out here, as does a chest that
        // is hidden.
        if (image->GetObject().IsActive() && address.starts_with("FigureAtlas[chest"))
            shown.push_back(address);
    }
    return shown;
}

TEST_P(StagedMishap, TheChestThatOpensIsTheOneThatLeavesTheStageBar) {
    PlayThroughTheTutorial();
    player.Enter();
    const SceneObject& bar = Visitor::TopForm()->GetObject().FindBeneath<StageBar>()->GetObject();
    for (int stage = Staged()->GetStage(); stage < Staged()->StageCount(); ++stage) {
        // Listed before the score is added, since the chest has left the bar by the time the
        // reward panel is up.
        const std::vector<std::string> before = ChestsIn(bar);
        Staged()->AddScore(Staged()->TargetOf(stage) - Staged()->GetScore());
        const RewardPanel* panel = AwaitRewardPanel();
        ASSERT_TRUE(panel);
        game.Pass(0.3);
        const Skeleton& chest = *panel->GetObject().FindBeneath<Skeleton>();
        // The skeleton names its picture by number. Looked up in the skeleton's own list, the
        // number gives an address that can be compared with those from the bar.
        const auto picture = static_cast<std::size_t>(chest.FindPart("shut")->picture);
        EXPECT_THAT(before, testing::Contains(chest.GetData()->pictures.at(picture)));
        EXPECT_EQ(ChestsIn(bar).size(), before.size() - 1) << "after stage " << stage;
        player.WaitForRest();
    }
}

// Players of the purchase scheme take a later place of the list.
TEST_P(StagedMishap, AShortListOfTimedBoostsStartsTheRunWithoutOne) {
    ABTestModel::Instance().Data.playerIsIAPScheme = 1;
    DTPlayerActivityTier tiers = *TableOf<DTPlayerActivityTier>();
    // Each tier's list is cut to a single place, too short for the later place that these players
    // take.
    for (PlayerActivityTier& tier : tiers.playerActivityTierData)
        tier.wishActivityBoostConfigDictionary = "1";
    GiveTable(std::move(tiers));
    // The fixture's run began with the old table, so it is settled and a new one is started that
    // reads the short lists.
    Event().ClaimUnclaimedRewardsAndEnd(true);
    Event().StartActivity();
    game.Sleep(2 * 86'400);
    EXPECT_FALSE(Event().Ended());
    EXPECT_FALSE(Staged()->Boost().TryStartActivityBoost());
}

TEST_P(StagedMishap, ATimedBoostBeginsOnlyIfTheRunLastsAsLongAsIt) {
    // Leaves 60 seconds of the run, too few for a boost. Turning the clock back by 3 hours leaves
    // 3 hours and 1 minute, and then the boost starts.
    game.Sleep(static_cast<double>(Event().EndTime() - TimeUtil::GetRecentTimeStampInSeconds()) -
               60);
    EXPECT_FALSE(Staged()->Boost().TryStartActivityBoost());
    game.Sleep(-3 * 3600);
    EXPECT_TRUE(Staged()->Boost().TryStartActivityBoost());
}

INSTANTIATE_TEST_SUITE_P(Of, StagedMishap, testing::ValuesIn(WithStages()),
                         [](auto& info) { return info.param.name; });

// ---- Single events

std::vector<BoardEventRow> Only(const std::string& name) {
    std::vector<BoardEventRow> rows = BoardEvents();
    std::erase_if(rows, [&](const BoardEventRow& row) { return row.name != name; });
    return rows;
}

struct FarmMishap : StageByStage {};

TEST_P(FarmMishap, StagesRepeatWithAChestForEachWhateverTheirNumber) {
    DTFarmActivity table = *TableOf<DTFarmActivity>();
    // Keeps only the stages numbered up to 2, while ten are played below, so the later ones have
    // to repeat them.
    std::erase_if(table.stages, [](const auto& stage) { return stage.stage > 2; });
    GiveTable(std::move(table));
    player.Enter();
    std::set<int> places;  // from which the chests jump in
    for (int stage = 0; stage < 10; ++stage) {
        Staged()->AddScore(Staged()->TargetOf(stage) - Staged()->GetScore());
        const RewardPanel* panel = AwaitRewardPanel();
        ASSERT_TRUE(panel);
        game.Pass(0.5);
        // The cast is to a reference and throws if another kind of panel came up, which fails the
        // test at this point.
        const auto& start = *dynamic_cast<const JumpingChestPanel&>(*panel).chestStartTransRef;
        // Rounded to hundredths, so that tiny differences between floats don't count one place
        // twice. Ten stages over seven places mean that some places are used again.
        places.insert(static_cast<int>(std::round(start.GetPosition().x * 100)));
        const auto* chest = panel->GetObject().FindBeneath<Skeleton>();
        // The name of the clip being played must exist in this skeleton, also for stages beyond
        // the end of the table.
        EXPECT_TRUE(chest->HasClip(chest->GetCurrent().GetClip())) << chest->GetCurrent().GetClip();
        player.WaitForRest();
        EXPECT_EQ(Staged()->GetStage(), stage + 1);
    }
    EXPECT_EQ(places.size(), 7) << "the board shows seven chests";
}

TEST_P(FarmMishap, ThePanelOfTheSharedBoostDoesNotFollowThePlayerOffTheBoard) {
    PlayThroughTheTutorial();
    GameManager::Event->Fire(CommonEventType::SmallBoardBoostV2StatusChange);
    // The mask shows that the boost panel is on its way. The board is closed right then, and
    // neither the mask nor the panel may be there 3 seconds later.
    ASSERT_TRUE(game.Until([] { return Screens::IsMasked(); }, 5));
    GameManager::UI->HideUIForm(Event().AssetName("MainBoard"));
    game.Pass(3);
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_FALSE(GameManager::UI->IsShown("SmallBoardBoostV2MainPanel"));
}

TEST_P(FarmMishap, TutorialThatAKillEndsInItsFirstStepBeginsAgainAtTheNextOpening) {
    const auto isTaught = [] {
        return TutorialFront::Get().IsIn(MergeGuideType::FarmActivity_A1_G1_S1);
    };
    player.Enter();
    ASSERT_TRUE(game.Until(isTaught));
    // The kill comes as soon as the first step is showing and before it can be finished, so it
    // must not count as done.
    game.KillAndRestart();
    player.Enter();
    EXPECT_TRUE(game.Until(isTaught));
}

INSTANTIATE_TEST_SUITE_P(, FarmMishap, testing::ValuesIn(Only("Farm")));

struct Clovers : EachChain {
    static constexpr int Clover = 701601, Box = 4110;
    static constexpr MergeGuideType Lesson = MergeGuideType::WishActivity_A1_G1_S1;

    // Puts one clover on a free square of the open event board, with or without an attachment. The
    // handle that is returned turns false once the prop is gone, and that is how the tests see
    // whether the statue took it.
    Ref<PropLogic> Put(int attachment = 0) {
        PlayThroughTheTutorial();
        player.Enter();
        const Square& square = *GameManager::Merge->GetRandomEmptySquare();
        const Ref<PropLogic> clover =
            MainBoard::Put(game, Clover, square.row, square.col, attachment);
        // The prop was put down without a player's move, so the change is reported by hand; the
        // second after it gives a lesson time to begin.
        LiveBoard::Changed();
        game.Pass(1);
        return clover;
    }
    // Needs the event's board to be the top form: with another one there the cast throws.
    static WishActivityStatue& Statue() {
        return *dynamic_cast<WishActivityMainBoard&>(*Visitor::TopForm()).statue;
    }
};

TEST_P(Clovers, CloverInABoxStartsNoLessonAndIsNotTaken) {
    const Ref<PropLogic> clover = Put(Box);
    EXPECT_FALSE(TutorialFront::Get().HasCurrentStep());
    visitor.Tap(*Statue().clickArea);
    // The tap would take a free clover. This one is boxed, so it must stay on the board and the
    // statue must stay empty.
    game.Pass(2);
    EXPECT_TRUE(clover);
    EXPECT_THAT(WishActivityModel::Instance().GetPropsInStatue(), testing::IsEmpty());
}

TEST_P(Clovers, DroppedOnTheStatueItEndsItsLessonToo) {
    const Ref<PropLogic> clover = Put();
    ASSERT_TRUE(TutorialFront::Get().IsIn(Lesson));
    // Calls what a drop on the statue calls, without a drag. The clover is used up and the lesson
    // counts as finished, although its own step was not followed.
    Statue().OnPutOn(*clover);
    game.Pass(0.5);
    EXPECT_TRUE(TutorialFront::Get().IsFinished(Lesson));
    EXPECT_FALSE(TutorialFront::Get().HasCurrentStep());
    EXPECT_FALSE(clover);
}

INSTANTIATE_TEST_SUITE_P(, Clovers, testing::ValuesIn(Only("Wish")));
}  // namespace
