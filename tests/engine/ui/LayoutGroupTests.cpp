/*
 * Gives a bar of 400 by 100 some children, lets groups and fitters arrange them and compares the
 * exact places. Places are the middles of the children, measured from the middle of their parent,
 * so the bar's left edge is at -200. Some cases wait for a frame, which arranges only what it
 * takes for changed. Others call Rebuild, which arranges at once.
 */
#include "engine/ui/LayoutGroups.h"

#include "tests/engine/scene/SceneTest.h"

namespace {
class LayoutGroupTest : public SceneTest {
protected:
    static Transform& Box(SceneObject& parent, Vector2 size) {
        Transform& box = SceneObject::Create("box", &parent).GetTransform();
        box.SetSize(size);
        return box;
    }
    // Lists all children in their order, also the hidden and the ignored, so a child that no group
    // has moved shows up as 0.
    static std::vector<float> PlacesX(const SceneObject& parent) {
        std::vector<float> places;
        for (SceneObject* child : parent.GetChildren())
            places.push_back(child->GetTransform().GetLocalPosition().x);
        return places;
    }
    SceneObject& bar = SceneObject::Create("bar");
    LayoutGroupTest() { bar.GetTransform().SetSize({400, 100}); }
};
using Places = std::vector<float>;

TEST_F(LayoutGroupTest, ARowLeavesOutTheHiddenAndTheIgnored) {
    auto& row = bar.Add<HorizontalGroup>();
    row.spacing = 10;
    row.paddingLeft = 20;
    row.alignX = Align::Start;
    Box(bar, {50, 50});
    Transform& hidden = Box(bar, {50, 50});
    hidden.GetObject().SetActive(false);
    Box(bar, {50, 50}).GetObject().Add<LayoutElement>().ignored = true;
    Box(bar, {30, 50});
    Frame();
    // The left edge at -200 and the padding of 20 put the first box's middle at -155. It ends at
    // -130, and after the spacing of 10 the box of 30 has its middle at -105.
    EXPECT_EQ(PlacesX(bar), (Places{-155, 0, 0, -105}));
    hidden.GetObject().SetActive(true);
    Frame();
    // The shown box takes -120 to -70 and pushes the last one on by 60.
    EXPECT_EQ(PlacesX(bar), (Places{-155, -95, 0, -45}));
    row.SetEnabled(false);
    // A new width would normally move the neighbours, but the group is switched off.
    hidden.SetWidth(10);
    Frame();
    EXPECT_EQ(PlacesX(bar), (Places{-155, -95, 0, -45}));
}

TEST_F(LayoutGroupTest, AChildThatOpensByItsScalePushesTheOthersAtEachRebuild) {
    auto& row = bar.Add<HorizontalGroup>();
    Box(bar, {100, 50});
    Transform& opening = Box(bar, {100, 50});
    opening.SetScale({0, 1});
    Frame();
    // A width of 100 at scale 0 takes no room, so the first box is centred alone and the second
    // stands on its right edge at 50.
    EXPECT_EQ(PlacesX(bar), (Places{0, 0 + 50.f}));
    opening.SetScale({0.5f, 1});
    Frame();
    EXPECT_EQ(PlacesX(bar)[0], 0) << "a pressed button does not move its neighbours";
    row.Rebuild();
    // At scale 0.5 the second box takes 50, which makes 150 in all from -75 to 75: middles at -25
    // and 50.
    EXPECT_EQ(PlacesX(bar), (Places{-25, 50}));
}

TEST_F(LayoutGroupTest, TweenedChildrenAreLeftAloneWhileNothingElseChanges) {
    bar.Add<HorizontalGroup>();
    Transform& jumping = Box(bar, {100, 50});
    Frame();
    // Stands for a running tween. A place alone is no change to the group, or it would pull the
    // child back in each frame.
    jumping.SetLocalPosition({0, 70});
    Frame();
    EXPECT_EQ(jumping.GetLocalPosition(), Vector2(0, 70));
}

TEST_F(LayoutGroupTest, FittersAndGroupsWithinGroupsHaveTheirRealSizesAfterARebuild) {
    auto& column = bar.Add<VerticalGroup>();
    column.spacing = 5;
    column.paddingTop = column.paddingBottom = 10;
    bar.Add<SizeFitter>().width = false;
    SceneObject& inner = SceneObject::Create("inner", &bar);
    inner.Add<HorizontalGroup>();
    inner.Add<SizeFitter>();
    Box(inner, {60, 40});
    Box(inner, {60, 80});
    Box(bar, {10, 30});
    // A single call has to settle the inner row before the column, whose height depends on it, and
    // the bar's own fitter after both.
    column.Rebuild();
    EXPECT_EQ(inner.GetTransform().GetSize(), Vector2(120, 80));
    // The height is 10 + 80 + 5 + 30 + 10 = 135. The width stays, as its fitter leaves it alone.
    EXPECT_EQ(bar.GetTransform().GetSize(), Vector2(400, 135));
    // The bar's top is at 67.5. Less the padding of 10 and half the inner height of 40, that is
    // 17.5.
    EXPECT_EQ(inner.GetTransform().GetLocalPosition(), Vector2(0, 17.5f));
    EXPECT_EQ(PlacesX(inner), (Places{-30, 30}));
}

TEST_F(LayoutGroupTest, AFitterThatHasItsSizeIsAskedOnceAFrame) {
    // Counts how often the layout asks and otherwise behaves as the fitter it derives from.
    struct CountingFitter : SizeFitter {
        int asked = 0;
        bool Arrange() override { return ++asked, SizeFitter::Arrange(); }
    };
    bar.Add<HorizontalGroup>().paddingLeft = 61.3f;  // rounded by SetSize, each time anew
    auto& fitter = bar.Add<CountingFitter>();
    Frame();
    // Counting starts after the first frame, in which the size may still change. A fitter that
    // took the rounding for a change would be asked again and again from here on.
    fitter.asked = 0;
    Frame();
    EXPECT_EQ(fitter.asked, 1);
}

TEST_F(LayoutGroupTest, AColumnStretchesItsRowsAndTheyFollow) {
    auto& column = bar.Add<VerticalGroup>();
    column.fillsAcross = true;
    SceneObject& inner = SceneObject::Create("inner", &bar);
    inner.Add<HorizontalGroup>().alignX = Align::End;
    Box(inner, {100, 40});
    Frame();
    EXPECT_EQ(inner.GetTransform().GetWidth(), 400);
    // The inner row has become 400 wide in the same frame, so its right edge is at 200 and the box
    // of 100 ends there.
    EXPECT_EQ(PlacesX(inner), (Places{150}));
}

TEST_F(LayoutGroupTest, AGridFillsItsRowsFromTheUpperLeft) {
    auto& grid = bar.Add<GridGroup>();
    grid.cellSize = {100, 40};
    grid.spacing = {20, 10};
    for (int i = 0; i < 4; ++i) Box(bar, {1, 1});
    Frame();
    // Three cells and two gaps need 340 of the 400, and a fourth column would need 460. The fourth
    // box therefore starts the second row, whatever its own size.
    EXPECT_EQ(PlacesX(bar), (Places{-120, 0, 120, -120}));
    EXPECT_EQ(grid.GetPreferredSize(), Vector2(340, 90));
    grid.columns = 2;
    grid.Rebuild();
    EXPECT_EQ(PlacesX(bar), (Places{-60, 60, -60, 60}));
    // Two rows with their gap are 90 high, from 45 to -45. The second row begins at -5 and has its
    // middle at -25.
    EXPECT_EQ(bar.GetChild(2).GetTransform().GetLocalPosition().y, -25);
}
}  // namespace
