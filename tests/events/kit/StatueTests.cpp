/*
 * Checks how a board's statue moves to the place and size set for a stage and returns, first with
 * a bare helper and then in the running Cake and Wish events. The bare test steps through the
 * motion in fractions of a second, while the event test watches the scale after a merge prop is
 * put on the board.
 */
#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/StatueFocusHelper.h"
#include "tests/events/kit/board/ChainRun.h"
#include "tests/ui/UITest.h"

TEST_F(UITest, AStatueComesIntoViewForItsStageAndGoesBack) {
    SceneObject& board = SceneObject::Create("board");
    board.GetTransform().SetLocalPosition({100, 50});
    auto& helper = board.Add<StatueFocusHelper>();
    Transform& statue = SceneObject::Create("statue", &board).GetTransform();
    Transform& close = SceneObject::Create("stage 0", &board).GetTransform();
    close.SetLocalPosition({-200, 30});
    close.SetScale(2);
    helper.statueTrans = &statue;
    helper.statuetransRefs = {&close};

    helper.OnInit();
    helper.OnStatueAnim(0);
    Pass(0.1);
    // Only stage 0 has a reference, so 1 and -1 must be ignored and the move begun 0.1 seconds ago
    // must still reach its goal.
    helper.OnStatueAnim(1);
    helper.OnStatueAnim(-1);
    Pass(0.15);
    EXPECT_NEAR(statue.GetLocalPosition().x, -200, 0.01);
    EXPECT_EQ(statue.GetScale().x, 2);
    helper.OnStatueAnimBack();
    Pass(0.25);
    EXPECT_NEAR(statue.GetLocalPosition().x, 0, 0.01);
    helper.OnStatueAnim(0);
    Pass(0.1);
    // Released in mid-move, the statue has to end in its first place, and the time that follows
    // shows that no leftover motion carries it off.
    helper.OnRelease();
    Pass(0.2);
    EXPECT_EQ(statue.GetLocalPosition(), Vector2());
    EXPECT_EQ(statue.GetScale().x, 1);
}

struct StatueOf : testing::TestWithParam<const char*> {};

TEST_P(StatueOf, ComesForwardOnlyForALevelThatItGrowsWith) {
    ChainRun run(GetParam());
    run.player.Enter();
    const Transform& statue =
        *Visitor::TopForm()->GetObject().FindBeneath<StatueFocusHelper>()->statueTrans;
    for (const int level : {4, 5}) {
        MainBoard::Put(run.game, run.Event().MainSeries().at(level - 1), 3, 3);
        float largest = 1;
        // Looks 40 times within 4 seconds and keeps the largest scale, since the statue comes and
        // goes again before the loop ends.
        for (int moments = 0; moments < 40; ++moments) {
            run.game.Pass(0.1);
            largest = std::max(largest, statue.GetScale().x);
        }
        EXPECT_EQ(largest > 1, level == 5);
        EXPECT_EQ(statue.GetScale().x, 1);
    }
}

INSTANTIATE_TEST_SUITE_P(, StatueOf, testing::Values("Cake", "Wish"),
                         [](const auto& each) { return each.param; });
