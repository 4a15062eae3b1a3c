// An order's dish on the real board.
#include "framework/events/EventComponent.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/props/Prop.h"
#include "merge/props/views/marks/MergeCookingMark.h"
#include "merge/ui/bubbles/BubbleIndicator.h"
#include "tests/merge/PlayTest.h"
#include "ui/buttons/DelayButton.h"

namespace {
constexpr int Oven = 101654, Flour = 101581, Egg = 100061, Dish = 200037, OrderOfTheDish = 10702;

struct CookingPlay : PlayTest {
    // The board is cleared so that Text() lists only what a test puts down, and the order is
    // accepted so that its parts and its dish get marked.
    CookingPlay() {
        for (int propId : {Oven, Flour, Egg, Dish}) Player().SetPropHasGenerated(propId);
        ClearBoard();
        GameManager::MergeTask->AcceptMergeTasks({OrderOfTheDish});
    }
    // Needs a prop with a mark on 4,3, where these tests put the oven. The mark is looked up again
    // on each call, so this still works after a restart.
    static MergeCookingMark& Mark() { return *PropAt(4, 3)->GetProp()->GetCookingMark(); }
};

TEST_F(CookingPlay, AnInstrumentGulpsWhatIsDroppedOnIt) {
    Put(Oven, 4, 3);
    Put(Egg, 6, 1);
    Settle();
    game.Drag(PointOf(6, 1), PointOf(4, 3));
    // A tenth of a second instead of Settle() catches the oven while it is still shrunk by the
    // gulp.
    game.Pass(0.1);
    EXPECT_LT(PropAt(4, 3)->GetProp()->GetTransform().GetScale().x, 0.9f);
}

// The bubble stands over the square above the oven.
TEST_F(CookingPlay, AFingerThatSlipsOnTheBubblesButtonCooksAndMovesNothing) {
    constexpr int Bystander = 101588, WaveWithBubbles = 14;
    Player().SetOrderSingleWaveRewardIndexAndProgress(WaveWithBubbles, 0);
    Put(Oven, 4, 3);
    for (const int part : {Flour, Egg}) {
        Put(part, 6, 1);
        DragSquare(6, 1, 4, 3);
    }
    // Fills the six squares in rows 2 and 3 above the oven, so that a press which went through the
    // bubble would pick up a prop.
    for (int row = 2; row < 4; ++row)
        for (int column = 2; column < 5; ++column) Put(Bystander, row, column);
    TapSquare(4, 3);
    const auto* bubble = Form().GetObject().FindBeneath<FastCookingBubbleIndicator>();
    ASSERT_TRUE(bubble) << "no bubble offers to cook: " << Text();
    const std::string before = Text();
    const Vector2 button = GameRun::PointOf(bubble->fastCookButton->GetObject());
    game.Press(button);
    game.Move(button + Vector2(9, 0));
    game.Pass(0.2);
    for (const auto& prop : Board().GetAllProps())
        EXPECT_EQ(prop->GetMovementState(), PropMovementState::Static);
    game.Release();
    Settle();
    // Slipping 9 to the side does not cancel the press: letting go still starts the cooking.
    EXPECT_TRUE(PropAt(4, 3)->IsCookingOrCookingFinished());
    EXPECT_EQ(Text(), before);
}

TEST_F(CookingPlay, AReadyDishStaysReadyWhenTheClockIsSetBack) {
    constexpr double Hour = 3600;
    Put(Oven, 4, 3);
    for (const int part : {Flour, Egg}) {
        Put(part, 6, 1);
        DragSquare(6, 1, 4, 3);
    }
    ASSERT_TRUE(PropAt(4, 3)->StartCooking());
    game.Sleep(Hour);
    Settle();
    game.Restart();
    // One hour forward and two back leave the clock an hour before the cooking began. Elapsed time
    // alone would make the dish unfinished again, so being finished has to outlast the restart by
    // itself.
    game.Sleep(-2 * Hour);
    OpenBoard();
    EXPECT_TRUE(PropAt(4, 3)->CookingIsFinished());
    EXPECT_TRUE(Mark().IsCookingFinished());
}

TEST_F(CookingPlay, AnOrdersDishIsMadeOfPartsFromBoardAndStorageAndCooksOnOverARestart) {
    Put(Oven, 4, 3);
    Put(Egg, 6, 1);
    Player().AddPropToStorage(PropSavedData(Format("ID|{0}", Flour)));
    Settle();
    EXPECT_EQ(At(6, 1).GetState(), Square::State::Material);

    DragSquare(6, 1, 4, 3);
    EXPECT_TRUE(Mark().topRight_occupiedMark->IsActive());
    EXPECT_FALSE(Mark().topRight_uselessOccupiedMark->IsActive());
    PropAt(4, 3)->AutoPutNeedMaterialIntoInstrument(Flour);
    Settle();
    ASSERT_TRUE(PropAt(4, 3)->StartCooking());
    Settle();

    Restart();
    EXPECT_TRUE(Mark().IsCooking());
    EXPECT_EQ(Player().GetStorageRecentNum(), 0);
    int changes = 0;
    // Declared after changes and therefore destroyed before it, so the handler bound to it does
    // not outlive the counter.
    Living hearer;
    GameManager::Event->Subscribe<CommonEventArgs>(On(&hearer, [&](const CommonEventArgs& event) {
        changes += event.Type == CommonEventType::CookingStateChange;
    }));
    game.Sleep(120);
    Settle();
    EXPECT_TRUE(Mark().IsCookingFinished());
    EXPECT_EQ(changes, 1);

    // Four taps must still yield a single dish, which lands on the free square above the oven.
    for (int tap = 0; tap < 4; ++tap) game.Tap(PointOf(4, 3));
    Settle();
    EXPECT_EQ(Text(), Format("{0} at 3,3; {1} at 4,3", Dish, Oven));
    EXPECT_EQ(At(3, 3).GetState(), Square::State::TaskMatch);
    EXPECT_TRUE(GameManager::MergeTask->CheckMergeTaskCanFinish(OrderOfTheDish));
}
}  // namespace
