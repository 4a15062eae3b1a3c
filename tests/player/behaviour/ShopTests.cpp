/*
 * Checks when the daily shop renews its goods and counters, and when two energy offers appear. The
 * fixture opens the shop at the very start of a game day; the tests then move the clock, swap the
 * goods that would be drawn and look again. Looking is not passive: the getters themselves renew
 * what is due, so the order of looks, clock changes and swaps matters. A changed id means a new
 * draw, and a purchase counter back at 0 means a renewal.
 */
#include "player/level/PlayerLevelModel.h"
#include "services/experiments/ABTestModel.h"
#include "tests/player/behaviour/BehaviourTest.h"

namespace behaviour {
namespace {
struct Shop : Behaviour {
    Shop() {
        // Exactly the start of a game day, so the next renewal of the second area falls at 22:00.
        At(DateTime::Of(2026, 5, 4, 16));
        Model().Refresh();
    }
    static std::vector<int> Area2() { return Model().GetDailyPropArea2IDArray(); }
};

TEST_F(Shop, RenewsTheSecondAreaFourTimesADayAndAllAfterADay) {
    const auto buyOfEach = [] {
        Model().RecordDailyPropBuy(1, 0);
        Model().RecordDailyPropBuy(2, 0);
        Model().RecordDailyPropBuy(3, 0);
        // Neither area 3 nor place 99 exists; both calls must leave the counters as they are.
        Model().RecordDailyPropBuy(2, 99);
        Model().AddNormalBarBuyTimes(5);
    };
    const auto bought = [] {
        return std::vector{Model().GetDailyPropArea1BuyTimes(0),
                           Model().GetDailyPropArea2BuyTimes(0), Model().GetNormalBarBuyTimes(5)};
    };
    using Counts = std::vector<int>;
    buyOfEach();
    EXPECT_EQ(bought(), (Counts{1, 1, 1}));
    At(DateTime::Of(2026, 5, 4, 21, 59, 59));
    EXPECT_EQ(bought(), (Counts{1, 1, 1}));
    // The second area renews at the full six hours, but the rest goes only after more than a day:
    // at exactly 24 hours the first area and the bar still read 1, one second later 0.
    At(DateTime::Of(2026, 5, 4, 22));
    EXPECT_EQ(bought(), (Counts{1, 0, 1}));
    At(DateTime::Of(2026, 5, 5, 16));  // to the second a day
    EXPECT_EQ(bought(), (Counts{1, 0, 1}));
    At(DateTime::Of(2026, 5, 5, 16, 0, 1));
    EXPECT_EQ(bought(), (Counts{0, 0, 0}));
}

// The look in 2030 puts the next renewal years ahead. Back in 2026 a renewal that far off is
// dropped and the goods are drawn at once. That draw happens at 17:00, yet the next one is due at
// 22:00, so renewals keep to fixed hours instead of counting six from the last draw.
TEST_F(Shop, AClockThatWasSetBackDoesNotFreezeTheSecondArea) {
    At(DateTime::Of(2030, 1, 1));
    EXPECT_EQ(Area2().front(), 1);
    At(DateTime::Of(2026, 5, 4, 17));
    Goods::Instance().area2 = {6, 5, 4, 3, 2, 1};
    EXPECT_EQ(Area2().front(), 6);
    Goods::Instance().area2 = {1, 2, 3, 4, 5, 6};
    At(DateTime::Of(2026, 5, 4, 16, 59));  // a small correction renews nothing
    EXPECT_EQ(Area2().front(), 6);
    At(DateTime::Of(2026, 5, 4, 22));
    EXPECT_EQ(Area2().front(), 1);
}

// Otherwise the limits of what may be bought would fall with every look at the shop.
TEST_F(Shop, APlaceThatNothingFitsDoesNotRenewTheOthers) {
    Goods::Instance().area2 = std::vector<int>(6);  // the shop is still closed
    Model().ManualRefreshArea2PropIDArray();
    EXPECT_EQ(Area2(), std::vector<int>(6));
    Goods::Instance().area2 = {1, 2, 3, 4, 5, 0};
    EXPECT_EQ(Area2(), (std::vector<int>{1, 2, 3, 4, 5, 0}));
    Model().RecordDailyPropBuy(2, 0);
    Goods::Instance().area2 = {5, 4, 3, 2, 1, 0};
    EXPECT_EQ(Area2(), (std::vector<int>{1, 2, 3, 4, 5, 0}));
    EXPECT_EQ(Model().GetDailyPropArea2BuyTimes(0), 1);
    Goods::Instance().area2 = {5, 4, 3, 2, 1, 6};
    EXPECT_EQ(Area2().back(), 0) << "the place waits for the next renewal";
    EXPECT_EQ(Model().GetDailyPropArea2BuyTimes(0), 1);
    At(DateTime::Of(2026, 5, 4, 22));
    EXPECT_EQ(Area2().back(), 6);
    EXPECT_EQ(Model().GetDailyPropArea2BuyTimes(0), 0);
}

// The day begins while the tables still load.
TEST_F(Shop, GoodsThatTheTableCouldNotGiveYetComeWithTheFirstLook) {
    GameManager::DataTable->DestroyDataTable<DTShopRandomGoods>();
    At(DateTime::Of(2026, 5, 5, 16));
    Model().RecordDailyPropBuy(1, 0);
    Model().Refresh();
    // 0 marks goods that are still owed. The purchase made meanwhile does not count, so the free
    // item is still there when the first look draws the goods.
    EXPECT_EQ(Record().ShopData.refreshTimeStamp, 0);
    EXPECT_TRUE(Model().FreeDailyPropAvailable());
    EXPECT_EQ(Record().ShopData.refreshTimeStamp, Now());
}

struct LadderDay {
    int level, setting;
    const char* days;  // from Sunday on
};
struct EndlessEnergy : Behaviour, testing::WithParamInterface<LadderDay> {};
TEST_P(EndlessEnergy, IsOfferedOnSomeWeekdays) {
    ABTestModel::Instance().Data.endlessEnergySchedule_20260305 = GetParam().setting;
    PlayerLevelModel::Instance().SetAnimLevel(GetParam().level);
    std::string days;
    // 3 May 2026 is a Sunday, and at 17:00 the game day of that date has already begun.
    for (int day = 3; day < 10; ++day) {
        At(DateTime::Of(2026, 5, day, 17));
        Model().Refresh();
        days += Model().GetTodayUseEndlessRewardPanel() ? 'x' : '-';
    }
    EXPECT_EQ(days, GetParam().days);
}
// Level 5 gets nothing under setting 0, level 6 does. Setting 0 gives Sunday, Wednesday and
// Friday, 1 adds Monday, 2 leaves Wednesday alone and 3 offers nothing.
INSTANTIATE_TEST_SUITE_P(Settings, EndlessEnergy,
                         testing::Values(LadderDay{5, 0, "-------"}, LadderDay{6, 0, "x--x-x-"},
                                         LadderDay{6, 1, "xx-x-x-"}, LadderDay{6, 2, "---x---"},
                                         LadderDay{6, 3, "-------"}));

// A purchase adds 2 up to a limit of 6, and a period without one takes 1 away: 6, 5, 4, then 6
// again. The offer ends 60 seconds after the moment passed in.
TEST_F(Shop, MoreEnergyBecomesDearerWhileItIsBought) {
    std::vector<int> steps;
    for (const bool bought : {true, true, true, true, false, false, true}) {
        Record().ShopData.energyPackBoughtInThisPeriod = bought;
        Model().TriggerMoreEnergyPack(1000);
        steps.push_back(Record().ShopData.moreEnergyPackBuyCondition);
    }
    EXPECT_EQ(steps, (std::vector<int>{2, 4, 6, 6, 5, 4, 6}));
    EXPECT_EQ(Record().ShopData.moreEnergyPackEndTimeStamp, 1060);
}
}  // namespace
}  // namespace behaviour
