// Looks whether there is room for what has to be shown: on the screens that a life meets, for German
// words; in an event's panel and its unit in the order bar, for the stage with the most to show.
#include "engine/base/Names.h"
#include "engine/frame/Device.h"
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

struct GermanScreens : testing::TestWithParam<std::string> {
    GermanScreens() { Device::PretendLanguage("de"); }
    ~GermanScreens() override { Device::PretendLanguage(""); }
};

TEST_P(GermanScreens, HaveRoomForTheirWords) {
    constexpr double UntilItStands = 1.2;
    LifeRun run(*Life::Find(GetParam()));
    std::set<std::string> seen;
    const auto look = [&](const std::string& form) {
        if (!Visitor::FindShown(form) || !seen.insert(form).second) return;
        run.game.Pass(UntilItStands);
        if (Visitor::FindShown(form)) EXPECT_THAT(Crowding::Find(), testing::IsEmpty()) << form;
    };
    run.atNewMoment = look;
    run.visitor.useScreen = [&](const UIForm& form) {  // before it is closed
        look(ShortTypeName(typeid(form)));
        return false;
    };
    for (const Life::Station& station : Life::Find(GetParam())->stations) run.Play(station.play);
}

INSTANTIATE_TEST_SUITE_P(Of, GermanScreens, testing::ValuesIn(Life::Names()),
                         [](auto& info) { return info.param; });
}  // namespace
