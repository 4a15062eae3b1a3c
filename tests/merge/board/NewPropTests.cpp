// What happens when a prop comes or goes.
#include "framework/core/TimeUtil.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/BoardTest.h"

namespace {
// Follows props as they come to the board and leave it: who is told, what counts as owned, and
// what is refused. The fixture opens the board and then writes each change event it hears into one
// string, so that tests can compare the whole history. At fills in what a new prop needs, and
// tests change single fields before they hand it to the board.
struct NewProps : BoardTest {
    std::string heard;
    Living hearer;
    NewProps() {
        Open();
        // Subscribed only after Open, so props that come with the opening do not appear in the
        // string.
        GameManager::Event->Subscribe<PropChangeEventArgs>(
            On(&hearer, [this](const PropChangeEventArgs& event) {
                heard += Format("{0} {1} ", EnumName(event.propChangeType), event.PropID);
            }));
    }
    MergeComponent::NewProp At(int propId, int row, int column) {
        MergeComponent::NewProp prop;
        prop.propId = propId;
        prop.square = &BoardTest::At(row, column);
        return prop;
    }
};

TEST_F(NewProps, AreToldOfInTheSameCall) {
    Put(101, 0, 0);
    EXPECT_EQ(heard, "Generate 101 ");
    auto quiet = At(102, 0, 1);
    // Without saving, the prop comes unannounced. The second argument of ReleaseProp likewise
    // decides whether its going is told.
    quiet.saveData = false;
    Board().GenerateProp(quiet);
    Board().ReleaseProp(PropAt(0, 1).Get(), false);
    Board().ReleaseProp(PropAt(0, 0).Get(), true);
    EXPECT_EQ(heard, "Generate 101 Release 101 ");
}

TEST_F(NewProps, PropInABoxCountsAsOwnedOnlyOnceItLiesOpen) {
    ExpectError("Attachment Id");
    auto boxed = At(101, 0, 0);
    boxed.attachmentId = 7;
    Board().GenerateProp(boxed);
    EXPECT_FALSE(MergeModel::Instance().CheckPropHasGenerated(101));
    Put(101, 0, 1);
    EXPECT_TRUE(MergeModel::Instance().CheckPropHasGenerated(101));
}

TEST_F(NewProps, PropInABubbleHasAMinuteAndIsNotYetOwned) {
    const Ref<PropLogic> prop = Board().GenerateBubbleProp(At(103, 0, 0), false, 12);
    EXPECT_TRUE(prop->isInBubble);
    EXPECT_EQ(prop->isCheaperBubble, 12);
    // The bubble breaks at a fixed moment, sixty seconds after the time of its making.
    EXPECT_EQ(prop->bubbleBreakTimeStampInSeconds, TimeUtil::GetRecentTimeStampInSeconds() + 60);
    EXPECT_EQ(heard, "Generate 103 ");
    EXPECT_FALSE(MergeModel::Instance().CheckPropHasGenerated(103));
}

TEST_F(NewProps, InABubbleOrInIceAreNotOwnedAfterARestartEither) {
    Board().GenerateBubbleProp(At(103, 0, 0), false, 0);
    Board().GenerateFrozenProp(At(104, 0, 1));
    Frame();
    // Loading makes the props anew, and that must not count them as owned: a bubble and ice have
    // to survive the save as such.
    Restart();
    EXPECT_EQ(Text(), "103 at 0,0; 104 at 0,1");
    EXPECT_FALSE(MergeModel::Instance().CheckPropHasGenerated(103));
    EXPECT_FALSE(MergeModel::Instance().CheckPropHasGenerated(104));
}

TEST_F(NewProps, ThatDoNotExistAreRefused) {
    ExpectError("Not Found In DTMergePropData");
    ExpectError("has no square to be on");
    EXPECT_FALSE(Put(999, 0, 0));
    // A known prop without a square is refused just like an unknown one, with its own error and no
    // event.
    EXPECT_FALSE(Board().GenerateProp({.propId = 101}));
    EXPECT_EQ(Text(), "");
    EXPECT_EQ(heard, "");
}

TEST_F(NewProps, AReferenceEndsWithTheProp) {
    const Ref<PropLogic> first = Put(101, 0, 0);
    Board().ReleaseProp(first.Get(), false);
    // The same square is used at once, so that the old reference could be mistaken for the new
    // prop if it were tied to the place.
    const Ref<PropLogic> second = Put(102, 0, 0);
    EXPECT_FALSE(first);
    EXPECT_EQ(Board().GetAllProps().size(), 1u);
    EXPECT_EQ(second->attachmentId, 0);
}
}  // namespace
