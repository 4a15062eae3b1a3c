// The map events with the tutorial awake: their steps are followed by touch, come in their turn and
// only once, and leave the event playable to its end.
#include <gtest/gtest.h>

#include "player/fronts/TutorialFront.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/Pupil.h"
#include "tests/harness/Screens.h"
#include "tests/lives/LifeRun.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Popup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

namespace {
using enum MergeGuideType;
using Names = std::vector<std::string>;

// The names come in the order EntriesOf lists the enum, and the test takes that as the turn in
// which the steps must appear. The match is by prefix, so entries of a feature whose name begins
// with this one would be taken in as well.
Names StepsOf(const std::string& feature) {
    Names steps;
    for (const EnumEntry& step : EntriesOf(MergeGuideType()))
        if (std::string_view(step.name).starts_with(feature)) steps.emplace_back(step.name);
    return steps;
}

// As a player who does not leave a screen before it has had its say.
void FollowWhatComes(GameRun& game) {
    constexpr int MostSteps = 10;
    // Ends at the first wait that finds no step to follow, or after ten steps, so that a guide
    // that keeps coming cannot hold the test forever.
    for (int step = 0; step < MostSteps && game.Until(Pupil::IsTaught, 4); ++step)
        Pupil::Follow(game);
}

struct MapEventGuides : testing::TestWithParam<std::string> {};

TEST_P(MapEventGuides, EachStepComesOnceAndInItsTurn) {
    Names met;
    MergeGuideType last = None;
    Life life = *Life::Find(GetParam());
    life.needs.push_back("Guide");
    LifeRun run(life);
    // The hook that was there before is captured and called first, as assigning a new one would
    // otherwise drop it.
    run.game.afterFrame = [&, watchTheLife = run.game.afterFrame] {
        watchTheLife();
        // Away from the map the step counts as None. A step that still shows after a visit to the
        // board is therefore noted again, and the comparison at the end fails.
        const MergeGuideType step = GameRun::IsOnMap() ? TutorialFront::Get().CurrentStep() : None;
        const std::string name(EnumName(step));
        // The exchange stands first so that last follows the steps of other features too. Frames
        // with A, A, None, A note A twice.
        if (std::exchange(last, step) != step && name.starts_with(life.feature))
            met.push_back(name);
    };
    run.visitor.useScreen = [&](UIForm&) {
        return run.game.Until(Pupil::IsTaught, 2) && Pupil::Follow(run.game);
    };

    for (const Life::Station& station : life.stations) {
        // The screen is opened and the game restarted before the last station. The list met
        // outlives the restart, so a step that comes back after it shows up as a double.
        if (&station == &life.stations.back()) {
            run.Play(life.openScreen);
            FollowWhatComes(run.game);
            run.visitor.Settle();
            run.game.Restart();
        }
        run.Play(station.play);
    }
    run.PlayEnd();

    // Equal lists mean that no step is missing, doubled or out of turn.
    EXPECT_EQ(met, StepsOf(life.feature));
    EXPECT_FALSE(run.Paid().empty());
    EXPECT_TRUE(life.isOver());
    EXPECT_FALSE(Screens::IsMasked());
}

Names TaughtLives() {
    Names names;
    for (const Life& life : Life::All())
        if (life.isTaught) names.push_back(life.Name());
    return names;
}
INSTANTIATE_TEST_SUITE_P(Of, MapEventGuides, testing::ValuesIn(TaughtLives()),
                         [](auto& info) { return info.param; });

struct MapEventPages : testing::TestWithParam<std::string> {};

TEST_P(MapEventPages, TheQuestionMarkExplainsAndTheBackKeyClosesThePageAlone) {
    const MissingContent missing;
    Life life = *Life::Find(GetParam());
    life.needs.push_back("Guide");
    LifeRun run(life);
    run.Play(life.stations.front().play);
    run.Play(life.openScreen);
    FollowWhatComes(run.game);
    // The cast gives null if the top form is no Popup, and the assertion then ends the test before
    // the page is used.
    const Ref<Popup> screen = dynamic_cast<Popup*>(Visitor::TopForm());
    ASSERT_TRUE(screen && screen->tutorial);
    const ActivityTutorialBase& page = *screen->tutorial;

    // The page may already stand open by itself, so the button is tapped only if it does not.
    if (!page.IsActive()) ASSERT_TRUE(run.visitor.Tap(*screen->infoButton));
    ASSERT_TRUE(run.game.Until([&] { return page.IsActive() && page.GetAnimFinished(); }));
    run.game.Back();
    run.game.Pass(1);
    ASSERT_EQ(Visitor::TopForm(), screen.Get());
    EXPECT_FALSE(page.IsActive());
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(missing.Lines(), std::set<std::string>{});
}
INSTANTIATE_TEST_SUITE_P(Of, MapEventPages,
                         testing::Values("CatRescue", "Cooking", "Jigsaw", "Parrot"),
                         [](auto& info) { return info.param; });
}  // namespace
