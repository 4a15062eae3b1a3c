// Parts of the main board that open with a level.
#include "engine/draw/Text.h"
#include "merge/props/input/LevelLockMark.h"
#include "player/level/PlayerLevelModel.h"
#include "tests/merge/props/PropTest.h"

namespace {
// Checks that marks naming a level leave the board once the player has reached it, and that a mark
// swells while its square is pressed. Both tests read the live marks beneath the board's input
// object and let frames pass before looking.
struct LockMarks : PropTest {
    static std::string Shown() {
        std::string levels;
        for (const LevelLockMark* mark : Touches().GetObject().FindAllBeneath<LevelLockMark>())
            levels += mark->levelText->GetText() + " ";
        return levels;
    }
    // The level goes into both models before the event fires, so a listener finds them in
    // agreement.
    void Reach(int level) {
        PlayerLevelModel::Instance().Data.Level = level;
        GameManager::PlayerData->SetAnimLevel(level);
        GameManager::Event->Fire(CommonEventType::PlayerAnimLevelChangeEvent);
        Frame();
        Frame();
    }
};

TEST_F(LockMarks, StandUntilTheirLevelIsReached) {
    EXPECT_EQ(Shown(), "4 5 6 7 9 12 ");
    Reach(6);
    EXPECT_EQ(Shown(), "7 9 12 ");
    // One that arrives too late is not shown either.
    Begin();
    EXPECT_EQ(Shown(), "7 9 12 ");
    Reach(12);
    EXPECT_EQ(Shown(), "");
}

TEST_F(LockMarks, OneAnswersATapOnItsClouds) {
    PutReady(101, 0, 0)->levelRestrict = 9;
    const auto scaleOf = [](const std::string& level) {
        for (const LevelLockMark* mark : Touches().GetObject().FindAllBeneath<LevelLockMark>())
            if (mark->levelText->GetText() == level) return mark->GetTransform().GetScale().x;
        // A missing mark yields 0, so the checks for a scale of 1 fail instead of passing
        // unnoticed.
        return 0.0f;
    };
    Press(PointOf(0, 0));
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_GT(scaleOf("9"), 1);
    EXPECT_EQ(scaleOf("12"), 1);
    LetGo(PointOf(0, 0));
    Settle();
    EXPECT_EQ(scaleOf("9"), 1);
}
}  // namespace
