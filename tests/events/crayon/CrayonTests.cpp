/*
 * Checks a crayon event in which order scores complete the ten stages of a picture. The fixture
 * gives each stage a threshold of 10 and starts a fresh schedule, so a total of 100 finishes the
 * picture. Some tests ask the model or the path for values directly; others open the menus and let
 * the game run until a form, a mask or a report shows the outcome. The last group visits the board
 * around the end of the schedule to see which menu opens or what is paid.
 */
#include <gtest/gtest.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "events/crayon/CrayonActivityMainMenu.h"
#include "events/crayon/CrayonActivityModel.h"
#include "events/crayon/UICrayonPathReveal.h"
#include "merge/orders/cards/ServedOrder.h"
#include "player/fronts/TutorialFront.h"
#include "tables/DataTableComponent.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Visitor.h"

namespace {
constexpr const char* MainMenu = "CrayonActivityMainMenu";
constexpr const char* EndMenu = "CrayonActivityEndMenu";
constexpr int Unreachable = CrayonActivityInfo::Unreachable;

CrayonActivityInfo Info(const std::string& thresholds) {
    CrayonActivityInfo info;
    info.infoID = 1;
    info.stageThresholdsString = thresholds;
    // The last number is the amount: the settling tests expect 7 coins from this reward.
    info.rewardString = "1|1002|7";
    return info;
}

// A picture has just been started; each stage needs 10.
struct Crayon : MapEventTest {
    Crayon() : MapEventTest("Crayon", DateTime::Of(2026, 4, 20, 12)) {
        TableOf<DTCrayonActivity>()->crayonActivityInfos = {Info("10|10|10|10|10|10|10|10|10|10")};
        Model().StartNewSchedule();
        Settle();
    }
    static CrayonActivityModel& Model() { return CrayonActivityModel::Instance(); }
};

TEST_F(Crayon, UnreadableThresholdsCannotBeReached) {
    // Spaces around a number are accepted, while text and zero make a stage unreachable. Otherwise
    // a threshold of zero would be met without any score. Stages -1 and 10 lie outside the list.
    const CrayonActivityInfo mixed = Info("5| 8 |x|0|12|15|20|25|30|40");
    for (const auto& [stage, threshold] : {std::pair{-1, Unreachable},
                                           {0, 5},
                                           {1, 8},
                                           {2, Unreachable},
                                           {3, Unreachable},
                                           {9, 40},
                                           {10, Unreachable}})
        EXPECT_EQ(mixed.GetStageThreshold(stage), threshold) << stage;
    // Must be announced before the call that reports it. A list of the wrong length is refused as
    // a whole, so even its readable first entry does not count.
    ExpectError("expected 10 thresholds, got 3");
    EXPECT_EQ(Info("10|20|30").GetStageThreshold(0), Unreachable);
}

TEST_F(Crayon, OrdersPayOneAndAHalfTimesTheirScoreRoundedDown) {
    MergeTaskData order;
    order.Score2 = 7;
    // 7 times 1.5 is 10.5, which is cut to 10.
    EXPECT_EQ(OrderExtras::EventRewardsOf(order), (std::vector<MergeItemData>{{1, 1610, 10}}));
    Model().EndSchedule();
    EXPECT_TRUE(OrderExtras::EventRewardsOf(order).empty());
}

TEST_F(Crayon, OrdersOnTheBoardPromiseNothingOnceTheTimeIsUp) {
    ComeTo(10401);
    SleepUntil(Model().GetSchedule()->EndDayTimeStamp() - 20);
    Restart();
    const auto promises = [] {
        return Card(10401).GetObject().FindNamed("eventRewardPropRoot")->IsActive();
    };
    EXPECT_TRUE(promises());
    game.Pass(22);
    EXPECT_FALSE(promises());
}

TEST_F(Crayon, BarStartsWhereThePlayerLastSawIt) {
    // The current stage is 2 and needs 10. If the player saw this stage before, the bar starts at
    // the score seen then, but not above the present one: 5 seen and 4 now gives 4. If an earlier
    // stage was seen, a full bar starts one short at 9, so that it still has a step to fill, and
    // an unfinished one starts at 0.
    const struct {
        int score, seenStage, seenScore, start;
    } cases[] = {{12, 2, 6, 6}, {12, 1, 6, 9}, {12, -1, 0, 9},
                 {8, 2, 5, 5},  {4, 2, 5, 4},  {8, 1, 5, 0}};
    Model().Data.stage = 2;
    for (const auto& [score, seenStage, seenScore, start] : cases) {
        Model().Data.score = score;
        Model().Data.lastObservedStageInMainMenu = seenStage;
        Model().Data.lastObservedScoreInMainMenu = seenScore;
        EXPECT_EQ(Model().GetMainMenuBarStartForOpenSequence(), start) << score << " " << seenStage;
    }
}

TEST_F(Crayon, MenuDrawsEachReadyStageAndIgnoresTheBackKeyMeanwhile) {
    // Enough for two whole stages with 3 left over, so the menu has two drawings to play before it
    // settles on the third part.
    Model().AddScore(23);
    auto& menu = Screens::Open<CrayonActivityMainMenu>(game);
    game.Back();
    ASSERT_TRUE(game.Until([] { return !Screens::IsMasked(); }, 10));
    EXPECT_TRUE(IsShown(MainMenu));
    EXPECT_EQ(menu.progressText->GetText(), "3/10");
    EXPECT_EQ(menu.stageText->GetText(), "Part 3 of 10");
    EXPECT_EQ(Reports("Crayon_StageCompleted"), 2);
}

TEST_F(Crayon, EverySecondTapOnTheInfoButtonOnlyClosesItsBubble) {
    auto& menu = Screens::Open<CrayonActivityMainMenu>(game);
    Visitor visitor(game);
    for (const bool isOpen : {true, false, true, false}) {
        ASSERT_TRUE(visitor.Tap(*menu.tokenInfoButton));
        EXPECT_EQ(menu.tokenInfoPromptBox->GetObject().IsActive(), isOpen);
    }
}

TEST_F(Crayon, MenuThatClosesWhileTheRewardFliesLeadsToTheEndMenuToo) {
    Model().AddScore(100);
    auto& menu = Screens::Open<CrayonActivityMainMenu>(game);
    // The reward is granted before its flight ends, so hiding the menu here cuts the sequence
    // short. The end menu must still come, and closing it releases the schedule.
    ASSERT_TRUE(game.Until([] { return Model().IsFinalRewardGranted(); }, 60));
    menu.HideThisForm();
    ASSERT_TRUE(game.Until([] { return IsShown(EndMenu); }));
    GameManager::UI->HideUIForm(EndMenu);
    EXPECT_FALSE(Model().IsHeld());
}

TEST_F(Crayon, TipMovesEvenlyAlongTheLine) {
    SceneObject& object = SceneObject::Create("path");
    object.Add<Image>();
    auto& path = object.Add<UICrayonPathReveal>();
    // The legs are 0.25 and 0.75 long, 1 in total. Progress 0.5 therefore lies 0.25 up the second
    // leg, not at the corner, and -1 is held at the start. These fractions are exact in binary, so
    // the tips can be compared for equality.
    path.pathUv = {{0, 0}, {0.25f, 0}, {0.25f, 0.75f}};
    for (const auto& [progress, tip] : {std::pair{-1.0f, Vector2{0, 0}},
                                        {0.25f, {0.25f, 0}},
                                        {0.5f, {0.25f, 0.25f}},
                                        {1.0f, {0.25f, 0.75f}}})
        EXPECT_EQ(path.GetTipUv(progress), tip) << progress;
}

struct Settling {
    const char* name;
    int secondsAfterEnd, score;
    std::string form;
    bool isHeld, isPaid;
};
struct CrayonSettling : Crayon, testing::WithParamInterface<Settling> {};

TEST_P(CrayonSettling, BoardVisitShowsOrPaysWhatIsDue) {
    const Settling& each = GetParam();
    Model().AddScore(each.score);
    SleepUntil(Model().GetSchedule()->EndDayTimeStamp() + each.secondsAfterEnd);
    // Taken after the score is added and before the board is shown, so the difference holds just
    // what the visit pays.
    const int coins = Player().GetCoinNum();
    RevealBoard();
    for (const char* form : {MainMenu, EndMenu})
        EXPECT_EQ(IsShown(form), form == each.form) << form;
    EXPECT_EQ(Model().IsHeld(), each.isHeld);
    EXPECT_EQ(Player().GetCoinNum() - coins, each.isPaid ? 7 : 0);
}

// Before the end a visit opens the main menu if a stage is ready. Five hours after it, an
// unfinished stage leads to the end menu instead. At six hours the schedule is let go without a
// menu, and the reward is paid if the picture is complete: 100 points pay, 99 do not.
INSTANTIATE_TEST_SUITE_P(
    Crayon, CrayonSettling,
    testing::Values(Settling{"RunningBelowTarget", -60, 9, "", true, false},
                    Settling{"RunningWithStage", -60, 10, MainMenu, true, false},
                    Settling{"InGraceBelowTarget", 5 * 3600, 9, EndMenu, true, false},
                    Settling{"InGraceWithStage", 5 * 3600, 10, MainMenu, true, false},
                    Settling{"AfterGraceOneShort", 6 * 3600, 99, "", false, false},
                    Settling{"AfterGraceComplete", 6 * 3600, 100, "", false, true}),
    [](const auto& info) { return info.param.name; });
}  // namespace
