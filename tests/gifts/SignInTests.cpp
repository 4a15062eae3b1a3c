/*
 * Checks the daily sign-in: how days and calendar cells are counted, which boxes open, and what is
 * paid with or without an ad. Arrange writes the login record directly, relative to the present
 * moment. A test then either signs through DailySignIn or opens the calendar and taps a button.
 * Payments are compared by source, because the day, its doubling and the box are credited under
 * separate names.
 */
#include "GiftTest.h"
#include "gifts/signin/DailySignIn.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "rewards/RewardManager.h"
#include "tests/harness/ScriptedServices.h"

namespace {
struct SignIn : GiftTest {
    SignIn() : GiftTest("SignIn") {}

    static MergePlayerLoginData& Days() { return PlayerBehaviorModel::Instance().Data.LoginData; }
    // The last sign-in was so many seconds ago, and another is due.
    static void Arrange(int accumulated, int cell, int secondsAgo) {
        Days().accumulatedLoginDays = accumulated;
        // Cells run from 0 to 6; signing the seventh leads back to 0.
        Days().continuousLoginDays = cell;
        Days().lastLoginTimeStamp = Now() - secondsAgo;
        Days().havePopDailySignIn = false;
    }
    void OpenCalendar() {
        GameManager::UI->ShowUIForm("DailySignInMenu");
        ASSERT_TRUE(visitor.SettleUntil("DailySignInMenu"));
        game.Pass(2);
    }
};

TEST_F(SignIn, CountsGameDays) {
    // It is noon, and game days begin at 16:00.
    const struct {
        const char* name;
        int days, cell, secondsAgo;
        int newDays, newCell;
        bool opensBox;
    } cases[] = {
        {"the day before", 2, 2, 21 * Hour, 3, 3, false},
        {"earlier this game day", 2, 2, 19 * Hour, 2, 2, false},
        {"missed days", 2, 2, 4 * Day, 3, 3, false},
        {"the seventh cell", 6, 6, Day, 7, 0, false},
        {"the first box", 7, 0, Day, 8, 1, true},
        {"the last box", 29, 1, Day, 30, 2, true},
        {"a clock set back on a box's day", 8, 1, -2 * Day, 8, 1, false},
    };
    // At noon, 21 hours ago was 15:00 yesterday, before the turn at 16:00, so a new day counts. 19
    // hours ago was 17:00, still this game day. Missed days do not break the row. Negative seconds
    // put the last sign-in two days ahead: nothing is counted, and the box of day 8 does not open
    // again.
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        Arrange(each.days, each.cell, each.secondsAgo);
        const DailySignIn::Signed today = DailySignIn::SignDayOf(Now());
        // The reward belongs to the cell before it moves on, also when the day was already signed.
        EXPECT_EQ(today.reward, DailySignIn::RewardOfCell(each.cell));
        EXPECT_EQ(today.accumulatedDays, each.newDays);
        EXPECT_EQ(Days().continuousLoginDays, each.newCell);
        EXPECT_EQ(!today.box.empty(), each.opensBox);
    }
}

TEST_F(SignIn, AnAdDoublesTheDayButNotTheBox) {
    Arrange(7, 0, Day);
    OpenCalendar();
    const int energy = Player().GetEnergy();
    ASSERT_TRUE(visitor.Tap("watchAdsButton"));
    ASSERT_TRUE(game.Until([&] { return game.GetServices().ads->IsShowing(); }));
    game.GetServices().ads->Finish();
    ASSERT_TRUE(game.Until([] { return RewardManager::Instance().CurrentRewardPanel(); }));
    // For two seconds the current energy must stand still while the reward panel is up. It catches
    // up with GetEnergy once the panel is settled.
    for (int i = 0; i < 20; ++i, game.Pass(0.1)) ASSERT_EQ(Player().GetCurEnergy(), energy);
    visitor.Settle();
    EXPECT_EQ(Player().GetCurEnergy(), Player().GetEnergy());

    const std::vector day{*DailySignIn::RewardOfCell(0)};
    EXPECT_EQ(paid["DailyReward"], day);
    EXPECT_EQ(paid["DailyReward_AdsDouble"], day);
    EXPECT_EQ(paid["DailyReward_Accumulated"], DailySignIn::RewardsOfBox(0));
    // The day's energy counts twice, the 40 of the box once.
    EXPECT_EQ(Player().GetEnergy(), energy + 2 * day.front().itemNum + 40);
}

struct SignInAtTheTurn : SignIn, testing::WithParamInterface<const char*> {};

TEST_P(SignInAtTheTurn, SignsTheDayThatTheCalendarShows) {
    Arrange(2, 2, Day);
    // Leads from noon to 15:55, five minutes before the game day turns. The quarter of an hour
    // slept later crosses the turn while the calendar is open, or while the ad is showing.
    game.Sleep(4 * Hour - 5 * 60);
    OpenCalendar();
    const std::string button = GetParam();
    if (button == "watchAdsButton") {
        ASSERT_TRUE(visitor.Tap(button));
        ASSERT_TRUE(game.Until([&] { return game.GetServices().ads->IsShowing(); }));
        game.Sleep(15 * 60);
        game.GetServices().ads->Finish();
    } else {
        game.Sleep(15 * 60);
        ASSERT_TRUE(visitor.Tap(button));
    }
    ASSERT_TRUE(game.Until([&] { return !paid["DailyReward"].empty(); }));
    EXPECT_EQ(Days().accumulatedLoginDays, 3);
    // The tap signed the day that was on show, so the new game day is still due and counts as the
    // fourth.
    EXPECT_TRUE(Player().NeedPopLogin());
    DailySignIn::SignDayOf(Now());
    EXPECT_EQ(Days().accumulatedLoginDays, 4);
}

INSTANTIATE_TEST_SUITE_P(Buttons, SignInAtTheTurn, testing::Values("claimButton", "watchAdsButton"),
                         [](auto& info) { return std::string(info.param); });

TEST_F(SignIn, ABoxSurvivesAKillBeforeItOpens) {
    Arrange(7, 0, Day);
    OpenCalendar();
    const int diamonds = Player().GetDiamondNum();
    ASSERT_TRUE(visitor.Tap("claimButton"));
    // Long enough for the tap to be booked, too short for the box to open. Day 8 brings the first
    // box, and its five diamonds must be there after the restart without a second sign-in.
    game.Pass(0.3);
    game.KillAndRestart();
    EXPECT_EQ(Player().GetDiamondNum(), diamonds + 5);
    EXPECT_FALSE(Player().NeedPopLogin());
}

TEST_F(SignIn, RewardPanelPaysWhatItShowsAfterItsAd) {
    bool isOver = false;
    const int energy = Player().GetEnergy();
    RewardManager::Instance().AddNeedGetReward(MergeItemData::EnergyItemData(5), "Test");
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::DailySignInRewardPanel, false,
                                                 Always([&] { isOver = true; }));
    game.Pass(2);
    ASSERT_TRUE(visitor.Tap("watchAdsButton"));
    ASSERT_TRUE(game.Until([&] { return game.GetServices().ads->IsShowing(); }));
    game.GetServices().ads->Finish();
    EXPECT_TRUE(game.Until([&] { return isOver; }));
    // Five were queued and the ad doubles them, so ten must arrive, in the current energy as well.
    EXPECT_EQ(Player().GetEnergy(), energy + 2 * 5);
    EXPECT_EQ(Player().GetCurEnergy(), Player().GetEnergy());
}
}  // namespace
