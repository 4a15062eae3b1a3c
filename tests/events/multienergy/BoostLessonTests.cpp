// The tutorial's steps for the boosts come at the right moment, and their fingers lead to their end.
#include "events/fever/FeverModeManager.h"
#include "merge/board/model/MergeModel.h"
#include "player/fronts/TutorialFront.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/Visitor.h"

using enum MergeGuideType;

namespace {
struct BoostLessons : MapEventTest {
    Visitor visitor{game};

    BoostLessons()
        : MapEventTest(std::vector<std::string>{"Guide", "MultiEnergy", "Fever", "FrozenProps"},
                       DateTime::Of(2026, 5, 4, 12), 7) {
        ABTestModel::Instance().Data.feverModeAndGeneratorCD_20260803 = 2;
        visitor.BecomePlayer(15, 10);
    }
    // Makes the steps unfinished again, so that they can come once more. Where a step belongs to
    // something that happens on the open board, the test calls this after going there, or the step
    // could run too early.
    static void Forget(std::initializer_list<MergeGuideType> steps) {
        for (MergeGuideType step : steps)
            TutorialFront::Get().RestartTargetGuide(static_cast<int>(step));
    }
    static bool IsFinished(MergeGuideType step) { return TutorialFront::Get().IsFinished(step); }
};

TEST_F(BoostLessons, TheMultiplierIsSwitchedOn) {
    Forget({MergeGuide_42_0});
    visitor.GoToBoard();
    // The test never sets the multiplier itself, so the value 2 shows that following the lesson
    // has switched it on.
    visitor.Settle();
    EXPECT_TRUE(IsFinished(MergeGuide_42_0));
    EXPECT_EQ(MergeModel::Instance().GetEnergyMultiplier(), 2);
}

TEST_F(BoostLessons, AFourfoldMultiplierIsTaughtOnceEvenToWhoMissedTheTwofoldOne) {
    GameManager::PlayerData->SetAnimLevel(34);
    Forget({MergeGuide_43_0});
    visitor.GoToBoard();
    visitor.Settle();
    EXPECT_TRUE(IsFinished(MergeGuide_43_0));
    EXPECT_GT(MergeModel::Instance().GetEnergyMultiplier(), 1);

    visitor.GoToMap();
    // Both lessons are open again. The twofold one comes up, and the fourfold one must already
    // count as finished by then, or the player would be taught twice.
    Forget({MergeGuide_42_0, MergeGuide_43_0});
    // A plain tap followed by Until catches the step while it runs, whereas Settle would carry it
    // to its end.
    visitor.Tap("playButton");
    EXPECT_TRUE(game.Until([] { return TutorialFront::Get().IsIn(MergeGuide_42_0); }));
    EXPECT_TRUE(IsFinished(MergeGuide_43_0));
}

TEST_F(BoostLessons, TheFeversEntranceLeadsToItsExplanation) {
    Forget({MergeGuide_51_0, MergeGuide_51_1});
    // The fever starts before the board opens, so that its entrance is there for the finger.
    FeverModeManager::Instance().EnterChallengingFeverMode();
    visitor.GoToBoard();
    visitor.Settle();
    EXPECT_TRUE(IsFinished(MergeGuide_51_0));
    EXPECT_TRUE(IsFinished(MergeGuide_51_1));
}

TEST_F(BoostLessons, TheFeversPanelClosesAlsoWhileTheFingerPointsAtItsExplanation) {
    FeverModeManager::Instance().EnterChallengingFeverMode();
    visitor.GoToBoard();
    // Forgotten only now, so that the finger is still to come when the panel opens.
    Forget({MergeGuide_51_1});
    ASSERT_TRUE(visitor.Open("FeverModeEntrance", "FeverModeInfoPanel"));
    ASSERT_TRUE(game.Until([] { return TutorialFront::Get().IsIn(MergeGuide_51_1); }));
    // The tap goes to the panel's own button instead of the explanation. The step must finish with
    // the panel, or the finger would be left pointing at something closed.
    EXPECT_TRUE(visitor.Tap("confirmBtn"));
    game.Pass(1);
    EXPECT_FALSE(IsShown("FeverModeInfoPanel"));
    EXPECT_TRUE(IsFinished(MergeGuide_51_1));
}

TEST_F(BoostLessons, TheFirstFrozenPropIsTappedAndExplained) {
    visitor.GoToBoard();
    ClearBoard();
    Forget({MergeGuide_53_0, MergeGuide_53_1});
    // The target must be set before the merge, because it is the merge that sets off both steps.
    MergeModel::Instance().SetFrozenPropTarget(101588);
    visitor.MergeTwo();
    visitor.Settle();
    EXPECT_TRUE(IsFinished(MergeGuide_53_0));
    EXPECT_TRUE(IsFinished(MergeGuide_53_1));
}
}  // namespace
