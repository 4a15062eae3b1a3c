// A player who drags without aim or patience, and quits now and then. Two loaves make one that is
// worth both: whatever happens, the bread on the board and the coins in the purse are worth the
// same.
#include "engine/base/Chance.h"
#include "tests/merge/props/PropTest.h"

namespace {
// Bread and coins are weighed in one unit, so that merging, selling, buying back and restarting
// can all be checked by one sum.
struct RestlessPlayer : PropTest {
    static constexpr int Loaves = 20, Price = 3;
    Ref<PropLogic> sold;
    Ref<Square> soldFrom;

    RestlessPlayer() {
        rows = 5, columns = 6;
        // The price doubles with each level, 3 and then 6, just as two loaves merge into one.
        // Without that a sale after a merge would change the sum.
        for (MergePropData& row : props.mergePropData)
            if (row.Series == 1) row.SalePrice = Price << (row.Level - 1);
        Begin();
    }
    // The id gives the level: 101 is worth 1, 103 is worth 4. This holds only for the bread
    // series, whose ids follow one another from 101.
    static int Worth(int propId) { return 1 << (propId - 101); }
    static int WorthOfBoard() {
        int worth = 0;
        for (const Square* square : Board().GetSquares().All()) {
            const PropLogic* prop = square->GetFilledProp();
            if (!prop) continue;
            // Square and prop must name each other, or a prop could be counted on a square that it
            // has left.
            EXPECT_EQ(prop->GetSquare(), square);
            worth += Worth(prop->propId);
        }
        return worth;
    }
    Vector2 AnyPoint() {
        const Vector2 aside(Chance::Range(-0.6f, 0.6f), Chance::Range(-0.6f, 0.6f));
        return PointOf(Chance::Range(0, rows), Chance::Range(0, columns), aside);
    }
    // The wait is short and random and doesn't settle the board, so the next touch can come while
    // props still move.
    void Wait(int frames) {
        for (int i = Chance::Range(0, frames); i > 0; --i) Frame();
    }
    void DragSomewhere() {
        Press(AnyPoint());
        for (int i = Chance::Range(0, 5); i > 0; --i) Move(AnyPoint());
        LetGo(AnyPoint());
        Wait(12);
    }
    void SellOrTakeBack() {
        // Only one sale is remembered. While taking it back fails, for want of coins for example,
        // nothing else is sold.
        if (sold && Touches().CancelSellProp(*sold, soldFrom.Get())) {
            sold = nullptr;
        } else if (PropLogic* prop = Touches().GetSelectedProp(); prop && !sold) {
            soldFrom = prop->GetSquare();
            if (Touches().SellProp(*prop)) sold = prop;
        }
    }
};

TEST_F(RestlessPlayer, LosesAndGainsNothing) {
    // A fixed seed repeats the same moves, so that a failure can be played again.
    Chance::Seed(7);
    for (int i = 0; i < Loaves; ++i) {
        const Square* free = Board().GetRandomEmptySquare();
        Put(101, free->row, free->col);
    }
    Frame();
    const int coins = GameManager::PlayerData->GetCoinNum();
    const auto worth = [&] {
        return WorthOfBoard() * Price + GameManager::PlayerData->GetCoinNum() - coins;
    };
    for (int move = 0; move < 3000; ++move) {
        switch (Chance::Range(0, 40)) {
            case 0:
            case 1:
                SellOrTakeBack();
                break;
            case 2:
                Frame();
                // The sale is forgotten with the old board, so the new one isn't asked to take it
                // back.
                sold = nullptr;
                Begin();
                break;
            case 3:  // more bread
                // The square is looked for before paying. Three coins become a loaf worth three,
                // which leaves the sum at 60.
                if (Square* free = Board().GetRandomEmptySquare();
                    free && GameManager::PlayerData->UseCoin(Price))
                    Put(101, free->row, free->col);
                break;
            default:
                DragSomewhere();
        }
        ASSERT_EQ(worth(), Loaves * Price) << "after move " << move << ": " << Text();
    }
}
}  // namespace
