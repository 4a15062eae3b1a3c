// A new player goes through the main tutorial by touch: undisturbed, killed or put away at each
// step, and with stray taps and the back key at each step.
#include <gmock/gmock.h>

#include <set>

#include "engine/draw/text/Lines.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/frame/Screen.h"
#include "game/Features.h"
#include "game/Game.h"
#include "guide/MergeGuide.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "services/experiments/ABTestModel.h"
#include "tests/harness/EagerPlayer.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/Pupil.h"
#include "tests/harness/RestlessFinger.h"
#include "tests/harness/Visitor.h"

using enum MergeGuideType;

namespace {
// Play runs the tutorial up to this order and expects it among the finished ones at the end.
constexpr int LastOrder = 11001;

// Starts on the map as a newcomer with only the guide and the story switched on. Tests that want
// other features name them for the next start and then restart the game.
struct Newcomer : testing::Test {
    static GameRun::Settings FirstStart() {
        GameRun::Settings settings;
        settings.begin = GameRun::Begin::Map;
        settings.assets = Device::AssetFolder();
        settings.features.names = {"Guide", "Story"};
        settings.isNewcomer = true;
        return settings;
    }

    // Runs `disturb` when each step first shows what to do.
    void Play(const std::function<void()>& disturb = [] {}) {
        // A step stops the run only while it is being taught and its name is not yet in met. So
        // each step is handed to disturb at most once, even if it comes back after a restart.
        const auto isNew = [this] { return Pupil::IsTaught() && !met.contains(StepName()); };
        while (Pupil::PlayUntil(game, LastOrder, isNew)) {
            SCOPED_TRACE(StepName());
            // Noted before disturb runs. If disturb kills the game and the same step returns, it
            // is already known, and PlayUntil goes on past it instead of stopping there again.
            met.insert(StepName());
            if (std::getenv("TUTORIAL_TELL")) std::printf("%s\n", StepName().c_str());
            // The step counts as met even when WaitForLesson reports false; only the disturbance
            // is left out then.
            if (Pupil::WaitForLesson(game)) disturb();
        }
        // The loop ends when PlayUntil no longer stops at a new step, which alone does not prove
        // success. These two checks do: the last order is finished and no step is left open.
        EXPECT_TRUE(GameManager::MergeTask->GetFinishedMergeTaskIds().contains(LastOrder));
        EXPECT_FALSE(TutorialFront::Get().HasCurrentStep());
    }
    static std::string StepName() {
        return std::string(EnumName(TutorialFront::Get().CurrentStep()));
    }

    // Declared before game, so it is built first and destroyed last, and is there during the whole
    // life of the game.
    MissingContent missing;
    GameRun game{FirstStart()};
    // Belongs to the fixture and not to the game, so it outlives the restarts within a test.
    std::set<std::string> met;
};
}  // namespace

TEST_F(Newcomer, WhoFollowsTheFingerLearnsEverything) {
    Play();
    // The numbers are the ends of step names, so "2_0" stands for MergeGuide_2_0. The order in
    // this list is not checked, only that each step came.
    for (const char* number :
         {"2_0",    "2_1",   "2_1_2", "2_2",  "2_3",  "2_4",  "2_4_1", "2_5",  "3_1",   "3_2",
          "3_3",    "4_1",   "4_2",   "4_3",  "4_4",  "4_5",  "5_1",   "5_2",  "5_3",   "5_4",
          "5_5",    "5_6",   "5_7",   "5_8",  "6_1",  "6_2",  "7_2",   "7_3",  "8_0_5", "8_0_6",
          "8_0_7",  "8_0_8", "8_0_9", "8_1",  "8_2",  "8_3",  "8_4",   "9_1",  "9_2",   "10_2",
          "11_1",   "11_2",  "11_4",  "11_5", "11_6", "11_7", "11_8",  "12_1", "12_2",  "12_3",
          "12_3_2", "12_4",  "12_5",  "12_6", "12_7", "12_8", "32_1",  "37_1", "37_2"})
        EXPECT_TRUE(met.contains(std::string("MergeGuide_") + number)) << number << " did not come";
    EXPECT_THAT(missing.Lines(), testing::IsEmpty());
}

TEST_F(Newcomer, TheArrowToTheBoardIsNotHiddenBehindTheSpeech) {
    const auto& layer = MergeGuide::Instance().Layer();
    // Stops in the middle of the first step, at the moment when the arrow is active; before that
    // its position would say nothing.
    ASSERT_TRUE(Pupil::PlayUntil(game, LastOrder, [&] {
        return TutorialFront::Get().IsIn(MergeGuide_2_0) && layer.guideArrowSkeleton->IsActive();
    }));
    // The arrow's position is in world units, while the text box is asked about a screen point,
    // hence the conversion.
    const Vector2 middle = layer.guideArrowSkeleton->GetTransform().GetPosition();
    EXPECT_FALSE(layer.tipBox->textBox->ContainsScreenPoint(Screen::FromWorld(middle)));
}

// Without the level rewards, which show a new level, all lessons come as well: see above.
TEST_F(Newcomer, MeetsNoLessonThatTheLevelUpWouldCoverAtOnce) {
    // The choice of features takes effect at a start, so it has to come before the restart.
    game.WakeAtNextStart(Features::Choice::Everything());
    game.Restart();
    std::set<std::string> early;
    // Looks after each frame whether the shown level lags behind the real one, and notes which
    // step is open then. The set must end up holding "None" alone. That also proves that a
    // level-up did occur, since without one the set would be empty.
    game.afterFrame = [&] {
        PlayerDataComponent& player = *GameManager::PlayerData;
        if (player.GetAnimLevel() < player.GetLevel()) early.insert(StepName());
        // This lesson's order pays a part of the oven, and is to lead to a new level as well.
        if (TutorialFront::Get().IsIn(MergeGuide_11_5))
            player.SetExp(MainBoard::ExpOfLevel(player.GetLevel() + 1) - 1);
    };
    EagerPlayer(game).PlayThrough(10606);
    // The callback refers to the local set, which is gone after the test while the game still
    // lives.
    game.afterFrame = nullptr;
    EXPECT_THAT(early, testing::ElementsAre("None"));
    EXPECT_EQ(GameManager::PlayerData->GetAnimLevel(), 5);
    for (const MergeGuideType waited : {MergeGuide_5_2, MergeGuide_6_1, MergeGuide_12_1})
        EXPECT_TRUE(TutorialFront::Get().IsFinished(waited)) << EnumName(waited);
}

TEST_F(Newcomer, AlwaysHasSomethingToDoInTheFirstQuarterOfAnHour) {
    EagerPlayer player(game);
    player.GetBackToTheBoard();
    // Taken only once the player is on the board, so the way there does not count towards the 900
    // seconds demanded below.
    const double begin = Clock::Time();
    player.PlayThrough(10806);
    EXPECT_EQ(player.GetMinutesWaited(), 0);
    EXPECT_GT(Clock::Time() - begin, 15 * 60);
}

TEST_F(Newcomer, WhoDecoratesHasEnergyForTheWholeFirstEvening) {
    for (const int lastOfWave : {10702, 10806, 10907, 11007, 11107}) {
        // A new player object for each stretch, so that the limit of three minutes holds for each
        // one and not for their sum. The decorating in between is part of the condition: the
        // energy check at the end is about a player who decorates.
        EagerPlayer player(game);
        player.PlayThrough(lastOfWave);
        EXPECT_LE(player.GetMinutesWaited(), 3) << "for a dish or a generator, " << lastOfWave;
        Visitor(game).Decorate();
    }
    EXPECT_GT(GameManager::PlayerData->GetEnergy(), 50);
}

TEST_F(Newcomer, WithTheOtherOrdersTakesTheShorterWay) {
    // Group 2 is stored before the restart, so that the game starts anew with it.
    ABTestModel::Instance().Data.mergeTask_20261019 = 2;
    ABTestModel::Instance().SaveToLocal();
    game.Restart();
    Play();
    // The step that the usual way demands in the first test must be absent here.
    EXPECT_FALSE(met.contains("MergeGuide_2_1"));
    for (const char* step :
         {"MergeGuide_2_2", "MergeGuide_4_1", "MergeGuide_3_2", "MergeGuide_5_3", "MergeGuide_9_4",
          "MergeGuide_11_3_Alt", "MergeGuide_12_2", "MergeGuide_12_8"})
        EXPECT_TRUE(met.contains(step)) << step;
}

TEST_F(Newcomer, AmongAllFeaturesGetsThrough) {
    game.WakeAtNextStart(Features::Choice::Everything());
    game.Restart();
    Play();
    for (const char* step :
         {"MergeGuide_2_0", "MergeGuide_5_3", "MergeGuide_7_2", "MergeGuide_12_8"})
        EXPECT_TRUE(met.contains(step)) << step;
}

TEST_F(Newcomer, WhoIsKilledAtEachStepPlaysOn) {
    // The game is killed once for each step, because Play has already noted the step by then.
    Play([this] { game.KillAndRestart(); });
}

TEST_F(Newcomer, WhoPutsThePhoneAwayAtEachStepPlaysOn) {
    // A day has 86,400 seconds, so the player comes back a day later at each step.
    Play([this] { game.Sleep(86'400); });
}

TEST_F(Newcomer, WhoTapsAstrayAndPressesBackAtEachStepPlaysOn) {
    Play([this] {
        game.Back();
        for (const Vector2 point : {Vector2(70, 70),
                                    {400, 70},
                                    {540, 400},
                                    {200, 900},
                                    {880, 1400},
                                    {90, 1840},
                                    {990, 1840}}) {
            // Asked anew before each touch, because an earlier one may have ended the lesson.
            // Without this the remaining taps would land in the ordinary game and play something
            // there.
            if (!Pupil::IsTaught()) break;
            game.Tap(point);
            game.Pass(0.1);
        }
        if (Pupil::IsTaught()) game.Drag({540, 1000}, {100, 1600});
        if (Pupil::IsTaught()) game.Back();
    });
}

// Whatever a child's hands do to the device in the middle of a lesson. Other games:
//
//   RESTLESS_FROM=10 build/test_guide --gtest_filter='*Restless*'
TEST_F(Newcomer, WithRestlessHandsPlaysOn) {
    const char* asked = std::getenv("RESTLESS_FROM");
    // One generator gives the seed for each finger and the length of each disturbance, so a whole
    // run can be repeated from its first number. Without the variable that number is 1.
    std::mt19937_64 chance(static_cast<std::uint64_t>(asked ? std::atoi(asked) : 1));
    game.WakeAtNextStart(Features::Choice::Everything());
    game.Restart();
    std::string lastMoves;
    // An exception from the game would otherwise end the test without saying at which step it
    // happened.
    try {
        Play([&] {
            RestlessFinger finger(game, chance());
            finger.isAwake = true;
            // One to six seconds: a random 13 leaves 1 after the division by 6, which makes 2
            // seconds.
            game.Pass(static_cast<double>(1 + chance() % 6));
            finger.isAwake = false;
            game.Pass(1);  // until it is lifted
            lastMoves = finger.LastMoves();
        });
    } catch (const std::exception& fault) {
        ADD_FAILURE() << fault.what() << " in " << StepName() << lastMoves;
    }
}
