// Props on their way: through the air, after the finger, off the board.
#include "merge/props/Prop.h"
#include "tests/merge/props/PropTest.h"

namespace {
struct PropMotion : PropTest {
    // Steps frames until their sixtieths add up to the time asked for, so Run(1.5) is about ninety
    // frames. Zero runs none, and a positive time shorter than a frame still runs one.
    void Run(double seconds) {
        for (double passed = 0; passed < seconds; passed += 1.0 / 60) Frame();
    }
    // The prop starts 0.3 off square 0,0 instead of on its own square, so that it has a way to go.
    // A tenth of a second passes before it is returned, so callers look at a prop that has already
    // had some frames to move.
    Ref<PropLogic> Throw(int propId, int row, int column, PropMovementState how) {
        MergeComponent::NewProp prop;
        prop.propId = propId;
        prop.square = &At(row, column);
        prop.position = At(0, 0).GetTransform().GetPosition() + Vector2(0, 0.3f);
        prop.movementState = how;
        const Ref<PropLogic> thrown = Board().GenerateProp(prop);
        Run(0.1);
        return thrown;
    }
    // Both place and size count: a prop that has arrived but is still stretched or shrunk does not
    // pass. The small tolerances only absorb rounding.
    static bool IsOnSquare(const PropLogic& prop) {
        const Transform& view = prop.GetProp()->GetTransform();
        const Vector2 away = view.GetPosition() - prop.GetSquare()->GetTransform().GetPosition();
        return away.Length() < 0.0001f && (view.GetScale() - Vector2(1, 1)).Length() < 0.001f;
    }
};

struct Flights : PropMotion, testing::WithParamInterface<PropMovementState> {};
TEST_P(Flights, EndOnTheSquare) {
    const Ref<PropLogic> prop = Throw(101, 2, 2, GetParam());
    EXPECT_EQ(prop->GetMovementState(), GetParam());
    // The board has to count as unsettled while even one prop is in flight.
    EXPECT_FALSE(Board().CheckAllPropStatic());
    Run(1.5);
    EXPECT_EQ(prop->GetMovementState(), PropMovementState::Static);
    EXPECT_TRUE(IsOnSquare(*prop));
}
TEST_P(Flights, EndAtOnceWhenThePropIsShownAsSomethingElse) {
    const Ref<PropLogic> prop = Throw(101, 2, 2, GetParam());
    prop->PlaySelectedScaleTween();
    Frame();
    prop->PlaySelectedScaleTween();  // ends the first pulse, and the flight with it
    Run(1);
    EXPECT_TRUE(Board().CheckAllPropStatic());
    // Cut short, a flight must still leave the prop at its destination and at full size, not at
    // the point where the second pulse caught it.
    EXPECT_TRUE(IsOnSquare(*prop));
}
// The last argument names each case after its enum value, so a failure tells which flight broke.
// The waiting state is left out because it does not end by itself; the next test covers it.
INSTANTIATE_TEST_SUITE_P(All, Flights,
                         testing::Values(PropMovementState::Bouncing,
                                         PropMovementState::NewBouncing,
                                         PropMovementState::NewBouncingWithNoScale,
                                         PropMovementState::BouncingFromStatue),
                         [](const auto& info) { return std::string(EnumName(info.param)); });

TEST_F(PropMotion, APropFromTheStorageWaitsUntilTheBoardCanBeSeen) {
    SceneObject& layer = SceneObject::Create("props");
    Touches().normalPropRoot = &layer.GetTransform();
    // The prop watches the root that its kind is drawn under. Hiding that root stands for a board
    // that cannot be seen.
    layer.SetActive(false);
    const Ref<PropLogic> prop =
        Throw(101, 1, 1, PropMovementState::WaitingForNewBouncing_CheckForStorageMenu);
    // Longer than the 1.5 seconds in which the flights above end, so a prop that still waits here
    // is not just slow.
    Run(2);
    EXPECT_EQ(prop->GetMovementState(),
              PropMovementState::WaitingForNewBouncing_CheckForStorageMenu);
    layer.SetActive(true);
    // A single frame is enough for the wait to turn into an ordinary flight.
    Frame();
    EXPECT_EQ(prop->GetMovementState(), PropMovementState::NewBouncing);
    Run(1.5);
    EXPECT_TRUE(IsOnSquare(*prop));
}

TEST_F(PropMotion, AHeldPropFollowsTheFingerAndGlidesBack) {
    const Ref<PropLogic> prop = PutReady(101, 0, 0);
    const auto place = [&] {
        return Screen::FromWorld(prop->GetProp()->GetTransform().GetPosition());
    };
    // Shifted sideways from square 2,2, so that the release finds no square and the prop has to go
    // home.
    const Vector2 nowhere = PointOf(2, 2, {3, 0});
    Press(PointOf(0, 0));
    Move(nowhere);
    Run(0.3);
    EXPECT_LT((place() - nowhere).Length(), 1);
    LetGo(nowhere);
    // Right after the release the prop is still far from its square: it travels back over time and
    // does not jump.
    EXPECT_GT((place() - PointOf(0, 0)).Length(), 100);
    Run(1.5);
    EXPECT_TRUE(IsOnSquare(*prop));
}

// ---- What others wait for

TEST_F(PropMotion, APropGivesWayUnderTheFingerAndIsLiftedByADrag) {
    const Ref<PropLogic> prop = PutReady(101, 0, 0);
    // Reads the scale of the body inside the view, whereas IsOnSquare looks at the view's own
    // scale.
    const auto size = [&] { return prop->GetProp()->body->GetTransform().GetScale().x; };
    Press(PointOf(0, 0));
    Run(0.1);
    EXPECT_LT(size(), 1);
    Move(PointOf(1, 1));
    Run(0.2);
    EXPECT_GT(size(), 1);
    LetGo(PointOf(1, 1));
    Run(0.2);
    // Compared exactly: the scale has to be set back to one at the end, not merely come close to
    // it.
    EXPECT_EQ(size(), 1);
}

TEST_F(PropMotion, ABoardThatClosesInTheMiddleOfAMergeLosesNothing) {
    PutReady(101, 0, 0);
    PutReady(101, 0, 1);
    Press(PointOf(0, 0));
    Move(PointOf(0, 1));
    LetGo(PointOf(0, 1));
    PropAt(0, 1)->PlaySelectedScaleTween();
    // The test lets no time pass between the drop and this release, so the merge has begun but is
    // not complete. The reopened board must show both originals, with neither of them missing or
    // already merged.
    Board().ReleaseMainBoard();
    Run(0.5);
    Open();
    EXPECT_EQ(Text(), "101 at 0,0; 101 at 0,1");
}

TEST_F(PropMotion, AnOrderHearsOnceOfThePropThatItTakes) {
    int taken = 0;
    // Checks the board's text as soon as the call returns: the prop leaves the board's record at
    // once, although its animation still plays and the callback may be yet to come.
    const auto take = [&](const Ref<PropLogic>& prop) {
        prop->ShowAcquiredByMergeTaskAnim({0, 0.5f}, Always([&] { ++taken; }));
        // A restart must not bring it back.
        EXPECT_EQ(Text(), "");
    };
    const Ref<PropLogic> prop = PutReady(101, 0, 0);
    take(prop);
    EXPECT_EQ(taken, 0);
    Run(1.5);
    EXPECT_FALSE(prop);
    EXPECT_EQ(taken, 1);

    take(Put(101, 0, 0));  // its view has not come yet
    // Without a view there is nothing to animate, so the callback has come before the call
    // returned, with no frame in between.
    EXPECT_EQ(taken, 2);
    take(PutReady(101, 0, 0));
    // Closing the board cuts the animation off. The order must still be told, and the time run
    // afterwards would reveal a second call: the count has to be 3, not 4.
    Board().ReleaseMainBoard();
    Run(1.5);
    EXPECT_EQ(taken, 3);
}

TEST_F(PropMotion, AFrozenPropLeavesOneEnergyWhenItsTimeIsOver) {
    const int energy = GameManager::PlayerData->GetEnergy();
    MergeComponent::NewProp frozen;
    frozen.propId = 101;
    frozen.square = &At(0, 0);
    const Ref<PropLogic> prop = Board().GenerateFrozenProp(frozen);
    // Holds the break back. The second that passes with the flag set shows that the prop stays;
    // the same time without it is enough for the break.
    prop->tempCannotBreak = true;
    Run(1);
    EXPECT_EQ(Text(), "101 at 0,0");
    prop->tempCannotBreak = false;
    Run(1);
    EXPECT_EQ(Text(), "");
    EXPECT_EQ(GameManager::PlayerData->GetEnergy(), energy + 1);
}

TEST_F(PropMotion, AFrozenPropThatBreaksWhileAnotherBoardOpensBreaksLater) {
    const int energy = GameManager::PlayerData->GetEnergy();
    const Ref<PropLogic> prop = Board().GenerateFrozenProp({.propId = 101, .square = &At(0, 0)});
    while (!prop->IsPetrified()) Frame();
    // The type and the touch flag change together, as they would with another board in front. The
    // prop may thaw meanwhile, but it must neither vanish nor pay.
    Board().RecentType = MergeComponentType::CakeBoard_7;
    Touches().isMainBoardPropsManager = false;
    Run(1);
    ASSERT_TRUE(prop);
    EXPECT_FALSE(prop->IsPetrified());
    EXPECT_EQ(GameManager::PlayerData->GetEnergy(), energy);

    Board().RecentType = MergeComponentType::MainBoard_1;
    Touches().isMainBoardPropsManager = true;
    Run(1);
    EXPECT_EQ(Text(), "");
    // Measured against the energy from before the delay, so a break that paid twice would show as
    // well.
    EXPECT_EQ(GameManager::PlayerData->GetEnergy(), energy + 1);
}
}  // namespace
