/*
 * Checks that rewards are credited when they are added and not when a panel shows them, and that a
 * restart keeps the balance but empties the queue of rewards to show. A board that throws on
 * demand then proves that one failing prop does not hold up the rest of its bundle.
 */
#include "framework/core/Singleton.h"
#include "player/fronts/BoardRecords.h"
#include "tests/player/rewards/RewardTest.h"

namespace {
using Items = std::vector<MergeItemData>;

TEST_F(RewardTest, BelongToThePlayerBeforeTheyAreShown) {
    Rewards().AddNeedGetReward(Coins(100), "test");
    Rewards().AddNeedGetReward(Items{Coins(50), Coins(0), MergeItemData("5|3012|1")}, "test");
    EXPECT_EQ(Player().GetCoinNum(), 150);
    EXPECT_EQ(Rewards().NeedGetRewardCount(), 1) << "one sum; keys of offers are never shown";
    Rewards().AddNeedGetReward(Items(2, MergeItemData::FromSinglePropID(100101)), "test");
    EXPECT_EQ(Rewards().NeedGetRewardCount(), 3) << "props come one by one";
    Rewards().AddRewardWithoutAnim(Diamonds(5), "test", true);
    EXPECT_EQ(Player().GetDiamondNum(), 105);
    EXPECT_EQ(Rewards().NeedGetRewardCount(), 3);

    game.Restart();
    EXPECT_EQ(Player().GetCoinNum(), 150);
    EXPECT_EQ(Rewards().NeedGetRewardCount(), 0);
}

struct BrokenBoard : BoardRecords, Singleton<BrokenBoard> {
    static inline bool isBroken = false;
    void AddExtraAdditionalPropID(int) override {
        if (isBroken) throw std::runtime_error("the board is full");
    }
};

TEST_F(RewardTest, OneThatCannotBeCreditedLeavesTheOthersAlone) {
    BoardRecords::Install<BrokenBoard>();
    BrokenBoard::isBroken = true;
    // The failing prop stands in the middle, so the 7 coins behind it prove that the work goes on
    // after the throw.
    const Items bundle{Diamonds(5), MergeItemData::FromSinglePropID(100101), Coins(7)};
    Rewards().AddNeedGetReward(bundle, "test");
    EXPECT_EQ(Player().GetCoinNum(), 7);
    EXPECT_EQ(Rewards().NeedGetRewardCount(), 2);
    Rewards().AddRewardsWithoutAnim(bundle, "test");
    EXPECT_EQ(Player().GetCoinNum(), 14);
    // The flag is static and would stay set for later tests.
    BrokenBoard::isBroken = false;
}
}  // namespace
