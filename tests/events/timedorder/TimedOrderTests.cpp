/*
 * Runs the timed order from its start to its reward, on the model alone and through the board's
 * screens. TryStartTask picks an order and starts its countdown, OnTaskClaimStarted settles it as
 * a win or a loss, and after a win TakeClaimReward hands out five props once. The tests steer this
 * through the model's singleton Data, whose timestamps and flags decide whether an order may
 * start, so a test that needs another start resets them first. Others let the clock run out, kill
 * the game or hide a screen midway, and check that nothing is paid twice or left masked.
 */
#include <gtest/gtest.h>

#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Lists.h"
#include "engine/motion/Skeleton.h"
#include "events/timedorder/ExtraRewardEggScreens.h"
#include "events/timedorder/TimeLimitedMergeTaskModel.h"
#include "events/timedorder/TimedOrderChoice.h"
#include "events/timedorder/TimedOrderRewards.h"
#include "events/timedorder/TimedOrderScreens.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeComponentType.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/Production.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/cards/parts/OrderCustomer.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropMovementState.h"
#include "merge/props/PropsManager.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropMergeData.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/FormFaults.h"

namespace {
using namespace TimedOrderChoice;

// The wave is set before the refresh event is fired, so that the orders on show are those of wave
// 30, and Settle lets the screens come to rest before a test begins.
struct TimedOrder : MapEventTest {
    TimedOrder() : MapEventTest("TimedOrder", DateTime::Of(2026, 4, 30, 12), 14) {
        ComeToWave(30);
        GameManager::Event->Fire(CommonEventType::ForceRefreshMergeTask);
        Settle();
    }

    // An item counts as a dish when a recipe exists for it. The pointer is used as the answer.
    static bool IsDish(const MergeItemData& item) { return Production::RecipeOf(item.itemID); }
    // The order ids and the player's wave reward index are moved together. Setting only one would
    // leave orders of one wave beside the reward progress of another.
    static void ComeToWave(int wave) {
        GameManager::MergeTask->DEBUG_SetMergeTaskIdToBeginingOfTargetSingleWaveIndex(wave);
        Player().SetOrderSingleWaveRewardIndexAndProgress(wave, 0);
    }

    static TimeLimitedMergeTaskModel& Model() { return TimeLimitedMergeTaskModel::Instance(); }
    static TimeLimitedMergeTaskModelData& Data() { return Model().Data; }
    static int PropsOnTheBoard() { return static_cast<int>(Board().GetAllProps().size()); }
    // Starts a dish of the dog's order in its instrument.
    Ref<PropLogic> CookForTheDog() {
        // Revealing the board is what starts the dog's order, so currentTaskID can be read only
        // after this.
        RevealBoard();
        Visitor(game).Settle();
        const DTMergeLevelGoodsCookingData* recipe = nullptr;
        // The first dish of the order is taken and later ones are passed over. Items without a
        // recipe leave the pointer null, and an order made only of those ends in the exception
        // below.
        for (const MergeItemData& item :
             GameManager::MergeTask->GetRow(Data().currentTaskID)->RecipeItemDataList())
            if (!recipe) recipe = Production::RecipeOf(item.itemID);
        if (!recipe) throw std::runtime_error("the dog's order asks for no dish");
        const auto* instruments =
            TableOf<DTMergePropMergeData>()->GetDataRow(recipe->instrumentType);
        // The last prop of the instrument's merge route is the one placed, and it must hold all
        // the materials before cooking is started.
        const Ref<PropLogic> instrument = Put(instruments->MergeRoute().back(), 4, 3);
        for (int material : Production::MaterialsOf(recipe->goodsID))
            instrument->TryStorePropAsMaterial(material, "");
        EXPECT_TRUE(instrument->StartCooking(true));
        return instrument;
    }
    // The order is won in the model without a card being served, so no screen has paid yet: the
    // reward stays pending under pendingClaimTaskID for the test to deal with.
    void WinWithoutTheReward() {
        ASSERT_TRUE(Model().TryStartTask());
        Model().OnTaskClaimStarted(Data().currentTaskID);
    }
};

TEST_F(TimedOrder, ATrialTellsWhyNoOrderStartsAndTheGameItselfIsSilent) {
    Living hearer;
    std::vector<std::string> told;
    // Only lines with the debug mark are kept. The refused second start must leave none, while the
    // explicit check writes three, with the reason in the middle one.
    EngineLog::Heard().Add(On(&hearer, [&](LogLevel, const std::string& line) {
        if (line.find(" Debug] ") != std::string::npos) told.push_back(line);
    }));
    ASSERT_TRUE(Model().TryStartTask());
    EXPECT_FALSE(Model().TryStartTask());
    EXPECT_TRUE(told.empty());
    Model().DEBUG_CheckStartConditions();
    // This has to be an ASSERT, because the next line indexes into the list.
    ASSERT_EQ(told.size(), 3u);
    EXPECT_EQ(told[1], "[TimeLimitedMergeTask Debug] no order starts: one runs");
}

TEST(TimedOrderRange, FollowsTheScore) {
    EXPECT_EQ(RangeFor(true, 0, 0).max, 200);
    EXPECT_EQ(RangeFor(false, 0, 999).max, 150);
    // The lower bound is not part of the range: it is 300 here, and 300 itself is not contained.
    EXPECT_EQ(RangeFor(false, 200, 235).min, 300);
    EXPECT_FALSE(RangeFor(false, 200, 235).Contains(300));
    EXPECT_EQ(RangeFor(false, 200, 1601).Center(), 1100);
}

TEST(TimedOrderRange, LoneOrderFarFromItWaits) {
    const DifficultyRange range{100, 200, true};
    // 2200 lies 2000 above the upper bound of 200 and is refused even as the only order, while
    // 2199, at 1999 above it, is accepted.
    EXPECT_FALSE(Closest({{1, 0, 2200}}, range));
    EXPECT_TRUE(Closest({{1, 0, 2199}}, range));
    // Order 2 is 200 above the range and order 1 is 700 above it. Order 3, at 0, is only 100 below
    // and still loses; unlike the others it has 1 as its second field.
    EXPECT_EQ(Closest({{1, 0, 900}, {2, 0, 400}, {3, 1, 0}}, range)->orderID, 2);
}

TEST_F(TimedOrder, WinAndLossMoveTheStreaks) {
    EXPECT_TRUE(Model().CanStartTask());
    EXPECT_FALSE(Model().HasCurrentTask()) << "a question starts nothing";
    ASSERT_TRUE(Model().TryStartTask());
    EXPECT_FALSE(Model().CanStartTask());
    // 360 seconds leave a share of 0.8, which makes the whole countdown 1800 seconds: 1 - 360 /
    // 1800. The tolerance of 0.01 allows for 18 seconds.
    SleepUntil(Now() + 360);
    Model().OnTaskClaimStarted(Data().currentTaskID);
    EXPECT_NEAR(Data().lastTaskRestTimePercentage, 0.8f, 0.01f);
    EXPECT_EQ(Data().winStreakCount, 1);
    // The pending reward and the day's limit are cleared away first, so that the refusal below
    // comes from the twelve hours. Setting lastAppearTimestamp to 0 then lifts that one too.
    Data().pendingClaimTaskID = 0;
    Model().OnNewDay();
    EXPECT_FALSE(Model().TryStartTask()) << "twelve hours have not passed";

    Data().lastAppearTimestamp = 0;
    ASSERT_TRUE(Model().TryStartTask());
    const int order = Data().currentTaskID;
    // The end is exclusive: a claim in the very second of currentEndTimestamp is already a loss.
    // It sets the win streak back to 0, counts one loss and leaves no reward pending.
    SleepUntil(Data().currentEndTimestamp);
    Model().OnTaskClaimStarted(order);
    EXPECT_FALSE(Model().HasPendingClaimReward());
    EXPECT_EQ(std::pair(Data().winStreakCount, Data().loseStreakCount), std::pair(0, 1));
}

TEST_F(TimedOrder, VisitWithTheClockWeeksAheadKeepsNoOrderAway) {
    // A last appearance 28 days ahead must not read as one less than twelve hours ago, or the dog
    // would stay away for four weeks.
    Data().lastAppearTimestamp = Now() + 28 * Day;
    Data().lastTaskDifficulty = 160;
    EXPECT_TRUE(Model().TryStartTask());
}

// Each wave has one order with a dish, and that is seldom its dearest.
TEST_F(TimedOrder, AfterTwoLossesTheDogWaitsUntilItsOrderIsEasy) {
    for (const int wave : {30, 65, 98}) {
        ComeToWave(wave);
        // Assigning the whole struct also forgets the order that the previous wave started, which
        // would otherwise block this one.
        Data() = {.loseStreakCount = 2};
        EXPECT_FALSE(Model().TryStartTask());
        int column = 0;
        for (const int order : GameManager::MergeTask->GetCurrentSingleWaveTasks()) {
            const auto& recipe = GameManager::MergeTask->GetRow(order)->RecipeItemDataList();
            // Only orders with a dish get their items laid out: a dish as its raw materials,
            // anything else as itself. They stand side by side in one row, as column runs on
            // across the items.
            if (std::ranges::any_of(recipe, IsDish))
                for (const MergeItemData& item : recipe)
                    for (int part :
                         IsDish(item) ? Production::MaterialsOf(item.itemID) : Ids{item.itemID})
                        Put(part, 0, column++);
        }
        EXPECT_TRUE(Model().TryStartTask()) << "wave " << wave;
        // The next wave must find nothing in store, or its first attempt could succeed, and its
        // items start again at column 0.
        ClearBoard();
    }
}

// A win in each wave, with the orders as they are and nothing in store.
TEST_F(TimedOrder, RealOrdersBringSmallAndLargeRewards) {
    ClearBoard();
    Data() = {};
    int waves = 0, wins = 0, aboveTheLeast = 0;
    float dearest = 0;
    for (int wave = 20; wave < 100; ++wave, ++waves) {
        ComeToWave(wave);
        // Each wave plays as a new day: the day's start is forgotten and the last appearance is
        // moved back by 24 hours, beyond the twelve that must lie between two orders.
        Data().hasStartedToday = false;
        Data().lastAppearTimestamp -= Day;
        if (!Model().TryStartTask()) continue;
        ++wins;
        Model().OnTaskClaimStarted(Data().currentTaskID);
        const float due = TimedOrderRewards::TargetValue(Data().rewardReference);
        aboveTheLeast += due > TimedOrderRewards::TargetValue(0) ? 1 : 0;
        // Taking the reward also clears the pending claim, so that the next wave starts without
        // one.
        const std::vector<int> props = Model().TakeClaimReward(Data().pendingClaimTaskID);
        ASSERT_EQ(props.size(), 5u);
        dearest = std::max(dearest, TimedOrderRewards::ValueOf(props));
    }
    // Waves 20 to 99 make 80 rounds, and 80 * 9 / 10 is 72, so at least 73 must be won. The dog
    // may stay away now and then.
    EXPECT_GT(wins, waves * 9 / 10);
    EXPECT_GT(aboveTheLeast, wins / 2);
    EXPECT_GT(dearest, 60);
}

TEST_F(TimedOrder, RewardIsFivePropsNearItsTarget) {
    for (float reference : {100.0f, 600.0f, 1000.0f}) {
        // Generation varies from draw to draw, so each reference is tried thirty times, and every
        // result must have five props worth within 5 of the target.
        for (int draw = 0; draw < 30; ++draw) {
            const std::vector<int> props = TimedOrderRewards::Generate(reference);
            ASSERT_EQ(props.size(), 5u);
            EXPECT_NEAR(TimedOrderRewards::ValueOf(props),
                        TimedOrderRewards::TargetValue(reference), 5);
        }
    }
}

TEST_F(TimedOrder, KillAtAnyMomentOfTheDropPaysOnce) {
    WinWithoutTheReward();
    Put(ScoringProp, 8, 0);  // an empty board would be laid out anew
    Form().OnReveal();
    // The two kills fall at different moments of the drop. After each restart the reward must be
    // either settled or offered again by its panel before the next round begins.
    for (double seconds : {1.0, 2.1}) {
        game.Pass(seconds);
        game.KillAndRestart();
        Visitor(game).GoToMap();
        Visitor(game).Tap("playButton");
        ASSERT_TRUE(game.Until([] {
            return !Model().HasPendingClaimReward() ||
                   IsShown("TimeLimitedMergeTaskClaimRewardPanel");
        }));
    }
    Visitor(game).GoToBoard();
    // The scoring prop and five reward props make 6. A reward paid twice would make 11.
    EXPECT_EQ(PropsOnTheBoard(), 6);
}

TEST_F(TimedOrder, ClaimPanelThatHidesEarlyLeavesNoHiddenProp) {
    WinWithoutTheReward();
    Form().OnReveal();
    // Waiting for the first prop makes sure that the panel is hidden while the drop is under way.
    ASSERT_TRUE(game.Until([] { return PropsOnTheBoard() > 0; }));
    GameManager::UI->HideUIForm(Visitor::TopForm());
    Settle();
    for (const auto& prop : Board().GetAllProps())
        EXPECT_NE(prop->GetMovementState(), PropMovementState::Hidden);
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(TimedOrder, StartPanelThatFailsStillBringsTheDog) {
    // The fault is armed before the board is revealed, because the reveal opens the start panel.
    // The model must not go on waiting for a panel that never came.
    FormFaults::FailOnce({"TimeLimitedMergeTaskStartPanel"});
    RevealBoard();
    ASSERT_TRUE(Model().IsActive());
    EXPECT_FALSE(Model().waitingForStartPanel);
    EXPECT_TRUE(Card(Data().currentTaskID).IsTimeLimitedShown());
    EXPECT_EQ(GameRun::OpenStep(), "");
}

TEST_F(TimedOrder, VillagerWhoMadeWayForADogThatIsTooLateComesBack) {
    RevealBoard();
    const int order = Data().currentTaskID;
    // The order id is captured by value, so the same card is still examined when the order is
    // over.
    const auto hasLeft = [=] {
        return Card(order).customer->GetFigure()->GetCurrent().GetClip() == "out";
    };
    // The customer has to be seen leaving first; otherwise the last check would pass even if
    // nothing had ever moved.
    ASSERT_TRUE(game.Until(hasLeft));
    SleepUntil(Data().currentEndTimestamp);
    game.Pass(3);
    EXPECT_FALSE(hasLeft());
}

// The parameter says whether the device sleeps for an hour between the tap and the serving.
struct LastMoment : TimedOrder, testing::WithParamInterface<bool> {};

// The card is centred before its order is served, and that takes longer than what is left.
TEST_P(LastMoment, OrderThatWasTappedInTimePaysAllThatItsCardShowed) {
    const bool sleeps = GetParam();
    RevealBoard();
    const int order = Data().currentTaskID;
    MergeModel::Instance().Data.TLTERTaskIDList = {order};
    // The start of the extra reward is shifted by the difference between the wanted end and its
    // present one. If the order ends at 1000 and the extra reward at 1300, the shift is -301 and
    // its new end is 999.
    MergeModel::Instance().Data.TLTERLastTimeStartTimeStamp +=
        Data().currentEndTimestamp - 1 - TLTaskExtraRewardManager::GetTLEnd();
    Provide(order);
    SleepUntil(Data().currentEndTimestamp - 1);
    // Moves to nine tenths of the current second, whatever fraction has passed: at 0.25 it waits
    // 0.65. One tenth of a second is then left before the order's end.
    game.Pass(0.9 - TimeUtil::GetRecentTimeStamp_FractionalPart());
    ASSERT_TRUE(CanServe(order));

    Card(order).claimButton->Press();
    ASSERT_TRUE(Model().IsActiveTask(order)) << "the card is still being centred";
    if (sleeps) game.Sleep(Hour);
    game.Pass(0.5);
    EXPECT_EQ(Data().winStreakCount, 1);
    EXPECT_EQ(paid["TLTER"].size(), 1u);
    // The last appearance plus the duration is the order's end, so the clock really has passed it
    // by the time the win is counted.
    EXPECT_GE(Now(), Data().lastAppearTimestamp + TimeLimitedMergeTaskModel::DurationSeconds)
        << "time goes on";
}

// With the empty prefix, the parameter names finish the sentence that the test's name begins.
INSTANTIATE_TEST_SUITE_P(, LastMoment, testing::Bool(), [](const auto& each) {
    return each.param ? "ThenTheDeviceSleeps" : "ThenThePlayerWaits";
});

TEST_F(TimedOrder, DogFinishesADishOfItsOrder) {
    const Ref<PropLogic> instrument = CookForTheDog();
    // Nobody touches the instrument in these four seconds, so it is the dog that brings the dish
    // to its end.
    game.Pass(4);
    EXPECT_TRUE(instrument->CookingIsFinished());
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(TimedOrder, RocketEffectIsShownOverTheBoardForTwoSeconds) {
    RevealBoard();
    const auto countEffects = [] {
        return PropsManager::Instance->effectRoot->GetObject().GetChildren().size();
    };
    // The effect root may already hold other effects, so the count is compared with what was there
    // before: one more after 1 second, none more after 2.5.
    const auto others = countEffects();
    TimeLimitedMergeTaskBuffPanel::ShowRocketEffect({});
    game.Pass(1);
    EXPECT_EQ(countEffects(), others + 1);
    game.Pass(1.5);
    EXPECT_EQ(countEffects(), others);
}

TEST_F(TimedOrder, RocketSceneThatHidesEarlyGivesTheBarBack) {
    CookForTheDog();
    ASSERT_TRUE(game.Until([] { return IsShown("TimeLimitedMergeTaskBuffPanel"); }));
    // A moment into the scene, while it still holds the countdown bar. Hiding it here must return
    // the bar, or the order would never be seen to run out as it does below.
    game.Pass(0.3);
    GameManager::UI->HideUIForm(Visitor::FindShown("TimeLimitedMergeTaskBuffPanel"));
    Settle();
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(GameRun::OpenStep(), "");
    SleepUntil(Data().currentEndTimestamp);
    game.Pass(2);
    EXPECT_FALSE(Card(Cards().front()).IsTimeLimitedShown()) << "its countdown stands still";
    EXPECT_EQ(Data().loseStreakCount, 1);
}

TEST_F(TimedOrder, RewardWaitsWhileTheMainBoardIsAway) {
    WinWithoutTheReward();
    const int order = Data().pendingClaimTaskID;
    // With another board in use the call returns nothing and keeps the claim pending. Back on the
    // main board it gives the five props, and a further call gives none.
    GameManager::Merge->RecentType = MergeComponentType::SmallBoard_2;
    EXPECT_TRUE(Model().TakeClaimReward(order).empty());
    EXPECT_TRUE(Model().HasPendingClaimReward());
    GameManager::Merge->RecentType = MergeComponentType::MainBoard_1;
    EXPECT_EQ(Model().TakeClaimReward(order).size(), 5u);
    EXPECT_TRUE(Model().TakeClaimReward(order).empty());
}

TEST_F(TimedOrder, MarkedOrderBringsAnEggOfEnergy) {
    const int order = GameManager::MergeTask->GetCurrentMergeTaskIds().back();
    EXPECT_FALSE(TLTaskExtraRewardManager::IsInEvent(order));
    TLTaskExtraRewardManager::SetLastTimeStartTimeStamp(Now());
    MergeModel::Instance().Data.TLTERTaskIDList = {order};
    // Marks the day's timed order as used, so that none starts and mixes with the extra reward.
    Data().hasStartedToday = true;
    Visitor(game).ServeOrder(order);
    ASSERT_EQ(paid["TLTER"].size(), 1u);
    EXPECT_GE(paid["TLTER"][0].itemNum, 5);
}

TEST_F(TimedOrder, HatchingMachineSendsAnEggToTheMarkedCardOnly) {
    TLTaskExtraRewardManager::SetLastTimeStartTimeStamp(Now());
    MergeModel::Instance().Data.TLTERTaskIDList = {
        GameManager::MergeTask->GetCurrentMergeTaskIds().back()};
    // Counts the cards whose egg box is switched on. Every card may have the root, so the box's
    // own flag decides.
    const auto countEggs = [] {
        return std::ranges::count_if(
            Form().GetObject().FindAllBeneath<MergeTaskUnitTLTERRoot>(),
            [](const auto* egg) { return egg->boxRoot->GetObject().IsActiveSelf(); });
    };
    Screens::Open<TLTERStartMenu>(game);
    game.Back();
    // Two seconds after the menu is left, the egg is still on its way: input is masked and no card
    // shows it. At 4.5 seconds it has landed on one card and the mask must be gone.
    game.Pass(2);
    EXPECT_TRUE(Screens::IsMasked());
    EXPECT_EQ(countEggs(), 0);
    game.Pass(2.5);
    EXPECT_EQ(countEggs(), 1);
    EXPECT_FALSE(Visitor::FindShown<TLTERStartMenu>());
    EXPECT_FALSE(Screens::IsMasked());
}
}  // namespace
