/*
 * Taps and drags plates that carry a button, toggles or a slider, and checks who is told, in which
 * order and how often. The button and toggle cases collect what their listeners say in one list of
 * lines, so that a missing, doubled or misplaced call shows in a single comparison.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

#include "engine/draw/GroupAlpha.h"
#include "tests/engine/ui/WidgetTest.h"

namespace {
class ButtonTest : public WidgetTest {
protected:
    std::vector<std::string> told;
    // The listener keeps the pointer and not the text, so it must be given something that lives as
    // long as the listener, such as a literal.
    auto Tell(const char* what) {
        return Always([this, what] { told.push_back(what); });
    }
};
using Lines = std::vector<std::string>;

TEST_F(ButtonTest, ANewBindingReplacesTheOwnersActionAndLeavesOtherListeners) {
    auto& button = MakePlate("buy", {}, {100, 100}).Add<Button>();
    button.onClick.Add(Tell("tutorial"));
    button.Bind(Tell("first"));
    button.Bind(Always([this, &button] {
        told.push_back("second");
        // The button is destroyed within its own click. The tutorial's listener must still be told
        // afterwards, though it was added before the bound action.
        button.GetObject().Destroy();
    }));
    Tap({});
    EXPECT_EQ(told, (Lines{"second", "tutorial"}));
}

TEST_F(ButtonTest, AGroupAboveSwitchesItOffAndItsTintFollows) {
    SceneObject& panel = SceneObject::Create("panel");
    SceneObject& plate = MakePlate("buy", {}, {100, 100}, &panel);
    auto& button = plate.Add<Button>();
    button.Bind(Tell("click"));
    Press({});
    EXPECT_EQ(plate.Find<Graphic>()->tint, button.pressedTint);
    Release({});
    auto& group = panel.Add<GroupAlpha>();
    group.interactable = false;
    Tap({});
    // A press by code is refused just as a finger is, so the list still holds only the click from
    // before.
    button.Press();
    EXPECT_EQ(told, (Lines{"click"}));
    EXPECT_EQ(plate.Find<Graphic>()->tint, button.disabledTint);
    group.interactable = true;
    // The tint is brought up to date by a frame, not by the assignment to the group. Above, the
    // tap had already run its frames.
    Step();
    EXPECT_EQ(plate.Find<Graphic>()->tint, button.normalTint);
}

TEST_F(ButtonTest, AGroupKeepsOneToggleOnAndAllAreTold) {
    auto& group = SceneObject::Create("tabs").Add<ToggleGroup>();
    Toggle* tabs[2];
    for (int i = 0; i < 2; ++i) {
        tabs[i] = &MakePlate("tab", {i * 200.0f, 0}, {100, 100}).Add<Toggle>();
        group.Join(*tabs[i]);
        tabs[i]->onChange.Add(Always([this, i](bool on) {
            told.push_back((i == 0 ? "left " : "right ") + std::string(on ? "on" : "off"));
        }));
    }
    // Sets the start without telling anybody, so the list begins with the tap.
    tabs[0]->SetOnQuietly(true);
    Tap({200, 0});
    EXPECT_EQ(told, (Lines{"left off", "right on"}));
    Tap({200, 0});
    EXPECT_TRUE(tabs[1]->IsOn()) << "the last one stays on";
    // The group must forget a tab that is destroyed: switching the left one on brings no further
    // line from the right one.
    tabs[1]->GetObject().Destroy();
    tabs[0]->SetOn(true);
    group.allowsNone = true;
    tabs[0]->SetOn(false);
    EXPECT_EQ(told, (Lines{"left off", "right on", "left on", "left off"}));
}

TEST_F(ButtonTest, ASliderFollowsTheFingerAndStaysWithinItsEnds) {
    SceneObject& track = MakePlate("track", {}, {200, 40});
    auto& slider = track.Add<Slider>();
    slider.high = 10;
    slider.whole = true;
    slider.fill = &SceneObject::Create("fill", &track).GetTransform();
    std::vector<float> values;
    slider.onChange.Add(Always([&](float value) { values.push_back(value); }));
    // The track reaches from -100 to 100, so -50 is a quarter of the way: 2.5 of 10, rounded to 3.
    // At -48 it is 2.6 and again 3, which is not told twice.
    Press({-50, 0});
    MoveTo({-48, 0});
    // A height of 30 is outside the track, which ends at 20, but a finger that went down on it
    // keeps the slider: 120 / 200 of 10 is 6.
    MoveTo({20, 30});
    MoveTo({500, 0});
    Release({500, 0});
    EXPECT_EQ(values, (std::vector<float>{3, 6, 10}));
    EXPECT_EQ(slider.fill->GetWidth(), 200);
    slider.SetValueQuietly(-4);
    EXPECT_EQ(slider.GetValue(), 0);
    EXPECT_EQ(values.size(), 3u);
}
}  // namespace
