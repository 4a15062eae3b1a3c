/*
 * Drives small interface pieces through time and checks what they report and show. The tile and
 * visibility tests let Frame() pass the time, while the ring test calls OnUpdate with chosen
 * seconds, so that each expected fill can be worked out by hand. The last test moves a child of a
 * shifted parent, which keeps local and world places apart. Callbacks are bound to the fixture's
 * hearer and write into locals that the expectations read.
 */
#include "engine/draw/Image.h"
#include "engine/frame/Input.h"
#include "player/items/GameExtension.h"
#include "tests/ui/widgets/WidgetsTest.h"
#include "ui/widgets/small/CircleFillArea.h"
#include "ui/widgets/small/PointerEventRelay.h"
#include "ui/widgets/small/UiVisible.h"

namespace {
TEST_F(WidgetsTest, AHeldTileReportsInEachFrameUntilThePointerLeavesIt) {
    SceneObject& object = SceneObject::Create("tile");
    object.Add<Image>();
    auto& tile = object.Add<TileOnPointEvent>();
    std::vector<Vector2> places;
    int rights = 0;
    tile.OnLeftMouseEvent = On(&hearer, [&](Vector2 place) { places.push_back(place); });
    tile.OnRightMouseEvent = On(&hearer, [&] { ++rights; });
    Input::FeedPress(0, {540, 960});
    Frame();
    // No input is fed between these two frames, so the second report comes from the press that is
    // still held.
    Frame();
    EXPECT_EQ(places, std::vector<Vector2>(2, {540, 960}));
    Input::FeedMove(0, {50, 50});
    Frame();
    Frame();
    EXPECT_EQ(places.size(), 2u);
    EXPECT_EQ(rights, 0);
    Input::FeedRelease(0, {50, 50});
    Frame();
}

TEST_F(WidgetsTest, ComingIntoViewAndLeavingItIsToldOnce) {
    auto& seen = SceneObject::Create("seen").Add<UiVisible>();
    std::string told;
    seen.OnChangeVisibleCallback = On(&hearer, [&](bool visible) { told += visible ? '+' : '-'; });
    Frame();
    Frame();
    seen.GetTransform().SetLocalPosition({0, 1200});
    Frame();
    seen.GetTransform().SetLocalPosition({0, 1000});  // its lower edge is on the screen
    Frame();
    seen.GetObject().SetActive(false);
    // Plus from the first frame, minus at 1200, plus at 1000, and a last minus from SetActive
    // itself, with no frame after it.
    EXPECT_EQ(told, "+-+-");
}

TEST_F(WidgetsTest, ARingGrowsToItsValueAndNeverBack) {
    auto& ring = Make<CircleFillArea>();
    int reached = 0;
    ring.onCompleteAction = On(&hearer, [&] { ++reached; });
    ring.SetValue(0.5f, 2);
    ring.OnUpdate(1, 1);
    // One of two seconds towards 0.5 gives 0.25.
    EXPECT_FLOAT_EQ(ring.fillImage->GetFill(), 0.25f);
    EXPECT_TRUE(ring.head->GetObject().IsActiveSelf());
    EXPECT_EQ(reached, 0);
    // This makes 2.5 seconds of 2; the fill must stop at the target, not run on to 0.625.
    ring.OnUpdate(1.5f, 1.5f);
    EXPECT_FLOAT_EQ(ring.fillImage->GetFill(), 0.5f);
    EXPECT_EQ(reached, 1);

    ring.SetValue(0.3f, 0);
    EXPECT_FLOAT_EQ(ring.TargetValue(), 0.5f);
    ring.SetValue(1.4f, 1);
    ring.OnUpdate(1, 1);
    EXPECT_FLOAT_EQ(ring.fillImage->GetFill(), 1);
    EXPECT_FALSE(ring.head->GetObject().IsActiveSelf()) << "a full ring has no end";
    // Reaching the second target does not call the action again.
    EXPECT_EQ(reached, 1);
}

TEST_F(WidgetsTest, OneCoordinateOfAPlaceChangesAndTheOtherStays) {
    SceneObject& parent = SceneObject::Create("parent");
    parent.GetTransform().SetLocalPosition({100, 50});
    SceneObject& object = SceneObject::Create("object", &parent);
    const Transform& place = object.GetTransform();
    GameExtension::SetLocalPositionX(object, 7);
    GameExtension::SetLocalPositionY(object, 8);
    GameExtension::AddLocalPositionY(object, 1);
    EXPECT_EQ(place.GetLocalPosition(), Vector2(7, 9));
    GameExtension::SetPositionX(object, 0.5f);
    GameExtension::AddPositionX(object, 0.25f);
    // World x is 0.5 + 0.25; the tolerances allow for rounding between world and local places.
    EXPECT_NEAR(place.GetPosition().x, 0.75f, 1e-5);
    EXPECT_NEAR(place.GetLocalPosition().y, 9, 1e-3);
    GameExtension::SetLocalScaleY(object, 3);
    GameExtension::AddLocalScaleX(object, 1);
    EXPECT_EQ(place.GetScale(), Vector2(2, 3));
}
}  // namespace
