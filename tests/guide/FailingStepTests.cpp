// A step whose screen, popup or target does not come leaves a game that can be played.
#include "merge/board/model/MergeModel.h"
#include "player/MergeGuideType.h"
#include "tests/guide/LessonTest.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Screens.h"
#include "ui/forms/FormFaults.h"

using enum MergeGuideType;

namespace {
// The destructor clears the list of failing forms even when an ASSERT ends a test early, so no
// fault reaches the next test.
struct FailingSteps : LessonTest {
    ~FailingSteps() override { FormFaults::FailAlways({}); }

    // Waits until neither a step nor a mask is left, then proves it by play: one 101581 dragged
    // onto another must give 101582. A mask that still swallowed touches would spoil the merge.
    void ExpectTheBoardTakesTouches() {
        EXPECT_TRUE(
            game.Until([] { return !Tutorial().HasCurrentStep() && !Screens::IsMasked(); }));
        EXPECT_FALSE(Layer().IsActive());
        MainBoard::Put(game, 101581, 7, 2);
        MainBoard::Put(game, 101581, 7, 3);
        DragSquare(7, 2, 7, 3);
        EXPECT_EQ(PropAt(7, 3)->propId, 101582);
    }
};
}  // namespace

TEST(FirstStart, MissingStoryStillLeadsToTheBoard) {
    AllowErrors("MergeStoryPanel");
    // Set before the GameRun is built, so the fault is in place for whatever the start of the game
    // opens.
    FormFaults::FailOnce({"MergeStoryPanel"});
    GameRun::Settings settings = GuideTest::WithGuide();
    settings.features.names = {"Guide", "Story"};
    settings.isNewcomer = true;
    GameRun game(settings);
    EXPECT_TRUE(game.Until([] { return TutorialFront::Get().IsIn(MergeGuide_2_0); }));
    EXPECT_TRUE(Pupil::Follow(game));
    EXPECT_TRUE(game.Until([] { return GameManager::UI->IsInMainBoard(); }));
    // This test has no fixture, so it clears the faults itself.
    FormFaults::FailAlways({});
}

TEST_F(FailingSteps, ATaskPassThatCannotBeAnnouncedLeavesTheBoardFree) {
    ComeBackWith({"TaskPass"}, 7);
    Forget({MergeGuide_33_0, MergeGuide_33_1, MergeGuide_33_2});
    AllowErrors("TaskPassOpenEndMenuV2");
    FormFaults::FailAlways({"TaskPassOpenEndMenuV2"});
    visitor.Tap("playButton");
    game.Pass(3);
    ExpectTheBoardTakesTouches();
    // Left unstored, so the step can be offered again later.
    EXPECT_FALSE(Tutorial().IsFinished(MergeGuide_33_0));
}

TEST_F(FailingSteps, StepsOfTheBoardAndOfTheStoriesNeedTheirScreen) {
    visitor.GoToMap();
    Forget({MergeGuide_50_2, MergeGuide_StoryReview_41_2});
    EXPECT_FALSE(Tutorial().CheckAndShow(MergeGuide_50_2));
    // A refused step must not hand out its potion either.
    EXPECT_FALSE(GameManager::PlayerData->GetAllAdditionalPropIDHashset().contains(102451));
    EXPECT_FALSE(Tutorial().CheckAndShow(MergeGuide_StoryReview_41_2));
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(FailingSteps, OnAFullBoardAnyTapEndsThePotionsStepAndItComesOutLater) {
    Forget({MergeGuide_50_2, MergeGuide_49_0});
    // Row i / Columns and column i % Columns visit every square once: i = Columns gives row 1,
    // column 0. No room is left for the potion.
    for (int i = 0; i < MergeMainBoard::Rows * MergeMainBoard::Columns; ++i)
        MainBoard::Put(game, 101588, i / MergeMainBoard::Columns, i % MergeMainBoard::Columns);
    ASSERT_TRUE(Tutorial().CheckAndShow(MergeGuide_50_2));
    game.Pass(4);
    EXPECT_FALSE(Layer().finger->IsShown()) << "it cannot come out now";
    ExpectLessons({MergeGuide_50_2});
    // Prop 0 empties the square. It is the only free one, so the potion has to land there.
    MainBoard::Put(game, 0, 4, 3);
    visitor.Tap("AdditionalPropUnit");
    ExpectLessons({MergeGuide_49_0});
    EXPECT_EQ(PropAt(4, 3)->propId, 102451);
}

TEST_F(FailingSteps, WhenTheNextStepDoesNotComeTheScreenIsFreeAgain) {
    struct Case {
        int generator;
        MergeGuideType step;
    };
    for (const Case& each : {Case{101554, MergeGuide_3_2}, {101555, MergeGuide_5_6}}) {
        game.Pass(1);
        MainBoard::Clear(game);
        Forget({each.step});
        MainBoard::Put(game, each.generator, 4, 3);
        // The result is not checked here, since the lesson expected next fails if the step did not
        // come.
        Tutorial().CheckAndShow(each.step);
        ExpectLessons({each.step});
        ExpectTheBoardTakesTouches();
    }
}
