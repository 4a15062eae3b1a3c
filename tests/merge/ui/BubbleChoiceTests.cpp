// Which bubbles a selection brings up.
#include "merge/orders/MergeTaskComponent.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/board/MergeMainBoardBubbleIndicatorManager.h"
#include "merge/ui/bubbles/GeneratorCooldownBubbleIndicator.h"
#include "tests/merge/ui/BarTest.h"

namespace {
struct BubbleChoice : BarTest {
    static constexpr int Dish = 200037;  // dough and a tulip, from the oven
    static constexpr int OrderOfTheDish = 10702;

    // Accepting the order makes the dish a wanted one, and the reward index of 14 lets the bubbles
    // come up. With 13 a selected material brings up none, as the first test shows at its end.
    BubbleChoice() {
        GameManager::MergeTask->AcceptMergeTasks({OrderOfTheDish});
        Player().SetOrderSingleWaveRewardIndexAndProgress(14, 0);
    }
    static auto& Manager() { return *Form().bubbleIndicatorManager; }
    // "101581 over 2,2; "
    static std::string Bubbles() {
        std::string text;
        // Bubbles are matched to squares by position alone. One that stands more than 0.001 from a
        // square's centre is left out of the text, so an empty string means that none stands on a
        // square.
        for (auto* bubble : Manager().GetObject().FindAllBeneath<BubbleIndicatorBase>()) {
            for (const Square* square : Board().GetSquares().All()) {
                const Vector2 apart =
                    square->GetTransform().GetPosition() - bubble->GetTransform().GetPosition();
                if (apart.Length() > 0.001f) continue;
                text += Format("{0} over {1},{2}; ", bubble->imageOnBubble->GetPropId(),
                               square->row, square->col);
            }
        }
        return text;
    }
    // Square 8,0 is the staging place: each material is put there and dragged into the instrument
    // before the next one needs the square.
    void Fill(int row, int column, std::initializer_list<int> materials) {
        for (int material : materials) {
            Put(material, 8, 0);
            DragSquare(8, 0, row, column);
        }
    }
};

TEST_F(BubbleChoice, EachInstrumentThatTakesTheMaterialSaysSoForAWhile) {
    Put(Oven, 2, 2);
    Put(Oven + 1, 2, 5);
    Select(Flatbread);
    EXPECT_EQ(Bubbles(), "101581 over 2,2; 101581 over 2,5; ");
    Settle();
    EXPECT_EQ(Bubbles(), "");

    // The faded bubbles stay beneath the manager and are used again. A second tap therefore shows
    // them without raising the child count.
    const int made = Manager().GetObject().ChildCount();
    TapSquare(4, 3);
    EXPECT_NE(Bubbles(), "");
    EXPECT_EQ(Manager().GetObject().ChildCount(), made);
    // Taking the prop in hand and moving it hides the bubbles at once, within a single frame.
    game.Press(PointOf(4, 3));
    game.Move(PointOf(5, 3));
    game.Frame();
    EXPECT_EQ(Bubbles(), "");
    game.Release();
    game.Pass(3);

    Player().SetOrderSingleWaveRewardIndexAndProgress(13, 0);
    Select(Herbs, 7, 0);
    EXPECT_EQ(Bubbles(), "");
}

TEST_F(BubbleChoice, WithoutATakerTheMaterialShowsTheInstrumentThatItNeeds) {
    Select(Flatbread);
    EXPECT_EQ(Bubbles(), "101654 over 4,3; ");
    EXPECT_FALSE(Manager().instrumentBubble->exclamationMark->IsActive());

    // The only instrument on the board already holds wheat and cannot take the flatbread. The
    // bubble then names that instrument, 101655, and adds the exclamation mark, instead of naming
    // 101654 as it does on a board without one.
    Put(Oven + 1, 2, 2);
    Fill(2, 2, {Wheat});
    TapSquare(4, 3);
    EXPECT_EQ(Bubbles(), "101655 over 4,3; ");
    EXPECT_TRUE(Manager().instrumentBubble->exclamationMark->IsActive());
}

TEST_F(BubbleChoice, OnlyAnOrderedDishCanBeStartedFromItsBubble) {
    Put(Oven, 2, 2);
    Put(Oven + 1, 2, 5);
    Fill(2, 2, {Flatbread, Herbs});
    Fill(2, 5, {Wheat});
    TapSquare(2, 2);
    // Unlike the bubbles over a material's takers, the one for the dish is still there after three
    // seconds.
    game.Pass(3);
    EXPECT_EQ(Bubbles(), Format("{0} over 2,2; ", Dish));
    TapSquare(2, 5);
    EXPECT_EQ(Bubbles(), "");

    TapSquare(2, 2);
    Press(Manager().fastCookingBubble->fastCookButton);
    EXPECT_TRUE(PropAt(2, 2)->IsCookingOrCookingFinished());
    EXPECT_EQ(Bubbles(), "");
}

TEST_F(BubbleChoice, AnEmptyGeneratorOffersAToolUntilTheBoardIsLeft) {
    constexpr int ExtraUses = 102201;
    Put(ExtraUses, 7, 0);
    SelectEmptyGenerator();
    EXPECT_EQ(Bubbles(), "102201 over 4,3; ");
    // Leaving the board drops the offer, so reopening it must not bring the bubble back.
    game.Back();
    Settle();
    OpenBoard();
    EXPECT_EQ(Bubbles(), "");
}
}  // namespace
