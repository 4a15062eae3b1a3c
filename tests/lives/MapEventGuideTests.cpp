// The map events with the tutorial awake: their steps are followed by touch, come in their turn and
// only once, and leave the event playable to its end.
#include <gtest/gtest.h>

#include "player/fronts/TutorialFront.h"
#include "tests/harness/Pupil.h"
#include "tests/harness/Screens.h"
#include "tests/lives/LifeRun.h"

namespace {
using enum MergeGuideType;
using Names = std::vector<std::string>;

struct Lesson {
    const char* event;
    std::vector<MergeGuideType> steps{};
};

const Lesson Lessons[] = {
    {"Jungle"},
    {"CatRescue"},
    {"Petal"},
    {"Cooking"},
    {"Crayon",
     {CrayonActivity_A1_G1_S1, CrayonActivity_A1_G1_S2, CrayonActivity_A1_G1_S3,
      CrayonActivity_A1_G1_S4}},
    {"Jigsaw", {JigsawActivity_A1_G1_S1, JigsawActivity_A1_G1_S2, JigsawActivity_A1_G1_S3}},
    {"Parrot", {ParrotActivity}},
};

// As a player who does not leave a screen before it has had its say.
void FollowWhatComes(GameRun& game) {
    constexpr int MostSteps = 10;
    for (int step = 0; step < MostSteps && game.Until(Pupil::IsTaught, 4); ++step)
        Pupil::Follow(game);
}

struct MapEventGuides : testing::TestWithParam<Lesson> {};

TEST_P(MapEventGuides, EachStepComesOnceAndInItsTurn) {
    Names met;
    MergeGuideType last = None;
    Life life = *Life::Find(GetParam().event);
    life.needs.push_back("Guide");
    LifeRun run(life);
    run.game.afterFrame = [&, watchTheLife = run.game.afterFrame] {
        watchTheLife();
        const MergeGuideType step = GameRun::IsOnMap() ? TutorialFront::Get().CurrentStep() : None;
        const std::string name(EnumName(step));
        if (std::exchange(last, step) != step && name.starts_with(life.feature))
            met.push_back(name);
    };
    run.visitor.useScreen = [&](UIForm&) {
        return run.game.Until(Pupil::IsTaught, 2) && Pupil::Follow(run.game);
    };

    for (const Life::Station& station : life.stations) {
        if (&station == &life.stations.back()) {
            run.Play(life.openScreen);
            FollowWhatComes(run.game);
            run.visitor.Settle();
            run.game.Restart();
        }
        run.Play(station.play);
    }
    run.PlayEnd();

    Names expected;
    for (const MergeGuideType step : GetParam().steps) expected.emplace_back(EnumName(step));
    EXPECT_EQ(met, expected);
    EXPECT_FALSE(run.Paid().empty());
    EXPECT_TRUE(life.isOver());
    EXPECT_FALSE(Screens::IsMasked());
}
INSTANTIATE_TEST_SUITE_P(Of, MapEventGuides, testing::ValuesIn(Lessons),
                         [](auto& info) { return info.param.event; });
}  // namespace
