// The contests' tutorial steps, played by touch: each comes in its turn, and only once.
#include <gmock/gmock.h>

#include "engine/frame/Device.h"
#include "events/penguin/PenguinContestManager.h"
#include "events/stagecompetition/StageCompActivityManager.h"
#include "events/streak/StreakContestManager.h"
#include "player/fronts/TutorialFront.h"
#include "tests/harness/Visitor.h"

namespace {
using enum MergeGuideType;

struct ContestGuides : testing::Test {
    // Wakes one contest and the tutorial alone, so that no other event puts its windows in
    // between. They wake at the next start, which the return ten minutes later brings about.
    void Begin(const std::string& feature, DateTime moment, int wave = 3) {
        GameRun::Settings settings;
        settings.begin = GameRun::Begin::Map;
        settings.assets = Device::AssetFolder();
        settings.start = moment;
        game = std::make_unique<GameRun>(settings);
        // The visitor works on the game and is therefore made after it; as the later member it is
        // also destroyed first.
        visitor = std::make_unique<Visitor>(*game);
        visitor->BecomePlayer(7, wave);
        game->WakeAtNextStart({.names = {feature, "Guide"}});
        visitor->ComeBackAt(moment.AddSeconds(600));
    }
    static MergeGuideType Step() { return TutorialFront::Get().CurrentStep(); }

    // Waits for the step, and taps what it points at, or else anywhere.
    void Follow(MergeGuideType step, const std::string& target = "") {
        // A failed wait leaves this helper but not the test that called it, so the steps after it
        // are still tried and may fail in turn.
        ASSERT_TRUE(game->Until([step] { return Step() == step; }, 20))
            << EnumName(step) << " did not come, but " << EnumName(Step());
        game->Pass(3);
        if (target.empty()) {
            game->Tap({540, 1000});
        } else {
            game->TapOn(target);
        }
        // It is enough that the step changes, be it to none or to the next one, so calls can
        // follow each other through a chain of steps.
        EXPECT_TRUE(game->Until([step] { return Step() != step; }, 2))
            << EnumName(step) << " stays";
    }
    // A duel in which the player has the apples for the first throw.
    void BeginTheFirstThrow() {
        Begin("Penguin", DateTime::Of(2026, 5, 9, 12));
        ASSERT_TRUE(visitor->SettleUntil("PenguinContestOpenMenu"));
        // The first lesson is marked as done, so the duel can start directly and the next step to
        // come is that of the throw.
        PenguinContestModel::Instance().SetGuide1Finished();
        ASSERT_TRUE(PenguinContestManager::Instance().StartContest());
        visitor->Credit({1, MergeItemData::PENGUIN_CONTEST_TOKEN_ID, 60});
        visitor->Tap("goButton");
    }
    // Opens the form once more and watches it for five seconds. A step that had not been recorded
    // as done would show up again here.
    void ExpectNoStepIn(const std::string& form) {
        visitor->Settle();
        GameManager::UI->ShowUIFormWithGlobalMask(form);
        EXPECT_FALSE(game->Until([] { return Step() != None; }, 5)) << EnumName(Step());
    }

    std::unique_ptr<GameRun> game;
    std::unique_ptr<Visitor> visitor;
};

TEST_F(ContestGuides, TheStreakContestExplainsItsRoundAndThenItsMultiplier) {
    Begin("Streak", DateTime::Of(2026, 5, 20, 12));
    ASSERT_TRUE(visitor->SettleUntil("StreakContestOpenMenu"));
    visitor->Tap("startButton");
    for (const auto step : {StreakContest_A1_G1_S1, StreakContest_A1_G1_S2, StreakContest_A1_G1_S3})
        Follow(step);
    visitor->Settle();

    StreakContestManager& streak = StreakContestManager::Instance();
    // Points equal to the target are just enough to complete the round. The second round starts
    // only if completing the first succeeded, and the step about the multiplier belongs to that
    // second round.
    streak.AddPlayerPoint(streak.Model().Data.currentTargetScore);
    ASSERT_TRUE(streak.CompleteContest() && streak.StartContest());
    GameManager::UI->ShowUIFormWithGlobalMask("StreakContestMainMenu");
    Follow(StreakContest_A1_G1_S4);
    ExpectNoStepIn("StreakContestMainMenu");
}

TEST_F(ContestGuides, ThePenguinContestLeadsToTheFirstThrow) {
    Begin("Penguin", DateTime::Of(2026, 5, 9, 12));
    ASSERT_TRUE(visitor->SettleUntil("PenguinContestOpenMenu"));
    visitor->Tap("goButton");
    Follow(PenguinContest_G1_S1, "startButton");
    Follow(PenguinContest_G1_S2);
    visitor->Settle();

    visitor->Credit({1, MergeItemData::PENGUIN_CONTEST_TOKEN_ID, 60});
    visitor->Tap("PenguinContestEntrance");
    Follow(PenguinContest_G2_S1, "snowBallButton");
    Follow(PenguinContest_G2_S2, "throwButton");
    Follow(PenguinContest_G2_S3, "throwButton");
    // This refers to the live record and not to a copy, so the next line sees the hit. The
    // opponent loses 60, as many as the tokens credited before.
    const PenguinContestModelData& duel = PenguinContestModel::Instance().Data;
    EXPECT_EQ(duel.roundMaxHP - duel.opponent.hp, 60);
    ExpectNoStepIn("PenguinContestMainMenu");
}

TEST_F(ContestGuides, TheFirstThrowIsNoLongerAskedForOnceTheDuelIsLost) {
    BeginTheFirstThrow();
    ASSERT_TRUE(game->Until([] { return Step() == PenguinContest_G2_S1; }, 20));
    // Thirty hours away are enough to lose the duel while the step is still waiting. The short
    // pause after the loss gives the tutorial a few frames to withdraw it.
    game->Sleep(30 * 3600);
    ASSERT_TRUE(game->Until([] { return PenguinContestModel::Instance().Data.realHP < 1; }, 10));
    game->Pass(0.1);
    EXPECT_EQ(Step(), None);
}

TEST_F(ContestGuides, APopupOverTheGuidedThrowDoesNotLockIt) {
    BeginTheFirstThrow();
    Follow(PenguinContest_G2_S1, "snowBallButton");
    Follow(PenguinContest_G2_S2, "throwButton");

    // The popup comes and goes while the last step of the throw is pending. Afterwards the same
    // button must still take the tap, and the guide must be recorded as finished.
    game->Pass(0.3);  // the pointer swings
    GameManager::UI->ShowUIForm("GeneralConfirmPopup");
    game->Pass(1);
    GameManager::UI->HideUIForm("GeneralConfirmPopup");
    game->Pass(1);
    Follow(PenguinContest_G2_S3, "throwButton");
    EXPECT_TRUE(PenguinContestModel::Instance().Data.isGuide2Finished);
}

TEST_F(ContestGuides, TheParkShowsTheStageAndItsPlaces) {
    Begin("Park", DateTime::Of(2026, 5, 16, 12));
    ASSERT_TRUE(visitor->SettleUntil("AmusementParkChooseDifficultyMenu"));
    // A difficulty has to be chosen and confirmed first, since the two steps about the stage and
    // its places come after that.
    visitor->Tap("difficultyButtons");
    visitor->Tap("confirmButton");
    Follow(AmusementPark_A1_G1_S1);
    Follow(AmusementPark_A1_G1_S2);
    ExpectNoStepIn("AmusementParkMainMenu");
}

TEST_F(ContestGuides, TheStageCompetitionLeadsFromTheSilverDishToItsStages) {
    Begin("StageCompetition", DateTime::Of(2026, 5, 4, 12), 14);
    StageCompActivityModel::Instance().Data.lastFinishSingleWaveTimeStamp = 1;
    visitor->Settle();
    visitor->Tap("playButton");
    ASSERT_TRUE(visitor->SettleUntil("StageCompActivityMainMenu"));
    visitor->Tap("confirmButton");
    // The first step must be answered on the reward unit itself, while the second accepts a tap
    // anywhere.
    Follow(StageComp_S1, "OrderSingleWaveRewardUnit");
    Follow(StageComp_S2);
    ExpectNoStepIn("OrderSingleWaveV2Panel");
    visitor->Settle();
    // After the lesson and the reopened panel have been settled, the player must be back where an
    // order can be seen.
    EXPECT_TRUE(Visitor::SeesAnOrder()) << "the lesson led away from them";
}
}  // namespace
