// Takes events to the stage with the most to show, and looks whether their unit in the order bar and
// their panel have room for it.
#include "tests/harness/Crowding.h"
#include "tests/lives/LifeRun.h"

namespace {
struct FullStage {
    const char *life, *unit, *panel;
    int token, count;  // what leads to that stage
};

struct Crowded : testing::TestWithParam<FullStage> {};

TEST_P(Crowded, NothingLiesOnAnotherAtTheFullestStage) {
    const FullStage& stage = GetParam();
    const Life& life = *Life::Find(stage.life);
    LifeRun run(life);
    run.Play(life.stations.front().play);
    run.visitor.GoToBoard();
    run.visitor.Credit({MergeItemDataType::Item, stage.token, stage.count});
    ASSERT_TRUE(run.visitor.Open(stage.unit, stage.panel));
    run.game.Pass(8);  // the stages before are paid
    EXPECT_THAT(Crowding::Find(), testing::IsEmpty()) << stage.panel;
    run.visitor.GoToBoard();
    run.game.Pass(1);
    EXPECT_THAT(Crowding::Find(), testing::IsEmpty()) << stage.unit;
}

const FullStage stages[] = {
    {"Parrot", "ParrotActivityMergeBarUnit", "ParrotActivityMainPanel", 1401, 4100},
    {"Jungle", "JungleActivityMergeBarUnit", "JungleActivityMainMenu", 1601, 370},
    {"CatRescue", "CatRescueActivityMergeBarUnit", "CatRescueActivityMainMenu", 10201, 1100},
    {"Jigsaw", "JigsawActivityMergeBarUnit", "JigsawActivityPanel", 9001, 98},
    {"Crayon", "CrayonActivityMergeBarUnit", "CrayonActivityMainMenu", 1610, 8},
    {"Farm", "FarmActivityMergeBarUnit", "FarmActivityMainBoard", 10402, 80},
    {"Wheel", "LotteryWheelMergeBarUnit", "LotteryWheelPanel", 3032, 80},
    {"Penguin", "PenguinContestEntranceUnit", "PenguinContestMainMenu", 10901, 40},
};
INSTANTIATE_TEST_SUITE_P(In, Crowded, testing::ValuesIn(stages),
                         [](auto& info) { return info.param.life; });
}  // namespace
