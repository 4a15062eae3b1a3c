// The stars of the card packs that orders carry.
#include <gmock/gmock.h>

#include "cards/doubling/DoubleCardPackActivityModel.h"
#include "cards/tables/CardPackTables.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "merge/ui/orderbar/rewards/MergeTaskRewardStage.h"
#include "tables/DataTableComponent.h"
#include "tests/cards/Collector.h"

namespace {
// Orders are dealt packs from progress that is kept in the saved data, so the outcome depends on
// how many came before. The fixture sets the table and all four counters to a known start.
struct OrderPacks : Collector {
    // In each step of earning, every second one brings a better pack.
    OrderPacks() {
        // The ids of both lists below lie within 10000 to 20000. Halves add up to exactly 1 as
        // floats, so no rounding can shift a pack to a later order.
        TableOf<DTCardPackProgress>()->cardPackProgressData = {
            {1, 10000, 20000, 0.5f, 0.5f, 0.5f, 0.5f}};
        Saved().star1Progress = Saved().star2Progress = 0;
        Saved().star4Progress = Saved().star5Progress = 0;
    }
    // The sequence matters, because each deal moves the progress that the next one starts from.
    static std::vector<int> Deal(const std::vector<int>& orderIDs) {
        std::vector<int> stars;
        for (const int orderID : orderIDs) stars.push_back(Manager().OnGetTask(orderID));
        return stars;
    }
    const std::vector<int> normal{10901, 10902, 10903, 10904, 10905, 10906, 11001, 11002};
    const std::vector<int> hard{10907, 11007, 11107, 11207, 11307};
};

TEST_F(OrderPacks, NormalOrdersEarnUpToTwoStarsAndHardOnesThreeToFive) {
    // Orders 2 and 6 reach one star; orders 4 and 8 make the second step as well and get two. Hard
    // orders start from 3 and climb by the same rhythm to 4 and 5.
    EXPECT_THAT(Deal(normal), testing::ElementsAre(0, 1, 0, 2, 0, 1, 0, 2));
    EXPECT_THAT(Deal(hard), testing::ElementsAre(3, 4, 3, 5, 3));
    EXPECT_EQ(Manager().GetTaskStarNum(hard[3]), 5);
    // Dealing order 11207 once more must not replace its stored stars, though the progress has
    // moved on.
    Deal({hard[3]});
    EXPECT_EQ(Manager().GetTaskStarNum(hard[3]), 5) << "the first deal counts";
}

TEST_F(OrderPacks, NothingIsDealtWithoutARowOrBelowLevelSeven) {
    // 9999 is just below the range of the only progress row.
    EXPECT_THAT(Deal({9999}), testing::ElementsAre(0));
    SetLevel(6);
    EXPECT_THAT(Deal(hard), testing::Each(0));
    // Below level 7 the orders do not even count towards later packs.
    EXPECT_EQ(Saved().star4Progress, 0);
}

TEST_F(OrderPacks, TheOrdersWithTheHighestScoresCarryTheBest) {
    std::vector<std::pair<int, int>> orders;  // score and id
    for (const int orderID : GameManager::MergeTask->GetCurrentMergeTaskIds())
        orders.emplace_back(GameManager::MergeTask->GetRow(orderID)->Score, orderID);
    // Ascending by score, and by id where scores are equal.
    std::ranges::sort(orders);
    // With fewer than three orders, the two that start with packs would be the same two that must
    // end with them.
    ASSERT_GE(orders.size(), 3u);
    Saved().taskID2StarNumDic = {};
    // The best pack starts on the order with the lowest score, so it has to move all the way up.
    Saved().taskID2StarNumDic[orders[0].second] = 5;
    Saved().taskID2StarNumDic[orders[1].second] = 2;
    Manager().ReasignTaskStarAmongCurrentTasks();
    std::vector<int> stars;
    for (const auto& order : orders) stars.push_back(Manager().GetTaskStarNum(order.second));
    std::vector<int> expected(orders.size());
    // Only the two packs that were there are handed out again; the other orders stay at 0.
    expected[orders.size() - 2] = 2;
    expected.back() = 5;
    EXPECT_EQ(stars, expected);
}

TEST_F(OrderPacks, AnOrderThatIsOpenWhenTheNextAlbumBeginsKeepsItsPack) {
    // Compares score first and then id, as the sort above does.
    const int best = *std::ranges::max_element(
        GameManager::MergeTask->GetCurrentMergeTaskIds(), {},
        [](int id) { return std::pair(GameManager::MergeTask->GetRow(id)->Score, id); });
    Saved().taskID2StarNumDic[best] = 5;
    // The entry was put straight into the data, so it is stored before the player leaves.
    CardCollectionModel::Instance().SaveToLocal();
    const int season = Saved().scheduleID;
    visitor.ComeBackAt(visitor.Now().AddDays(8 * 7));
    visitor.GoToBoard();
    // Without a new season the last check would prove nothing.
    ASSERT_GT(Saved().scheduleID, season);
    EXPECT_EQ(Manager().GetTaskStarNum(best), 5);
}

TEST_F(OrderPacks, ARoundOfTheMastersTakesThePacksOfItsLastOrdersAlong) {
    // 1000 and 1999 are the edges of the range that is cleared, 999 and 2000 their neighbours
    // outside. 1500 lies within but is named as one to keep.
    for (const int orderID : {999, 1000, 1500, 1999, 2000}) Saved().taskID2StarNumDic[orderID] = 1;
    Manager().RemoveAllMergeMastersTaskStarNum({1500});
    for (const auto& [orderID, isKept] :
         std::map<int, bool>{{999, true}, {1000, false}, {1500, true}, {1999, false}, {2000, true}})
        EXPECT_EQ(Saved().taskID2StarNumDic.contains(orderID), isKept) << orderID;
}

// An order with a card pack, and what the reward area says from the tap until all has landed.
struct ServedPack : Collector {
    // Set after the Collector base has run, so the orders of the restarted game are there to
    // choose from.
    const int order = GameManager::MergeTask->GetCurrentMergeTaskIds().back();  // pays no props

    // The pack is stored first and the refresh fired after it. Waiting props are cleared so that
    // the reward area starts empty, which the tests rely on for their first "".
    ServedPack() {
        Saved().taskID2StarNumDic[order] = 3;
        GameManager::Event->Fire(CommonEventType::ForceRefreshMergeTask);
        visitor.GoToBoard();
        MergeModel::Instance().DEBUG_ClearWaitingPropIdList();
        GameManager::Event->Fire(AdditionalPropAddEventArgs{});
        game.Pass(3);
    }
    // A missing bar or area reads as "" too, just like an empty area.
    static std::string InArea() {
        const MergeTopBar* bar = MergeTopBar::Find();
        const AdditionalPropUnit* area = bar ? bar->GetAdditionalPropUnit() : nullptr;
        return area ? area->numText->GetText() : "";
    }
    static int CountFlyingPacks() {
        const auto icons = MergeTopBar::Find()->GetObject().FindAllBeneath<MergeTaskRewardStage>();
        return static_cast<int>(std::ranges::count_if(
            icons, [](const auto* icon) { return icon->GetItem().IsCardPack(); }));
    }
    // Notes the text at the start and then each change, frame by frame: "", "", "1", "1" gives "",
    // "1". A number that flickers would show up as extra entries.
    std::vector<std::string> WatchArea(double seconds) {
        std::vector<std::string> seen{InArea()};
        for (const double end = Clock::Time() + seconds; Clock::Time() < end; game.Frame())
            if (InArea() != seen.back()) seen.push_back(InArea());
        return seen;
    }
};

TEST_F(ServedPack, IsSeenInTheRewardAreaOnceItHasLanded) {
    ASSERT_TRUE(visitor.ServeOrderAtOnce(order));
    EXPECT_THAT(WatchArea(5), testing::ElementsAre("", "1"));
}

TEST_F(ServedPack, IsSeenTwiceOnceBothHaveLandedWhilePacksAreDoubled) {
    // Ten minutes from now, well beyond the seconds the test takes.
    DoubleCardPackActivityModel::Instance().Data.currentActivityEndTimestamp =
        TimeUtil::GetRecentTimeStampInSeconds() + 600;
    ASSERT_TRUE(visitor.ServeOrderAtOnce(order));
    // Stops at the first text that appears. It must be "2" at once, with no pack still in the air,
    // so a "1" in between would fail.
    ASSERT_TRUE(game.Until([] { return InArea() != ""; }, 5));
    EXPECT_EQ(CountFlyingPacks(), 0);
    EXPECT_EQ(InArea(), "2");
}

// Before its flight, and in it.
struct InterruptedPack : ServedPack, testing::WithParamInterface<double> {};
// The values are seconds between serving and the refresh. The empty first argument leaves the
// suite without a prefix.
INSTANTIATE_TEST_SUITE_P(, InterruptedPack, testing::Values(0.1, 1.2));

// The refresh must neither lose the pack nor count it twice.
TEST_P(InterruptedPack, IsSeenAlthoughItsCardComesAnew) {
    ASSERT_TRUE(visitor.ServeOrderAtOnce(order));
    game.Pass(GetParam());
    GameManager::Event->Fire(CommonEventType::ForceRefreshMergeTask);
    EXPECT_THAT(WatchArea(5), testing::ElementsAre("", "1"));
}
}  // namespace
