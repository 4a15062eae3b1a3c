// Chains, rotations, periods and odds of the packs, as tables of cases.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ads/AdsModel.h"
#include "engine/data/RecordText.h"
#include "framework/core/TimeUtil.h"
#include "offers/kit/OfferBasics.h"
#include "offers/packs/climbing/ClimbingPackModel.h"
#include "offers/packs/climbing/ClimbingPackScreens.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackManager.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackModel.h"
#include "offers/packs/seasonal/SeasonalPackManager.h"
#include "offers/packs/spire/SpirePackModel.h"
#include "offers/packs/storage/StoragePackModel.h"
#include "offers/packs/treasure/EndlessTreasureModels.h"
#include "offers/packs/treasure/EndlessTreasureTables.h"
#include "offers/packs/treasure/TreasurePanel.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/saves/SaveDataUtil.h"
#include "tables/DataTableComponent.h"
#include "tables/tiers/DTPlayerGroupConfig.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"
#include "tests/offers/OfferTest.h"

namespace {
using testing::ElementsAre;
using enum ProductNameType;
using PackRules = OfferTest;

// The made-up chain and its made-up schedule share this number, so a lookup by it finds the rows
// of the test.
constexpr int ChainID = 900;

// Each step pays as many coins as its level says.
void GiveChain(const std::vector<ProductNameType>& products, int cycleEntry) {
    DTEndlessTreasure table;
    for (const ProductNameType product : products) {
        EndlessTreasureStep& step = table.endlessTreasureData.emplace_back();
        step.activityID = ChainID;
        // The size is read after the row was added, so levels count from 1, and the first step
        // pays 1 coin, the second 2. A sum of coins thereby tells which steps were paid.
        step.level = static_cast<int>(table.endlessTreasureData.size());
        step.rewardString = "1|1002|" + std::to_string(step.level);
        step.productNameType = product;
        // The entry is given as a level, and only the step of that level is marked. It is where
        // the chain goes on after its last step.
        step.cycleEntry = step.level == cycleEntry ? 1 : 0;
    }
    GiveTable(std::move(table));
}

// The table gets a single group and the player is given the code of that group, so the band from
// least to most applies to him. Both parts are needed: the row alone would not say that it is his.
void AllowPrices(int least, int most) {
    DTPlayerGroupConfig groups;
    groups.playerGroupConfigs = {{AdsModel::PaidNothing, least, most}};
    GiveTable(std::move(groups));
    AdsModel::Instance().Data.playerIAPGroupCode = AdsModel::PaidNothing;
}

TEST_F(PackRules, AChainGoesOnAtItsEntryAndSkipsToThePlayersTier) {
    Wake({"EndlessTreasure", "EndlessTreasureType2"});
    // A chain of four with entry 2 goes from 1 to 2 and from 4 back to 2. The skip starts at group
    // 1000: with 999 the step after 1 is simply 2, while 1000 with a least price of 299 passes 099
    // and 199 and lands on level 4. Where the chain ends before such an offer, as in the fifth
    // case, the answer is 2 again.
    const struct {
        std::vector<ProductNameType> products;
        int entry, group, leastPrice;
        int from, to;
    } cases[] = {
        {{None, None, None, None}, 2, -1, 99, 1, 2},
        {{None, None, None, None}, 2, -1, 99, 4, 2},
        {{None, EndlessTreasureActivity099, EndlessTreasureActivity199, EndlessTreasureActivity299},
         1,
         999,
         299,
         1,
         2},
        {{None, EndlessTreasureActivity099, EndlessTreasureActivity199, EndlessTreasureActivity299},
         1,
         1000,
         299,
         1,
         4},
        {{None, EndlessTreasureActivity099, EndlessTreasureActivity199}, 1, 1000, 299, 1, 2},
        {{None, EndlessTreasure1, EndlessTreasure2, EndlessTreasure3}, 1, 1000, 299, 1, 4},
        {{None, EndlessTreasure1, EndlessTreasure2}, 3, 1000, 299, 1, 3},
    };
    for (auto& one : cases) {
        GiveChain(one.products, one.entry);
        AllowPrices(one.leastPrice, 99999);
        // The lookup goes through the table and names no model, so both get the group of the case.
        EndlessTreasureModel::Instance().Data.playerGroup = one.group;
        EndlessTreasureType2Model::Instance().Data.playerGroup = one.group;
        const auto& table = *TableOf<DTEndlessTreasure>();
        // The difference of the two addresses is the index of the case, which names it in a
        // failure.
        EXPECT_EQ(table.GetNextTreasure(*table.GetEndlessTreasureData(ChainID, one.from))->level,
                  one.to)
            << &one - cases;
    }
}

// Levels 2 and 4 are offers. Without a key only the first step is free, 1 coin, and the chain
// stops at level 2. A key for level 2 opens it, so 1 + 2 + 3 coins are due and the chain stops at
// level 4. Of two equal keys one is used and one stays.
TEST_F(PackRules, WhatIsLeftOfAChainReachesToTheFirstOfferWithoutAKey) {
    Wake({"EndlessTreasureType2"});
    GiveChain({None, EndlessTreasure2, None, EndlessTreasure3, None}, 5);
    DTEndlessTreasureType2Schedule schedules;
    schedules.scheduleDatas.emplace_back();
    schedules.scheduleDatas[0].scheduleID = schedules.scheduleDatas[0].activityID = ChainID;
    GiveTable(std::move(schedules));
    EndlessTreasureType2Model& model = EndlessTreasureType2Model::Instance();
    constexpr int Key = static_cast<int>(EndlessTreasure2);
    const struct {
        std::vector<int> keys, left;
        int coins, level;
    } cases[] = {{{}, {}, 1, 2}, {{Key}, {}, 1 + 2 + 3, 4}, {{Key, Key}, {Key}, 1 + 2 + 3, 4}};
    for (auto& one : cases) {
        model.Data.scheduleID = ChainID;
        model.Data.level = 1;
        model.Data.savedKeys = one.keys;
        // The look has to come before the take: it must report the same coins and leave the level
        // at 1, while the take moves the level on. In the other order the look would start from
        // the wrong step.
        for (const bool takes : {false, true}) {
            int coins = 0;
            for (const MergeItemData& item : model.GetAvailableFreeRewards(takes))
                coins += item.itemNum;
            EXPECT_EQ(coins, one.coins);
            EXPECT_EQ(model.Data.level, takes ? one.level : 1);
        }
        EXPECT_EQ(model.Data.savedKeys, one.left);
    }
}

TEST_F(PackRules, TheSeasonsOfferRisesWithATakeRotatesWithoutOneAndSinksAfterTwoDays) {
    Wake({"SeasonalPack"});
    MergePlayerLoginData& record = PlayerBehaviorModel::Instance().Data.LoginData;
    // The start is put back by four hours and one second, so the period is just over and the next
    // question has to answer with a new offer.
    const auto offerAfterAPeriod = [&] {
        record.recentSeasonalPackStartTime = Offers::Now() - 4 * TimeUtil::SECONDS_PER_HOUR - 1;
        return SeasonalPackManager::RecentSeasonalPackType();
    };
    // Each call goes on from the offer of the call before, and the third comes round to the first,
    // so the order of this list matters.
    for (const ProductNameType next : {SeasonalSale_2, SeasonalSale_3, SeasonalSale_1})
        EXPECT_EQ(offerAfterAPeriod(), next);

    // A take leads one offer up, also from the sale to the packs. At the top there is nothing
    // higher, and SeasonalPack_8 goes back to SeasonalPack_6.
    const struct {
        ProductNameType taken, next;
    } takes[] = {{SeasonalSale_1, SeasonalPack_01}, {SeasonalPack_01, SeasonalPack_02},
                 {SeasonalPack_2, SeasonalPack_3},  {SeasonalPack_5, SeasonalPack_6},
                 {SeasonalPack_6, SeasonalPack_7},  {SeasonalPack_7, SeasonalPack_8},
                 {SeasonalPack_8, SeasonalPack_6}};
    for (auto& one : takes) {
        record.recentSeasonalPackType = one.taken;
        SeasonalPackManager::RefreshNextSeasonalPackAfterBuy();
        EXPECT_EQ(SeasonalPackManager::RecentSeasonalPackType(), one.next) << EnumName(one.taken);
    }

    // The last take lies two days and a second back, just over the limit, so the base sinks by
    // one, from SeasonalPack_2 to SeasonalPack_1.
    record.seasonalPackRotateBase = static_cast<int>(SeasonalPack_2);
    record.seasonalLongTimeNoBuyTimeStamp = Offers::Now() - 2 * TimeUtil::SECONDS_PER_DAY - 1;
    EXPECT_EQ(offerAfterAPeriod(), SeasonalPack_1);

    // A start five days ahead can only come from a clock that was wrong. The end is then counted
    // from now, four hours on, and not from the saved start.
    record.recentSeasonalPackStartTime = Offers::Now() + 5 * TimeUtil::SECONDS_PER_DAY;
    EXPECT_EQ(SeasonalPackManager::SeasonalPackEndTime(),
              Offers::Now() + 4 * TimeUtil::SECONDS_PER_HOUR)
        << "begun while the clock was ahead";
}

TEST_F(PackRules, AFeastsLevelSinksAtTheThirdPeriodWithoutATakeAndThenAtEverySecond) {
    Wake({"OnePlusTwoPack"}, DateTime::Of(2026, 6, 21, 12));
    // A wide band first, so that prices do not disturb the levels while the periods are counted.
    AllowPrices(1, 99999);
    OnePlusTwoPackModel& model = *OnePlusTwoPackManager::GetRecentOnePlusTwoPackModel();
    const auto& row = *TableOf<DTOnePlusTwoPackSchedule>()->GetRecentSchedule();
    model.Data = {};
    model.PackPaid(7);
    model.RefreshPack();
    std::vector<int> levels{model.Level()};
    for (int period = 0; period < 6; ++period) {
        model.StartNewPeriod(row);
        levels.push_back(model.Level());
    }
    // The first value is the level after the take of 7, the other six follow one period each. Two
    // periods leave it at 8, the third lowers it to 7, the fourth keeps it, and the fifth lowers
    // it to 6.
    EXPECT_THAT(levels, ElementsAre(8, 8, 8, 7, 7, 6, 6));
    // The feast ends less than six hours after this moment, so the last period is cut at the end
    // of the row.
    EXPECT_EQ(model.Data.currentEndTimestamp, row.EndMomentTimeStamp()) << "not six hours ahead";

    // With nothing above 99 allowed, the level that the periods gave no longer fits and is drawn
    // down to 1.
    AllowPrices(1, 99);
    model.StartNewPeriod(row);
    EXPECT_EQ(model.Level(), 1) << "drawn back into the band";
}

// The feast still runs when the six hours are over, at about 23:01. The button was on the map
// during the first period and has to work in the second without a new visit to the map.
TEST_F(PackRules, AFeastsButtonStaysOnTheMapWhenItsNextPeriodBegins) {
    Wake({"OnePlusTwoPack"}, DateTime::Of(2026, 6, 20, 17));
    PlayerBehaviorModel::Instance().RecordPlayerReachLv5TimeStamp();
    PlayerBehaviorModel::Instance().RecordWelcomPackEverBought();
    visitor.GoToMap();
    ASSERT_TRUE(visitor.Open("OnePlusTwoPackEntrance", "GingerPackMainPanel"));
    visitor.Settle();
    game.Sleep(6 * 3600 + 60);
    game.Pass(3);
    EXPECT_TRUE(visitor.Open("OnePlusTwoPackEntrance", "GingerPackMainPanel"));
}

TEST_F(PackRules, AFeastThatEndsBeforeThePlayersEyesBeginsNoOtherPeriod) {
    // The clock starts at 15:59, so the pass of 70 below carries it over the hour at which the
    // feast ends, with the map open all the time.
    Wake({"OnePlusTwoPack"}, DateTime::Of(2026, 6, 21, 15).AddSeconds(59 * 60));
    PlayerBehaviorModel::Instance().RecordPlayerReachLv5TimeStamp();
    PlayerBehaviorModel::Instance().RecordWelcomPackEverBought();
    visitor.GoToMap();
    ASSERT_TRUE(visitor.Open("OnePlusTwoPackEntrance", "GingerPackMainPanel"));
    visitor.Settle();
    const OnePlusTwoPackModel& model = *OnePlusTwoPackManager::GetRecentOnePlusTwoPackModel();
    game.Pass(70);
    // Still 1, so no further period was begun at the end, and the button must have gone from the
    // map.
    EXPECT_EQ(model.Data.noPurchasePeriod, 1);
    EXPECT_FALSE(visitor.Tap("OnePlusTwoPackEntrance"));
}

// An offer due in 11 hours is waited for. One due in 28 days is too far off to be a real wait, so
// it does not hold the offer back. A moment equal to now already counts as due.
TEST_F(PackRules, AClockThatWasAheadKeepsNoOfferForAFullStorageAway) {
    Wake({"StoragePack"});
    StoragePackModel& model = StoragePackModel::Instance();
    const std::int64_t now = Offers::Now();
    const auto isOfferedAfter = [&](std::int64_t nextOffer) {
        // The offer of the case before is ended first, or ShowEntrance would be true because of it
        // and not because of the new trigger.
        model.Data.packEndTimeStamp = 0;
        model.Data.nextPackCanTriggeredTimeStamp = nextOffer;
        model.TryToTriggerStoragePack();
        return model.ShowEntrance();
    };
    EXPECT_FALSE(isOfferedAfter(now + 11 * 3600));
    EXPECT_TRUE(isOfferedAfter(now + 28 * 86400));
    EXPECT_TRUE(isOfferedAfter(now));
}

TEST_F(PackRules, ATreasureIsOverWhenOnlyItsEndlessStepIsLeft) {
    Wake({"EndlessTreasure", "EndlessTreasureType2"}, DateTime::Of(2026, 5, 18, 12));
    // The live table is cut to seven levels, so a few taps are enough to reach the point where
    // only the endless step is left.
    std::erase_if(TableOf<DTEndlessTreasure>()->endlessTreasureData,
                  [](const EndlessTreasureStep& step) { return step.level > 7; });
    visitor.GoToMap();
    EndlessTreasureType2Model& model = EndlessTreasureType2Model::Instance();
    ASSERT_TRUE(visitor.Open("EndlessTreasureType2PackEntrance", "EndlessTreasureType2PackPanel"));
    // The limit of ten taps keeps a chain that never runs out from holding the test for ever; the
    // ASSERT behind the loop then reports it.
    for (int taps = 0; taps < 10 && !model.IsExhausted(); ++taps) {
        visitor.Tap(*dynamic_cast<TreasurePanel&>(*Visitor::TopForm()).slots.front()->purchaseBtn);
        game.Pass(2);
    }
    ASSERT_TRUE(model.IsExhausted());
    game.Pass(2);
    EXPECT_FALSE(Visitor::FindShown("EndlessTreasureType2PackPanel"));
    EXPECT_FALSE(visitor.Tap("EndlessTreasureType2PackEntrance"));

    // A saved key for the current product means that it was taken but not yet handed over, so the
    // treasure may not count as over and hide it.
    model.AddKey(static_cast<int>(model.CurrentStep()->productNameType));
    EXPECT_FALSE(model.IsExhausted()) << "what was taken is still to be claimed";
}

// Every row of the schedule gets its own turn: a take is recorded, the whole save is written, the
// model is emptied, and the save is read back. As the model was empty, rewards that are left can
// only come from the save.
TEST_F(PackRules, EveryFeastTravelsWithTheWholeSave) {
    Wake({"OnePlusTwoPack"});
    for (const auto& row : TableOf<DTOnePlusTwoPackSchedule>()->onePlusTwoPackScheduleData) {
        OnePlusTwoPackModel& feast = *OnePlusTwoPackManager::RelatedOnePlusTwoPackModel(row);
        feast.PackPaid(1);
        const std::string save = SaveDataUtil::SaveToString();
        feast.Data = {};
        ASSERT_TRUE(SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::Keep));
        EXPECT_FALSE(feast.GetLeftRewards().empty()) << row.panelPrefix;
        // Emptied once more, so that the take of this feast is not carried into the turn of the
        // next row.
        feast.Data = {};
    }
}

TEST_F(PackRules, TheLowestGroupLeftDrawsByItsRaisedWeightAndANegativeWeightForSure) {
    Wake({"ClimbingPack"});
    using Weights = std::vector<std::array<int, 3>>;  // group, normal, raised
    // Case one has only group 0, so the raised weights count: 30 of 40 and 10 of 40. In case two
    // group 0 keeps its normal weight and group 2, the lowest above it, is raised: 10, 80 and 10
    // of 100. A negative weight leaves a single entry with chance 1, though two prizes have one.
    // Weights that are all zero give equal shares.
    const struct {
        Weights prizes;
        std::vector<float> chances;
    } cases[] = {{{{0, 1, 30}, {0, 1, 10}}, {0.75f, 0.25f}},
                 {{{0, 10, 99}, {2, 99, 80}, {3, 10, 99}}, {0.1f, 0.8f, 0.1f}},
                 {{{0, 5, 5}, {0, 5, -1}, {0, 5, -1}}, {1}},
                 {{{0, 0, 0}, {0, 0, 0}}, {0.5f, 0.5f}}};
    for (auto& one : cases) {
        DTClimbingPackRewardPool pool;
        for (auto& [group, normal, raised] : one.prizes) {
            ClimbingPrize& prize = pool.ClimbingPackRewardPoolData.emplace_back();
            prize.poolID = prize.rewardStage = 1;
            // Counted from 1, so that no two prizes of the pool share a number; a repeated number
            // would drop the later row.
            prize.rewardID = static_cast<int>(pool.ClimbingPackRewardPoolData.size());
            prize.rewardGroup = group;
            prize.normalWeight = normal;
            prize.raisedWeight = raised;
        }
        GiveTable(std::move(pool));
        // An empty record means that no prize counts as taken, so all rows of the new pool take
        // part in each case.
        ClimbingPackModel::Instance().Data = {};
        std::vector<float> chances;
        for (auto& odds : ClimbingPackModel::Instance().RecalculateProbability())
            chances.push_back(odds.chance);
        // Pointwise also compares the lengths, so the third case demands exactly one entry.
        // FloatEq allows for rounding in the division.
        EXPECT_THAT(chances, testing::Pointwise(testing::FloatEq(), one.chances));
    }
}

TEST_F(PackRules, OfTwoLadderPrizesWithOneNumberOnlyTheFirstCounts) {
    DTClimbingPackRewardPool pool;
    // The key is the pool together with the prize number. Rows 0 and 2 are both 1 and 2, so the
    // later one drops out, while row 3 has the number 2 in another pool and stays.
    for (const auto& [poolID, rewardID] : {std::pair(1, 2), {1, 1}, {1, 2}, {2, 2}}) {
        ClimbingPrize& prize = pool.ClimbingPackRewardPoolData.emplace_back();
        prize.poolID = poolID;
        prize.rewardID = rewardID;
        prize.rewardStage = 1;
    }
    // The message counts rows from 1, so 1 and 3 are the indexes 0 and 2 here.
    ExpectError("rows 1 and 3 have the same key");
    const auto& rows = pool.ClimbingPackRewardPoolData;
    // The rows come ordered by prize number, not by their place in the table. The comparison is by
    // address, which shows that it is the first of the two equal rows that was kept.
    EXPECT_THAT(pool.GetRewardsByStage(1, 1), ElementsAre(&rows[1], &rows[0]));
    EXPECT_THAT(pool.GetRewardsByStage(2, 1), ElementsAre(&rows[3]));
}

// An empty cell becomes 0, and the comma between thousands is passed over, so 1,000 is read as
// 1000 and not as 1.
TEST(AppleLadder, EmptyAndDecoratedCellsOfATextTableAreNumbers) {
    const auto table = RecordText::Read<DTClimbingPackRewardPool>(
        R"({"ClimbingPackRewardPoolData":[{"poolID":3,"packageID":"","raisedWeight":"1,000"}]})");
    const ClimbingPrize& prize = table->ClimbingPackRewardPoolData.at(0);
    EXPECT_THAT((std::array{prize.poolID, prize.packageID, prize.raisedWeight}),
                ElementsAre(3, 0, 1000));
}

// A round does not repeat the cells where the light turns: for three cells it is 0, 1, 2, 1. The
// path to cell 0 of three is two such rounds and then the stop on 0. For cell 3 of four it is one
// round of six and then up to 3. A single cell needs no path.
TEST(AppleLadder, TheLightRunsToAndFroAndStopsOnThePrize) {
    const auto path = &ClimbingPackMainMenu::MarqueePath;
    EXPECT_THAT(path(1, 0), ElementsAre());
    EXPECT_THAT(path(2, 1), ElementsAre(0, 1, 0, 1));
    EXPECT_THAT(path(3, 0), ElementsAre(0, 1, 2, 1, 0, 1, 2, 1, 0));
    EXPECT_THAT(path(4, 3), ElementsAre(0, 1, 2, 3, 2, 1, 0, 1, 2, 3));
}

// The first number is the index of a step, and the count covers the steps behind it until the
// points run out or an offer comes. Behind index 1 stand costs of 5 and 7, so 12 points reach
// both, 11 only the first and 4 none. Behind index 0 an offer follows at once, and behind index 3
// there is nothing, so 99 points reach no step in either case.
TEST(BusyBee, PointsReachToTheNextOffer) {
    const std::vector<SpirePackStepData> steps{
        {false, 10, {}}, {true, 0, {}}, {false, 5, {}}, {false, 7, {}}};
    const struct {
        int paid, points, reached;
    } cases[] = {{0, 99, 0}, {1, 12, 2}, {1, 11, 1}, {1, 4, 0}, {3, 99, 0}};
    for (auto& one : cases)
        EXPECT_EQ(SpirePackModel::AffordableFollowingCount(steps, one.paid, one.points),
                  one.reached);
}
}  // namespace
