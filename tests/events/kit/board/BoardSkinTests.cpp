// What skins put on the boards of the farm and the cake, on the real game.
#include <gmock/gmock.h>

#include "engine/scene/SceneObject.h"
#include "events/cake/CakeSkinEffects.h"
#include "events/farm/FarmActivityMainBoard.h"
#include "events/farm/FarmActivityModel.h"
#include "events/farm/statues/FarmActivityStatueBase.h"
#include "tests/events/kit/board/ChainRun.h"
#include "tests/harness/MissingContent.h"

namespace {
// The parameter is the name of a skin. It goes after an underscore into the schedule's suffix, and
// the name of the opened form must end with it.
struct FarmSkin : testing::TestWithParam<const char*> {};

TEST_P(FarmSkin, EveryStageIsCelebratedAndTheBoardTakesTouchesAgain) {
    const MissingContent missing;
    ChainRun run("Farm", {"Guide"});
    const FarmActivityModel& farm = FarmActivityModel::Instance();
    // The suffix has to be set before the player enters, since the form is chosen by it. The
    // schedule is handed out as const, hence the cast.
    const_cast<EventSchedule*>(farm.CurrentSchedule(true))->suffix = std::string("_") + GetParam();
    run.player.Enter();
    run.player.WaitForRest();
    const UIForm& board = *Visitor::TopForm();
    ASSERT_EQ(board.UIFormName, std::string("FarmActivityMainBoard_") + GetParam());

    run.player.PlayUntil([&] { return farm.AllStageCompleted(); });
    run.game.Pass(1);
    run.player.WaitForRest();
    // Compares addresses, so the very form that was opened at the start must be on top again, with
    // no celebration left over it and no mask that swallows touches.
    EXPECT_EQ(Visitor::TopForm(), &board);
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_THAT(missing.Lines(), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(, FarmSkin, testing::Values("Keys", "Goal", "Tales", "Reveal"),
                         [](const auto& each) { return each.param; });

TEST(CakeSkin, DecorationAppearsWithLevelSeven) {
    const MissingContent missing;
    ChainRun run("Cake");
    run.player.Enter();
    const auto& decoration =
        *Visitor::TopForm()->GetObject().FindBeneath<CakeActivityBBQStatueSpecialEffect>();
    // The levels are reached in this order within one run: at 6 the scale must still be 0, at 7 it
    // must be 1. The four seconds let the appearance finish before the scale is read.
    for (const int level : {6, 7}) {
        run.player.PlayUntil([&] { return run.row.model().GetHighestMainSeriesLevel() >= level; });
        run.game.Pass(4);
        EXPECT_EQ(decoration.GetTransform().GetScale().x, level == 7 ? 1 : 0);
    }
    run.visitor.GoToBoard();
    EXPECT_THAT(missing.Lines(), testing::IsEmpty());
}

TEST(CakeSkin, ConveyorBringsItsItemsBackAfterOneRound) {
    ChainRun run("Cake");
    run.player.Enter();
    const auto& belt = *Visitor::TopForm()->GetObject().FindBeneath<CakeActivitySuShiSpecialfic>();
    const Transform& item = belt.GetObject().GetChild(0).GetTransform();
    // A round is as long as all items side by side. The speed is negative, so its sign is turned
    // to get a duration: with a stride of 100, 8 items and a speed of -50, a round is 800 long and
    // half of it takes 8 seconds.
    const float round = belt.stride * static_cast<float>(belt.GetObject().GetChildren().size());
    const float start = item.GetAnchoredPosition().x;
    const double halfRound = round / -belt.speed / 2;

    run.game.Pass(halfRound);
    EXPECT_NEAR(std::abs(item.GetAnchoredPosition().x - start), round / 2, 2);
    run.game.Pass(halfRound);
    EXPECT_NEAR(item.GetAnchoredPosition().x, start, 3);
}
}  // namespace
