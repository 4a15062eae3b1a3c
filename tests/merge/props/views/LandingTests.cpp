#include "engine/frame/Screen.h"
#include "merge/props/Prop.h"
#include "tests/merge/PlayTest.h"

namespace {
using PropLanding = PlayTest;

// As it is while the board opens, and a generator gives by itself at once.
TEST_F(PropLanding, APropFindsItsSquareWhenTheBoardIsLaidOutDuringItsFlight) {
    ClearBoard();
    const Ref<PropLogic> prop = Board().GenerateProp(
        {.propId = 101581, .square = &At(0, 0), .movementState = PropMovementState::NewBouncing});
    game.Pass(0.2);
    const Vector2 before = PointOf(0, 0);
    Screen::Resize({1536, 2048});
    Settle();
    ASSERT_GT((PointOf(0, 0) - before).Length(), 20);
    EXPECT_LT((GameRun::PointOf(prop->GetProp()->GetObject()) - PointOf(0, 0)).Length(), 1);
}
}  // namespace
