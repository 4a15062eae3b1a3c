/*
 * Tests a pass that runs beside an event on a board, with free and paid rewards for its tasks. The
 * fixture registers an imagined event whose answers come from the global fair, so a test changes
 * the event by setting a field there and then calls the model. TryStartInActivityBoard or the
 * entrance holder starts the pass, the update calls bring its tasks forward, and claims go through
 * the model or the panel. Later tests cover saved data that no longer matches the table, and which
 * entrances the holder shows.
 */
#include "engine/assets/Assets.h"
#include "engine/scene/Scene.h"
#include "events/boardpass/EndlessTreasureBesideBoards.h"
#include "events/boardpass/SmallBoardActivityExtraEntranceHolder.h"
#include "events/boardpass/SmallBoardPassBehaviours.h"
#include "events/boardpass/SmallBoardPassMainPanel.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/boardpass/SmallBoardPassTargetBehaviour.h"
#include "events/boardpass/SmallBoardPassTaskUnit.h"
#include "framework/core/TimeUtil.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/Screens.h"
#include "tests/merge/PlayTest.h"
#include "ui/buttons/DelayButton.h"

namespace {
constexpr int Bread = 101581;

// What the imagined event reports at the moment. It is global because the host's lambdas read it
// when they are called, so a change takes effect without registering the host again.
struct Fair {
    int run = 1;
    std::int64_t end = 0;
    // Answers whether the prop was ever collected, which completes a task of type 1. The count
    // below is the progress for type 2.
    bool hasBread = false;
    int count = 0;
} fair;

// Both versions of the paid reward are 10 diamonds, so a test needn't care which of them applies.
SmallBoardPassTask Task(int id, int type, int target, const char* freeReward) {
    return {.taskID = id,
            .taskType = type,
            .taskTarget = target,
            .taskContent = std::to_string(Bread),
            .freeReward = freeReward,
            .reward_v1_1 = "1|1003|10",
            .reward_v2_1 = "1|1003|10"};
}

struct BoardPass : PlayTest {
    static GameRun::Settings Awake() {
        auto settings = OnTheMap();
        settings.features.names = {"BoardPass", "Offers"};
        return settings;
    }
    BoardPass() : PlayTest(Awake()) {
        // Names just the end, so the other fields return to their defaults and nothing leaks over
        // from the previous test.
        fair = {.end = TimeUtil::GetRecentTimeStampInSeconds() + 10'000};
        CustomContentBehaviourCollection::Instance().Add<SmallBoardPassTargetBehaviour>(
            PassHost{.activityName = "Fair",
                     .isActivityActive = [] { return true; },
                     .getCurrentScheduleID = [] { return fair.run; },
                     .getDays =
                         [](int) {
                             // The season lasts 20,000 seconds and is half over when a test
                             // begins.
                             return SeasonDays{fair.end - 20'000, fair.end};
                         },
                     .isPropCollected = [](int) { return fair.hasBread; },
                     .getType2Progress = [] { return fair.count; },
                     .getType2ItemID = [] { return MergeItemData::ENERGY_ID; }});
        DTSmallBoardPass rows;
        // The first list has a space after its comma, which the parser has to accept. Schedule 17
        // begins with task 4001, which the test of the repair later replaces.
        rows.smallBoardPassSchedules = {
            {1, "Fair", 1, "1, 2"}, {2, "Fair", 2, "1,2"}, {17, "Fair", 17, "4001,2"}};
        rows.smallBoardPassTasks = {Task(1, 1, 1, "1|1002|50"), Task(2, 2, 5, "1|2001|3"),
                                    Task(4001, 1, 1, "1|1002|50")};
        // Points at the table in use, so that a test can edit a row after the fixture is built.
        table = &GiveTable(std::move(rows));
    }
    static SmallBoardPassModel& Pass() { return SmallBoardPassModel::Instance(); }
    void Press(const Ref<DelayButton>& button) {
        game.TapOn(button->GetObject());
        Settle();
    }

    DTSmallBoardPass* table = nullptr;
};

TEST_F(BoardPass, EarlierProgressCountsAndOtherRunsAreIgnored) {
    // Set before the pass starts, so the first task is complete from the beginning without an
    // update call.
    fair.hasBread = true;
    Pass().TryStartInActivityBoard();
    EXPECT_TRUE(Pass().GetTasks()[0].IsComplete());

    fair.count = 9;
    // Run 2 is not the current one, so its progress of 9 is ignored. The same call for run 1
    // counts, up to the target of 5.
    Pass().UpdateType2Tasks("Fair", 2);
    EXPECT_EQ(Pass().GetTasks()[1].status.progress, 0);
    Pass().UpdateType2Tasks("Fair", 1);
    EXPECT_EQ(Pass().GetTasks()[1].status.progress, 5) << "capped at its target";
    EXPECT_EQ(Pass().GetUnclaimedRewards().size(), 2u);
    // Both tasks have a free reward to claim, but the points of the second are worth nothing once
    // the pass is over.
    EXPECT_EQ(Pass().GetRewardsPaidAtTheEnd().size(), 1u) << "pass points lapse";

    Pass().End();
    Pass().TryStartInActivityBoard();
    EXPECT_TRUE(Pass().IsEnded()) << "a schedule starts once";
}

TEST_F(BoardPass, APassThatAClockMonthsAheadHasBegunKeepsNoEarlierOneAway) {
    fair.run = 2;
    Pass().TryStartInActivityBoard();
    Pass().End();
    // Steps back from run 2 to run 1. A lower number isn't started as long as the later run
    // appears to have been and gone.
    fair.run = 1;
    Pass().TryStartInActivityBoard();
    EXPECT_TRUE(Pass().IsEnded()) << "the later one has had its time";

    // Once the season ends a month later and the clock is known to have gone back, the record of
    // run 2 no longer stands in the way, and the saved schedule number returns to 1.
    fair.end += 30 * TimeUtil::SECONDS_PER_DAY;
    PlayerBehaviorModel::Instance().Data.daysSinceClockWentBack = 3;
    Pass().TryStartInActivityBoard();
    EXPECT_TRUE(Pass().IsRunning());
    EXPECT_EQ(Pass().Data.recentScheduleID, 1);
}

TEST_F(BoardPass, ThePaidColumnNeedsTheOfferAndTheLastClaimEndsThePass) {
    // Leaves a single task, so that its free and its paid reward are the last two claims there
    // are.
    table->smallBoardPassSchedules[0].tasks = "1";
    fair.hasBread = true;
    Pass().TryStartInActivityBoard();
    const int coins = Player().GetCoinNum(), diamonds = Player().GetDiamondNum();
    auto& panel = Screens::Open<SmallBoardPassMainPanel>(game);
    const auto unit = panel.GetTaskUnits()[0];

    Press(unit->freeReward->claimBtn);
    // Pressed before the purchase, this must pay nothing, which the unchanged diamonds show. The
    // same button pays 10 after it.
    Press(unit->paidReward->claimBtn);
    EXPECT_EQ(Player().GetCoinNum(), coins + 50);
    EXPECT_EQ(Player().GetDiamondNum(), diamonds);

    Press(panel.purchaseButton);
    Press(unit->paidReward->claimBtn);
    EXPECT_EQ(Player().GetDiamondNum(), diamonds + 10);
    EXPECT_TRUE(Pass().IsEnded());
    EXPECT_FALSE(GameManager::UI->IsShown<SmallBoardPassMainPanel>());
}

TEST_F(BoardPass, AfterTheEndThePassIsSoldOnlyToWhoHasReachedSomething) {
    for (const bool hasReached : {false, true}) {
        fair.hasBread = hasReached;
        fair.end = TimeUtil::GetRecentTimeStampInSeconds() + 60;
        // Clears the record between the two rounds, because a schedule that has been started once
        // doesn't start again.
        Pass().Data = {};
        Pass().TryStartInActivityBoard();
        auto& panel = Screens::Open<SmallBoardPassMainPanel>(game);
        // The time runs out while the panel is open, just before the purchase. With a completed
        // task the sale still goes through and the panel stays. Without one, nothing is sold and
        // the panel closes.
        fair.end = TimeUtil::GetRecentTimeStampInSeconds();
        Press(panel.purchaseButton);
        EXPECT_EQ(Pass().IsPaid(), hasReached);
        EXPECT_EQ(GameManager::UI->IsShown<SmallBoardPassMainPanel>(), hasReached);
    }
}

TEST_F(BoardPass, ThePanelPopsUpOverABoardAtMostOnceAnHour) {
    fair.hasBread = true;
    Pass().TryStartInActivityBoard();
    // The start of the pass counts for the hour as well, so the first popup has to wait too. Once
    // shown, it is held back again at once.
    EXPECT_FALSE(SmallBoardPassBehaviours::TryPopupOverBoard());
    game.Sleep(3602);
    EXPECT_TRUE(SmallBoardPassBehaviours::TryPopupOverBoard());
    EXPECT_FALSE(SmallBoardPassBehaviours::TryPopupOverBoard());
}

TEST_F(BoardPass, TheRepairOfSchedule17NeverReopensClaimsTwice) {
    fair.run = 17;
    fair.hasBread = true;
    Pass().TryStartInActivityBoard();
    Pass().SetFreeRewardClaimed(4001);
    // The repair leaves the pass alone here, since schedule 17 still lists the task that was
    // saved. The claim made above therefore stands.
    Pass().TryFixScheduleError20260316();
    EXPECT_TRUE(Pass().GetUnclaimedRewards().empty()) << "the table still lists the task";

    table->smallBoardPassSchedules[2].tasks = "1,2";
    // Now the table names other tasks, and the repair exchanges the saved ones for them. The next
    // run finds nothing to exchange, so the claim made in between is kept.
    Pass().TryFixScheduleError20260316();
    EXPECT_EQ(Pass().GetTasks()[0].row.taskID, 1);
    Pass().SetFreeRewardClaimed(1);
    Pass().TryFixScheduleError20260316();
    EXPECT_TRUE(Pass().GetUnclaimedRewards().empty());
}

TEST_F(BoardPass, ASavedTaskThatTheTableLacksIsSkipped) {
    Pass().TryStartInActivityBoard();
    // A saved status without a row in the table. Updates, the reward list and the panel must pass
    // over it, and the panel shows the two tasks it knows.
    Pass().Data.taskStatusDic[999] = {.taskID = 999, .progress = 1};
    Pass().UpdateType1Tasks("Fair", 1);
    EXPECT_TRUE(Pass().GetUnclaimedRewards().empty());
    EXPECT_EQ(Screens::Open<SmallBoardPassMainPanel>(game).GetTaskUnits().size(), 2u);
}

TEST_F(BoardPass, APassWhoseTableIsEmptyHasNoHostAndHarmsNothing) {
    Pass().TryStartInActivityBoard();
    // Takes the table away while a pass is running. Without its row the pass has no host to ask,
    // so it counts as not running, its end is 0 and it owes nothing.
    GiveTable(DTSmallBoardPass());
    Pass().TryFixScheduleError20260316();
    Pass().UpdateType1Tasks("Fair", 1);
    EXPECT_FALSE(Pass().IsRunning());
    EXPECT_EQ(Pass().GetEndTime(), 0);
    EXPECT_TRUE(Pass().GetUnclaimedRewards().empty());
}

// Stands for the endless treasure.
struct Treasure : EndlessTreasureBesideBoards {
    std::string entrance;

    // One shared object, so that the entrance name set by a test is the one the holder reads.
    static Treasure& Instance() {
        static Treasure treasure;
        return treasure;
    }
    bool AvailableInActivityBoard() override { return true; }
    std::string EntranceName() override { return entrance; }
};

TEST_F(BoardPass, TheHolderShowsWhatCanBeLoaded) {
    EndlessTreasureBesideBoards::Install<Treasure>();
    constexpr const char* Entrance = "SmallBoardPassMapTopEntrance";
    constexpr const char* Picture = "GeneralAtlas[plate]";  // cannot be instantiated
    const struct {
        const char *entrance, *ownLook;
        int shown;
        const char* passSuffix = "";
    } cases[] = {{Entrance, "", 2}, {Entrance, "NowhereEntrance", 2},   {Picture, Entrance, 2},
                 {Picture, "", 1},  {Entrance, "", 1, "[no entrance]"}, {Entrance, "ignore", 1}};
    for (const auto& each : cases) {
        SCOPED_TRACE(Format("{0} or {1}, {2}", each.entrance, each.ownLook, each.passSuffix));
        table->smallBoardPassSchedules[0].suffix = each.passSuffix;
        Treasure::Instance().entrance = each.entrance;
        auto& holder =
            *Assets::InstantiateNow("SmallBoardActivityExtraEntranceHolder", &Scene::Root())
                 .GetObject()
                 ->Find<SmallBoardActivityExtraEntranceHolder>();
        // The folded root has children of its own in the asset, so the entrances are counted as
        // the difference.
        const int ownChildren = holder.foldedRoot->ChildCount();
        holder.overridePackEntranceName = each.ownLook;
        holder.OnInit(nullptr, {}, {});
        Settle();
        EXPECT_EQ(holder.focusedEntranceRoot->ChildCount(), 1);
        // One entrance is in focus and the others are folded away. The button to unfold them is
        // there just when there is something to unfold.
        EXPECT_EQ(holder.foldedRoot->ChildCount() - ownChildren, each.shown - 1);
        EXPECT_EQ(holder.unfoldBtn->GetObject().IsActiveSelf(), each.shown > 1);
        holder.OnRelease();
    }
}

TEST_F(BoardPass, TheHolderStartsThePassAndShowsItsEntranceUntilTheHostEnds) {
    auto& holder = *Assets::InstantiateNow("SmallBoardActivityExtraEntranceHolder", &Scene::Root())
                        .GetObject()
                        ->Find<SmallBoardActivityExtraEntranceHolder>();
    holder.OnInit(nullptr, {}, {});
    // A second initialisation must not add the entrance again, which the single child below
    // confirms.
    holder.OnInit(nullptr, {}, {});
    Settle();
    ASSERT_EQ(holder.focusedEntranceRoot->ChildCount(), 1);
    EXPECT_FALSE(holder.unfoldBtn->GetObject().IsActiveSelf());

    game.Sleep(10'005);
    game.Frame();
    // Updates are called by hand, since the holder stands directly under the scene root and not in
    // a board that would drive it. After the end the entrance is switched off but still there, and
    // the release removes it.
    for (int frame = 0; frame < 3; ++frame) holder.OnUpdate(1, 1);
    EXPECT_FALSE(holder.focusedEntranceRoot->GetChild(0).IsActiveSelf());
    holder.OnRelease();
    EXPECT_EQ(holder.focusedEntranceRoot->ChildCount(), 0);
}
}  // namespace
