/*
 * Checks the gifts and events that depend on dates, absence or progress: the returning player's
 * gift, the dated gifts, the bubble sale, achievements, the stage reward and the contest of two
 * against two. Fixtures differ in the feature they wake, the player's level and the starting date.
 * Some tests set a model's data and ask it directly, others lead the visitor through the screens
 * and compare what was paid. Time moves by sleeping or restarting, so the order of steps matters.
 */
#include "GiftTest.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/services/Platform.h"
#include "engine/services/Services.h"
#include "framework/core/FeatureDates.h"
#include "gifts/achievements/AchievementModel.h"
#include "gifts/bubblesale/BubbleSaleBehaviours.h"
#include "gifts/bubblesale/BubbleSaleScreens.h"
#include "gifts/bubblesale/DTBubbleSale.h"
#include "gifts/dated/DatedGifts.h"
#include "gifts/returning/ReturningPlayerModel.h"
#include "gifts/returning/ReturningPlayerPanel.h"
#include "gifts/stagereward/LimitedStageReward.h"
#include "gifts/twoversustwo/TwoVTwoContestMatchRoot.h"
#include "gifts/twoversustwo/TwoVTwoContestScreens.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/BubbleSale.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ServiceScript.h"
#include "ui/widgets/countdown/CountdownTimer.h"

namespace {
struct ReturningGift : GiftTest {
    ReturningGift() : GiftTest("ReturningGift") {}
    static ReturningPlayerModel& Gift() { return ReturningPlayerModel::Instance(); }
};

TEST_F(ReturningGift, GrowsWithTheAbsence) {
    // Absence in seconds and the gift level it earns. Levels begin at 5, 15 and 31 days; one
    // second less than 5 days earns nothing, and 30 days still count as level 2.
    const std::pair<int, int> cases[] = {{5 * Day - 1, 0}, {5 * Day, 1},  {15 * Day - 1, 1},
                                         {15 * Day, 2},    {30 * Day, 2}, {31 * Day, 3}};
    for (const auto& [away, level] : cases) {
        // Ends the gift of the case before, so that the level read below comes from this absence.
        Gift().EndActivity();
        Gift().CheckNeedToTriggerReturningReward(
            TimeUtil::TimeStampInSecondsToUtcDateTime(Now() - away));
        EXPECT_EQ(Gift().Data.returningRewardLevel, level) << away;
    }
}

TEST_F(ReturningGift, ComesOnceAGameDayThreeTimes) {
    // Gaps are counted from the visit before, starting at noon, and a game day turns at 16:00.
    // Three hours after the first visit it is about 15:00, the same game day; two hours later it
    // is 17:00 and the second gift is due. The third waits through three days away, and a fourth
    // does not exist.
    const std::pair<int, std::size_t> visits[] = {
        {6 * Day, 3}, {3 * Hour, 3}, {2 * Hour, 6}, {3 * Day, 9}, {Day, 9}};
    for (const auto& [after, itemsSoFar] : visits) {
        game.RestartAfter(after);
        visitor.Settle();
        EXPECT_EQ(paid["ReturningPlayer"].size(), itemsSoFar) << after;
    }
    EXPECT_EQ(paid["ReturningPlayer"].back(), MergeItemData::FromSinglePropID(100750));
}

TEST_F(ReturningGift, LastDaysChestIsBetterTheLongerThePlayerWasAway) {
    int chestLevel = 0;
    for (int level = 1; level <= 3; ++level) {
        Gift().StartActivity(level);
        // The chest is the last item of the last day. Its level is looked up in the prop table and
        // has to rise strictly from gift to gift.
        const auto* chest = TableOf<DTMergePropData>()->GetDataRow(
            Gift().GetRewardMIDList(ReturningPlayerModel::Days - 1).back().itemID);
        ASSERT_TRUE(chest);
        EXPECT_GT(chest->Level, chestLevel) << "gift " << level;
        chestLevel = chest->Level;
    }
}

TEST_F(ReturningGift, IsNotHeldBackByAClaimOfAClockThatWasAhead) {
    Gift().StartActivity(1);
    // A claim dated a year ahead can only come from a wrong clock. Taken at its word, it would
    // hold the gift back for that year.
    Gift().Data.lastClaimRewardTimeStamp = Now() + 365 * Day;
    EXPECT_TRUE(Gift().NeedToPopUpReturningReward());
    Gift().Data.lastClaimRewardTimeStamp = Now();
    EXPECT_FALSE(Gift().NeedToPopUpReturningReward());
}

TEST_F(ReturningGift, ItsFirecrackersStopWithThePanel) {
    game.RestartAfter(6 * Day);
    ASSERT_TRUE(visitor.SettleUntil("ReturningPlayerPanel"));
    // Taken while the panel is up, because the panel cannot be found once it has closed. The
    // particles may go with it, which is why the reference is tested before its later uses.
    const Ref<Particles> fire = Visitor::FindShown<ReturningPlayerPanel>()->fireCrackParticle;
    ASSERT_TRUE(visitor.Tap("claimBtn"));
    ASSERT_TRUE(game.Until([&] { return fire->IsPlaying(); }));
    ASSERT_TRUE(game.Until([] { return !GameManager::UI->IsShown("ReturningPlayerPanel"); }, 10));
    // Clears what is still burning. If a further burst were still planned, it would start within
    // the next four seconds and be caught.
    if (fire) fire->Clear();
    game.Pass(4);
    EXPECT_FALSE(fire && fire->IsPlaying());
}

struct DatedGifts : GiftTest {
    DatedGifts() : GiftTest("DatedGifts", 6, DateTime::Of(2026, 12, 23, 12)) {}
};

TEST_F(DatedGifts, ChristmasLiesStrictlyWithinItsDays) {
    // Both ends are outside the offer: it begins one second after the start and is over at the end
    // itself.
    const std::pair<std::int64_t, bool> cases[] = {{Christmas2026StartTimestamp, false},
                                                   {Christmas2026StartTimestamp + 1, true},
                                                   {Christmas2026EndTimestamp - 1, true},
                                                   {Christmas2026EndTimestamp, false}};
    for (const auto& [moment, isOffered] : cases) {
        // Sleeps the gap to the next moment, so the cases must stay in the order of time.
        game.Sleep(static_cast<double>(moment - Now()));
        // Set anew for each case, so that the moment is what decides.
        Player().SetReturnPlayerFlag(false);
        EXPECT_EQ(Christmas2026Behaviours::IsOffered(), isOffered) << moment;
    }
}

TEST_F(DatedGifts, CanBeTakenAlsoWhenItsFigureLacksTheClip) {
    // Gives the popup an intro clip that its figure does not have. A popup that waited for the end
    // of that clip would never let its button work.
    GameManager::UI->ShowUIForm("AnniversaryPopUp", Always([](UIForm& gift) {
                                    dynamic_cast<GiftPopup&>(gift).skeletonIntroAnimationName =
                                        "missing";
                                }));
    ASSERT_TRUE(visitor.SettleUntil("AnniversaryPopUp"));
    game.Pass(2);
    EXPECT_TRUE(visitor.Tap("confirmButton"));
    visitor.Settle();
    EXPECT_EQ(paid["2stAnniversaryGift"].size(), 3u);
}

TEST_F(DatedGifts, TheAnniversaryCountsTheDaysTogether) {
    // The game began on 23 December, so three days of sleep must give that date and the number 3
    // in the text.
    game.Sleep(3 * Day);
    Christmas2026Model::Instance().SetClaimed(true);
    GameManager::UI->ShowUIForm("AnniversaryPopUp");
    ASSERT_TRUE(visitor.SettleUntil("AnniversaryPopUp"));
    game.Pass(2);
    const std::string& words =
        Visitor::FindShown<AnniversaryPopUp>()->contentText->Target().GetText();
    EXPECT_NE(words.find("2026/12/23. Days together: 3."), std::string::npos) << words;
    visitor.Settle();
    EXPECT_EQ(paid["2stAnniversaryGift"].size(), 3u);
}

// Starts on a day for which the table has a sale; the first test asserts this before it relies on
// it.
struct WashingDay : GiftTest {
    WashingDay() : GiftTest("BubbleSale", 7, DateTime::Of(2027, 1, 17, 12)) {}
};

TEST_F(WashingDay, OpensFromTheMapAndClosesAtItsEnd) {
    ASSERT_TRUE(BubbleSale::Get().IsRunning());
    ASSERT_TRUE(visitor.Open("BubbleSaleEntrance", "BubbleSalePanel"));
    // Kept from before the end, so that the timer can still be examined after its panel has
    // closed. It must be gone or have no listener left, or it could call into a closed panel.
    const Ref<CountdownTimer> countdown = Visitor::FindShown<BubbleSalePanel>()->countdownTimer;
    const std::int64_t end = BubbleSaleBehaviours::CurrentSchedule()->EndDayTimeStamp();
    // Sleeps up to the closing second itself, which no longer belongs to the sale.
    game.Sleep(static_cast<double>(end - Now()));
    EXPECT_FALSE(BubbleSale::Get().IsRunning());
    EXPECT_TRUE(game.Until([] { return !GameManager::UI->IsShown("BubbleSalePanel"); }));
    EXPECT_TRUE(!countdown || countdown->CountdownOver.Empty());
}

TEST_F(WashingDay, ASaleThatEndsWhileItsPanelLoadsBlocksNothing) {
    MergeModel::Instance().SetSpecialPreservedBubbleSaleScheduleID(99);
    // The mask goes up with the request for the panel. When the panel does not come because there
    // is no sale, the mask has to be lifted all the same, or the player could touch nothing.
    GameManager::UI->ShowUIFormWithGlobalMask("BubbleSalePanel");
    game.Pass(1);
    EXPECT_FALSE(GameManager::UI->IsShown("BubbleSalePanel"));
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(WashingDay, APreservedScheduleIsAnnouncedOnceToItsGroup) {
    auto& rows = TableOf<DTBubbleSale>()->bubbleSaleSchedules;
    // Both schedules cover the same days, so the difference between 11 and 12 comes from the
    // preserved id and not from the date.
    rows = {{11, "2027/1/17", "2027/1/18"}, {12, "2027/1/17", "2027/1/18"}};
    MergeModel::Instance().SetSpecialPreservedBubbleSaleScheduleID(11);
    EXPECT_FALSE(BubbleSale::Get().IsRunning());

    MergeModel::Instance().SetSpecialPreservedBubbleSaleScheduleID(12);
    visitor.GoToBoard();
    EXPECT_TRUE(BubbleSaleBehaviours::BubbleSaleNeedPopup());
    // The way back to the map is where the sale is announced. Afterwards the announcement is no
    // longer due, though the sale itself goes on.
    visitor.GoToMap();
    EXPECT_FALSE(BubbleSaleBehaviours::BubbleSaleNeedPopup());
    EXPECT_TRUE(BubbleSale::Get().IsRunning());
}

struct Achievements : GiftTest {
    Achievements() : GiftTest("Achievements", 5) {}

    // Asks the games service, not the game's own record, so a report that was lost does not count.
    // The first wait lets reports go out. The second lets the answer arrive, and it must come
    // before the return because the callback writes into the local set.
    std::set<std::string> Completed() {
        std::set<std::string> names;
        game.Pass(0.5);
        Services::Get().games->ListAchievements(
            Always([&](const std::optional<GamesClient::Achievements>& all) {
                // A failed listing has no value, and value() then throws instead of passing for an
                // empty list.
                for (const auto& [name, isComplete] : all.value())
                    if (isComplete) names.insert(name);
            }));
        game.Pass(0.5);
        return names;
    }
};

TEST_F(Achievements, AllThatIsReachedIsReportedOnce) {
    // One short of a hundred, so the single order served below reaches orders_100 and leaves
    // orders_200 open.
    AchievementModel::Instance().Data.recordedTaskFinishedNum = 99;
    visitor.GoToBoard();
    visitor.ServeOrder();
    visitor.Settle();
    // Jumps from 5 to 15 in one step; level_6, which was passed on the way, must be reported too.
    Player().SetAnimLevel(15);
    const std::set<std::string> completed = Completed();
    for (const char* name : {"level_6", "level_15", "orders_10", "orders_100"})
        EXPECT_TRUE(completed.contains(name)) << name;
    EXPECT_FALSE(completed.contains("orders_200"));

    // Level 16 completes nothing new. An equal count shows that what was reported before is not
    // sent again.
    const int reports = script->CountOf("games.Complete");
    Player().SetAnimLevel(16);
    game.Pass(0.5);
    EXPECT_EQ(script->CountOf("games.Complete"), reports);
}

TEST_F(Achievements, AFailedReportIsMadeAgain) {
    script->Fail("games.Complete");
    Player().SetAnimLevel(6);
    EXPECT_FALSE(Completed().contains("level_6"));
    script->Succeed("games.Complete");
    // The level does not change any more, so the login alone has to repeat the failed report.
    AchievementModel::Instance().OnLogin();
    EXPECT_TRUE(Completed().contains("level_6"));
}

struct Dormant : GiftTest {
    Dormant() : GiftTest("TwoVersusTwo") {}
};

TEST_F(Dormant, TheStageRewardWaitsForWaveFortyAndThreeDaysOfRest) {
    // Wave, id of the running event, seconds of rest, and whether it is offered. Wave 40 is
    // enough, exactly three days of rest are not, and an event that is already running (id 1)
    // rules out another.
    const std::tuple<int, int, int, bool> cases[] = {{39, 0, 4 * Day, false},
                                                     {40, 0, 4 * Day, true},
                                                     {40, 0, 3 * Day, false},
                                                     {40, 1, 4 * Day, false}};
    for (const auto& [wave, runningID, rested, isOffered] : cases) {
        Player().SetOrderSingleWaveRewardIndexAndProgress(wave, 0);
        LimitedStageRewardModel::Instance().Data.currentID = runningID;
        LimitedStageRewardModel::Instance().Data.lastActivityFinishedTimeStamp = Now() - rested;
        EXPECT_EQ(LimitedStageRewardManager::ShouldShowStartPopup(), isOffered)
            << wave << " " << rested;
    }
}

TEST_F(Dormant, TwoAgainstTwoFindsTwoNamesAndTellsItsOpenerAtTheVeryEnd) {
    bool isOver = false;
    GameManager::UI->ShowUIForm(
        "TwoVTwoContestOpenMenu", Always([&](UIForm& form) {
            // Listens on the opening menu, although the contest goes on in the main menu. The call
            // must wait for the end of the whole visit and not come when the first menu gives way.
            form.onHideCompleteAction.Append(Always([&] { isOver = true; }));
        }));
    ASSERT_TRUE(visitor.Open("confirmButton", "TwoVTwoContestMainMenu"));
    // Time for the search to replace the question marks in both slots.
    game.Pass(2.5);
    const TwoVTwoContestMatchRoot& match = *Visitor::FindShown<TwoVTwoContestMainMenu>()->matchRoot;
    EXPECT_NE(match.playerSlot->nameText->GetText(), "???");
    EXPECT_NE(match.teamerSlot->nameText->GetText(), "???");
    EXPECT_NE(match.playerSlot->nameText->GetText(), match.teamerSlot->nameText->GetText());
    EXPECT_FALSE(match.playerSlot->nameText->GetText().starts_with("User"));
    EXPECT_FALSE(isOver);
    visitor.Settle();
    EXPECT_TRUE(isOver);
}
}  // namespace
