/*
 * Checks that a reward belongs to the player as soon as it is handed to the reward manager, while
 * showing it is a separate matter kept in a queue. The tests compare the player's balances with
 * NeedGetRewardCount, go through the kinds of reward one at a time, and let one of them fail
 * within a bundle.
 */
#include "cards/CardCollectionModel.h"
#include "framework/core/Singleton.h"
#include "player/fronts/BoardRecords.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/rewards/RewardTest.h"

namespace {
using Items = std::vector<MergeItemData>;

TEST_F(RewardTest, BelongToThePlayerBeforeTheyAreShown) {
    Rewards().AddNeedGetReward(Coins(100), "test");
    Rewards().AddNeedGetReward(Items{Coins(50), Coins(0), MergeItemData("5|3012|1")}, "test");
    EXPECT_EQ(Player().GetCoinNum(), 150);
    EXPECT_EQ(Rewards().NeedGetRewardCount(), 1) << "one sum; keys of offers are never shown";
    // Two props add two entries to the single one for coins: 1 + 2 = 3.
    Rewards().AddNeedGetReward(Items(2, MergeItemData::FromSinglePropID(100101)), "test");
    EXPECT_EQ(Rewards().NeedGetRewardCount(), 3) << "props come one by one";
    Rewards().AddRewardWithoutAnim(Diamonds(5), "test", true);
    // The player starts with 100 diamonds. This path credits at once and leaves the queue as it
    // was.
    EXPECT_EQ(Player().GetDiamondNum(), 105);
    EXPECT_EQ(Rewards().NeedGetRewardCount(), 3);

    game.Restart();
    EXPECT_EQ(Player().GetCoinNum(), 150);
    // The balance survives a restart, the queue does not. Nothing is lost, since its rewards were
    // already credited.
    EXPECT_EQ(Rewards().NeedGetRewardCount(), 0);
}

TEST_F(RewardTest, EachKindReachesItsOwnerAndNothingElse) {
    // Pairs a reward with the counter it should raise. The gain is not simply the last number of
    // the string: "5|8101|3" raises its counter by 1.
    const struct {
        const char* reward;
        int (*owned)();
        int gain;
    } kinds[] = {
        {"2|100101|2", [] { return int(Player().GetAllAdditionalPropIds().size()); }, 2},
        {"1|1001|3", [] { return Player().GetExp(); }, 3},
        {"1|1002|3", [] { return Player().GetCoinNum(); }, 3},
        {"1|1003|3", [] { return Player().GetDiamondNum(); }, 3},
        {"1|1004|3", [] { return Player().GetEnergy(); }, 3},
        {"1|10000|3", [] { return Player().GetMurmelCoin(); }, 3},
        {"1|1007|3", [] { return Player().GetAccelerateItem(); }, 3},
        {"3|1|2", [] { return Player().GetStorageCapacity(); }, 2},
        {"5|8101|3",
         [] { return CardCollectionModel::Instance().Data.pendingGuaranteeCardPackToken; }, 1},
        {"21|5|2", [] { return CardCollectionModel::Instance().GetJokerCardV2Num(); }, 2},
    };
    for (const bool isSyncData : {false, true}) {
        for (auto& credited : kinds) {
            std::vector<int> wanted, owned;
            // Taken before the reward is added: each counter as it stands, with the gain on the
            // credited one alone. Comparing whole lists also catches a reward that leaks into
            // another counter.
            for (auto& kind : kinds)
                wanted.push_back(kind.owned() + (&kind == &credited ? kind.gain : 0));
            Rewards().AddRewardWithoutAnim(MergeItemData(credited.reward), "test", isSyncData);
            // When the call was not asked to sync, it is done by hand before the counters are
            // read.
            if (!isSyncData) Player().SyncAllItemData();
            for (auto& kind : kinds) owned.push_back(kind.owned());
            EXPECT_EQ(owned, wanted) << credited.reward;
        }
    }
}

struct BrokenBoard : BoardRecords, Singleton<BrokenBoard> {
    static inline bool isBroken = false;
    void AddExtraAdditionalPropID(int) override {
        if (isBroken) throw std::runtime_error("the board is full");
    }
};

TEST_F(RewardTest, OneThatCannotBeCreditedLeavesTheOthersAlone) {
    ExpectError("the board is full");
    BoardRecords::Install<BrokenBoard>();
    BrokenBoard::isBroken = true;
    // The prop that fails stands in the middle, so the coins behind it show that the rest is still
    // handled.
    const Items bundle{Diamonds(5), MergeItemData::FromSinglePropID(100101), Coins(7)};
    Rewards().AddNeedGetReward(bundle, "test");
    EXPECT_EQ(Player().GetCoinNum(), 7);
    // Diamonds and coins are queued; the prop that could not be credited is not.
    EXPECT_EQ(Rewards().NeedGetRewardCount(), 2);
    Rewards().AddRewardsWithoutAnim(bundle, "test");
    // The path without animation has to pass over the failure too: 7 + 7 = 14.
    EXPECT_EQ(Player().GetCoinNum(), 14);
    // The flag is static and would otherwise stay set for later tests.
    BrokenBoard::isBroken = false;
}
}  // namespace
