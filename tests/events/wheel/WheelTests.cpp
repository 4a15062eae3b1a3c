/*
 * Plays the lottery wheel through its draws, tasks, packs and the end of a period. A spin uses a
 * token and claims a slot as a bit in currentPoolRewardStatus; a critical prize clears the bits
 * and raises the level. The fixture starts a period, so tests begin with a running wheel and then
 * change the live tables or the model's Data to reach the state they need. The screen tests move
 * the clock or kill the game and check that prizes and the packs' free parts are paid exactly
 * once.
 */
#include <gtest/gtest.h>

#include <map>
#include <numeric>
#include <set>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "events/wheel/DTLotteryWheel.h"
#include "events/wheel/LotteryWheelModel.h"
#include "events/wheel/LotteryWheelRewardPool.h"
#include "events/wheel/screens/LotteryWheelPackPanel.h"
#include "events/wheel/screens/LotteryWheelPanel.h"
#include "events/wheel/screens/LotteryWheelTaskCard.h"
#include "offers/catalogue/TakeOffer.h"
#include "plugins/popups/UnclaimedRewards.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "tables/tiers/DTPlayerGroupConfig.h"
#include "tests/events/kit/DrawTest.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"
#include "ui/buttons/DelayButton.h"

namespace {
struct Wheel : DrawTest {
    Wheel() : DrawTest("Wheel", DateTime::Of(2026, 6, 1, 12)) { Model().StartActivity(); }

    static LotteryWheelModel& Model() { return LotteryWheelModel::Instance(); }
    static LotteryWheelModelData& Data() { return Model().Data; }
    static DTLotteryWheel& Table() { return *TableOf<DTLotteryWheel>(); }
    // The first wheel pays 1 to 12 coins.
    static void UseGroups(const std::string& groups) {
        LotteryWheelRewardPool pool;
        pool.poolID = 1;
        // Entry i pays i coins, so itemNum tells which entry of the row a reward came from even
        // after the slots have been reordered.
        pool.rewardsString = "1|1002|1";
        for (int i = 2; i <= 12; ++i) pool.rewardsString += Format(";1|1002|{0}", i);
        pool.groupsString = groups;
        pool.positionString = "5;1;2;3;4;0;6;7;8;9;10;11";
        Table().lotteryWheelRewardPools[0] = pool;
    }
    static void UseLuckySpinPacks() {
        // Every place in both strings names the same pack, so the tests get it whichever place is
        // read.
        for (auto& row : Table().lotteryWheelSchedules)
            row.packStringV1 = row.packStringV2 = "7101;7101;7101;7101;7101";
    }
    static LotteryWheelModel::Draw DrawWith(int claimed) {
        // Level, token and claimed slots are all set again before each spin, because a spin
        // changes them. That keeps repeated draws independent of one another.
        Data().level = 0;
        Data().tokenNum = 1;
        Data().currentPoolRewardStatus = claimed;
        return *Model().Gacha();
    }
};

TEST_F(Wheel, DrawsFollowTheChancesThatAreShown) {
    // Each group gives its number of slots, then a normal and a raised weight, and a trailing 1
    // marks the critical one. The counts 3, 3, 2, 3 and 1 make up the twelve slots.
    UseGroups("3|10|30;3|10|30;2|10|30;3|10|30;1|5|5|1");
    const struct {
        int claimed;
        LotteryWheelPrizes::Chances weights;
    } cases[] = {
        {0, {1}},  // a period's first draw
        {0b1, {0, 30, 30, 10, 10, 10, 10, 10, 10, 10, 10, 5}},
        {0b100'0001'0001, {0, 10, 10, 30, 0, 30, 10, 10, 10, 10, 0, 5}},
        {0b111'1111'1111, {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 5}},
    };
    // Taken by value, since the weights are divided by their sum in place.
    for (auto each : cases) {
        const double sum = std::accumulate(each.weights.begin(), each.weights.end(), 0.0);
        for (double& weight : each.weights) weight /= sum;
        std::map<int, int> hits;
        for (int i = 0; i < ManyDraws; ++i) ++hits[DrawWith(each.claimed).slot];
        ExpectShares(hits, each.weights);
        // The draws have moved the level and the claimed slots on, so both are set back before the
        // chances are asked for.
        Data().level = 0;
        Data().currentPoolRewardStatus = each.claimed;
        EXPECT_EQ(Model().GetProbabilities(), each.weights);
    }
    Data().currentPoolRewardStatus = 0b1;
    const auto shown = ShownOdds("LotteryWheelProbabilityPanel");
    // The weights add up to 2 * 30 + 8 * 10 + 5 = 145, so 5 is 3.45%, 30 is 20.69% and 10 is
    // 6.90%. The critical prize is listed first and the claimed slot last.
    EXPECT_EQ((std::vector{shown[0], shown[1], shown[3], shown[11]}),
              (std::vector<std::string>{"3.45%", "20.69%", "6.90%", "won"}));
}

TEST_F(Wheel, RealWheelRepeatsNoSlotAndLevelsUpWithinTwelveSpins) {
    std::set<int> hit;
    for (int i = 0; i < ManyDraws; ++i) {
        Data().tokenNum = 1;
        // A critical prize on the last level moves the level past the end, and the remainder
        // brings it back to 0.
        Data().level %= LotteryWheelModel::LevelCount;
        const LotteryWheelModel::Draw draw = *Model().Gacha();
        // No slot may come twice before a critical prize empties the set. With twelve slots, that
        // prize must therefore come by the twelfth spin.
        ASSERT_TRUE(hit.insert(draw.slot).second);
        if (draw.isCrit) hit.clear();
    }
}

TEST_F(Wheel, CriticalPrizesAreTheLastSlotsWhereverTheRowListsThem) {
    // The critical group of two is listed first but takes slots 10 and 11, hence the bits 0xC00.
    // Slot 10 holds the row's first reward, 1 coin, with its position 5, and the row's third entry
    // moves to slot 0.
    UseGroups("2|5|5|1;10|10|30");
    const LotteryWheelPrizes& prizes = *Model().RewardPool();
    EXPECT_EQ(prizes.critIndexBit, 0xC00);
    EXPECT_EQ(prizes.rewards[10].itemNum, 1);
    EXPECT_EQ(prizes.positionDic[10], 5);
    EXPECT_EQ(prizes.indexMap[2], 0);
}

TEST_F(Wheel, WithoutWeightsNoClaimedSlotPaysAgain) {
    // All weights are 0, so there is no chance to draw by. The spin still may not land on the
    // claimed slot 0; it gives the critical prize, which raises the level and clears the slots.
    UseGroups("11|0|0;1|0|0|1");
    EXPECT_TRUE(DrawWith(0b1).isCrit);
    EXPECT_EQ(Data().level, 1);
    EXPECT_EQ(Data().currentPoolRewardStatus, 0);
}

TEST_F(Wheel, OneCountCompletesSeveralTasksUpToTheCap) {
    // A task here takes 50 counts: 160 completes three of them and leaves 10 towards the next.
    Model().UpdateTask(5, 160);
    EXPECT_EQ(Data().tokenNum, 3);
    EXPECT_EQ(Model().Task(2).progress, 10);
    Data().task2Index = 58;
    // At index 58 even 1000 counts bring only one more token, from 3 to 4.
    Model().UpdateTask(1, 1000);
    EXPECT_EQ(Data().tokenNum, 4);
}

TEST_F(Wheel, TokenEarnedOnTheBoardIsAnnouncedOnceTheMapIsSeen) {
    // The banner may not exist at all yet, so a missing one counts as not shown.
    const auto banner = [] {
        const auto* shown = Scene::Root().FindBeneath<LotteryWheelMapTopPopupBanner>();
        return shown && shown->IsActive();
    };
    Model().UpdateTask(5, 50);
    game.Pass(5);
    Visitor(game).GoToMap();
    EXPECT_TRUE(game.Until(banner));
    EXPECT_TRUE(game.Until([&] { return !banner(); }));
}

TEST_F(Wheel, PeriodWithAMissingRowDoesNotStart) {
    // A copy, not a reference: each loss damages the live table, which is then restored from here
    // so that one loss is tried at a time.
    const DTLotteryWheel whole = Table();
    void (*const losses[])(DTLotteryWheel&) = {
        [](DTLotteryWheel& table) { table.lotteryWheelConfigs.clear(); },
        [](DTLotteryWheel& table) { table.lotteryWheelRewardPools.pop_back(); },
        [](DTLotteryWheel& table) { table.lotteryWheelTaskPools.pop_back(); },
    };
    for (const auto lose : losses) {
        Data() = {};
        Table() = whole;
        lose(Table());
        Model().StartActivity();
        EXPECT_TRUE(Model().Ended());
    }
}

TEST_F(Wheel, ScreenStaysClosedOnceThePeriodHasEnded) {
    Model().EndActivity();
    // Opening puts up the global mask first. A screen that refuses to open must lift it again, or
    // the game would take no more touches.
    GameManager::UI->ShowUIFormWithGlobalMask("LotteryWheelPanel");
    game.Pass(2);
    EXPECT_FALSE(IsShown("LotteryWheelPanel"));
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(Wheel, NewPeriodForgetsWhatTheScreenShowedLast) {
    Model().UpdateTask(5, 1000);
    Model().RecordTaskProgress();
    Model().EndActivity();
    // The recorded progress belongs to the old period. If it lived on, the new one would start
    // from an index that its tasks have not reached.
    game.Sleep(56 * Day);
    Model().StartActivity();
    EXPECT_EQ(Model().RecordedTask(2).index, 0);
}

TEST_F(Wheel, LostScheduleRowStillPaysThePacksFreePart) {
    UseLuckySpinPacks();
    ASSERT_TRUE(TakeOffer(Model().GetCurrentPackage()));
    // The pack is bought while the schedule is whole, and only then are all rows but the first
    // removed. Ending the period must still know which free part is owed.
    Table().lotteryWheelSchedules.resize(1);
    Model().TryFixStaleScheduleAfterUnifiedScheduleTable();
    Model().EndActivity();
    EXPECT_EQ(paid["Lottery Wheel 1+1 Pack Unclaimed"],
              (std::vector<MergeItemData>{{1, 3032, 1}, {1, 1003, 40}, {1, 1004, 50}}));
}

TEST_F(Wheel, EndScreenLeadsToThePacksFreePart) {
    UseLuckySpinPacks();
    ASSERT_TRUE(TakeOffer(Model().GetCurrentPackage()));
    Data().tokenNum = 0;
    SleepUntil(Model().EndTime() + Hour);
    Visitor visitor(game);
    std::vector<std::string> met;
    // Notes each form once in the order it appears, so the comparison below also shows that no
    // other screen came between the two.
    visitor.useScreen = [&](UIForm& form) {
        AddOnce(met, form.UIFormName);
        return false;
    };
    visitor.GoToMap();
    EXPECT_EQ(met, (std::vector<std::string>{"LotteryWheelEndPanel", UnclaimedRewardRow::Panel}));
    EXPECT_EQ(paid["Lottery Wheel 1+1 Pack Unclaimed"].size(), 3u);
}

TEST_F(Wheel, LeavingAfterTheEndIsQuestionedOnlyWithATokenInHand) {
    for (const int tokens : {1, 0}) {
        Screens::Open(game, "LotteryWheelPanel");
        Data().tokenNum = tokens;
        // The period is over by the clock, but it stays open in the model until the map is
        // visited. With a token the question appears above the wheel, and Back dismisses it;
        // without one the wheel simply closes.
        SleepUntil(Model().EndTime() + 1);
        game.Pass(1);
        game.Back();
        game.Pass(2);
        EXPECT_EQ(IsShown("LotteryWheelLastChancePanel"), tokens > 0);
        EXPECT_EQ(IsShown("LotteryWheelPanel"), tokens > 0);
        if (tokens > 0) game.Back();
    }
    EXPECT_FALSE(Model().Ended());
    Visitor(game).GoToMap();
    EXPECT_TRUE(Model().Ended()) << "the map says farewell";
}

TEST_F(Wheel, FreePartOfATakenPackCanBeCollectedAfterThePacksHours) {
    UseLuckySpinPacks();
    ASSERT_TRUE(TakeOffer(Model().GetCurrentPackage()));
    SleepUntil(Data().packEndTimestamp + Hour);
    Visitor visitor(game);
    const int tokens = Data().tokenNum;
    ASSERT_TRUE(visitor.Open("LotteryWheelMapTopEntrance", "LotteryWheelPanel"));
    ASSERT_TRUE(visitor.Open("packEntrance", "LotteryWheelPackPanel"));
    ASSERT_TRUE(visitor.Tap("claimFreeRewardButton"));
    visitor.Settle();
    // The free part brings the one token, and packPurchased is cleared so that it cannot be
    // collected again.
    EXPECT_EQ(Data().tokenNum, tokens + 1);
    EXPECT_FALSE(Data().packPurchased);
}

TEST_F(Wheel, ALuckyBagWithoutASecondPartOffersNothingMoreToCollect) {
    Visitor visitor(game);
    const auto& bag = Screens::Open<LotteryWheelPackPanel>(game);
    ASSERT_TRUE(Model().GetFreeReward().empty()) << "as in the game's own schedule";
    EXPECT_FALSE(bag.claimFreeRewardButton_Locked->GetObject().IsActive());
    const int energy = Player().GetEnergy();
    visitor.WaitForTouch();
    ASSERT_TRUE(visitor.Tap("purchaseButton"));
    visitor.Settle();
    EXPECT_EQ(Player().GetEnergy(), energy + 3);
    // Nothing is left to collect, so the purchase must not stay marked as taken; the panel closes
    // by itself.
    EXPECT_FALSE(Data().packPurchased);
    EXPECT_FALSE(Visitor::FindShown("LotteryWheelPackPanel"));
}

TEST_F(Wheel, WhoGoesOnTappingAfterTheLastTokenBuysNoLuckyBag) {
    Data().currentPoolRewardStatus = 0b1;  // after the first spin no bag is offered
    const auto& button = Screens::Open<LotteryWheelPanel>(game).gachaButton->GetObject();
    game.Pass(1.5);
    // The point is taken once, and the taps go to that place on the screen whatever lies there.
    // When the pack panel comes up, they land on it for the rest of the 12.5 seconds and must not
    // buy.
    const Vector2 place = GameRun::PointOf(button);
    for (int i = 0; i < 50; ++i) {
        game.Tap(place);
        game.Pass(0.25);
    }
    EXPECT_TRUE(IsShown("LotteryWheelPackPanel"));
    EXPECT_FALSE(paid.contains("IAP"));
    // Only after a second without taps does the purchase button answer.
    game.Pass(1);
    EXPECT_TRUE(Visitor(game).Tap("purchaseButton"));
    game.Pass(0.5);
    EXPECT_TRUE(paid.contains("IAP"));
}

TEST_F(Wheel, PeriodGoesOnAfterAVisitWithTheClockBehind) {
    Data().tokenNum = 0;
    // The clock is set to 40 days before the end. Being earlier than expected must not be mistaken
    // for the period being over.
    SleepUntil(Model().EndTime() - 40 * Day);
    Visitor(game).GoToMap();
    EXPECT_FALSE(Model().Ended());
}

TEST_F(Wheel, PackDropsALevelEverySecondPeriodFromTheFourth) {
    // A high price limit for every group keeps it from holding the pack's level down, so that five
    // refreshes reach the top.
    for (auto& group : TableOf<DTPlayerGroupConfig>()->playerGroupConfigs) group.maxPrice = 9999;
    for (int i = 0; i < 5; ++i) Model().RefreshPack();
    const int top = Data().packLevel;
    std::vector<int> drops;
    for (int period = 2; period <= 4; ++period) {
        SleepUntil(Data().packEndTimestamp);
        Model().CheckAndStartNewPeriod();
        // The drop is measured from the top and not from the period before: none in the second and
        // third periods, one level in the fourth.
        drops.push_back(top - Data().packLevel);
    }
    EXPECT_EQ(drops, (std::vector{0, 0, 1}));
}

TEST_F(Wheel, KillDuringTheLastSpinPaysOnceAndEndsThePeriod) {
    Data().level = LotteryWheelModel::LevelCount - 1;
    // 0x7FF marks slots 0 to 10 as claimed, so this spin can only hit slot 11, the critical prize
    // of the last level.
    Data().currentPoolRewardStatus = 0x7FF;
    const int energy = Player().GetEnergy();
    Screens::Open(game, "LotteryWheelPanel");
    Visitor visitor(game);
    visitor.Tap("gachaButton");
    game.Pass(2);
    game.KillAndRestart();
    // The kill comes two seconds into the spin, before it has been shown to the end. The energy
    // must have risen by 60 once, neither lost nor paid again after the restart.
    EXPECT_EQ(Player().GetEnergy(), energy + 60);
    ASSERT_TRUE(visitor.Open("LotteryWheelMapTopEntrance", "LotteryWheelEndPanel"));
    visitor.Settle();
    EXPECT_TRUE(Model().Ended());
}
}  // namespace
