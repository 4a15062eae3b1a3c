/*
 * Drives two signs of props by direct calls on the real board: the bubble of a locked chest, and
 * the marks of a mineral's steps. Each is built at 3,3 from the asset that bears its type's name.
 * The bubble is followed through a touch, its time and the end of its owner.
 */
#include "engine/assets/Assets.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/marks/LockedChestPropGuide.h"
#include "merge/props/views/marks/MineralPropProgressBar.h"
#include "tables/items/MergeItemData.h"
#include "tests/merge/PlayTest.h"

namespace {
struct PropSigns : PlayTest {
    template <class T>
    static T& Make() {
        const AssetRequest made = Assets::InstantiateNow(ShortTypeName<T>(), &At(3, 3).GetObject());
        return *made.GetObject()->Find<T>();
    }
};

TEST_F(PropSigns, TheKeyBubbleBearsTheTouchThatOpenedItAndGoesWithItsChest) {
    auto& guide = Make<LockedChestPropGuide>();
    guide.OnInit(MergeItemData(1, 1002, 1));
    game.Press(PointOf(3, 3));
    // The finger is still down from the press, and that must not close the bubble in the same
    // moment.
    guide.ShowBubble();
    game.Pass(0.1);
    EXPECT_TRUE(guide.IsBubbleShowing());
    game.Pass(0.1);
    EXPECT_FALSE(guide.IsBubbleShowing());
    game.Release();

    guide.ShowBubble();
    game.Pass(1);
    // 1.7 s have passed since the first call when it is checked. Had this one started the time
    // anew, only 0.7 s would have.
    guide.ShowBubble();  // does not prolong it
    EXPECT_EQ(guide.bubble->GetScale().x, 1);
    game.Pass(0.7);
    EXPECT_FALSE(guide.IsBubbleShowing());
    EXPECT_EQ(guide.bubble->GetScale().x, 0);

    const Ref<Transform> bubble = guide.bubble;
    // The bubble hangs under the board's front layer and not under its guide, so the guide has to
    // destroy it itself.
    EXPECT_EQ(bubble->GetObject().GetParent(),
              &Form().propsManager->frontLayerPropRoot->GetObject());
    guide.GetObject().Destroy();
    EXPECT_FALSE(bubble);
}

TEST_F(PropSigns, AMineralShowsTheStepsThatAreDug) {
    auto& bar = Make<MineralPropProgressBar>();
    const std::tuple<int, int, const char*> cases[] = {{0, 3, "..."}, {3, 3, "xxx"}, {1, 3, "x.."},
                                                       {2, 2, "xx"},  {1, 1, "x"},   {2, 5, "x"}};
    for (auto [curr, max, expected] : cases) {
        bar.Init(curr, max);
        std::string marks;
        // One bar is used for all cases, so groups left from an earlier Init must be inactive.
        for (const SceneObject* each : bar.GetObject().GetChildren())
            if (each->IsActive())
                for (const SceneObject* mark : each->GetChildren())
                    marks += mark->IsActive() ? 'x' : '.';
        EXPECT_EQ(marks, expected) << curr << " of " << max;
    }
}
}  // namespace
