/*
 * Checks helper functions for laying out children, finding what lies under a touch, placing
 * points, computing dates, and driving delayed objects and skeleton clips. The fixture gives them
 * a tall 1080x2400 screen and an empty grid object to work on. Positions are mostly compared
 * exactly, and time moves only through Pass.
 */
#include "framework/util/GameUtility.h"

#include "engine/draw/Image.h"
#include "engine/frame/Device.h"
#include "engine/frame/Screen.h"
#include "engine/motion/SkeletonData.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/Children.h"
#include "framework/util/screen/AnimationExtension.h"
#include "framework/util/screen/ScreenPositionUtil.h"
#include "framework/util/screen/SetDelayTime.h"
#include "tests/ui/UITest.h"

namespace {
struct ToolboxTest : UITest {
    ToolboxTest() : UITest({1080, 2400}) {}
    SceneObject& grid = SceneObject::Create("grid");
};

TEST_F(ToolboxTest, AGridShowsSoManyChildrenAndKeepsTheRest) {
    // An empty grid has no first child to copy, so filling it fails.
    EXPECT_ANY_THROW(GameUtility::FillWithFirstChild(grid, 2));
    SceneObject::Create("slot", &grid).Add<Image>();
    EXPECT_EQ(GameUtility::FillWithFirstChild<Image>(grid, 5).size(), 5u);
    // Shrinking from 5 to 3 hides the surplus instead of destroying it, so the count stays 5 and a
    // later fill can show those children again.
    EXPECT_EQ(GameUtility::FillWithFirstChild(grid, 3).back(), &grid.GetChild(2));
    EXPECT_EQ(grid.ChildCount(), 5);
    EXPECT_FALSE(grid.GetChild(3).IsActive());
    GameUtility::FillWithFirstChild(grid, 0);
    EXPECT_FALSE(grid.GetChild(0).IsActive());
    EXPECT_TRUE(GameUtility::FillWithFirstChild(grid, 1)[0]->IsActive());
    GameUtility::DestroyAllChild(grid);
    // Of the five children one goes and four remain, so this call does not empty the grid.
    EXPECT_EQ(grid.ChildCount(), 4);
}

TEST_F(ToolboxTest, ARectangleReachesDownToAPointOfATallScreen) {
    Transform& panel = grid.GetTransform();
    for (const float pivot : {0.5f, 1.0f, 0.0f}) {
        panel.SetPivot({0.5f, pivot});
        // Size and position are set anew in each round because the previous one has resized the
        // panel.
        panel.SetSize({300, 200});
        panel.SetLocalPosition({0, 500});
        Vector2 before[4], after[4];
        panel.GetWorldCorners(before);
        ScreenPositionUtil::RectTransfromResize(panel, 300);
        panel.GetWorldCorners(after);
        // Corner 0 is at the bottom and must reach screen height 300. Corner 1 is at the top and
        // must stay, whatever the pivot.
        EXPECT_NEAR(Screen::FromWorld(after[0]).y, 300, 0.01);
        EXPECT_NEAR(after[1].y, before[1].y, 1e-4);
    }
}

TEST_F(ToolboxTest, FindsWhatThePlayerTouches) {
    auto& below = SceneObject::Create("below").Add<Image>().GetObject();
    auto& above = SceneObject::Create("above").Add<Image>().GetObject();
    const auto& lower = below.Add<SetDelayTime>();
    const Vector2 middle = Screen::FromWorld({0, 0}), beside = Screen::FromWorld({400, 0});
    // The plain search looks at the topmost hit alone, which has no such component yet. The Mul
    // variant goes on through the objects beneath it.
    EXPECT_EQ(ScreenPositionUtil::RaycastFindClick<SetDelayTime>(middle), nullptr);
    EXPECT_EQ(ScreenPositionUtil::RaycastFindClickMul<SetDelayTime>(middle), &lower);
    EXPECT_EQ(ScreenPositionUtil::RaycastFindClickMul<SetDelayTime>(beside), nullptr);
    const auto& upper = above.Add<SetDelayTime>();
    EXPECT_EQ(ScreenPositionUtil::RaycastFindClick<SetDelayTime>(middle), &upper);
}

TEST_F(ToolboxTest, AnAdaptedObjectKeepsItsRelativePlace) {
    grid.GetTransform().SetSize({400, 200});
    auto& slot = SceneObject::Create("slot", &grid);
    slot.GetTransform().SetLocalPosition({100, -50});
    ScreenPositionUtil::AnchorsPivotAdapt(slot);
    EXPECT_EQ(slot.GetTransform().GetLocalPosition(), Vector2(100, -50));
    // The slot sits a quarter of the parent's size from the centre, 100 of 400 and -50 of 200.
    // Doubling the parent doubles that offset but leaves the slot's own size alone.
    grid.GetTransform().SetSize({800, 400});
    EXPECT_EQ(slot.GetTransform().GetLocalPosition(), Vector2(200, -100));
    EXPECT_EQ(slot.GetTransform().GetSize(), Vector2(100, 100));
}

TEST_F(ToolboxTest, PlacesInARowAndOnAnArc) {
    // Four points with a step of 2 span 6, so they start 3 to the left of the centre.
    const auto row = GameUtility::GetAveragePosition({0, 0}, {2, 0}, 4);
    EXPECT_EQ(row, (std::vector<Vector2>{{-3, 0}, {-1, 0}, {1, 0}, {3, 0}}));
    // A count of zero still yields one point, the centre itself.
    EXPECT_EQ(GameUtility::GetAveragePosition({5, 1}, {2, 0}, 0), (std::vector<Vector2>{{5, 1}}));
    EXPECT_EQ(GameUtility::Parabola({0, 0}, {4, 0}, 3, 0.5f), Vector2(2, 3));
    // Past the end x stops at 4, but the height goes on: 4 * 3 * 1.5 * (1 - 1.5) is -9. At 0.5 the
    // same formula gives the peak of 3.
    EXPECT_EQ(GameUtility::Parabola({0, 0}, {4, 0}, 3, 1.5f), Vector2(4, -9));
    grid.GetTransform().SetSize({100, 60});
    grid.GetTransform().SetLocalPosition({10, 10});
    // Half the size is added to the right and taken off downwards: 10 + 50 and 10 - 30.
    EXPECT_EQ(GameUtility::GetNewAnchorPosition(grid.GetTransform(), {1, 0}), Vector2(60, -20));
}

TEST_F(ToolboxTest, TheNextOfSomeWeekdaysEndsAtItsMidnight) {
    using enum DayOfWeek;
    const DateTime today = TimeUtil::Now().Date();  // a Monday
    // Today counts as a match, and its end is the midnight that begins tomorrow.
    EXPECT_EQ(GameUtility::GetTargetDateEndTime({Monday, Friday}), today.AddDays(1));
    // The nearest day wins whatever the order of the list: Friday is 4 days off and ends after 5,
    // Sunday would take 7.
    EXPECT_EQ(GameUtility::GetTargetDateEndTime({Sunday, Friday}), today.AddDays(5));
    EXPECT_EQ(GameUtility::GetTargetDateEndTime({Sunday}), today.AddDays(7));
    EXPECT_ANY_THROW(GameUtility::GetTargetDateEndTime({}));
    Device::PretendMemory(3839);
    // 3839 / 1024 is about 3.749, which comes back rounded to 3.75.
    EXPECT_EQ(GameUtility::GetSystemMemory(), 3.75);
    Device::StopPretending();
}

TEST_F(ToolboxTest, ALoopingObjectTurnsTheTimeBackForAll) {
    for (const float delay : {1.0f, 2.0f, 0.0f}) {
        auto& part = SceneObject::Create("part", &grid).Add<DelayObject>();
        part.delayTime = delay;
        // The first child alone loops, with its delay of 1 second.
        part.isLoop = delay == 1;
    }
    grid.Add<SetDelayTime>();
    EXPECT_FALSE(grid.GetChild(0).IsActive());
    Pass(0.9);
    EXPECT_FALSE(grid.GetChild(0).IsActive());
    Pass(0.2);
    EXPECT_TRUE(grid.GetChild(0).IsActive());
    Pass(5);
    // The loop restarts the shared time after 1 second, so the delay of 2 is not reached even
    // after 5 more seconds. The child with delay 0 stays hidden too.
    EXPECT_FALSE(grid.GetChild(1).IsActive());
    EXPECT_FALSE(grid.GetChild(2).IsActive());
}

struct FigureCase {
    const char* clips;
    const char* active;
};
struct ActiveClipTest : UITest, testing::WithParamInterface<FigureCase> {};
TEST_P(ActiveClipTest, IsPlayedToItsEndOnce) {
    std::vector<SkeletonData::Fault> faults;
    auto& figure = SceneObject::Create("figure").Add<Skeleton>();
    figure.SetData(SkeletonData::Read(std::string("figure 10x10\n") + GetParam().clips, faults));
    EXPECT_EQ(AnimationExtension::GetActiveSkeletonName(figure), GetParam().active);
    // The first case has a clip named "active", so this also shows that the comparison minds upper
    // and lower case.
    EXPECT_FALSE(AnimationExtension::IsSkeletonAnimNameExist(figure, "Active"));
    int ends = 0;
    const auto end = On(&figure, [&ends] { ++ends; });
    AnimationExtension::SetToEnd(figure, end);
    // The callback does not run inside SetToEnd but once time passes.
    EXPECT_EQ(ends, 0);
    Pass(0.1);
    EXPECT_EQ(ends, 1);
    AnimationExtension::SetToFirst(figure, end);
    Pass(0.1);
    // Played from its start, the clip lasts longer than 0.1 seconds, so the count must not move
    // yet.
    EXPECT_EQ(ends, 1);
    Pass(2);
    EXPECT_EQ(ends, 2);
}
// In both figures with clips the second one is expected and not the leading idle. A figure without
// clips gives an empty name, yet must report its ends just the same.
INSTANTIATE_TEST_SUITE_P(Figures, ActiveClipTest,
                         testing::Values(FigureCase{"clip idle 1\nclip 02 1\nclip active 1", "02"},
                                         FigureCase{"clip idle 1\nclip run 1", "run"},
                                         FigureCase{"", ""}));
}  // namespace
