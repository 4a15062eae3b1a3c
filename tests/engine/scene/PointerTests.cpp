/*
 * Feeds the touches of one finger to the pointer code and checks who hears what, and in which
 * order. Plates are the touchable rectangles; callbacks hung on their relays append lines to one
 * shared list, which the tests compare with what they expect. Every fed input is followed by one
 * frame of clock, input and dispatch, so a press and its release fall into different frames. The
 * clock moves by hand, because much depends on the pause between taps: a quick second tap may be
 * swallowed, and a series of taps may count as going on.
 */
#include "engine/scene/Pointer.h"

#include "engine/draw/DrawOrder.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/RectMask.h"
#include "engine/frame/Input.h"
#include "engine/scene/Collider.h"
#include "tests/engine/scene/SceneTest.h"

namespace {
class Plate : public Graphic {
    void Draw(Painter&, const PaintState&) override {}
};

class PointerTest : public SceneTest {
protected:
    // Input is reached through static calls, so a finger left down by one test would still be down
    // in the next. Hence it is cleared at both ends.
    PointerTest() { Input::Clear(); }
    ~PointerTest() override { Input::Clear(); }

    std::vector<std::string> told;

    // The place is given by its lower left corner and size, around the middle of the parent:
    // {-100, -50, 100, 100} spans x from -100 to 0 and y from -50 to 50. A later plate lies in
    // front of its earlier siblings.
    SceneObject& MakePlate(const char* name, Rect place, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create(name, parent);
        object.GetTransform().SetLocalPosition(place.Center());
        object.GetTransform().SetSize(place.Size());
        object.Add<Plate>();
        return object;
    }
    // Writes down what it hears.
    PointerRelay& Listen(SceneObject& object) {
        auto& relay = object.Add<PointerRelay>();
        const auto tell = [&](const char* what) {
            return On(relay,
                      [this, &object, what] { told.push_back(object.GetName() + " " + what); });
        };
        relay.down.Add(tell("down"));
        relay.up.Add(tell("up"));
        relay.click.Add(tell("click"));
        return relay;
    }
    void ListenToDrags(PointerRelay& relay) {
        // The name is copied into the callbacks, so they need nothing from the relay when they
        // run.
        const std::string name = relay.GetName();
        relay.dragBegan.Add(On(relay, [this, name] { told.push_back(name + " drag began"); }));
        relay.dragEnded.Add(On(relay, [this, name] { told.push_back(name + " drag ended"); }));
    }
    // Layout units from the middle of the screen.
    static Vector2 Pixel(Vector2 at) { return at + Vector2(540, 960); }
    // Runs the input part of a frame and none of the scene's hooks. The clock moves first, so that
    // the frame and the touches in it see the new time.
    void Step() {
        clock->Advance(1.0 / 60);
        Clock::BeginFrame();
        Input::BeginFrame();
        Pointer::Dispatch();
    }
    void Press(Vector2 at) { Input::FeedPress(0, Pixel(at)), Step(); }
    void MoveTo(Vector2 at) { Input::FeedMove(0, Pixel(at)), Step(); }
    void Release(Vector2 at) { Input::FeedRelease(0, Pixel(at)), Step(); }
    // The pause comes before the press, and the lines are moved out, so told is empty afterwards.
    // The usual second keeps a tap clear of the double tap rules; tests of those pass a shorter
    // pause.
    std::vector<std::string> Tap(Vector2 at, double secondsAfterTheLast = 1) {
        clock->Advance(secondsAfterTheLast);
        Press(at);
        Release(at);
        return std::exchange(told, {});
    }
};
using Lines = std::vector<std::string>;

TEST_F(PointerTest, APressBelongsToWhereItBeganAndClicksOnlyThere) {
    Listen(MakePlate("a", {-100, -50, 100, 100}));
    Listen(MakePlate("b", {0, -50, 100, 100}));
    Press({-50, 0});
    // The finger is now over b, but a holds the press. So a hears the release without a click, and
    // b hears nothing at all.
    MoveTo({50, 0});
    Release({50, 0});
    EXPECT_EQ(told, (Lines{"a down", "a up"}));
    told.clear();
    EXPECT_EQ(Tap({50, 0}), (Lines{"b down", "b up", "b click"}));
}

// Leaving a comes before entering b, and lifting the finger counts as leaving b.
TEST_F(PointerTest, AHeldFingerEntersAndLeavesWhatItSlidesOver) {
    for (const char* name : {"a", "b"}) {
        SceneObject& plate = MakePlate(name, {name[0] == 'a' ? -100.0f : 0.0f, -50, 100, 100});
        auto& relay = plate.Add<PointerRelay>();
        relay.enter.Add(
            On(relay, [this, name] { told.push_back(name + std::string(" entered")); }));
        relay.exit.Add(On(relay, [this, name] { told.push_back(name + std::string(" left")); }));
    }
    Press({-50, 0});
    MoveTo({50, 0});
    Release({50, 0});
    EXPECT_EQ(told, (Lines{"a entered", "a left", "b entered", "b left"}));
}

// The cells are 50 wide and stand side by side from x = 0 to 250. The finger jumps from the first
// to the last in one frame, so the three between are found from the stroke and not from a reported
// position.
TEST_F(PointerTest, ASwiftStrokeEntersAllThatItCrosses) {
    for (int i = 0; i < 5; ++i) {
        auto& relay = MakePlate("cell", {i * 50.0f, 0, 50, 50}).Add<PointerRelay>();
        relay.enter.Add(On(relay, [this, i] { told.push_back(std::to_string(i)); }));
    }
    Press({25, 25});
    MoveTo({225, 25});
    EXPECT_EQ(told, (Lines{"0", "1", "2", "3", "4"}));
}

// What happens between a press near a button's right end and the release there.
struct Change {
    const char* name;
    void (*happen)(SceneObject& button);
    // Added to the press point {95, 0} to give the point of release, in layout units.
    Vector2 fingersWay;
    bool clicks;
};
// GoogleTest finds this by the type of its argument and prints the name instead of the raw bytes
// of the struct.
void PrintTo(const Change& each, std::ostream* out) {
    *out << each.name;
}
class ChangeTest : public PointerTest, public ::testing::WithParamInterface<Change> {};

// The button itself has no graphic; its child does, and spans x from -100 to 100. The press is 5
// units inside the right end, so a shrink to 0.8 puts that end at 80 and leaves the finger
// outside. It must click all the same, unless the finger itself moves off to 104.
TEST_P(ChangeTest, AClickIsMeantForTheSpotThatWasTouched) {
    SceneObject& button = SceneObject::Create("button");
    Listen(button);
    MakePlate("body", {-100, -50, 200, 100}, &button);
    Press({95, 0});
    GetParam().happen(button);
    Release(Vector2(95, 0) + GetParam().fingersWay);
    // The release is heard in either case, so without a click the last line is the one for up.
    EXPECT_EQ(told.back(), GetParam().clicks ? "button click" : "button up");
}
INSTANTIATE_TEST_SUITE_P(
    Cases, ChangeTest,
    ::testing::Values(
        Change{
            "Shrinks", [](SceneObject& button) { button.GetTransform().SetScale(0.8f); }, {}, true},
        Change{"BodyShrinks",
               [](SceneObject& button) { button.GetChild(0).GetTransform().SetScale(0.8f); },
               {},
               true},
        Change{"ShrinksAndTheFingerLeaves",
               [](SceneObject& button) { button.GetTransform().SetScale(0.8f); },
               {9, 0},
               false},
        Change{"Slides",
               [](SceneObject& button) {
                   // The body now spans -400 to -200, far from the resting finger, and the click
                   // still counts.
                   button.GetTransform().SetLocalPosition({-300, 0});
               },
               {},
               true},
        Change{"SlidesAndTheFingerFollows",
               [](SceneObject& button) {
                   // Button and finger move by the same 9 units, so the finger stays on the spot
                   // it touched.
                   button.GetTransform().SetLocalPosition({-9, 0});
               },
               {-9, 0},
               true},
        Change{"SlidesOffTheScreen",
               [](SceneObject& button) {
                   // The body now spans -1000 to -800, while the screen ends at -540. A button
                   // that can't be seen must not click.
                   button.GetTransform().SetLocalPosition({-900, 0});
               },
               {},
               false},
        Change{"IsCovered",
               [](SceneObject& button) {
                   // The shrink alone would still click, as the first case shows. What prevents it
                   // here is the popup, which is as large as the screen and comes in front.
                   button.GetTransform().SetScale(0.8f);
                   SceneObject& popup = SceneObject::Create("popup");
                   popup.GetTransform().SetSize({1080, 1920});
                   popup.Add<Plate>();
               },
               {},
               false}),
    [](auto& info) { return info.param.name; });

TEST_F(PointerTest, TheFrontGraphicHearsOrItsNearestListenerAbove) {
    Listen(MakePlate("behind", {-100, -100, 200, 200}));
    SceneObject& panel = MakePlate("panel", {-50, -50, 100, 100});
    Listen(panel);
    // The icon has no relay, so a touch on it goes up to the panel, its parent.
    MakePlate("icon", {-20, -20, 40, 40}, &panel);
    EXPECT_EQ(Tap({0, 0}).back(), "panel click");
    // Now neither the icon nor anything above it listens. The touch ends there and does not fall
    // through to the plate behind.
    panel.Find<PointerRelay>()->Remove();
    EXPECT_EQ(Tap({0, 0}), Lines()) << "a plate without ears stops the touch";
    EXPECT_EQ(Tap({80, 0}).back(), "behind click");
}

TEST_F(PointerTest, AListenerMayPassAnEventOn) {
    Listen(MakePlate("behind", {-100, -100, 200, 200}));
    auto& mask = Listen(MakePlate("mask", {-100, -100, 200, 200}));
    // Passing on holds for the one event that was marked: the plate behind gets the click, but
    // neither the down nor the up before it.
    mask.click.Add(On(mask, [](PointerEvent& event) { event.passOn = true; }));
    EXPECT_EQ(Tap({0, 0}), (Lines{"mask down", "mask up", "mask click", "behind click"}));
}

struct Obstacle {
    const char* name;
    void (*change)(SceneObject& panel);
    // Name of the plate that should get the click: the button in the panel or the plate behind it.
    const char* hears;
};
void PrintTo(const Obstacle& each, std::ostream* out) {
    *out << each.name;
}
class ObstacleTest : public PointerTest, public ::testing::WithParamInterface<Obstacle> {};

// The tap at {40, 40} lies within the button, which reaches to 60, and within the plate behind.
// The change is made to the panel or its child before the finger comes, and whatever takes the
// button out of play lets the plate behind hear.
TEST_P(ObstacleTest, StateOfThePanelDecidesWhatHearsTheClick) {
    Listen(MakePlate("behind", {-100, -100, 200, 200}));
    SceneObject& panel = SceneObject::Create("panel");
    Listen(MakePlate("button", {-60, -60, 120, 120}, &panel));
    GetParam().change(panel);
    EXPECT_EQ(Tap({40, 40}).back(), std::string(GetParam().hears) + " click");
}
INSTANTIATE_TEST_SUITE_P(
    Cases, ObstacleTest,
    ::testing::Values(
        Obstacle{"nothing", [](SceneObject&) {}, "button"},
        Obstacle{"inactive", [](SceneObject& panel) { panel.SetActive(false); }, "behind"},
        Obstacle{"openGroup",
                 [](SceneObject& panel) { panel.Add<GroupAlpha>().blocksTouches = false; },
                 "behind"},
        Obstacle{"transparentGroup", [](SceneObject& panel) { panel.Add<GroupAlpha>().alpha = 0; },
                 "button"},
        Obstacle{"outsideTheMask",
                 [](SceneObject& panel) {
                     // The mask reaches 25 units from the middle, so it cuts off the button at
                     // {40, 40}.
                     panel.GetTransform().SetSize({50, 50});
                     panel.Add<RectMask>();
                 },
                 "behind"},
        Obstacle{
            "noTouches",
            [](SceneObject& panel) { panel.GetChild(0).Find<Graphic>()->takesTouches = false; },
            "behind"},
        Obstacle{"lowerOrder", [](SceneObject& panel) { panel.Add<DrawOrder>().order = -1; },
                 "behind"},
        Obstacle{"turnedAway",
                 [](SceneObject& panel) {
                     // At half size the button reaches 30 units along its own axes, and turned by
                     // 45 degrees its corners lie 42 units out along x and y. The point is inside
                     // the box around it but outside the shape, so a test against the box would
                     // wrongly hit.
                     panel.GetTransform().SetRotation(45), panel.GetTransform().SetScale(0.5f);
                 },
                 "behind"}),
    [](auto& info) { return info.param.name; });

TEST_F(PointerTest, ADragIsTakenOverFromAButtonThatWantsNone) {
    SceneObject& list = MakePlate("list", {-200, -200, 400, 400});
    // The list also listens to presses, yet hears none: the row in front has taken the press, and
    // the list gets the drag alone.
    ListenToDrags(Listen(list));
    Listen(MakePlate("row", {-50, -50, 100, 100}, &list));
    Press({0, 0});
    MoveTo({0, 6});
    EXPECT_EQ(told, (Lines{"row down"})) << "a trembling finger does not drag";
    // 40 units are enough for a drag where 6 were not. The row hears up without a click before the
    // list's drag begins.
    MoveTo({0, 40});
    Release({0, 40});
    EXPECT_EQ(told, (Lines{"row down", "row up", "list drag began", "list drag ended"}));
}

TEST_F(PointerTest, WhoeverWantsDragsKeepsThemAlsoBesideAnotherListener) {
    SceneObject& list = MakePlate("list", {-200, -200, 400, 400});
    ListenToDrags(Listen(list));
    SceneObject& prop = MakePlate("prop", {-50, -50, 100, 100}, &list);
    Listen(prop);
    // A second relay on the same object. The first one wants no drags, so the search must look at
    // both before it turns to the list above.
    ListenToDrags(prop.Add<PointerRelay>());
    Press({0, 0});
    // The finger ends outside the prop and the list, whose edge is at 200, but the prop keeps its
    // drag to the end.
    MoveTo({300, 0});
    Release({300, 0});
    EXPECT_EQ(told, (Lines{"prop down", "prop drag began", "prop up", "prop drag ended"}));
}

// The squares have colliders and no graphics. Of two under the finger the later sibling hears.
TEST_F(PointerTest, CollidersHearWhatNoGraphicStops) {
    SceneObject& board = SceneObject::Create("board");
    for (const char* name : {"low", "high"}) {
        SceneObject& square = SceneObject::Create(name, &board);
        square.GetTransform().SetSize({140, 140});
        square.Add<Collider>();
        Listen(square);
    }
    EXPECT_EQ(Tap({10, 10}).back(), "high click");
    // The collider now reaches 5 units from the middle, so the tap at {10, 10} misses it and falls
    // to the one beneath.
    board.GetChild(1).Find<Collider>()->size = {10, 10};
    EXPECT_EQ(Tap({10, 10}).back(), "low click");
    board.GetChild(0).Find<Collider>()->SetEnabled(false);
    EXPECT_EQ(Tap({10, 10}), Lines());
    board.GetChild(0).Find<Collider>()->SetEnabled(true);
    // The popup has no relay, but its graphic alone keeps the touch from both colliders.
    MakePlate("popup", {-300, -300, 600, 600});
    EXPECT_EQ(Tap({10, 10}), Lines());
}

// A listener may be tapped quickly again, but a tap 0.2 seconds after one that another listener
// heard is swallowed. That holds for a plate that has just come and for one that has just been
// uncovered.
TEST_F(PointerTest, SecondHalfOfADoubleTapReachesNobodyNew) {
    constexpr double Quickly = 0.2;
    Listen(MakePlate("open", {-50, -50, 100, 100}));
    EXPECT_EQ(Tap({0, 0}).back(), "open click");
    EXPECT_EQ(Tap({0, 0}, Quickly).back(), "open click");

    SceneObject& cover = MakePlate("cover", {-50, -50, 100, 100});
    Listen(cover);
    EXPECT_EQ(Tap({10, 0}, Quickly), Lines()) << "it has just come";
    EXPECT_EQ(Tap({10, 0}).back(), "cover click");
    cover.SetActive(false);
    EXPECT_EQ(Tap({0, 0}, Quickly), Lines()) << "it was just uncovered";
    // Equally quick, but the swallowed tap before it does not hold this one back.
    EXPECT_EQ(Tap({0, 0}, Quickly).back(), "open click");
}

// The same rule holds when the first tap hit a graphic and the second would hit a collider.
TEST_F(PointerTest, SecondHalfOfADoubleTapThatClosedAPopupDoesNotReachTheBoard) {
    SceneObject& square = SceneObject::Create("square");
    square.Add<Collider>();
    Listen(square);
    SceneObject& popup = MakePlate("popup", {-50, -50, 100, 100});
    Listen(popup);
    EXPECT_EQ(Tap({0, 0}).back(), "popup click");
    popup.SetActive(false);
    EXPECT_EQ(Tap({0, 0}, 0.1), Lines());
    EXPECT_EQ(Tap({0, 0}).back(), "square click");
}

TEST_F(PointerTest, QuickTapAfterOneThatMissedIsHeard) {
    constexpr double Quickly = 0.2;
    Listen(MakePlate("button", {0, -50, 100, 100}));
    // This tap is 10 units left of the button and hits nobody, so it starts no wait for the next
    // one.
    EXPECT_EQ(Tap({-10, 0}), Lines());
    EXPECT_EQ(Tap({10, 0}, Quickly).back(), "button click");
}

// A finger whose taps might have to be paid for.
class TapsTest : public PointerTest {
protected:
    // The button is 1000 units wide, so taps can lie far apart and still hit the same listener.
    // The list behind it hears drags but no clicks.
    TapsTest() {
        SceneObject& list = MakePlate("list", {-500, -500, 1000, 1000});
        ListenToDrags(list.Add<PointerRelay>());
        Listen(MakePlate("button", {-500, -50, 1000, 100}, &list));
    }
    // Goes frame by frame, so the pointer code is run during the pause too, which Tap skips in one
    // leap. No frame is run for 0 seconds.
    void Rest(double seconds) {
        for (const double end = clock->Seconds() + seconds; clock->Seconds() < end;) Step();
    }
    // Asks in the frame of the release, the one in which a click is heard.
    bool IsTappingOn(Vector2 at, double secondsAfterTheLast) {
        Rest(secondsAfterTheLast);
        Press(at);
        Release(at);
        return Pointer::IsTappingOn();
    }
};

TEST_F(TapsTest, FingerThatTapsOnPaysOnlyOnce) {
    EXPECT_FALSE(IsTappingOn({-200, 0}, 0));
    Press({-200, 0});
    EXPECT_FALSE(Pointer::IsTappingOn()) << "the first tap's button may act only now";
    Release({-200, 0});
    EXPECT_TRUE(Pointer::IsTappingOn());
    // 90 units from the tap before.
    EXPECT_TRUE(IsTappingOn({-110, 0}, 0.6));
    // Again 90 units from the tap before, though 180 from the first: nearness is measured from tap
    // to tap.
    EXPECT_TRUE(IsTappingOn({-20, 0}, 0.6)) << "near the one before";
    // 120 units away after the same pause, which is too far to belong to the series.
    EXPECT_FALSE(IsTappingOn({100, 0}, 0.6)) << "elsewhere";
    // 200 units away, but after 0.2 seconds distance does not count.
    EXPECT_TRUE(IsTappingOn({300, 0}, 0.2)) << "elsewhere, but too quick to have seen it";
    EXPECT_FALSE(IsTappingOn({300, 0}, 0.8)) << "after a rest";
}

TEST_F(TapsTest, APriceThatWasTappedTooEarlySellsToTheNextTry) {
    EXPECT_FALSE(IsTappingOn({-300, 0}, 0));
    EXPECT_TRUE(IsTappingOn({0, 0}, 0.25));
    // Same spot and a pause that would otherwise continue the series. But this place has so far
    // been tapped too early and has not paid, so this try counts as a first one.
    EXPECT_FALSE(IsTappingOn({0, 0}, 0.5));
    EXPECT_TRUE(IsTappingOn({0, 0}, 0.5)) << "it has paid";
}

TEST_F(TapsTest, OnlyTapsThatDidSomethingCount) {
    // The button ends at y = 50, so this tap lands on the list, which has no use for clicks. It
    // must not make the next tap look like a second one.
    EXPECT_FALSE(IsTappingOn({0, 70}, 0)) << "beside the button";
    EXPECT_FALSE(IsTappingOn({0, 0}, 0.2));
    Rest(1);
    auto& off = Listen(MakePlate("switched off", {-500, -50, 1000, 100}));
    // The listener marks its click as ignored, so it starts no series for the button that is
    // uncovered next.
    off.click.Add(On(off, [](PointerEvent& event) { event.ignored = true; }));
    EXPECT_FALSE(IsTappingOn({0, 0}, 0));
    off.GetObject().SetActive(false);
    EXPECT_FALSE(IsTappingOn({0, 0}, 0.4));
}

TEST_F(TapsTest, TapsThatNobodyHearsGoOnAndADragEndsThem) {
    EXPECT_FALSE(IsTappingOn({0, 0}, 0));
    SceneObject& mask = MakePlate("mask", {-500, -500, 1000, 1000});
    // The mask has no relay, so these taps reach nobody. They still keep the series alive: some
    // two seconds pass between the clicks before and after, more than one pause may last.
    for (int i = 0; i < 3; ++i) IsTappingOn({0, 0}, 0.5);
    mask.SetActive(false);
    EXPECT_TRUE(IsTappingOn({0, 0}, 0.5));

    Rest(0.3);
    Press({0, 0});
    // Far enough for the list to take the finger over as a drag, which ends the series though the
    // pause is short.
    MoveTo({0, 40});
    Release({0, 40});
    EXPECT_FALSE(IsTappingOn({0, 0}, 0.3));
}

TEST_F(TapsTest, AnOfferThatComesUpByItselfTakesNoTapMeantForWhatWasThere) {
    Rest(1);
    // No tap has been made yet. The interruption itself makes taps soon after it count as going
    // on.
    Pointer::Interrupt();
    EXPECT_TRUE(IsTappingOn({0, 0}, 0.6));
    EXPECT_TRUE(IsTappingOn({0, 0}, 0.6)) << "it goes on";
    EXPECT_FALSE(IsTappingOn({0, 0}, 0.8));
}

TEST_F(TapsTest, CodeThatPressesAButtonLaterPays) {
    IsTappingOn({0, 0}, 0);
    EXPECT_TRUE(IsTappingOn({0, 0}, 0.2));
    // No further tap is made here, so the answer must turn false by the passing of time alone.
    Rest(0.8);
    EXPECT_FALSE(Pointer::IsTappingOn());
}

TEST_F(PointerTest, AnObjectThatIsDestroyedWhileHeldHearsNoMore) {
    SceneObject& plate = MakePlate("plate", {-50, -50, 100, 100});
    auto& relay = Listen(plate);
    relay.down.Add(On(relay, [&] { plate.Destroy(); }));
    Tap({0, 0});
    EXPECT_EQ(told, Lines());
}
}  // namespace
