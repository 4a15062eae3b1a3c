/*
 * Scrolls content of 1400 in a window of 400, by code, finger and wheel, and reads the place of
 * the content's middle relative to the window's. That place runs from -500 with the top in sight
 * to 500 with the bottom in sight, while the normalized height runs from 1 down to 0. Moves by
 * code show at once, but listeners, running on and springing back need steps. The last case lays a
 * recycling list over the same view.
 */
#include "engine/ui/ScrollView.h"

#include "engine/ui/Button.h"
#include "engine/ui/RecyclingList.h"
#include "tests/engine/ui/WidgetTest.h"

namespace {
class ScrollViewTest : public WidgetTest {
protected:
    SceneObject& window = MakePlate("window", {}, {300, 400});
    ScrollView& view = window.Add<ScrollView>();
    SceneObject& content = SceneObject::Create("content", &window);

    ScrollViewTest() {
        // The window hides 1400 - 400 = 1000 of the content, which gives the places of -500 and
        // 500 at the ends.
        content.GetTransform().SetSize({300, 1400});
        view.content = &content.GetTransform();
        view.SetNormalized({0, 1});
    }
    float Place() { return content.GetTransform().GetLocalPosition().y; }
};

TEST_F(ScrollViewTest, OneIsTheTopAndListenersHearEachPlaceOnce) {
    EXPECT_EQ(Place(), -500);
    // Runs before the listener joins, so the place set by the fixture is not among those it hears.
    Step();
    std::vector<float> places;
    view.onScroll.Add(Always([&](Vector2 place) { places.push_back(place.y); }));
    view.SetNormalized({0, 0});
    EXPECT_EQ(Place(), 500);
    view.SetNormalized({0, 0.25f});
    // Two places were set since the last step, and only the one that holds now is told. The second
    // step brings nothing, as nothing moved.
    Step();
    Step();
    EXPECT_EQ(places, std::vector<float>{0.25f});
    // Content shorter than the window cannot be scrolled and counts as being at its top.
    content.GetTransform().SetHeight(100);
    EXPECT_EQ(view.GetNormalized(), Vector2(0, 1));
}

TEST_F(ScrollViewTest, ItTakesADragOverFromAButtonRunsOutAndComesBackFromItsEnd) {
    bool clicked = false;
    // The row is at 500 in the content, which itself stands at -500, so it begins in the middle of
    // the window.
    MakePlate("row", {0, 500}, {300, 200}, &content).Add<Button>().Bind(Always([&] {
        clicked = true;
    }));
    view.SetNormalized({0, 1});
    Press({0, 100});
    MoveTo({0, 150});
    EXPECT_NEAR(Place(), -450, 0.5f);
    // The press began on the button, but the view has taken the finger over, so letting go must
    // not click.
    Release({0, 150});
    EXPECT_FALSE(clicked);
    const float released = Place();
    for (int i = 0; i < 10; ++i) Step();
    EXPECT_GT(Place(), released + 10) << "it runs on";

    view.SetNormalized({0, 1});
    Press({0, 100});
    // At the top a drag of 100 downwards goes beyond the end, so the content follows by less than
    // 100.
    MoveTo({0, 0});
    EXPECT_LT(Place(), -500);
    EXPECT_GT(Place(), -600) << "it resists beyond its end";
    Release({0, 0});
    // One and a half seconds are enough to spring back, after which no speed may be left.
    for (int i = 0; i < 90; ++i) Step();
    EXPECT_NEAR(Place(), -500, 0.5f);
    EXPECT_EQ(view.GetVelocity(), Vector2());
}

TEST_F(ScrollViewTest, ContentBesideTheMiddleStaysOnItsLineWhileItIsDragged) {
    content.GetTransform().SetSize({200, 1400});
    // The content is narrower than the window and stands 20 beside its middle. Neither the drag
    // nor the spring may centre it.
    content.GetTransform().SetLocalPosition({20, Place()});
    Press({0, 100});
    MoveTo({0, 0});
    Release({0, 0});
    for (int i = 0; i < 90; ++i) Step();
    EXPECT_EQ(content.GetTransform().GetLocalPosition().x, 20);
}

TEST_F(ScrollViewTest, ADragAcrossAStripScrollsThePageAroundIt) {
    SceneObject& strip = MakePlate("strip", {0, 500}, {300, 200}, &content);
    auto& inner = strip.Add<ScrollView>();
    inner.horizontal = true;
    inner.vertical = false;
    inner.content = &SceneObject::Create("cards", &strip).GetTransform();
    inner.content->SetSize({900, 200});
    Press({0, 50});
    // Sideways the strip keeps the finger.
    MoveTo({30, 50});
    EXPECT_TRUE(inner.IsDragged());
    Release({30, 50});
    Press({0, 50});
    // 10 across and 40 up is mostly upwards, which the strip cannot follow, so the page around it
    // takes the drag.
    MoveTo({10, 90});
    EXPECT_FALSE(inner.IsDragged());
    EXPECT_TRUE(view.IsDragged());
}

TEST_F(ScrollViewTest, TheWheelTurnsOnlyWhatNothingCovers) {
    const auto turn = [this](Vector2 at) {
        const float before = Place();
        Input::FeedHover(Pixel(at));
        Input::FeedWheel(-1);
        Step();
        // Returns the distance and not the place, so that the turns can follow one another without
        // going back to the top.
        return Place() - before;
    };
    EXPECT_EQ(turn({0, 0}), 120);
    EXPECT_EQ(turn({0, 300}), 0) << "beside it";
    // The popup covers the window's upper half, from 0 to 200. The lower half still hears the
    // wheel.
    MakePlate("popup", {0, 100}, {300, 200});
    EXPECT_EQ(turn({0, 100}), 0);
    EXPECT_EQ(turn({0, -100}), 120);
}

TEST_F(ScrollViewTest, ARecyclingListKeepsOnlyTheCellsThatAreSeen) {
    SceneObject& sample = SceneObject::Create("cell", &content);
    sample.GetTransform().SetSize({280, 90});
    auto& list = window.Add<RecyclingList>();
    list.view = &view;
    list.sample = &sample;
    list.spacing = 10;
    list.WhenCreated();
    std::map<int, int> bound;
    list.Show(1000, Always([&](SceneObject& cell, int index) { ++bound[index]; }));
    // A cell of 90 and its spacing of 10 repeat every 100, without a spacing after the last one.
    EXPECT_EQ(content.GetTransform().GetHeight(), 1000 * 100 - 10);
    // The window's 400 show the cells 0 to 3, and each of them is bound only once.
    EXPECT_EQ(bound, (std::map<int, int>{{0, 1}, {1, 1}, {2, 1}, {3, 1}}));
    const int made = content.ChildCount();
    view.SetNormalized(list.GetPositionOf(500));
    Step();
    ASSERT_TRUE(list.GetCell(500));
    EXPECT_FALSE(list.GetCell(0));
    EXPECT_EQ(bound[500], 1);
    // Cells are used again: after a jump of 500 rows there is at most one more than before.
    EXPECT_LE(content.ChildCount(), made + 1);
    Vector2 corners[4];
    list.GetCell(500)->GetTransform().GetWorldCorners(corners);
    // World heights run to 1 at 960 layout units, so the factor turns the corner back into units.
    // The window's upper edge is at 200.
    EXPECT_NEAR(corners[1].y * 960, 200, 0.1f) << "its top stands at the window's";
    list.Show(2, Always([](SceneObject&, int) {}));
    EXPECT_FALSE(list.GetCell(2));
    // The list was scrolled far beyond two rows. With the shorter list its view has to come back
    // to where these are.
    EXPECT_TRUE(list.GetCell(1));
}
}  // namespace
