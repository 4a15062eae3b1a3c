// Merges that bring their new prop a second time, in a bubble.
#include "map/MapFronts.h"
#include "merge/fronts/BoardOfferFronts.h"
#include "merge/fronts/BubbleSale.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/TutorialFront.h"
#include "tests/merge/props/PropTest.h"

namespace {
// Checks when a merge also yields a bubble with a further prop, where it lands and what it costs.
// Each test sets the saved limits or counters first, then drags one prop onto its equal and reads
// the bubbles back as text. The tutorial and sale defined here replace the game's own, so tests
// decide what the player has learned and whether a sale runs.
struct Tutorial : TutorialFront, Singleton<Tutorial> {
    bool GetTargetGuideIsFinished(int step) const override { return step != 360010 || knows; }
    bool CheckAndShow(MergeGuideType, const GuideTargets& targets) override {
        pointsAt = targets.prop;
        return true;
    }
    bool knows = true;
    Ref<PropLogic> pointsAt;
};
struct Sale : BubbleSale, Singleton<Sale> {
    bool IsRunning() const override { return true; }
};

struct MergeBubbles : PropTest {
    static constexpr int AdBox = 100768, FirstBubble = 101615;

    // The base has already begun a board, so the tables are changed first and the board is then
    // begun again to use them.
    MergeBubbles() {
        props.mergePropData[1].buy = 21;  // 102
        props.mergePropData[1].sale = 15;
        props.mergePropData.push_back(Prop(AdBox, 8, 1));
        props.mergePropData.push_back(Prop(FirstBubble - 1, 9, 1));
        props.mergePropData.push_back(Prop(FirstBubble, 9, 2));
        Begin();
        TutorialFront::Install<Tutorial>();
    }
    static MergeModelData& Records() { return MergeModel::Instance().Data; }
    // Dragging from 0,0 leaves the merged prop at 1,1 and frees the square it started from.
    void Merge(int propId = 101) {
        PutReady(propId, 0, 0);
        PutReady(propId, 1, 1);
        Drag(PointOf(0, 0), PointOf(1, 1));
    }
    // "102 at 0,1 for 7"
    static std::string Bubble() {
        std::string text;
        for (auto& prop : Board().GetAllProps())
            if (prop->isInBubble)
                text += Format("{0} at {1},{2} for {3}", prop->propId, prop->GetSquare()->row,
                               prop->GetSquare()->col, prop->isCheaperBubble);
        return text;
    }
};

TEST_F(MergeBubbles, WhatOrdersCallForIsOfferedOnceAtADiscount) {
    Records().propLimitToProduceDiscountBubble[102] = 1;
    Merge();
    EXPECT_EQ(Bubble(), "102 at 0,1 for 7");
    // The bubble and the merged prop are cleared away so that the second merge meets the same
    // board; only the used-up limit differs.
    Board().ReleaseProp(PropAt(0, 1).Get(), false);
    Board().ReleaseProp(PropAt(1, 1).Get(), false);
    Merge();
    EXPECT_EQ(Bubble(), "");
}

TEST_F(MergeBubbles, OnAFullBoardItTakesTheRoomThatTheMergeMakes) {
    Records().propLimitToProduceDiscountBubble[102] = 1;
    // With every other square taken, the bubble's only room is 0,0, which the dragged prop has
    // just left.
    for (Square* square : Board().GetSquares().All())
        if (square != &At(0, 0) && square != &At(1, 1)) Put(202, square->row, square->col);
    Merge();
    EXPECT_EQ(Bubble(), "102 at 0,0 for 7");
    EXPECT_EQ(PropAt(1, 1)->propId, 102);
}

TEST_F(MergeBubbles, AForcedOneCostsTheUsualPriceOrThatOfTheSale) {
    Records().propLimitToForceProduceBubble[102] = 2;
    Merge();
    // A price of -1 means that no special price was set.
    EXPECT_EQ(Bubble(), "102 at 0,1 for -1");
    // One of the two forced bubbles is still due, and it outlasts the new start, as do the props
    // released below. With the sale running, the bubble costs the 15 from the table.
    Begin();
    Board().ReleaseProp(PropAt(0, 1).Get(), false);
    Board().ReleaseProp(PropAt(1, 1).Get(), false);
    BubbleSale::Install<Sale>();
    Merge();
    EXPECT_EQ(Bubble(), "102 at 0,1 for 15");
}

TEST_F(MergeBubbles, TenthMergeSpawnsTheAdBoxBubble) {
    ChoiceGiftsFront::Install<SwitchedOn<ChoiceGiftsFront>>();
    // Nine merges are already counted, so the next is the tenth. Its bubble holds the ad box
    // instead of another 102.
    PlayerBehaviorModel::Instance().SetAccumulatedBoxBubbleMergeTimes(9);
    MergeModel::Instance().SetOrderSingleWaveRewardIndexAndProgress(5, 0);
    Merge();
    EXPECT_EQ(Bubble(), "100768 at 0,1 for -1");
}

TEST_F(MergeBubbles, TutorialsBubbleComesOnlyOnceItsOrderIsCurrent) {
    Tutorial::Instance().knows = false;
    Merge(FirstBubble - 1);
    EXPECT_EQ(Bubble(), "") << "the order for it has not come";
    // The first merge left its result behind, so the board is emptied before the same merge is
    // tried with the order current.
    for (auto& prop : Board().GetAllProps()) Board().ReleaseProp(prop.Get(), false);
    MergeModel::Instance().SetCurrentMergeTaskIds("10803,10804");
    Merge(FirstBubble - 1);
    EXPECT_EQ(Bubble(), "101615 at 0,1 for -1");
    EXPECT_TRUE(PropAt(0, 1)->isGuideBubble);
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
}
}  // namespace
