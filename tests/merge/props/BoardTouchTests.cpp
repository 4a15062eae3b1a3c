// A finger on the board: what it grabs, drags, drops and taps.
#include "engine/scene/Collider.h"
#include "engine/services/local/Sheet.h"
#include "player/fronts/TutorialFront.h"
#include "tests/merge/props/PropTest.h"

namespace {
// Feeds a finger's presses, moves and releases to a live board and compares the text of the board
// afterwards. Most tests lay out ready props, make a drag and let things settle; some stop halfway
// to see what is held or selected, or to take something away in the middle. Statue stands in for a
// place beside the squares and Guide for a tutorial, so that both sides of those agreements can be
// steered from here.
struct BoardTouch : PropTest {
    static const PropLogic* Held() { return Touches().GetCurGrabProp(); }
    static const PropLogic* Selected() { return Touches().GetSelectedProp(); }
};

TEST_F(BoardTouch, PressDragAndDropMergeTwoProps) {
    PutReady(101, 0, 0);
    PutReady(101, 2, 1);
    Drag(PointOf(0, 0), PointOf(2, 1));
    EXPECT_EQ(Text(), "102 at 2,1");
    EXPECT_EQ(Selected(), PropAt(2, 1).Get());
    EXPECT_EQ(Held(), nullptr);
    // Begins anew on the saved board, which shows that the merge was stored and not just
    // displayed.
    Begin();
    EXPECT_EQ(Text(), "102 at 2,1");
}

TEST_F(BoardTouch, ADragCountsHoweverFewFramesItTakes) {
    const Vector2 from = PointOf(0, 0), to = PointOf(2, 1);
    for (const bool isPressSeenFirst : {true, false}) {
        PutReady(101, 0, 0);
        PutReady(101, 2, 1);
        Input::FeedPress(0, from);
        // In the first round a frame sees the press by itself. In the second the press, both moves
        // and the release all arrive before the next frame.
        if (isPressSeenFirst) Frame();
        Input::FeedMove(0, (from + to) * 0.5f);
        Input::FeedMove(0, to);
        Input::FeedRelease(0, to);
        Settle();
        EXPECT_EQ(Text(), "102 at 2,1");
        // Clears the square for the second round, which lays out the same two props.
        Board().ReleaseProp(PropAt(2, 1).Get(), true);
    }
}

TEST_F(BoardTouch, APropGoesWhereThereIsRoomAndComesBackFromNowhere) {
    PutReady(101, 0, 0);
    Drag(PointOf(0, 0), PointOf(1, 1));
    EXPECT_EQ(Text(), "101 at 1,1");
    // Nine squares aside is off the board, so there is no square to drop on.
    Drag(PointOf(1, 1), PointOf(1, 1, {9, 9}));
    EXPECT_EQ(Text(), "101 at 1,1");
    // Another prop is on its way there.
    At(0, 0).SetReserved(true);
    Drag(PointOf(1, 1), PointOf(0, 0));
    EXPECT_EQ(Text(), "101 at 1,1");
}

TEST_F(BoardTouch, TheLiveBoardPulsesThriceAndPauses) {
    std::string pulses;
    double seconds = 0;
    GameManager::Event->Subscribe<PropStartIdleEventArgs>(
        Always([&](const PropStartIdleEventArgs& pulse) {
            // The handler sees seconds by reference and so notes the time of the frame that sent
            // the pulse.
            pulses += Format("{0} at {1:F1}, ", pulse.IdleIndex, seconds);
        }));
    // Starts the touches afresh, so that their waiting time and seconds begin together.
    Touches().OnReset();
    Touches().OnInit();
    for (; seconds < 5; seconds += 1 / 60.0) Frame();
    // Pulses come 0.6 seconds apart and a new round 2 seconds after the third, so the third of the
    // second round would fall at 5.4, past the end of the loop.
    EXPECT_EQ(pulses, "1 at 1.0, 2 at 1.6, 3 at 2.2, 1 at 4.2, 2 at 4.8, ");
}

TEST_F(BoardTouch, ADragBeginsAfterTenPixels) {
    const Ref<PropLogic> prop = PutReady(101, 0, 0);
    At(0, 0).SetState(Square::State::TaskMatch);
    const Vector2 start = PointOf(0, 0);
    int drags = 0;
    GameManager::Event->Subscribe<DragStartEventArgs>(Always([&] { ++drags; }));
    Press(start);
    EXPECT_EQ(Held(), prop.Get());
    // Exactly ten pixels are not enough while 10.2 are. The prop is held from the press on, before
    // the drag has begun.
    Move(start + Vector2(10, 0));
    Frame();
    EXPECT_EQ(drags, 0);
    Move(start + Vector2(10.2f, 0));
    Frame();
    EXPECT_EQ(drags, 1);
}

using Hold = void (*)(PropLogic&);
TEST_F(BoardTouch, WhatIsHeldStillCannotBeGrabbed) {
    const Ref<PropLogic> prop = PutReady(101, 0, 0);
    // The casts give both lambdas one type, which the list needs.
    for (Hold hold : {Hold([](PropLogic& each) { each.SetPetrified(true); }),
                      Hold([](PropLogic& each) { each.levelRestrict = 9; })}) {
        hold(*prop);
        Drag(PointOf(0, 0), PointOf(1, 1));
        EXPECT_EQ(Text(), "101 at 0,0");
        EXPECT_EQ(Selected(), nullptr);
        // Undoes the first hold, so that the second round tests the level restriction alone.
        prop->SetPetrified(false);
    }
    // One in a web can be selected, but stays.
    prop->levelRestrict = 0;
    prop->SetImmovable(true);
    Drag(PointOf(0, 0), PointOf(1, 1));
    EXPECT_EQ(Text(), "101 at 0,0");
    EXPECT_EQ(Selected(), prop.Get());
}

// Where the finger is let go, from the middle of the square 1,1 in squares; a twin lies on 1,2 and
// another one on 2,1. The prop comes from 0,0.
struct Aim {
    const char* name;
    Vector2 aside;
    const char* board;
};
struct Aims : BoardTouch, testing::WithParamInterface<Aim> {};
TEST_P(Aims, DropNearATwinMergesWithIt) {
    // A stranger on the target square: a plain drop swaps the two, which sends 201 to 0,0.
    PutReady(201, 1, 1);
    PutReady(101, 0, 0);
    PutReady(101, 1, 2);
    PutReady(101, 2, 1);
    const Vector2 end = PointOf(1, 1, GetParam().aside);
    Press(PointOf(0, 0));
    Move(PointOf(0, 1));
    // A finger still moving at the release would be taken to mean a square further on, and the
    // exact spot would not count.
    for (int i = 0; i < 3; ++i) Move(end);  // it stands still
    LetGo(end);
    Settle();
    EXPECT_EQ(Text(), GetParam().board);
}
// At 0.45 to the right the drop merges with the twin on 1,2, and at 0.4 down with the one on 2,1.
// At 0.4 up there is no twin, and 0.3 both ways is too near the middle, so these two swap.
INSTANTIATE_TEST_SUITE_P(
    All, Aims,
    testing::Values(Aim{"Middle", {0.3f, 0.3f}, "201 at 0,0; 101 at 1,1; 101 at 1,2; 101 at 2,1"},
                    Aim{"RightEdge", {0.45f, 0}, "201 at 1,1; 102 at 1,2; 101 at 2,1"},
                    Aim{"LowerEdge", {0.1f, -0.4f}, "201 at 1,1; 101 at 1,2; 102 at 2,1"},
                    Aim{"UpperEdge", {0, 0.4f}, "201 at 0,0; 101 at 1,1; 101 at 1,2; 101 at 2,1"}),
    [](const auto& info) { return std::string(info.param.name); });

TEST_F(BoardTouch, AFingerThatLetsGoTooLateMeansTheSquareAhead) {
    PutReady(101, 0, 0);
    PutReady(201, 0, 1);
    PutReady(101, 0, 2);
    Press(PointOf(0, 0));
    // The finger goes from 0.5 to 1.3 squares in one frame. It lets go above 0,1, yet the prop has
    // to fly on to its twin on 0,2 and leave 201 alone.
    Move(PointOf(0, 0, {0.5f, 0}));
    LetGo(PointOf(0, 1, {0.3f, 0}));  // 0.8 squares a frame
    Settle();
    EXPECT_EQ(Text(), "201 at 0,1; 102 at 0,2");
}

TEST_F(BoardTouch, ALostReleaseGivesThePropBack) {
    PutReady(101, 0, 0);
    Press(PointOf(0, 0));
    Move(PointOf(1, 1));
    Move(PointOf(1, 1));
    // Drops the touch without any release, so the board has to notice by itself that the finger is
    // gone.
    Input::Clear();
    Frame();
    // A new press elsewhere must neither carry the old prop along nor drop it on 2,2.
    Press(PointOf(2, 2));
    LetGo(PointOf(2, 2));
    Settle();
    EXPECT_EQ(Text(), "101 at 0,0");
    EXPECT_EQ(Held(), nullptr);
}

TEST_F(BoardTouch, APropThatIsLetGoBehindAnotherScreenGoesBackWithoutATouch) {
    const Ref<PropLogic> prop = PutReady(101, 0, 0);
    Press(PointOf(0, 0));
    Move(PointOf(1, 1));
    // While the manager is off it cannot see the release; it has to make up for that once it is on
    // again.
    PropsManager::Instance->SetEnabled(false);
    LetGo(PointOf(1, 1));
    Frame();
    PropsManager::Instance->SetEnabled(true);
    Settle();
    EXPECT_EQ(Text(), "101 at 0,0");
    EXPECT_EQ(prop->GetMovementState(), PropMovementState::Static);
}

TEST_F(BoardTouch, APropThatGoesWhileItIsDraggedIsForgotten) {
    const Ref<PropLogic> prop = PutReady(101, 0, 0);
    // A twin under the finger: if the released prop were still remembered, the drop could turn
    // this one into 102.
    PutReady(101, 1, 1);
    Press(PointOf(0, 0));
    Move(PointOf(1, 1));
    Move(PointOf(1, 1));
    Board().ReleaseProp(prop.Get(), true);
    LetGo(PointOf(1, 1));
    Settle();
    EXPECT_EQ(Text(), "101 at 1,1");
    // Another drag shows that the touches are not stuck on the prop that went.
    Drag(PointOf(1, 1), PointOf(0, 0));
    EXPECT_EQ(Text(), "101 at 0,0");
}

TEST_F(BoardTouch, NothingIsGrabbedWhileTouchesAreBlocked) {
    PutReady(101, 0, 0);
    GameManager::UI->ShowGlobalMaskPanel(GlobalMaskReason::Guide_36_1_Bubble);
    Frame();
    Drag(PointOf(0, 0), PointOf(1, 1));
    EXPECT_EQ(Text(), "101 at 0,0");
    GameManager::UI->HideGlobalMaskPanel(GlobalMaskReason::Guide_36_1_Bubble);
    // The same drag as before, so the mask alone explains why the first one failed.
    Drag(PointOf(0, 0), PointOf(1, 1));
    EXPECT_EQ(Text(), "101 at 1,1");
}

TEST_F(BoardTouch, SheetOfTheSystemKeepsTouchesFromTheBoard) {
    PutReady(101, 0, 0);
    Sheet& sheet = Sheet::Open("Test ad", "A short film would play here.");
    Drag(PointOf(0, 0), PointOf(1, 1));
    EXPECT_EQ(Text(), "101 at 0,0");
    sheet.Close();
    Frame();
    Drag(PointOf(0, 0), PointOf(1, 1));
    EXPECT_EQ(Text(), "101 at 1,1");
}

struct Statue : CustomPropReceiver {
    std::string log;
    Ref<Square> sendsTo;
    // The answer is the square where the prop is to go; with null it returns to where it came
    // from.
    Square* OnPutOn(PropLogic& prop) override {
        log += "got " + std::to_string(prop.propId) + " ";
        return sendsTo.Get();
    }
    bool Takes(const PropLogic& prop) const override { return prop.propId == 101; }
    void OnHoverEnter() override { log += "over "; }
    void OnHoverExit() override { log += "away "; }
};
TEST_F(BoardTouch, PlacesBesideTheSquaresTakePropsToo) {
    PutReady(101, 0, 0);
    PutReady(201, 0, 1);
    auto& object = SceneObject::Create("statue");
    auto& statue = object.Add<Statue>();
    object.GetTransform().SetLocalPosition({-300, 0});
    object.Add<Collider>();
    const Vector2 place = Screen::FromWorld(object.GetTransform().GetPosition());
    Drag(PointOf(0, 0), place);
    // The hover ends before the prop is handed over. With sendsTo unset the prop is back on 0,0.
    EXPECT_EQ(statue.log, "over away got 101 ");
    EXPECT_EQ(Text(), "101 at 0,0; 201 at 0,1");
    // It must not put two props on one square.
    statue.sendsTo = &At(0, 1);
    Drag(PointOf(0, 0), place);
    EXPECT_EQ(Text(), "101 at 0,0; 201 at 0,1");
    statue.sendsTo = &At(2, 2);
    Drag(PointOf(0, 0), place);
    EXPECT_EQ(Text(), "201 at 0,1; 101 at 2,2");
}

struct Guide : TutorialFront, Singleton<Guide> {
    int step = 0;
    MergeGuideType CurrentStep() const override { return static_cast<MergeGuideType>(step); }
    // Leaves everything right of x 700 outside the hole.
    bool IsOutsideHole(Vector2 point) const override { return point.x > 700; }
};
TEST_F(BoardTouch, TheTutorialLetsOnlyItsOwnDragThrough) {
    TutorialFront::Install<Guide>();
    PutReady(101, 0, 0);
    // During this step the drag to 0,2 is refused and the one to 0,1 goes through; at step 0 the
    // way to 0,2 is open.
    Guide::Instance().step = 20010;
    Drag(PointOf(0, 0), PointOf(0, 2));
    EXPECT_EQ(Text(), "101 at 0,0");
    Drag(PointOf(0, 0), PointOf(0, 1));
    EXPECT_EQ(Text(), "101 at 0,1");
    Guide::Instance().step = 0;
    Drag(PointOf(0, 1), PointOf(0, 2));
    EXPECT_EQ(Text(), "101 at 0,2");
}
}  // namespace
