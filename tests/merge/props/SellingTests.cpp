// Props for coins, and the way back.
#include "tests/merge/props/PropTest.h"

namespace {
// The prices must be set before Begin. 102 keeps a price of 0 and can be sold for it, while the -1
// of 201 forbids the sale.
struct Selling : PropTest {
    Selling() {
        props.mergePropData[0].SalePrice = 5;   // 101
        props.mergePropData[5].SalePrice = -1;  // 201
        props.mergePropData.push_back(Prop(302, 3, 2, PropType::Generator_2));
        Begin();
    }
    static int Coins() { return GameManager::PlayerData->GetCoinNum(); }
};

TEST_F(Selling, ASaleCanBeTakenBackOnceAndIsPaidBack) {
    const int coins = Coins();
    const Ref<PropLogic> prop = PutReady(101, 0, 0);
    Touches().SetSelectedProp(prop.Get());
    // The square is kept now because the prop leaves it when it is sold.
    Square* const square = prop->GetSquare();
    EXPECT_EQ(Touches().SellProp(*prop), 5);
    // A prop that is already sold yields no price, and the coins below show that it was paid for
    // only once.
    EXPECT_EQ(Touches().SellProp(*prop), std::nullopt);
    EXPECT_EQ(Coins(), coins + 5);
    EXPECT_EQ(Text(), "");
    EXPECT_EQ(Touches().GetSelectedProp(), nullptr);

    EXPECT_TRUE(Touches().CancelSellProp(*prop, square));
    // A second return must fail, or the five coins would be taken twice.
    EXPECT_FALSE(Touches().CancelSellProp(*prop, square));
    EXPECT_EQ(Coins(), coins);
    EXPECT_EQ(Text(), "101 at 0,0");
    EXPECT_EQ(Touches().GetSelectedProp(), prop.Get());
}

TEST_F(Selling, WithoutThePriceThePropStaysSold) {
    const Ref<PropLogic> prop = PutReady(101, 0, 0);
    Touches().SellProp(*prop);
    // This spends the five coins of the sale too, so the price can't be paid back and the square
    // stays empty.
    GameManager::PlayerData->UseCoin(Coins());
    EXPECT_FALSE(Touches().CancelSellProp(*prop, &At(0, 0)));
    EXPECT_EQ(Text(), "");
}

TEST_F(Selling, ATakenSquareIsReplacedByTheFirstFreeOne) {
    const Ref<PropLogic> prop = PutReady(102, 1, 1);
    EXPECT_EQ(Touches().SellProp(*prop), 0);
    PutReady(101, 1, 1);
    PutReady(101, 0, 0);
    // A reserved square counts as taken. With 1,1 and 0,0 filled and 0,1 reserved, 102 comes back
    // at 0,2.
    At(0, 1).SetReserved(true);
    EXPECT_TRUE(Touches().CancelSellProp(*prop, &At(1, 1)));
    EXPECT_EQ(Text(), "101 at 0,0; 102 at 0,2; 101 at 1,1");
}

TEST_F(Selling, AGeneratorGoesOnlyWhenThePlayerHasHadABetterOne) {
    EXPECT_TRUE(Touches().CanSell(101));
    EXPECT_FALSE(Touches().CanSell(201));
    EXPECT_FALSE(Touches().CanSell(301));
    const Ref<PropLogic> better = PutReady(302, 0, 0);
    // Having had the better generator is what counts: 301 may be sold though 302 has left the
    // board. 302 itself has none above it.
    Board().ReleaseProp(better.Get(), false);
    EXPECT_TRUE(Touches().CanSell(301));
    EXPECT_FALSE(Touches().CanSell(302));
}

TEST_F(Selling, APropThatMergesCannotBeSold) {
    const Ref<PropLogic> prop = PutReady(101, 0, 0);
    prop->SetPetrified(true);
    const int coins = Coins();
    // The refusal is an empty result and not a price of 0, which would be a sale.
    EXPECT_EQ(Touches().SellProp(*prop), std::nullopt);
    EXPECT_EQ(Coins(), coins);
}
}  // namespace
