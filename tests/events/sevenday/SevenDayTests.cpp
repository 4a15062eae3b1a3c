/*
 * Tests a week-long challenge whose tasks, tokens and winning-streak stars are kept in Data() and
 * changed through the manager. Play is reported by UpdateTask and visits by TryUpdateLoginTask;
 * finished tasks are claimed, tokens unlock five progress rewards, and claiming all five adds a
 * star. The third star opens a chest, and a week without a star costs one. On the test clock a new
 * day begins at 16:00, so several tests step over that hour. Others move the clock back or kill
 * the game to check that nothing is lost or paid twice.
 */
#include <gtest/gtest.h>

#include "engine/base/DateTime.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "events/sevenday/DTSevenDayChallenge.h"
#include "events/sevenday/SevenDayChallengeBehaviours.h"
#include "events/sevenday/SevenDayChallengeManager.h"
#include "events/sevenday/SevenDayChallengeModel.h"
#include "events/sevenday/screens/SevenDayChallengePopUp.h"
#include "events/sevenday/screens/SevenDayChallengeProgressBar.h"
#include "events/sevenday/screens/SevenDayChallengeWidgets.h"
#include "events/sevenday/screens/SevenDayChallengeWinningStreakRoot.h"
#include "events/wheelv2/screens/WheelTokenPrompt.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/TaskPassTaskType.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "tables/DataTableComponent.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/prompts/PromptBox.h"

namespace {
using enum TaskPassTaskType;
using Task = SevenDayChallengeTaskProgressData;

struct SevenDay : MapEventTest {
    SevenDay() : MapEventTest("SevenDay", DateTime::Of(2026, 5, 25, 12)) {
        Manager().TryUpdateLoginTask();
    }

    static SevenDayChallengeManager& Manager() { return SevenDayChallengeManager::Instance(); }
    static SevenDayChallengeModel& Model() { return SevenDayChallengeModel::Instance(); }
    static SevenDayChallengeModelData& Data() { return Model().Data; }
    static DTSevenDayChallenge& Table() { return *TableOf<DTSevenDayChallenge>(); }

    SevenDayChallengePopUp& Open() {
        return dynamic_cast<SevenDayChallengePopUp&>(Screens::Open(game, "SevenDayChallengePopUp"));
    }
    // Comes back on a date when a later week is scheduled. The old week has to be over before the
    // check can open the new one.
    void NextWeek() {
        Visitor(game).ComeBackAt(DateTime::Of(2026, 6, 22, 12));
        Manager().TryCheckActivityOpenAfterScheduleEnd();
    }
};

TEST_F(SevenDay, LaterDaysCountButWaitForTheirDay) {
    // The fixture has already counted today's visit, so this second call must leave the count at
    // 1. Nine orders fill task 102 only up to its target of 3 and also finish 202, which stays out
    // of the claimable number until the second day begins at 16:00.
    Manager().TryUpdateLoginTask();
    EXPECT_EQ(Model().HighestProgress(12), 1);
    Manager().UpdateTask(FinishOrder_1, 9);
    EXPECT_EQ(Model().GetProgressData(102)->taskProgress, 3);
    EXPECT_TRUE(Model().GetProgressData(202)->CanClaim());
    EXPECT_EQ(Manager().GetAllDayCanClaimTaskNum(), 2);
    Visitor(game).ComeBackAt(DateTime::Of(2026, 5, 25, 17));
    Manager().TryUpdateLoginTask();
    EXPECT_EQ(Manager().GetAllDayCanClaimTaskNum(), 4);
}

TEST_F(SevenDay, DayThatIsPlayedOnTheBoardAloneCounts) {
    // Five hours lead from 12:00 to 17:00, past the change of day. Time alone counts no visit; the
    // next reported action does.
    game.Sleep(5 * 3600);
    EXPECT_EQ(Model().HighestProgress(12), 1);
    Manager().UpdateTask(Merge_2, 1);
    EXPECT_EQ(Model().HighestProgress(12), 2);
}

TEST_F(SevenDay, DayThatBeginsWhileTheScreenIsOpenIsUnlocked) {
    Manager().UpdateTask(FinishOrder_1, 8);
    const SevenDayChallengePopUp& screen = Open();
    const SevenDayChallengeDayToggle& secondDay = *screen.dayToggles.at(1);
    game.Pass(3);
    EXPECT_TRUE(secondDay.lockSkeleton->IsActive());
    game.Sleep(5 * 3600);
    game.Pass(1);
    EXPECT_FALSE(secondDay.lockSkeleton->IsActive());
    EXPECT_EQ(secondDay.redPointNumText->GetText(), "2")
        << "its orders are served, and it is visited";
}

TEST_F(SevenDay, DayThatBeginsWhileTheScreenIsOpenFinishesAVisitTaskThatIsShown) {
    Visitor visitor(game);
    // One minute before the fourth day. The visits on days one and three make 2, and the 75
    // seconds below cross 16:00, so the open screen itself has to count the third visit and make
    // task 301 claimable.
    visitor.ComeBackAt(DateTime::Of(2026, 5, 27, 15, 59));
    Open();  // on the third day, of which the player has missed one
    ASSERT_EQ(Model().HighestProgress(12), 2);
    game.Pass(75);
    ASSERT_TRUE(visitor.Tap("wholePropButton"));
    game.Pass(1);
    EXPECT_TRUE(Model().GetProgressData(301)->taskHasBeenClaimed);
}

TEST_F(SevenDay, DayThatBeginsOverTheBoardIsCountedInTheOrderBar) {
    Visitor(game).GoToBoard();
    Manager().UpdateTask(FinishOrder_1, 9);
    game.Pass(1);
    // Looks the unit up anew on each call, so that no pointer to it is kept while the bar changes.
    const auto readBadge = [] {
        const auto* unit = Scene::Root().FindBeneath<SevenDayChallengeEntranceUnit>();
        return unit ? unit->redPointNumText->GetText() : "no unit";
    };
    EXPECT_EQ(readBadge(), "2");
    // Stops shortly before 16:00 and lets the 40 seconds that follow carry the running game into
    // the second day.
    game.Sleep(4 * 3600 - 30);
    game.Pass(40);
    EXPECT_EQ(readBadge(), "4") << "the orders of the second day, and its visit";
}

TEST_F(SevenDay, AVisitWithTheClockDaysAheadKeepsNoLaterDayFromCounting) {
    // Leaves a last visit that lies in the future. A check that waited for the clock to pass this
    // stamp would refuse to count visits for five days.
    Data().lastTimeLoginTimeStamp = Now() + 5 * Day;
    Model().SaveToLocal();
    Visitor(game).ComeBackAt(DateTime::Of(2026, 5, 25, 17));
    Manager().TryUpdateLoginTask();
    EXPECT_EQ(Model().HighestProgress(12), 2);
}

TEST_F(SevenDay, AWeekThatAClockAheadHasEndedGoesOn) {
    Manager().UpdateTask(FinishOrder_1, 9);
    Data().winningStreakStarNum = 2;
    const int week = Data().scheduleID;
    // Ten days ahead the week is over and gets paid out. The loop stops only when CheckActivityEnd
    // turns false, so each payment has to bring the event nearer to its closed state.
    game.RestartAfter(10 * Day);
    while (Manager().CheckActivityEnd()) Manager().PayUnclaimedRewards();
    ASSERT_LT(Data().scheduleID, 1);
    game.Sleep(-10.0 * Day);
    game.Restart();
    EXPECT_TRUE(Manager().ShowEntrance());
    EXPECT_EQ(Data().scheduleID, week);
    EXPECT_EQ(Data().winningStreakStarNum, 2);
    EXPECT_EQ(Manager().GetAllDayCanClaimTaskNum(), 0) << "all was paid when it ended";
}

TEST_F(SevenDay, FinishedTasksAreToldOnTheMapOneAfterTheOther) {
    const auto banner = [] {
        return Visitor::FindShown("MapTopPanelManager")
            ->GetObject()
            .FindBeneath<SevenDayChallengeAchieveProp>();
    };
    Manager().UpdateTask(FinishOrder_1, 8);  // also finishes one of tomorrow's
    Manager().UpdateTask(Merge_2, 100);
    game.Pass(4);
    ASSERT_TRUE(Visitor(game).Tap("quitButton"));
    // The banners come in the order in which the tasks were finished. Tomorrow's finished task
    // must not get one, hence the check that no third banner follows.
    for (const char* told : {"3/3", "100/100"}) {
        ASSERT_TRUE(game.Until(
            [&] { return banner() && banner()->card->progressText->GetText() == told; }));
        game.Pass(1.5);
    }
    EXPECT_FALSE(banner());
}

TEST_F(SevenDay, BannersOutsideTheMapComeOneAfterAnother) {
    Manager().UpdateTask(FinishOrder_1, 3);
    Manager().UpdateTask(Merge_2, 100);
    auto& banners =
        SceneObject::Create("banners", &Form().GetObject()).Add<SevenDayChallengeAchieveManager>();
    // The component is added by hand, so the root under which it builds its banners has to be set
    // before the first task is shown.
    banners.rewardPropRoot = &banners.GetObject();
    const auto banner = [&] {
        return banners.GetObject().FindBeneath<SevenDayChallengeAchieveProp>();
    };
    // Task 7 has no record. It must be reported and skipped without holding up 103, which waits
    // behind it.
    ExpectError("GetProgressData failed taskID = 7");
    for (const int task : {102, 7, 103}) banners.ShowTaskFinish(task);
    for (const char* told : {"3/3", "100/100"})
        EXPECT_TRUE(game.Until(
            [&] { return banner() && banner()->card->progressText->GetText() == told; }));
    EXPECT_TRUE(game.Until([&] { return !banner(); }));
}

TEST_F(SevenDay, TokensOfTheCarouselAreExplainedWithTheirPicture) {
    for (auto& week : Table().sevenDayChallengeSchedule) week.lotteryReward = 1;
    // Both reward columns get the same string, so the result does not depend on which of them
    // applies to the player.
    for (auto& row : Table().sevenDayProgressRewardInfo)
        row.rewardString2_LinkLottery = row.rewardString2_LinkLotteryIAP = "1|10701|2";
    const SevenDayChallengePopUp& screen = Open();
    game.Pass(3);
    game.Tap(GameRun::PointOf(screen.totalProgressBar->rewards.at(1)->button->GetObject()));
    game.Pass(0.5);
    EXPECT_TRUE(screen.tokenPrompt->box->IsActive());
}

TEST_F(SevenDay, OtherTargetKeepsTheShareThatIsDone) {
    // Progress is scaled to the new target and rounded down: 7 of 10 becomes 7 * 3 / 10 = 2.1, so
    // 2 of 3. A finished task must remain finished, and a default one must come out with no
    // progress.
    Task task{.condition = 7, .taskProgress = 7};
    task.ChangeToAltMode(31);
    EXPECT_TRUE(task.IsFinished());
    task = {.condition = 10, .taskProgress = 7};
    task.ChangeToAltMode(3);
    EXPECT_EQ(task.taskProgress, 2);
    task = {};
    task.ChangeToAltMode(5);
    EXPECT_EQ(task.taskProgress, 0);
}

TEST_F(SevenDay, AfterTheMainLineCoinTasksAskForMasterPoints) {
    // Before the main line is done, the switch must leave the target at 300. Afterwards it becomes
    // 165 and the progress keeps its share: 150 * 165 / 300 = 82.5, rounded down to 82.
    Manager().UpdateTask(GetGold_6, 150);
    Manager().TryApplyAltMode();
    EXPECT_EQ(Model().GetProgressData(104)->condition, 300);
    Visitor(game).BecomePlayer(37, 100);
    for (int order : Ids(GameManager::MergeTask->GetCurrentMergeTaskIds()))
        GameManager::MergeTask->FinishMergeTask(order);
    Manager().TryApplyAltMode();
    Manager().TryEndAltMode();  // a guild's round that ends changes nothing
    EXPECT_EQ(Model().GetProgressData(104)->condition, 165);
    EXPECT_EQ(Model().GetProgressData(104)->taskProgress, 82);
}

TEST_F(SevenDay, TaskWithoutRowOrRecordIsLeftOut) {
    // Task IDs hold the day in their hundreds, so id / 100 == 1 picks the first day. A missing
    // record must not keep the day from counting as claimed, and a task without a row cannot be
    // claimed. Of 101 to 104 only 103 and 104 have both, which gives the 2 props below.
    Data().taskProgressDic.erase(102);
    for (auto& [id, task] : Data().taskProgressDic) task.taskHasBeenClaimed = id / 100 == 1;
    EXPECT_TRUE(Manager().GetTargetDayIsAllClaimed(1));
    for (auto& [id, task] : Data().taskProgressDic) task.taskHasBeenClaimed = false;
    std::erase_if(Table().sevenDayChallengeInfo, [](auto& row) { return row.taskID == 101; });
    EXPECT_FALSE(Manager().ClaimTaskReward(101));
    EXPECT_FALSE(Model().GetProgressData(101)->taskHasBeenClaimed);
    EXPECT_EQ(Open().propParent->FindAllBeneath<SevenDayChallengeProp>().size(), 2u);
}

TEST_F(SevenDay, WhatIsLeftIsPaidBeforeItsPanelCloses) {
    // Bits 0 to 3 mark four progress rewards as claimed, so only the fifth is left. It brings the
    // third star, and with it the chest.
    Data().totalTokenNum = 230;
    Data().progressClaimedFlag = 0b1111;
    Data().winningStreakStarNum = 2;
    Table().sevenDayChallengeInfo[0].questRewardString =
        Table().sevenDayChallengeInfo[0].questRewardString_IAP = "1|2002|10;1|10701|5";
    SleepUntil(Manager().ScheduleData()->EndMomentTimeStamp() + 60);
    Visitor visitor(game);
    RevealBoard();
    ASSERT_TRUE(visitor.SettleUntil("UnclaimedRewardPanel"));
    // This is a copy, to be compared with the totals after the kill. The game dies while the panel
    // is still up, so equal totals show that payment came before closing and was not repeated.
    const auto atFirst = paid["SevenDayChallenge_UnclaimedRewards"];
    EXPECT_FALSE(atFirst.empty());
    EXPECT_TRUE(Data().claimedWinningStreakChest);
    game.KillAndRestart();
    visitor.GoToBoard();
    EXPECT_EQ(paid["SevenDayChallenge_UnclaimedRewards"], atFirst);
    EXPECT_EQ(Data().scheduleID, -1);
}

TEST_F(SevenDay, TaskWithoutRibbonsLeavesNoMask) {
    Table().sevenDayChallengeInfo[0].questRewardString =
        Table().sevenDayChallengeInfo[0].questRewardString_IAP = "1|1004|1";
    Data().totalTokenNum = 30;
    Open();
    game.Pass(3);
    Visitor visitor(game);
    ASSERT_TRUE(visitor.Tap("wholePropButton"));
    visitor.Settle();
    EXPECT_TRUE(Model().CheckProgressHasClaimed(0));
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(SevenDay, ThirdStarOpensTheChest) {
    // Marks today's announcement as already shown. All five bits are then set by 240 tokens, and 2
    // + 1 stars open the chest and return the count to 0.
    Manager().RecordPopUp();
    Data().totalTokenNum = 240;
    Data().winningStreakStarNum = 2;
    Open();
    Visitor(game).Settle();
    EXPECT_EQ(Data().progressClaimedFlag, 0b11111);
    EXPECT_TRUE(Data().claimedWinningStreakChest);
    EXPECT_EQ(Data().winningStreakStarNum, 0);
}

TEST_F(SevenDay, WeekWithoutAStarCostsOne) {
    Data().winningStreakStarNum = 2;
    Model().ClaimTask(101);
    NextWeek();
    EXPECT_EQ(Data().winningStreakStarNum, 1);
    SevenDayChallengePopUp& popup = Open();
    // Hidden on purpose: the animation has to bring the alpha back to 1 by itself, whatever value
    // it finds.
    popup.starLostRoot->rootCanvasGroup->alpha = 0;
    game.Pass(5);
    EXPECT_TRUE(popup.starLostRoot->GetObject().IsActive());
    EXPECT_EQ(popup.starLostRoot->rootCanvasGroup->alpha, 1);
    EXPECT_FALSE(Data().havelostStarNeedToAnim);
}

TEST_F(SevenDay, LostStarBreaksAfterARestartThatCameBefore) {
    Data().winningStreakStarNum = 2;
    Model().ClaimTask(101);
    NextWeek();
    Open();
    game.Pass(1);
    game.KillAndRestart();
    Visitor visitor(game);
    int broken = 0;
    // Only counts. The star may be seen in several calls, so the test asks for more than zero and
    // not for exactly one.
    visitor.useScreen = [&](UIForm& form) {
        const auto* popup = dynamic_cast<SevenDayChallengePopUp*>(&form);
        if (popup && popup->starLostRoot->GetObject().IsActive()) ++broken;
        return false;
    };
    visitor.GoToBoard();
    EXPECT_GT(broken, 0);
    EXPECT_TRUE(Manager().TodayHasPopUp());
}

struct StreakAfterAWrongClock : SevenDay, testing::WithParamInterface<bool> {};

TEST_P(StreakAfterAWrongClock, IsAsTheLastWeekLeftIt) {
    const bool hadStar = GetParam();
    // The end is checked before the opening, so that an old week is settled before another can
    // start.
    const auto comeBackAt = [this](DateTime moment) {
        SleepUntil(moment.UnixSeconds());
        game.Restart();
        if (Manager().CheckActivityEnd()) Manager().PayUnclaimedRewards();
        Manager().CheckActivityOpen();
    };
    // The first week ends, the clock jumps ahead to August and opens a week there, then returns to
    // June and closes it. The next proper week must be judged by the first one alone: 2 stars if
    // it had one, otherwise 2 - 1 = 1, with no second loss for the week in August.
    Data().winningStreakStarNum = 2;
    Data().gotStarThisSchedule = hadStar;
    comeBackAt(DateTime::Of(2026, 6, 2, 12));
    comeBackAt(DateTime::Of(2026, 8, 17, 12));  // two weeks of chores are left out
    ASSERT_GT(Data().scheduleID, 0);
    comeBackAt(DateTime::Of(2026, 6, 3, 12));
    PlayerBehaviorModel::Instance().Data.daysSinceClockWentBack = 3;
    comeBackAt(DateTime::Of(2026, 6, 4, 12));
    ASSERT_EQ(Data().scheduleID, -1);
    comeBackAt(DateTime::Of(2026, 6, 22, 12));
    ASSERT_GT(Data().scheduleID, 0);
    EXPECT_EQ(Data().winningStreakStarNum, hadStar ? 2 : 1);
    EXPECT_EQ(Data().havelostStarNeedToAnim, !hadStar);
}
INSTANTIATE_TEST_SUITE_P(, StreakAfterAWrongClock, testing::Bool());

TEST_F(SevenDay, EachRewardHasAFifthOfTheBar) {
    const auto& row = *Manager().ProgressRewardInfo();
    // The third reward lies near 3/5 of the bar. One token less has to fall short by more than
    // 0.0088, so the bar visibly stops before a reward that is not reached; 999 tokens are capped
    // at a full bar.
    EXPECT_FLOAT_EQ(SevenDayChallengeProgressBar::FillFor(row.tokenNumThreshold3, row), 0.5985294f);
    EXPECT_LT(SevenDayChallengeProgressBar::FillFor(row.tokenNumThreshold3 - 1, row), 0.5897059f);
    EXPECT_EQ(SevenDayChallengeProgressBar::FillFor(999, row), 1);
}
}  // namespace
