// The player puts the phone away in an event's lesson, and comes back when the event is long over.
#include <gtest/gtest.h>

#include "engine/frame/Input.h"
#include "player/fronts/TutorialFront.h"
#include "tests/harness/Pupil.h"
#include "tests/harness/Screens.h"
#include "tests/lives/LifeRun.h"

namespace {
struct LeftLessons : testing::TestWithParam<const char*> {
    struct Begun {};

    LeftLessons() {
        // The capture copies the watcher that LifeRun has set before this assignment replaces it.
        // Without calling that one first, the run would no longer arrange the life or notice forms
        // and saved records.
        game.afterFrame = [watchTheLife = game.afterFrame] {
            watchTheLife();
            // Waits until no finger is down, so that a touch is not cut in half. LifeRun::Play
            // catches only its own Killed, so Begun passes through it and ends the stations for
            // good.
            if (Input::TouchCount() == 0 && Pupil::FindGesture()) throw Begun();
        };
    }
    static Life WithTutorial() {
        Life life = *Life::Find(GetParam());
        life.needs.push_back("Guide");
        return life;
    }
    void PlayUntilALessonBegins() {
        for (const Life::Station& station : life.stations) {
            if (&station == &life.stations.back() && life.openScreen) run.Play(life.openScreen);
            run.Play(station.play);
        }
    }

    // These three stay in this order: `run` keeps a reference to `life`, and `game` refers into
    // `run`.
    const Life life = WithTutorial();
    LifeRun run{life};
    GameRun& game = run.game;
};
}  // namespace

TEST_P(LeftLessons, AskForNothingThatCannotBeDoneAnyMore) {
    constexpr double Month = 30 * 86'400;
    constexpr int MostTouches = 3;  // for one step
    EXPECT_THROW(PlayUntilALessonBegins(), Begun);
    // Otherwise the next gesture would throw Begun again, now outside EXPECT_THROW.
    game.afterFrame = nullptr;
    game.Sleep(Month);
    game.Pass(4);
    while (Pupil::IsTaught()) {
        const MergeGuideType step = TutorialFront::Get().CurrentStep();
        // A step may need several touches; one that still stands after the third fails the test
        // instead of looping forever.
        for (int touches = 0; touches < MostTouches && TutorialFront::Get().IsIn(step); ++touches) {
            Pupil::Follow(game);
            game.Pass(2);
        }
        ASSERT_FALSE(TutorialFront::Get().IsIn(step)) << EnumName(step);
    }
    run.visitor.Settle();
    EXPECT_FALSE(TutorialFront::Get().HasCurrentStep() || Screens::IsMasked());
}
INSTANTIATE_TEST_SUITE_P(Of, LeftLessons,
                         testing::Values("BattleBoard", "Colossal", "Excavation", "Farm",
                                         "GateBoard", "Parrot", "Penguin", "Rebate", "SmallBoard",
                                         "StageCompetition", "Wheel", "WheelV2"),
                         [](auto& info) { return std::string(info.param); });
