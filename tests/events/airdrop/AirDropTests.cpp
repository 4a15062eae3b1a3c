/*
 * Plays the air drop event in a simulated game whose clock can be moved by hours and days.
 * Spending energy opens a time window, points reach milestones, and a claimed milestone puts a
 * batch of rewards in a queue that a drop brings to the board. The cases set the score straight in
 * the model, let time pass, close the game or tap like a player, and then count what was paid.
 * Most of them guard against the same two mistakes: a reward that is lost and a reward that comes
 * twice.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <sstream>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"
#include "events/airdrop/AirDropActivityModel.h"
#include "events/airdrop/AirDropActivityRewardPoolUtil.h"
#include "events/airdrop/DTAirDropActivity.h"
#include "events/airdrop/screens/AirDropActivityAirDropMenu.h"
#include "events/airdrop/screens/AirDropActivityMainMenu.h"
#include "events/airdrop/screens/AirDropActivityMainMenuHeliRoot.h"
#include "events/airdrop/screens/AirDropMilestoneView.h"
#include "events/airdrop/screens/AirDropProgress.h"
#include "merge/board/Square.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/Screens.h"
#include "tests/harness/TimeZone.h"
#include "tests/harness/Visitor.h"

namespace {
struct AirDrop : MapEventTest {
    AirDrop() : MapEventTest("AirDrop", DateTime::Of(2026, 5, 4, 12)) {
        Model().RefreshActivityWindowStateIfNeeded();
    }

    static AirDropActivityModel& Model() { return AirDropActivityModel::Instance(); }
    // Leaves the player with exactly the given energy and then reports the amount to the model, so
    // the amount has nothing to do with what is taken here. The 200 added first make sure that
    // there is enough to take away. Returns whether this spend opened a window.
    static bool Spend(int amount, int energyLeft = 90) {
        Player().AddEnergy(200, PlayerDataComponent::EnergySource::Other);
        Player().UseEnergy(Player().GetEnergy() - energyLeft);
        return Model().OnEnergyConsumeForStaminaTowardTrigger(amount);
    }
    // Counts a prop wherever it may be: on the board, in the storage or waiting beside the board.
    // A parcel that changes its place keeps the sum, while a lost or doubled one does not.
    static int Held(int propID) {
        return Board().GetPropNumOnChessboardAndStorage(propID, true) +
               static_cast<int>(std::ranges::count(Player().GetAllAdditionalPropIds(), propID));
    }
    // Returns nothing because ASSERT_TRUE can only stand in a function without a result. It leaves
    // the player on the open board with an ended window, two reached milestones and nothing
    // claimed yet.
    void ReachTwoMilestonesAndLetTheWindowRunOut(Visitor& onTheBoard) {
        game.Sleep(5 * Hour);  // past the day's turn, which would end the window by itself
        onTheBoard.GoToBoard();
        ASSERT_TRUE(Spend(400));
        // 100 points reach the first two milestones, and 250 reach all three.
        Model().Data.activityScore = 100;
        game.Pass(1);
        game.Sleep(7 * Hour);
    }
    enum { Parcel = 100218, Filler = 100227 };
};

TEST_F(AirDrop, WindowNeedsThresholdLowEnergyANewDayAndTheCooldown) {
    EXPECT_FALSE(Spend(399));
    // With this one the sum is 400, but 91 energy are left. At 90 the next spend opens the window.
    EXPECT_FALSE(Spend(1, 91));
    EXPECT_TRUE(Spend(1));
    game.Sleep(11 * Hour);
    EXPECT_FALSE(Spend(400)) << "a new day, but within the cooldown";
    // That makes twelve hours since the window opened, enough for the cooldown.
    game.Sleep(Hour);
    EXPECT_TRUE(Spend(400));
    game.Sleep(13 * Hour);
    EXPECT_FALSE(Spend(400)) << "past the cooldown, but on the same day";
}

TEST_F(AirDrop, AFlightHalfRoundTheWorldNeitherSkipsADayNorForgetsSpentEnergy) {
    // In such zone names the sign is turned round: the first is twelve hours ahead of UTC and the
    // second ten behind. The flight moves the local clock by 22 hours, which changes the date
    // though no time has passed.
    constexpr const char *Auckland = "NZST-12", *Honolulu = "HST10";
    for (const auto& [from, to] : {std::pair(Auckland, Honolulu), std::pair(Honolulu, Auckland)}) {
        const TimeZone home(from);
        EXPECT_FALSE(Spend(300));
        const TimeZone abroad(to);
        // The 300 spent at home still count abroad, so 100 more reach the 400.
        EXPECT_TRUE(Spend(100)) << from;
        game.Sleep(24 * Hour);
        EXPECT_TRUE(Spend(400)) << from;
        // A full day brings the next turn of the loop past the cooldown and into a new day.
        game.Sleep(24 * Hour);
    }
}

TEST_F(AirDrop, WindowFromAClockThatWasWeeksAheadEndsAndTheNextOneComes) {
    game.Sleep(28 * Day);
    EXPECT_TRUE(Spend(400));
    // The window was opened by a clock 28 days ahead, so its times now lie in the future. It may
    // run on for a while, but must not last until the real time has caught up.
    game.Sleep(-28 * Day);
    EXPECT_TRUE(Model().RefreshAndIsActivityRunning());
    game.Sleep(6 * Hour);
    EXPECT_FALSE(Model().RefreshAndIsActivityRunning());
    game.Sleep(18 * Hour);
    // 24 hours after the clock was put right the next window opens. A cooldown still counted from
    // the wrong time would hold it back for weeks.
    EXPECT_TRUE(Spend(400));
}

TEST_F(AirDrop, ExpiryClaimsWhatWasReachedAndItsPopupGoesStale) {
    Spend(400);
    Model().Data.activityScore = 100;
    game.Sleep(6 * Hour);
    EXPECT_TRUE(Model().ShouldShowEndPopup());
    EXPECT_EQ(Model().ClaimedCountForEndPopup(), 2);
    // Twelve hours after the start the popup is too old to be shown, but the two batches it told
    // of still wait.
    game.Sleep(6 * Hour);
    EXPECT_FALSE(Model().ShouldShowEndPopup());
    // The time alone would allow a new window, as the cooldown is over.
    EXPECT_FALSE(Spend(400)) << "the drops come first";
    EXPECT_EQ(Model().Data.pendingAirDropRewardBatches.size(), 2u);
}

TEST_F(AirDrop, RollPrefersWhatOrdersLack) {
    namespace Pool = AirDropActivityRewardPoolUtil;
    ClearBoard();
    const auto& orders = *GameManager::MergeTask;
    // Takes the first item that the first current order asks for. On the cleared board nothing can
    // meet that need.
    const int wanted =
        orders.GetRow(orders.GetCurrentMergeTaskIds()[0])->RecipeItemDataList()[0].itemID;
    const auto roll = [&] {
        // An entry is a prop and its weight. By weight alone the wanted prop would come once in
        // about a thousand rolls, and here all 20 must be it.
        return Pool::RollRewardsFromPool(Format("100218|1000;{0}|1", wanted), 20);
    };
    EXPECT_EQ(roll(), std::vector(20, MergeItemData::FromSinglePropID(wanted)));
    // The same holds on the map, so the roll may not depend on the board being open.
    Visitor(game).GoToMap();
    EXPECT_EQ(roll(), std::vector(20, MergeItemData::FromSinglePropID(wanted)));
}

TEST_F(AirDrop, WhoServesTheGuildGetsPropsOfEveryWave) {
    const auto poolFor = [](int orderID) {
        return TableOf<DTAirDropActivity>()->GetActivityConfigRow(orderID, 2)->milestone1RewardPool;
    };
    const std::string ofGuild = poolFor(DTMergeTaskData::MERGE_MASTERS_TASK_ID_MIN + 1);
    for (const int orderOfWave : {10701, 13801, 20601}) {
        std::istringstream props(poolFor(orderOfWave));
        // Entries are parted by semicolons. Each has to stand in the guild's pool just as it is
        // written here.
        for (std::string prop; std::getline(props, prop, ';');)
            EXPECT_NE(ofGuild.find(prop), std::string::npos) << prop << " of " << orderOfWave;
    }
}

TEST_F(AirDrop, KillDuringTheDropDeliversEachPropOnce) {
    ClearBoard();
    // The board has 7 columns and 63 squares. Five in the first row stay free, so of the eight
    // parcels five can land and three have to wait.
    for (int square = 5; square < 63; ++square) Put(Filler, square / 7, square % 7);
    Model().MarkMilestoneClaimedAndEnqueuePendingRewards(
        1, std::vector(8, MergeItemData::FromSinglePropID(Parcel)));
    Form().OnReveal();
    // Stops in the middle of the drop: the three without a square already wait, and of the five
    // others two are down. The kill then hits the three still in the air.
    ASSERT_TRUE(game.Until([] { return Held(Parcel) == 5; })) << "three wait, two have landed";
    game.KillAndRestart();
    Visitor(game).GoToBoard();
    // The three that were in the air come after the restart, and the five that had arrived are not
    // given again.
    EXPECT_EQ(Held(Parcel), 8);
    EXPECT_EQ(Board().GetEmptySquareNum(), 0);
    EXPECT_FALSE(Model().HasPendingAirDropRewardBatches());
}

TEST_F(AirDrop, ParcelsThatCannotLandWaitBesideTheBoard) {
    ClearBoard();
    // Queues two parcels, lets the board's form reveal itself, which starts the drop, and returns
    // its menu as soon as that is shown.
    const auto startDrop = [this](int tier) -> AirDropActivityAirDropMenu& {
        Model().MarkMilestoneClaimedAndEnqueuePendingRewards(
            tier, std::vector(2, MergeItemData::FromSinglePropID(Parcel)));
        Form().OnReveal();
        const auto menu = [] { return Visitor::FindShown<AirDropActivityAirDropMenu>(); };
        EXPECT_TRUE(game.Until(menu));
        return *menu();
    };
    const auto waiting = [] {
        return std::ranges::count(Player().GetAllAdditionalPropIds(), Parcel);
    };

    EXPECT_FALSE(startDrop(1).bgImage) << "the player watches the board";
    // A square stops being free as soon as a parcel is on its way to it. That is the moment to put
    // something else there.
    ASSERT_TRUE(game.Until([] { return !Board().GetSquares().All().front()->IsFree(); }));
    Put(Filler, 0, 0);
    Visitor(game).Settle();
    EXPECT_EQ(waiting(), 1) << "its square was taken during the flight";
    // The other parcel has landed, so none is lost.
    EXPECT_EQ(Held(Parcel), 2);

    // Without the box's picture both parcels of this batch skip the flight and join the one that
    // already waits.
    startDrop(2).boxTemplate = nullptr;
    Visitor(game).Settle();
    EXPECT_EQ(waiting(), 3) << "without a picture nothing flies";
    // A drop that ends early must also lift the mask, or the player could touch nothing any more.
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(AirDrop, OrdersComeBackIntoSightWhenTheHelicopterHasGone) {
    SceneObject& events =
        SceneObject::Create("event units", &MergeTopBar::Find()->content->GetObject());
    // A wide unit in front of the orders, so that the bar has to scroll back to them when the drop
    // is over.
    events.GetTransform().SetSize({1000, 200});
    events.SetFirstSibling();
    Model().MarkMilestoneClaimedAndEnqueuePendingRewards(1,
                                                         {MergeItemData::FromSinglePropID(Parcel)});
    Form().OnReveal();
    ASSERT_TRUE(
        game.Until([] { return Visitor::FindShown<AirDropActivityAirDropMenu>() != nullptr; }));
    Visitor(game).Settle();
    EXPECT_EQ(Held(Parcel), 1);
    EXPECT_TRUE(Visitor::SeesAnOrder());
}

TEST_F(AirDrop, WindowThatEndsWhileTheGameIsClosedIsPaidAtTheNextVisit) {
    Spend(400);
    Model().Data.activityScore = 100;
    // The score was written straight into the data, so it is saved by hand before the game closes.
    Model().SaveToLocal();
    game.RestartAfter(7 * Hour);
    Visitor(game).GoToBoard();
    // The first milestone pays 3 rewards and the first two together 7.
    EXPECT_EQ(paid["AirDropActivity"].size(), 7u);
    EXPECT_EQ(Model().Data.dailyTriggerStaminaThreshold, 400);
}

TEST_F(AirDrop, TapOnTheUnitOfAFinishedWindowBringsWhatWasReached) {
    Visitor visitor(game);
    ReachTwoMilestonesAndLetTheWindowRunOut(visitor);
    // The window is over, but its unit must still be there to be tapped, and the drop has to
    // follow within two seconds.
    ASSERT_TRUE(visitor.Tap("AirDropActivityMergeBarUnit"));
    EXPECT_TRUE(
        game.Until([] { return Visitor::FindShown<AirDropActivityAirDropMenu>() != nullptr; }, 2));
    visitor.Settle();
    EXPECT_EQ(paid["AirDropActivity"].size(), 7u);
}

TEST_F(AirDrop, WindowThatEndsOnTheOpenBoardDeliversWithTheNextSpend) {
    Visitor visitor(game);
    ReachTwoMilestonesAndLetTheWindowRunOut(visitor);
    // This time nobody taps the unit. Spending a single energy is enough to notice the ended
    // window and start the drop.
    visitor.SpendEnergy(1);
    EXPECT_TRUE(
        game.Until([] { return Visitor::FindShown<AirDropActivityAirDropMenu>() != nullptr; }, 3));
    visitor.Settle();
    EXPECT_EQ(paid["AirDropActivity"].size(), 7u);
    EXPECT_EQ(GameRun::OpenStep(), "");
}

TEST_F(AirDrop, MenuStaysUntilEachMilestoneWasClaimedByATap) {
    Spend(400);
    Model().Data.activityScore = 250;
    auto& menu = Screens::Open<AirDropActivityMainMenu>(game);
    Visitor visitor(game);
    for (int tier = 1; tier <= 3; ++tier) {
        ASSERT_TRUE(game.Until([&] { return menu.heliRoot->IsActive(); }));
        // Neither the back key nor two seconds of waiting may close the menu or claim the
        // milestone.
        game.Back();
        game.Pass(2);
        ASSERT_TRUE(IsShown("AirDropActivityMainMenu"));
        EXPECT_EQ(Model().GetClaimableTier(), tier);
        // While a milestone waits, a tap on the button that covers the screen claims it and does
        // not close the menu. The next turn of the loop then finds the next tier.
        ASSERT_TRUE(visitor.Tap("fullScreenCloseButton"));
        ASSERT_TRUE(game.Until([&] { return Model().IsMilestoneRewardClaimed(tier); }));
    }
    // The menu remembers the score it has shown.
    EXPECT_EQ(Model().Data.lastObservedActivityScoreInMainMenu, 250);
    visitor.Settle();
    // All three milestones are paid: 3, 4 and 4 rewards.
    EXPECT_EQ(paid["AirDropActivity"].size(), 11u);
    // The window ends with the last claim, though its time has not run out.
    EXPECT_FALSE(Model().RefreshAndIsActivityRunning()) << "nothing is left to win";
}

TEST_F(AirDrop, OneDetailBoxReplacesAnother) {
    Spend(400);
    auto& menu = Screens::Open<AirDropActivityMainMenu>(game);
    Visitor visitor(game);
    game.Pass(1);
    for (const int shown : {0, 1}) {
        ASSERT_TRUE(visitor.Tap(*menu.milestones[shown]->detailButton));
        // All three boxes are checked after each tap, so a box left open by the first tap fails
        // the second turn.
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(menu.milestones[i]->detailPromptBox->GetObject().IsActive(), i == shown);
    }
}

TEST_F(AirDrop, EverySecondTapOnTheTokenOnlyClosesItsBubble) {
    Spend(400);
    auto& menu = Screens::Open<AirDropActivityMainMenu>(game);
    Visitor visitor(game);
    game.Pass(1);
    // A tap outside a bubble and a tap on its button could both answer the same touch. The second
    // would then close the bubble and open it again at once.
    for (const bool isOpen : {true, false, true, false}) {
        ASSERT_TRUE(visitor.Tap(*menu.tokenButton));
        EXPECT_EQ(menu.textPromptBox_TokenInfo->GetObject().IsActive(), isOpen);
    }
}

TEST_F(AirDrop, WindowThatEndsDuringTheClaimPaysTheMilestoneOnce) {
    Spend(400);
    // Enough for the first milestone only.
    Model().Data.activityScore = 40;
    auto& menu = Screens::Open<AirDropActivityMainMenu>(game);
    ASSERT_TRUE(game.Until([&] { return menu.heliRoot->IsActive(); }));
    // The menu is already claiming when the time runs out, so both the menu and the end of the
    // window could pay this milestone. Three rewards mean that only one did.
    game.Sleep(6 * Hour);
    Visitor(game).Settle();
    EXPECT_EQ(paid["AirDropActivity"].size(), 3u);
}

TEST(AirDropBars, ShowTheWayToTheNextMilestone) {
    // Three milestones, a score, and the points shown with the length of their segment. 70 is 20
    // of the 50 between the first two. 250 is past the last one and stops at 100 of 100. With 100
    // twice the last segment has no length, and the 20 points beyond it are kept. A second
    // milestone below the first is not counted from: 70 of 200.
    const struct {
        int p1, p2, p3, score, shown, length;
    } cases[] = {{50, 100, 200, 70, 20, 50},
                 {50, 100, 200, 250, 100, 100},
                 {50, 100, 100, 120, 20, 0},
                 {50, 40, 200, 70, 70, 200}};
    for (const auto& each : cases) {
        const auto segment = AirDropProgress::SegmentOf(
            each.score,
            {.milestone1Point = each.p1, .milestone2Point = each.p2, .milestone3Point = each.p3});
        EXPECT_EQ(std::pair(segment.score, segment.length), std::pair(each.shown, each.length));
    }
    // The slider is not proportional to the score: 50 of 200 would be 0.25 and 99 would be 0.495.
    // Each stretch between two milestones has its own share of the bar.
    EXPECT_FLOAT_EQ(AirDropProgress::RemapAirDropActivityScoreToSliderValue(50, 50, 100, 200),
                    0.236f);
    EXPECT_FLOAT_EQ(AirDropProgress::RemapAirDropActivityScoreToSliderValue(99, 50, 100, 200),
                    0.54f);
}
}  // namespace
