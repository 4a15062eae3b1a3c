/*
 * Tests two recycling events that ask the player for spare props. In the first, orders carry tags,
 * serving them fills rounds, and a finished round opens a stall whose tasks change over time and
 * come from a replaceable provider. In the second, a cart asks for groups of old props worth about
 * a hundred energy, one group after another. Both fixtures start from a chosen date; the tests
 * then set the order wave, the tables or the saved data and move the clock to the stored
 * timestamps.
 */
#include <gtest/gtest.h>

#include <vector>

#include "engine/base/DateTime.h"
#include "engine/ui/Button.h"
#include "events/recycle/jumble/DTRecycleTaskV2.h"
#include "events/recycle/jumble/RecycleTaskV2Model.h"
#include "events/recycle/jumble/RecycleTaskV2Screens.h"
#include "events/recycle/jumble/RecycleTaskV2Unit.h"
#include "events/recycle/ragcart/RecycleTaskModel.h"
#include "events/recycle/ragcart/RecycleTaskTargetUtil.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropMovementState.h"
#include "tables/DataTableComponent.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"
#include "ui/forms/FormFaults.h"

namespace {
struct RecycleV2 : MapEventTest {
    RecycleV2() : MapEventTest("RecycleV2", DateTime::Of(2026, 5, 21, 12), 30) {
        GameManager::MergeTask->DEBUG_SetMergeTaskIdToBeginingOfTargetSingleWaveIndex(48);
        Player().SetOrderSingleWaveRewardIndexAndProgress(48, 0);
        Visitor(game).GoToMap();
        Visitor(game).GoToBoard();
        // This row rules the second round. The high requirement keeps it from finishing by
        // accident, so the stall's end stays where the first round put it; a test that wants a
        // second round lowers the number itself.
        TableOf<DTRecycleTaskV2>()->recycleTaskV2Configs.at(1).require = 99;
    }

    static RecycleTaskV2Model& Model() { return RecycleTaskV2Model::Instance(); }
    static RecycleTaskV2ModelData& Data() { return Model().Data; }
    static RecycleTaskV2Unit* Stall() {
        return dynamic_cast<RecycleTaskV2Unit*>(Unit("RecycleTaskV2Unit"));
    }
    // Props are laid out in row 8 first, so that the stall finds them when it opens. Then an order
    // gets what it lacks, which completes the first round.
    void OpenStall() {
        int column = 0;
        for (int spare : {103214, 103215, 103414, 103415, 103314, 103315}) Put(spare, 8, column++);
        Provide(GameManager::MergeTask->GetCurrentMergeTaskIds().back());
        game.Pass(3);
        ASSERT_TRUE(Stall());
        ASSERT_TRUE(Model().Stage2TaskAvailable());
    }
};

TEST_F(RecycleV2, MakingWhatAnOrderLacksOpensTheStall) {
    ASSERT_TRUE(Model().Part1Active());
    const int order = GameManager::MergeTask->GetCurrentMergeTaskIds().back();
    EXPECT_TRUE(Model().IsStage1TargetMarked(order, 0));
    OpenStall();
    EXPECT_FALSE(Model().IsStage1TargetMarked(order, 0));
    EXPECT_EQ(Data().stage1Round, 1);
}

// An order with four tagged targets is served, and a round takes three.
TEST_F(RecycleV2, PointBeyondARoundCountsForTheNextIfThereIsOne) {
    auto& rounds = TableOf<DTRecycleTaskV2>()->recycleTaskV2Configs;
    rounds.at(0).require = 3;
    MergeTaskData order;
    order.ID = 9;
    order.SetRecipeAndRewardItemDataListForFakeTask(
        std::vector(4, MergeItemData::FromSinglePropID(Roll)), {});
    // A key is the order's id and the index of the target. All four targets must be tagged, as
    // each tag is worth one point.
    Data().stage1MarkedTargetKeys = {"9#0", "9#1", "9#2", "9#3"};
    Model().OnMainTaskClaimed(order);
    // Four points against a requirement of three finish round one and carry one point over.
    EXPECT_EQ(std::pair(Data().stage1Round, Data().stage1Score), std::pair(1, 1));
    EXPECT_TRUE(Model().Part1Active());

    const std::int64_t end = Data().stage2EndTimestamp;
    rounds.at(1).require = 3;
    // Now no third round exists. The carried point and four new ones make five, enough for round
    // two; the two left over are dropped and the tags end.
    rounds.resize(2);
    Data().stage1MarkedTargetKeys = {"9#0", "9#1", "9#2", "9#3"};
    Model().OnMainTaskClaimed(order);
    EXPECT_EQ(std::pair(Data().stage1Round, Data().stage1Score), std::pair(2, 0));
    EXPECT_FALSE(Model().Part1Active());
    // The second round's time is added to the existing end, not counted from now, so a stall that
    // is already open stays longer.
    EXPECT_EQ(Data().stage2EndTimestamp, end + rounds.at(1).rewardTaskTime);
}

TEST_F(RecycleV2, TaskIsReplacedAndTheStallLeavesAtItsEnd) {
    OpenStall();
    const auto first = Data().currentStage2Targets;
    // The new task is due at a stored moment, and the stall has to react to it while it is on the
    // board.
    SleepUntil(Data().nextTaskRefreshTimestamp);
    Settle();
    EXPECT_NE(Data().currentStage2Targets, first);
    SleepUntil(Data().stage2EndTimestamp);
    game.Pass(3);
    EXPECT_FALSE(Stall());
    EXPECT_FALSE(Data().stage2Active);
}

TEST_F(RecycleV2, StallHurriesInItsLastThirtySecondsUnlessItStaysLonger) {
    OpenStall();
    const auto hurries = [&] {
        game.Pass(0.5);
        // Exactly one of the two looks may be active at a time.
        EXPECT_NE(Stall()->greenNormalRoot->IsActiveSelf(),
                  Stall()->greenLast30sRoot->IsActiveSelf());
        return Stall()->greenLast30sRoot->IsActiveSelf();
    };
    EXPECT_FALSE(hurries());
    SleepUntil(Data().stage2EndTimestamp - 29);
    EXPECT_TRUE(hurries());
    // About 89 seconds remain after this, so the normal look has to come back.
    Data().stage2EndTimestamp += 60;
    EXPECT_FALSE(hurries());
}

// It asks for one roll after the other, but for none the second time.
TEST_F(RecycleV2, AnotherProviderDecidesWhatTheStallAsksForAndWhen) {
    struct RollBuyer : DisabledRecycleTaskV2Provider {
        RecycleTaskV2TaskDefinition CreateStage2Task(const RecycleTaskV2Context&) override {
            // The first request is for 1 roll, the second for 0 and the third for 3. A request for
            // nothing cannot be fulfilled, so the stall must keep the old task and ask again
            // later.
            return {{{2, Roll, ++asked == 2 ? 0 : asked}}};
        }
        std::int64_t GetNextTaskRefreshTimestamp(const RecycleTaskV2Context& sale) override {
            // The delay grows with the number of the task: 60 seconds for the first, 120 for the
            // second. The refused request does not count, which is why the third one still waits
            // 120 seconds and not 180.
            return sale.NowTimestamp + 60 * sale.Stage2TaskSequence;
        }
        int asked = 0;
    };
    // The first task is created when the stall opens, so the provider has to be in place before
    // that.
    RecycleTaskV2ProviderRegistry::SetProvider(std::make_unique<RollBuyer>());
    OpenStall();
    const auto asks = [](int rolls) { return std::vector{MergeItemData{2, Roll, rolls}}; };
    EXPECT_EQ(Data().currentStage2Targets, asks(1));
    EXPECT_NEAR(Data().nextTaskRefreshTimestamp, Now() + 60, 5);
    SleepUntil(Data().nextTaskRefreshTimestamp);
    EXPECT_EQ(Data().currentStage2Targets, asks(1));
    SleepUntil(Data().nextTaskRefreshTimestamp);
    EXPECT_EQ(Data().currentStage2Targets, asks(3));
    EXPECT_NEAR(Data().nextTaskRefreshTimestamp, Now() + 120, 5);

    // The provider is shared by the whole program, so it has to be put back. The last check shows
    // that the next task already comes from the default one.
    RecycleTaskV2ProviderRegistry::ResetProvider();
    SleepUntil(Data().nextTaskRefreshTimestamp);
    EXPECT_NE(Data().currentStage2Targets.front().itemID, int{Roll});
}

TEST_F(RecycleV2, RewardPanelThatFailsOrHidesEarlyLeavesNoHiddenProp) {
    for (const bool fails : {true, false}) {
        OpenStall();
        // The first pass makes the reward panel fail to open; the second hides it as soon as it
        // appears. Props that were hidden for the panel's animation have to become visible again
        // either way.
        if (fails) FormFaults::FailOnce({"RecycleTaskV2RewardPanel"});
        ASSERT_TRUE(Visitor(game).Tap(*Stall()->m_ClaimButton));
        if (!fails) {
            ASSERT_TRUE(game.Until([] { return IsShown("RecycleTaskV2RewardPanel"); }));
            GameManager::UI->HideUIForm(Visitor::FindShown("RecycleTaskV2RewardPanel"));
        }
        game.Pass(3);
        for (const auto& prop : Board().GetAllProps())
            EXPECT_NE(prop->GetMovementState(), PropMovementState::Hidden);
        EXPECT_FALSE(Screens::IsMasked());
        // The task just claimed has to be replaced before the second pass can claim again.
        SleepUntil(Data().nextTaskRefreshTimestamp);
        Settle();
    }
    // Each claim is reported once, whatever happened to its panel.
    EXPECT_EQ(Reports("ZivaRecycle2_Commit"), 2);
}

TEST_F(RecycleV2, StallHasAButtonOnlyWhileItShowsWhatItAsksFor) {
    int column = 0;
    for (int spare : {103214, 103215, 103414, 103415, 103314, 103315}) Put(spare, 8, column++);
    const int order = GameManager::MergeTask->GetCurrentMergeTaskIds().back();
    for (const auto& item : GameManager::MergeTask->GetRow(order)->RecipeItemDataList())
        Put(item.itemID, 0, 0);
    // Waiting only until the stall exists catches it while its targets are still below full scale.
    // At that point there must be no button to tap.
    ASSERT_TRUE(game.Until([] { return Stall(); }));
    const auto hasButton = [] { return Stall()->m_ClaimButton->GetObject().IsActiveSelf(); };
    const auto isFull = [] { return Stall()->m_TaskTargetsArea->GetTransform().GetScale().x == 1; };
    EXPECT_FALSE(isFull());
    ASSERT_TRUE(game.Until([&] { return hasButton(); }, 5));
    EXPECT_TRUE(isFull());

    ASSERT_TRUE(Visitor(game).Tap(*Stall()->m_ClaimButton));
    ASSERT_TRUE(game.Until([] { return IsShown("RecycleTaskV2RewardPanel"); }));
    // The cool-down look is required while the reward panel is still open, not only after it has
    // closed.
    EXPECT_TRUE(Stall()->coolDownRoot->IsActive()) << "its things left together with its chest";
}

TEST_F(RecycleV2, TagsWithoutAStoredEndStayAsLongAsTheProviderSays) {
    // Zero stands for no stored end. The pass afterwards gives the model the chance to fill in an
    // end, which then lies Part1Seconds away.
    Data().part1EndTimestamp = 0;
    game.Pass(1);
    EXPECT_TRUE(Model().Part1Active());
    SleepUntil(Now() + DisabledRecycleTaskV2Provider::Part1Seconds);
    game.Pass(1);
    EXPECT_FALSE(Model().Part1Active());
}

TEST_F(RecycleV2, AnnouncementClosesWhenTheTagsEnd) {
    Screens::Open<RecycleTaskV2MainPanel>(game);
    // The panel is open at the moment its event ends, so it has to close by itself and take its
    // mask with it.
    SleepUntil(Data().part1EndTimestamp);
    game.Pass(2);
    EXPECT_FALSE(IsShown("RecycleTaskV2MainPanel"));
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(RecycleV2, ScheduleRowStartsItOnce) {
    // After this time neither the tags nor the stall is left, and the same schedule row must not
    // start the event a second time.
    SleepUntil(Now() + 3 * Hour + 60);
    Settle();
    EXPECT_FALSE(Model().EntranceVisible());
    EXPECT_FALSE(Model().TryStartIfEligible());
}

TEST(RecycleV2Stall, AsksAndPaysWithinBounds) {
    // Energy has a floor of 1 and a ceiling of 200: with a factor of 0.4 a plain product would be
    // 400 for 1000, and 0 for nothing.
    EXPECT_EQ(RecycleTaskV2Unit::EnergyFor(3, 0.4f), 2);
    EXPECT_EQ(RecycleTaskV2Unit::EnergyFor(0, 0.4f), 1);
    EXPECT_EQ(RecycleTaskV2Unit::EnergyFor(1000, 0.4f), 200);
    // The limits 25 and 100 belong to the lower chest level, and anything above them to the next.
    EXPECT_EQ(RecycleTaskV2Unit::ChestLevelFor(25), 0);
    EXPECT_EQ(RecycleTaskV2Unit::ChestLevelFor(25.5f), 1);
    EXPECT_EQ(RecycleTaskV2Unit::ChestLevelFor(100), 1);
    EXPECT_EQ(RecycleTaskV2Unit::ChestLevelFor(100.5f), 2);
    // Dearer props mean fewer targets; 20 is the last value that still gives two.
    EXPECT_EQ(DisabledRecycleTaskV2Provider::TargetCountFor(8), 3);
    EXPECT_EQ(DisabledRecycleTaskV2Provider::TargetCountFor(20), 2);
    EXPECT_EQ(DisabledRecycleTaskV2Provider::TargetCountFor(21), 1);
}

struct Recycle : MapEventTest {
    Recycle() : MapEventTest("Recycle", DateTime::Of(2026, 5, 4, 12), 30) {}
    static RecycleTaskModel& Model() { return RecycleTaskModel::Instance(); }
};

TEST_F(Recycle, OfferFromAClockThatWasWeeksAheadLastsThreeHours) {
    Model().Data.ended = false;
    // A start 28 days in the future can only come from a wrong clock. The offer must begin again
    // now, or it would stay open for four weeks.
    Model().Data.currentRecycleStartTime = Now() + 28 * Day;
    Model().CheckAndEndOrContinueRecycle();
    EXPECT_EQ(Model().CurrentRecycleEndTime(), Now() + 3 * Hour);
}

TEST_F(Recycle, GroupIsWorthNearlyAHundred) {
    using RecycleTaskTargetUtil::GetCurrGroup;
    // The prop that is not needed is left out and the others keep their order. Where no selection
    // comes close enough the result is empty, not the nearest match.
    EXPECT_EQ(GetCurrGroup({103218, 103215, 103417}), (std::vector{103218, 103417}));
    EXPECT_EQ(GetCurrGroup({103216, 103213, 103214}), (std::vector{103216, 103213, 103214}));
    EXPECT_TRUE(GetCurrGroup({103216, 103216}).empty());
    EXPECT_TRUE(GetCurrGroup({103213, 103214, 103215}).empty());
}

TEST_F(Recycle, AsksForYoungMaterialsOnTheBoardAndOldOnesInTheStorage) {
    using RecycleTaskTargetUtil::PrepareRecycleTargets;
    // With a single row only rolls can be asked for, so other props on the board cannot affect the
    // result.
    TableOf<DTRecycleTask>()->recycleTaskConfigs = {{Roll, 5}};
    const std::int64_t today = Now() / Day;
    const Ref<PropLogic> oven = Put(Oven, 4, 3);
    oven->TryStorePropAsMaterial(Roll, "");
    // Birthdays are counted in days. Inside the oven on the board a roll one day old is asked for,
    // and one three days old is not.
    oven->containingMaterialBirthdayStringList = {std::to_string(today - 1)};
    EXPECT_EQ(PrepareRecycleTargets(), Ids{Roll});
    oven->containingMaterialBirthdayStringList = {std::to_string(today - 3)};
    EXPECT_EQ(PrepareRecycleTargets(), Ids());
    // The stored oven holds two rolls, one a day old and one three days old. In the storage the
    // rule is the other way round, so only one of them counts.
    const std::string stored = "ID|{0}_BTH|{1}_CML|{2};{2}_CMLB|{3};{1}";
    Store(Format(stored.c_str(), int{Oven}, today - 3, int{Roll}, today - 1));
    EXPECT_EQ(PrepareRecycleTargets(), Ids{Roll});
    // A loose roll that is one day old is too young for the storage and must not add a second
    // entry.
    Store(Format("ID|{0}_BTH|{1}", int{Roll}, today - 1));
    EXPECT_EQ(PrepareRecycleTargets(), Ids{Roll});
}

TEST_F(Recycle, CartKeepsItsPlaceFromOneGroupToTheNext) {
    Model().Data.ended = false;
    for (int group = 0; group < 3; ++group)
        Model().Data.candidatePropIDs.insert(Model().Data.candidatePropIDs.end(), {103218, 103417});
    // Ending the first group here leaves two, so the claim below has another group to follow it.
    Model().OnRecycleTaskEnd();
    Visitor(game).GoToMap();
    Visitor(game).GoToBoard();
    Put(103218, 8, 0);
    Put(103417, 8, 1);
    Settle();
    const auto cart = [] { return dynamic_cast<GeneralMergeTaskUnit*>(Unit("RecycleTaskUnit")); };
    ASSERT_TRUE(cart());
    ASSERT_TRUE(Visitor(game).Tap(*cart()->m_ClaimButton));
    ASSERT_TRUE(game.Until(
        [&] {
            // The wait stops at whichever comes first: the cart gone, shrunk or finished with the
            // claim. Only the last is right, and the checks below tell them apart.
            return !cart() || cart()->GetContainer()->GetScale().x < 1 || !cart()->IsClaiming();
        },
        9));
    ASSERT_TRUE(cart());
    EXPECT_EQ(cart()->GetContainer()->GetScale().x, 1);
    EXPECT_EQ(Model().Data.totalRecycleTaskNum, 2);
}

// Whatever the wave's orders still need, the player's other old props make a fair group.
TEST_F(Recycle, FindsAGroupInEachLateWave) {
    using namespace RecycleTaskTargetUtil;
    // Each wave starts from all props in the table and loses those that its next orders need. What
    // is left must still reach 100 energy within 10, and more than ten kinds must remain to choose
    // from.
    std::vector<int> all;
    for (const auto& row : TableOf<DTRecycleTask>()->recycleTaskConfigs) all.push_back(row.propID);
    for (int wave = RecycleTaskModel::FirstWave; wave < 99; ++wave) {
        GameManager::MergeTask->DEBUG_SetMergeTaskIdToBeginingOfTargetSingleWaveIndex(wave);
        const std::vector<int> spare = RemoveAllPropRelativeToNext14Tasks(all);
        EXPECT_NEAR(GetEnergyRewardNumFromIds(GetCurrGroup(spare)), 100, 10) << "wave " << wave;
        EXPECT_GT(spare.size(), 10u) << "wave " << wave;
    }
}

// The board and the storage of somebody who has played for three weeks.
TEST_F(Recycle, ComesToACrowdedBoardOfWave87) {
    const Ids board{100764, 101952, 101953, 101588, 100777, 100500, 100801, 101954, 100165, 100777,
                    100802, 100832, 102004, 103107, 101755, 100101, 100206, 100201, 100500, 103307,
                    102354, 100106, 100764, 100202, 100185, 100295, 102354, 102203, 100102, 103405,
                    102202, 100002, 100008, 102354, 102257, 102203, 102257, 102201, 101552, 101554,
                    103207, 103433, 101616, 102203, 102262, 101558, 101588, 102257, 101707, 101588,
                    103116, 100027, 100068, 103436, 101655, 100137, 101588};
    // The 57 props fill rows of seven, so the last one lands in row 8, column 0. Moving each
    // birthday back three days makes them old enough to be asked for.
    for (int i = 0; i < std::ssize(board); ++i) Put(board[i], i / 7, i % 7)->birthday -= 3;
    // A full storage leaves no free place, so the offer has to start without needing one.
    while (Player().GetStorageRecentNum() < Player().GetStorageCapacity())
        Player().AddPropToStorage(PropSavedData("ID|102201"));
    GameManager::MergeTask->DEBUG_SetMergeTaskIdToBeginingOfTargetSingleWaveIndex(87);
    Player().SetOrderSingleWaveRewardIndexAndProgress(87, 0);
    ASSERT_TRUE(Model().CheckAndStartRecycle());
    // The margin is wider than for the full table, because the choice is limited to what this
    // player owns.
    EXPECT_NEAR(Model().Data.currentRecycleEnergyReward, 100, 50);
}

TEST_F(Recycle, FourthGroupWaitsForTheNextDay) {
    Model().Data.ended = false;
    for (int group = 0; group < 4; ++group)
        Model().Data.candidatePropIDs.insert(Model().Data.candidatePropIDs.end(), {103218, 103417});
    // Three groups are the limit for one day, so the fourth is not offered although its props are
    // already stored.
    for (int group = 0; group < 3; ++group) Model().OnRecycleTaskEnd();
    EXPECT_FALSE(Model().RecycleTaskVaild());
    SleepUntil(Now() + Day);
    Model().CheckAndEndOrContinueRecycle();
    // The next day offers the last pair. Once its time has run out no candidates are left, and the
    // event ends.
    EXPECT_EQ(Model().Targets().size(), 2u);
    SleepUntil(Model().CurrentRecycleEndTime() + 1);
    Model().CheckAndEndOrContinueRecycle();
    EXPECT_TRUE(Model().Data.ended);
}
}  // namespace
