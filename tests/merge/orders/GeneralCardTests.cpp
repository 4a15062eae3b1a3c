/*
 * Plays a single order card, built on GeneralMergeTaskUnit, through its claim. The fixture
 * registers the card type, spawns it in the bar by name and puts one of the two asked pretzels on
 * the board. Claim adds the other to storage, so one press has to take from both places. The tests
 * then either let the claim run out or remove the card in the middle of it.
 */
#include "engine/scene/Scene.h"
#include "merge/orders/cards/GeneralMergeTaskUnit.h"
#include "tests/harness/Screens.h"
#include "tests/merge/orders/OrderPlayTest.h"

namespace {
constexpr int Pretzel = 101583, Price = 40;

struct PretzelCard : GeneralMergeTaskUnit {
    std::vector<MergeItemData> InitTaskTargetsList() override { return {{2, Pretzel, 2}}; }
    std::vector<MergeItemData> InitRewardList() override {
        return {MergeItemData::CointItemData(Price)};
    }
};

struct GeneralCardTest : OrderPlayTest {
    Ref<PretzelCard> card;
    const int coins = Player().GetCoinNum();

    GeneralCardTest() {
        Scene::Register<PretzelCard>();
        missing.Allow("PretzelCard");
        Bar().SpawnContentUnit("PretzelCard");
        Put(Pretzel, 0, 0);
        Settle();
        card = Bar().GetGameBarUnit("PretzelCard")->As<PretzelCard>();
    }
    void Claim() {
        Store(Format("ID|{0}", Pretzel));
        ASSERT_TRUE(card->IsComplete());
        card->m_ClaimButton->Press();
    }
};

TEST_F(GeneralCardTest, AClaimTakesFromBoardAndStoragePaysAndLeaves) {
    EXPECT_FALSE(card->IsComplete());
    Claim();
    // The coins are credited at the press, while the card still stands behind the mask.
    EXPECT_EQ(Player().GetCoinNum(), coins + Price);
    EXPECT_TRUE(Screens::IsMasked());
    ASSERT_TRUE(game.Until([] { return !Bar().GetGameBarUnit("PretzelCard"); }, 6));
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(Text(), "");
    EXPECT_EQ(Player().GetStorageRecentNum(), 0);
    EXPECT_EQ(Player().GetCurCoin(), coins + Price);
}

TEST_F(GeneralCardTest, ACardRemovedInItsClaimDropsTheMaskAndItsSuccessorStays) {
    Claim();
    Bar().UnspawnGameBarUnit(card->GetLogic());
    EXPECT_FALSE(Screens::IsMasked());
    Bar().SpawnContentUnit("PretzelCard");
    // As long as the other test gives a claim to end, so a leftover step of the removed card would
    // have hit its successor by now.
    game.Pass(6);
    EXPECT_TRUE(Bar().GetGameBarUnit("PretzelCard"));
    EXPECT_EQ(Player().GetCoinNum(), coins + Price);
}
}  // namespace
