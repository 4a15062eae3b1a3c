/*
 * A popup presents a generator when the player first makes one, and these tests check when it
 * appears, what it lists and what follows its closing. MergeTwo makes a generator by a real drag,
 * while other tests open the menu directly with a prop ID. Once the popup is closed, by button or
 * back key, the hints and the tutorial must carry on.
 */
#include "merge/board/model/MergeModel.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/routes/MergeNewGeneratorMenu.h"
#include "merge/ui/routes/PropShelf.h"
#include "player/fronts/TutorialFront.h"
#include "tests/harness/Screens.h"
#include "tests/merge/ui/routes/RouteTest.h"

namespace {
struct NewGenerator : RouteTest {
    // The left prop is dragged onto the right one, so the result lies in column 3 of the row.
    void MergeTwo(int propId, int row) {
        Put(propId, row, 2);
        Put(propId, row, 3);
        DragSquare(row, 2, row, 3);
    }
    static MergeNewGeneratorMenu& Menu() { return Shown<MergeNewGeneratorMenu>(); }
    static bool IsShown() { return GameManager::UI->IsShown<MergeNewGeneratorMenu>(); }
};

TEST_F(NewGenerator, TheFirstOneIsPresentedOnce) {
    MergeTwo(101553, 4);
    EXPECT_EQ(Menu().tagetGeneratorImage->GetPropId(), BreadBasket);
    EXPECT_EQ(PropsIn(*Menu().canProduceAreaRoot), Ids{Wheat});
    Press(Menu().confirmBtn);
    EXPECT_FALSE(IsShown());
    EXPECT_FALSE(Screens::IsMasked());

    MergeTwo(101553, 5);
    // This shows that the second merge did happen, so the missing popup isn't merely the sign of a
    // failed drag.
    EXPECT_EQ(PropAt(5, 3)->propId, BreadBasket);
    EXPECT_FALSE(IsShown());
}

TEST_F(NewGenerator, WhatItGivesAtOnceIsPointedOutOnceThePopupIsClosed) {
    constexpr int YoungTree = 101953;
    const auto isHinting = [] { return GameManager::UI->IsShown<WeakHintMenu>(); };
    MergeModel::Instance().SetFinishedMergeTaskIds("10303");  // knows the game
    MergeTwo(YoungTree, 4);
    ASSERT_TRUE(IsShown());
    const std::size_t props = Board().GetAllProps().size();
    // The tree itself is one prop, so there must be more for the hint to have something to point
    // at.
    ASSERT_GT(props, 1u);
    // The hint gets two seconds in which it could wrongly appear over the open popup.
    game.Pass(2);
    EXPECT_FALSE(isHinting());
    game.TapOn(Menu().confirmBtn->GetObject());
    EXPECT_TRUE(game.Until(isHinting));
    EXPECT_FALSE(IsShown());
}

TEST_F(NewGenerator, EachKindShowsWhatItMakes) {
    // Each case fills either products or dishes, never both, and the title for new instruments
    // follows the dishes. One star means no gain in efficiency, so that part shows from two stars
    // on.
    const struct {
        int propId, stars;
        Ids products, dishes;
    } cases[] = {
        {100010, 5, {100061, 100062, 100021, 100022, 100034}, {}},
        {Oven, 1, {}, {200036, 200037, 200038, 200039, 200040}},
        {101955, 2, {100036, 100037}, {}},  // gives by itself
        {100035, 1, {100037, 100050}, {}},  // turns into them
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.propId);
        auto& menu = Screens::Open<MergeNewGeneratorMenu>(game, each.propId);
        EXPECT_EQ(PropsIn(*menu.canProduceAreaRoot), each.products);
        EXPECT_EQ(PropsIn(*menu.useItToProduceAreaRoot), each.dishes);
        EXPECT_EQ(menu.newInstrumentTitleGO->IsActive(), !each.dishes.empty());
        EXPECT_EQ(
            std::ranges::count_if(menu.starFilledList, [](auto& star) { return star->IsActive(); }),
            each.stars);
        EXPECT_EQ(menu.efficiencyUpRoot->IsActive(), each.stars > 1);
        Press(menu.closeBtn);
    }
}

// Stands in for the tutorial. It reports one step as unfinished and records each step it is asked
// to show; by returning false it declines them all.
struct Teacher : TutorialFront, Singleton<Teacher> {
    std::vector<MergeGuideType> begun;
    bool GetTargetGuideIsFinished(int step) const override {
        return step != static_cast<int>(MergeGuideType::MergeGuide_8_0_9);
    }
    bool CheckAndShow(MergeGuideType step, const GuideTargets&) override {
        begun.push_back(step);
        return false;
    }
};

TEST_F(NewGenerator, TheTutorialGoesOnAfterTheBackKeyToo) {
    using enum MergeGuideType;
    TutorialFront::Install<Teacher>();
    Screens::Open<MergeNewGeneratorMenu>(game, 100004);
    Settle();
    EXPECT_FALSE(Screens::IsMasked());
    game.Back();
    Settle();
    // Other steps may be asked for as well, and in whatever order, so only the presence of these
    // two is checked.
    EXPECT_THAT(Teacher::Instance().begun,
                testing::IsSupersetOf({MergeGuide_8_0_9, MergeGuide_8_1}));
}
}  // namespace
