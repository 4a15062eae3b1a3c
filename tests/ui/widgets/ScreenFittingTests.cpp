/*
 * Changes the screen's size, its safe part or an object's place, and checks that areas, bars and
 * bubbles adapt. The layout is 1920 units high on the displays tried here, so a wider display
 * gives more units across than the 1080 of the column. Most tests run a frame after the change,
 * because that is when the objects measure again. The last group follows an instruction panel that
 * hangs under another object while open and must return to its card or vanish with it.
 */
#include "engine/draw/Image.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "tests/ui/widgets/WidgetsTest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/screen/SafeArea.h"
#include "ui/widgets/screen/StaysOnScreen.h"
#include "ui/widgets/small/HiddenInstruction.h"

namespace {
// A screen and its safe part in pixels, with the anchors and side padding expected. On 1536 by
// 2048 the layout is 1440 wide, so (1440 - 1080) / 2 = 180 is left on each side. On 2000 by 1000
// it is 3840 wide, which gives 1380; the notch does not enter into this. Of the 2400 pixels of the
// tall screen the safe part ends at 2300, hence the upper anchor.
struct Device {
    Vector2Int screen;
    Rect safe;
    Vector2 anchorMin, anchorMax;
    float padding;
};
class SafeAreas : public WidgetsTest, public testing::WithParamInterface<Device> {};
TEST_P(SafeAreas, KeepScreensClearOfNotchesAndInTheirColumn) {
    SceneObject& outer = SceneObject::Create("outer");
    outer.Add<SafeArea>();
    auto& inner = SceneObject::Create("inner", &outer).Add<SafeArea>();
    // The areas settle on the first screen before it changes, so the test covers adapting and not
    // just the first fit.
    Frame();
    Screen::Resize(GetParam().screen);  // the device is turned
    Screen::SetSafeArea(GetParam().safe);
    Frame();
    const Transform& place = outer.GetTransform();
    EXPECT_NEAR(place.GetAnchorMin().x, GetParam().anchorMin.x, 1e-5);
    EXPECT_NEAR(place.GetAnchorMax().y, GetParam().anchorMax.y, 1e-5);
    EXPECT_EQ(place.GetAnchorMin().y, 0) << "the lower inset does not count";
    EXPECT_EQ(SafeArea::GetSafeAreaMaxHeight(), GetParam().safe.Top());
    EXPECT_EQ(SafeArea::IsTargetDevice(), GetParam().screen.y == 2400);
    EXPECT_EQ(place.GetOffsetMin(), Vector2(GetParam().padding, 0));
    EXPECT_EQ(place.GetOffsetMax(), Vector2(-GetParam().padding, 0));
    // An area inside another keeps its own size, as otherwise the insets would be applied twice.
    EXPECT_EQ(inner.GetTransform().GetSize(), Vector2(100, 100));
}
INSTANTIATE_TEST_SUITE_P(
    , SafeAreas,
    testing::Values(Device{{1080, 2400}, {0, 50, 1080, 2250}, {0, 0}, {1, 2300.0f / 2400}, 0},
                    Device{{1080, 1920}, {0, 0, 1080, 1920}, {0, 0}, {1, 1}, 0},
                    Device{{1536, 2048}, {0, 0, 1536, 2048}, {0, 0}, {1, 1}, 180},
                    Device{{2000, 1000}, {100, 0, 1900, 1000}, {0.05f, 0}, {1, 1}, 1380}));

TEST_F(WidgetsTest, ASafeAreaThatLeavesItsColumnTakesAllOfAWideDisplay) {
    SceneObject& object = SceneObject::Create("area");
    object.Add<SafeArea>().keepsToColumn = false;
    Screen::Resize({1536, 2048});
    Frame();
    // All 1440 units are used, where an area kept to its column would leave 180 free on each side.
    EXPECT_EQ(object.GetTransform().GetWidth(), 1440);
}

TEST_F(WidgetsTest, AnAreaCoversTheScreenFromWhereverItStands) {
    SceneObject& parent = SceneObject::Create("parent");
    parent.GetTransform().SetLocalPosition({300, -70});
    auto& area = SceneObject::Create("area", &parent).Add<FullScreenArea>();
    Frame();
    EXPECT_EQ(area.GetTransform().GetSize(), Vector2(1080, 1920));
    // The parent's shift of 300 is undone, so the area is centred on the screen and not on its
    // parent.
    EXPECT_NEAR(area.GetTransform().GetLocalPosition().x, -300, 0.01);

    area.GetObject().SetActive(false);
    Screen::Resize({1536, 2048});
    Frame();
    area.GetObject().SetActive(true);
    // Compared without a frame in between: the area missed the change while inactive and must
    // catch up as it is activated.
    EXPECT_EQ(area.GetTransform().GetSize(), Vector2(1440, 1920)) << "shown again";
}

TEST_F(WidgetsTest, WhatStandsByABannerMovesWithItsHeight) {
    auto& bar = Make<BannerRelatedObject>();
    bar.self = &bar.GetTransform();
    bar.originAnchoredPositionY = 40;
    bar.effectDleta = -2;
    bar.self->SetAnchoredPosition({7, 40});
    bar.Follow(90);
    // The height times the factor is taken off the original place: 40 - 90 * -2 = 220. Starting
    // from the stored origin rather than the present place keeps repeated calls from adding up,
    // and x is left alone.
    EXPECT_EQ(bar.self->GetAnchoredPosition(), Vector2(7, 220));
    bar.Follow(0);
    EXPECT_EQ(bar.self->GetAnchoredPosition(), Vector2(7, 40));
}

TEST_F(WidgetsTest, ABubbleStaysOnTheScreenAndPointsAtItsTarget) {
    SceneObject& target = SceneObject::Create("target");
    auto& bubble = SceneObject::Create("bubble", &target).Add<StaysOnScreen>();
    bubble.GetTransform().SetSize({400, 100});
    bubble.tail = &SceneObject::Create("tail", &bubble.GetObject()).GetTransform();
    // The bubble is 400 wide and keeps 10 free at the edge, so its middle goes no further than 540
    // - 10 - 200 = 330. The tail must stay over the target even when the bubble cannot.
    for (const auto& [at, middle] : {std::pair{500.0f, 330.0f}, {0, 0}, {-450, -330}}) {
        target.GetTransform().SetLocalPosition({at, 0});
        Frame();
        const auto x = [](const Component& of) {
            return of.GetTransform().GetPosition().x * Screen::UnitsPerWorldUnit;
        };
        EXPECT_NEAR(x(bubble), middle, 0.5);
        EXPECT_NEAR(x(*bubble.tail), at, 0.5);
    }
}

struct InstructionTest : WidgetsTest {
    SceneObject& top = SceneObject::Create("top");
    HiddenInstructionWithoutClicker& instruction =
        Make<HiddenInstructionWithoutClicker>("<DelayButton name='btn'/>");
    InstructionTest() { instruction.OnInit(top); }
    float Scale() const { return instruction.root->GetScale().x; }
};

TEST_F(InstructionTest, AnyTouchClosesThePanelAndTheButtonRestsABit) {
    instruction.Show();
    Pass(0.4);
    EXPECT_EQ(Scale(), 1);
    // While open, the panel hangs under the object given to OnInit and not under its card.
    EXPECT_EQ(instruction.root->GetObject().GetParent(), &top);
    EXPECT_FALSE(instruction.btn->interactable);
    Input::FeedPress(0, {5, 5});
    Pass(0.07);
    // The button stays off while the closing touch is held and for a moment longer, so that the
    // same touch cannot press it.
    EXPECT_FALSE(instruction.btn->interactable);
    Input::FeedRelease(0, {5, 5});
    Pass(0.1);
    EXPECT_TRUE(instruction.btn->interactable);
    EXPECT_EQ(Scale(), 0);
}

TEST_F(InstructionTest, ATouchThatClosesThePanelOnItsButtonDoesNotOpenItAgain) {
    // Gives the button something a touch can hit.
    instruction.btn->GetObject().Add<Image>();
    const Vector2 middle = Screen::FromWorld(instruction.btn->GetTransform().GetPosition());
    // Three equal taps open, close and open the panel. The second one closes it by its press, and
    // its release must not count as a click that opens it again.
    for (const bool isOpen : {true, false, true}) {
        Input::FeedPress(0, middle);
        Pass(0.2);
        Input::FeedRelease(0, middle);
        Pass(0.5);
        EXPECT_EQ(Scale(), isOpen);
    }
}

TEST_F(InstructionTest, ThePanelNeverOutlivesItsCard) {
    instruction.Show();
    instruction.OnRelease();
    // Closed at once, with no animation, since the card may be reused right after its release.
    EXPECT_EQ(Scale(), 0);
    EXPECT_TRUE(instruction.GetObject().IsAbove(instruction.root->GetObject()));
    instruction.OnInit(top);
    // The panel may hang under another object, so destroying the card does not remove it by
    // itself; nothing may stay behind.
    instruction.GetObject().Destroy();
    EXPECT_EQ(top.ChildCount(), 0);
}
}  // namespace
