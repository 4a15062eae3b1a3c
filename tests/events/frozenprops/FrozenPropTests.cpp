// Frozen props: when a merge brings one, which one, and what becomes of it.
#include "events/frozenprops/DTFrozenProp.h"
#include "events/frozenprops/FrozenPropManager.h"
#include "merge/board/model/MergeModel.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Visitor.h"
#include "ui/forms/FormFaults.h"

namespace {
// Sets the sixth bread as the target by hand, so the tests do not depend on how a target is
// chosen. Merges then bring frozen props of the chain that leads to it.
struct FrozenPropChains : MapEventTest {
    // The chain toward the sixth bread is the third, fourth and fifth.
    enum { Bread1 = 101580, Bread3 = 101582, Bread4, Bread5, Bread6 };

    FrozenPropChains() : MapEventTest("FrozenProps", DateTime::Of(2026, 5, 4, 12)) {
        Model().SetFrozenPropTarget(Bread6);
    }
    static MergeModel& Model() { return MergeModel::Instance(); }
    // Gives the first frozen prop on the board, or null when there is none, so callers that go on
    // to use it need to know that one is there.
    static Ref<PropLogic> Frozen() {
        for (const auto& prop : Board().GetAllPropOnChessboard(false))
            if (prop->IsFrozenProp()) return prop;
        return nullptr;
    }
    void MergeTwo(int propId, int row) {
        Put(propId, row, 2);
        Put(propId, row, 3);
        DragSquare(row, 2, row, 3);
        Settle();
    }
    // Merges the frozen prop with a second one of its kind, brought from 8,6. The square is
    // remembered and not the prop, since the merge replaces the prop.
    void MergeIntoIce() {
        const Square& ice = *Frozen()->GetSquare();
        Put(Frozen()->propId, 8, 6);
        DragSquare(8, 6, ice.row, ice.col);
        Settle();
    }
};

TEST_F(FrozenPropChains, ComeOneAtATimeAboveWhatIsHeldUntilTheLastIsMerged) {
    // Two first breads make a second one, so the ice holds the third, one above what is held.
    MergeTwo(Bread1, 4);
    ASSERT_TRUE(Frozen());
    EXPECT_EQ(Frozen()->propId, Bread3);
    // A merge while a frozen prop lies on the board brings no other: the report still stands at
    // one.
    MergeTwo(100060, 2);
    EXPECT_EQ(Reports("Ice_Generate"), 1);

    MergeIntoIce();  // makes a fourth bread, so the chain skips its own
    ASSERT_TRUE(Frozen());
    EXPECT_EQ(Frozen()->propId, Bread5);
    // Two fifth breads make the sixth, which is the target, so it is cleared, with next to no
    // cooldown.
    MergeIntoIce();
    EXPECT_FALSE(Frozen());
    EXPECT_FALSE(Model().HasFrozenPropTarget());
    EXPECT_LE(Model().GetFrozenPropTargetCooldownEndTimestamp(), Now() + 5);
}

TEST_F(FrozenPropChains, ATargetThatIsHeldOrNotOrderedIsDropped) {
    // Makes the sixth bread directly. A target that is already held is dropped, and a cooldown of
    // 300 seconds begins.
    MergeTwo(Bread5, 4);
    EXPECT_FALSE(Frozen());
    EXPECT_NEAR(Model().GetFrozenPropTargetCooldownEndTimestamp(), Now() + 300, 5);
    EXPECT_FALSE(Model().CanSelectNewFrozenPropTarget());
    // Seen from 28 days earlier, the cooldown would end in four weeks, far more than its 300
    // seconds, so it is not believed.
    game.Sleep(-28 * Day);
    EXPECT_TRUE(Model().CanSelectNewFrozenPropTarget()) << "the clock had been ahead";
    game.Sleep(28 * Day);

    Model().SetFrozenPropTarget(Bread6);
    Visitor(game).ServeOrder();
    Visitor(game).Settle();
    EXPECT_FALSE(Model().HasFrozenPropTarget());
}

// The 700 seconds are enough to melt the ice, but it stays while its popup is open and goes,
// reported once, when that is closed.
TEST_F(FrozenPropChains, TheIceWaitsWhileItsPopupIsOpen) {
    MergeTwo(Bread1, 4);
    TapSquare(Frozen()->GetSquare()->row, Frozen()->GetSquare()->col);
    Visitor visitor(game);
    ASSERT_TRUE(visitor.Open("skipFrozenPropButton", "FrozenPropInfoMenu"));
    game.Sleep(700);
    Settle();
    EXPECT_TRUE(Frozen());
    visitor.Tap("cancelButton");
    Settle();
    EXPECT_FALSE(Frozen());
    EXPECT_EQ(Reports("Ice_Disappear"), 1);
}

// The popup holds the ice back, so one that failed to open must not leave that hold behind.
TEST_F(FrozenPropChains, TheIceMeltsInTimeWhenItsPopupFailsToShow) {
    MergeTwo(Bread1, 4);
    TapSquare(Frozen()->GetSquare()->row, Frozen()->GetSquare()->col);
    FormFaults::FailOnce({"FrozenPropInfoMenu"});
    ASSERT_TRUE(Visitor(game).Tap("skipFrozenPropButton"));
    Settle();
    EXPECT_FALSE(FormFaults::TakeFault("FrozenPropInfoMenu"));
    game.Sleep(700);
    Settle();
    EXPECT_FALSE(Frozen());
}

// The smallest number counts as the furthest: 0.125 wins over 0.25, and of 7 and 9, which share
// it, 7 is taken. The NaN under 1 is passed over, and an empty map gives nothing.
TEST(FrozenPropTargets, TheFurthestIsChosenAndOfEqualsTheLowestId) {
    SlotMap<int, float> candidates;
    EXPECT_FALSE(FrozenPropManager::TrySelectTarget(candidates));
    candidates[1] = std::nanf("");
    candidates[2] = 0.25f;
    candidates[9] = candidates[7] = 0.125f;
    EXPECT_EQ(FrozenPropManager::TrySelectTarget(candidates)->propID, 7);
}

// Of the two rows for 5 the second counts. Its spaces are trimmed and its x is left out, which
// gives 3 and 4. A break time of 0 is refused, so the lookup for 3 finds 0 as for a row that is
// not there.
TEST_F(FrozenPropChains, BadRowsAreSkippedAndTheLaterOfTwoCounts) {
    ExpectError("Duplicated FrozenPropChain");
    ExpectError("Invalid FrozenPropChain prop ID");
    ExpectError("Invalid FrozenPropLastSecondConfig");
    DTFrozenProp table;
    table.frozenPropChains = {{5, "1;2"}, {5, " 3 ;x; 4"}};
    table.frozenPropLastSecondConfigs = {{3, 0}, {4, 60}};
    EXPECT_EQ(*table.GetFrozenPropChain(5), (Ids{3, 4}));
    EXPECT_EQ(table.GetFrozenPropBreakTimestamp(3), 0);
    EXPECT_EQ(table.GetFrozenPropBreakTimestamp(4), 60);
}
}  // namespace
