#include "events/kit/StatueFocusHelper.h"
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
    helper.OnRelease();
    Pass(0.2);
    EXPECT_EQ(statue.GetLocalPosition(), Vector2());
    EXPECT_EQ(statue.GetScale().x, 1);
}
