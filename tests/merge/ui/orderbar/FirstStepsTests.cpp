// A new player's first minutes, with nothing but a finger.
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "tests/harness/EagerPlayer.h"
#include "tests/harness/Screens.h"
#include "tests/merge/PlayTest.h"

namespace {
// The numbers carry the merge order: two props of one number give the next number up, so a
// BasketPart becomes a Basket in three merges, 101551 to 101554. Make counts down by the same
// rule.
constexpr int BasketPart = 101551, Basket = 101554, Dough = 101580;

struct FirstSteps : PlayTest {
    // Those that can be picked up.
    static std::vector<Square*> Find(int propId) {
        std::vector<Square*> found;
        for (int row = 0; row < MergeMainBoard::Rows; ++row)
            for (int column = 0; column < MergeMainBoard::Columns; ++column)
                if (const auto prop = PropAt(row, column);
                    prop && prop->propId == propId &&
                    MergeComponent::CanSubmitPropForMergeTask(prop.Get()))
                    found.push_back(&At(row, column));
        return found;
    }
    void Drag(const Square& from, const Square& to) {
        DragSquare(from.row, from.col, to.row, to.col);
    }
    void CloseWhatPopsUp() {
        if (!GameManager::UI->IsHasFormInGroup("PopupUI")) return;
        game.Pass(3);
        game.Back();
        game.Pass(3);
    }
    // Works downwards: for a prop that is short it makes two of the number below and drags one
    // onto the other, until it comes to Dough, which is tapped out of the basket. Props already on
    // the board count, and from none at all a 101583 takes eight doughs. Ten rounds without enough
    // of them end the test.
    void Make(int propId, std::size_t count = 1) {
        for (int tries = 0; Find(propId).size() < count; ++tries) {
            ASSERT_LT(tries, 10) << Text();
            if (propId == Dough) {
                TapSquare(Find(Basket).at(0)->row, Find(Basket).at(0)->col);
            } else {
                // A failed ASSERT leaves just the call it stands in. Without this check the outer
                // call would go on and index a list that may hold fewer than two squares.
                ASSERT_NO_FATAL_FAILURE(Make(propId - 1, 2));
                Drag(*Find(propId - 1)[0], *Find(propId - 1)[1]);
            }
        }
    }
};

TEST_F(FirstSteps, FromTheWaitingPropsToTheThirdOrder) {
    MergeTopBar& bar = *Form().gameTopBar;
    for (int tap = 0; tap < 2; ++tap) {
        game.TapOn(bar.GetAdditionalPropUnit()->GetObject());
        Settle();
    }
    Drag(*Find(BasketPart).at(0), *Find(BasketPart).at(1));
    // Takes the 101552 to square (5, 3), and the next drag carries the result on to (5, 4), where
    // the basket has to come out.
    Drag(*Find(BasketPart + 1).at(0), At(5, 3));
    Drag(At(5, 3), At(5, 4));
    CloseWhatPopsUp();
    ASSERT_EQ(Find(Basket).size(), 1u) << Text();

    for (const auto& [order, bread] :
         {std::pair{10301, 101581}, {10302, 101582}, {10303, 101583}}) {
        ASSERT_NO_FATAL_FAILURE(Make(bread));
        ASSERT_TRUE(bar.GetFirstTaskUnitClaimBtnTrans()) << order;
        game.TapOn(bar.GetFirstTaskUnitClaimBtnTrans()->GetObject());
        game.Pass(4);
        EXPECT_TRUE(GameManager::MergeTask->GetFinishedMergeTaskIds().contains(order));
    }
    EagerPlayer(game).GetBackToTheBoard();  // through the second level's presentation
    EXPECT_EQ(Player().GetCurCoin(), 9 + 16 + 27);
    EXPECT_TRUE(bar.FindTaskUnit(10401));
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(GameRun::OpenStep(), "");
}
}  // namespace
