// The storage's lessons, from its first use to the generators that it keeps.
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "player/MergeGuideType.h"
#include "tests/guide/LessonTest.h"
#include "tests/harness/MainBoard.h"

using enum MergeGuideType;

namespace {
constexpr int RecyclingWave = 87;

// The players here are set to a level and a wave directly, and the lessons in question are
// forgotten so that they can come again.
struct StorageSteps : LessonTest {
    // Sets the player one wave before the recycling, forgets the lessons and then moves the orders
    // to the start of wave 87, so that the panel comes with the opening of the board. A failed
    // ASSERT leaves only this method, so callers wrap it in ASSERT_NO_FATAL_FAILURE to stop as
    // well.
    void OpenTheBoardWhenTheStorageRecycles() {
        visitor.BecomePlayer(20, RecyclingWave - 1);
        Forget({MergeGuide_52_0, MergeGuide_52_1, MergeGuide_52_2, MergeGuide_52_3});
        GameManager::PlayerData->SetOrderSingleWaveRewardIndexAndProgress(RecyclingWave, 0);
        visitor.Tap("playButton");
        ASSERT_TRUE(game.Until(
            [] { return Visitor::FindShown("MergeStorageAutoRecyclePanel") != nullptr; }));
    }
};
}  // namespace

TEST_F(StorageSteps, AJammedBoardTeachesTheStorage) {
    visitor.BecomePlayer(8, 3);
    visitor.GoToBoard();
    MainBoard::Clear(game);
    // Begins at 1 and so leaves the square 0,0 free. Row and column come from division and
    // remainder: with seven columns, i = 9 would be 1,2.
    for (int i = 1; i < MergeMainBoard::Rows * MergeMainBoard::Columns; ++i)
        MainBoard::Put(game, 101588, i / MergeMainBoard::Columns, i % MergeMainBoard::Columns);
    Forget({MergeGuide_39_1, MergeGuide_39_2, MergeGuide_39_3});
    // Takes the last free square only after the lessons have been forgotten, so the board becomes
    // full while they are open again.
    MainBoard::Put(game, 101587, 0, 0);
    ExpectLessons({MergeGuide_39_1, MergeGuide_39_2, MergeGuide_39_3});
}

TEST_F(StorageSteps, TheStorageShowsThatItMerges) {
    visitor.BecomePlayer(8, 3);
    Forget({MergeGuide_44_1, MergeGuide_44_2, MergeGuide_44_3});
    visitor.Tap("playButton");
    ExpectLessons({MergeGuide_44_1, MergeGuide_44_2, MergeGuide_44_3});
}

TEST_F(StorageSteps, AfterTheRecyclingItsSpecialPageIsShown) {
    ASSERT_NO_FATAL_FAILURE(OpenTheBoardWhenTheStorageRecycles());
    // The panel lies over the board until it has been tapped away, and the lessons are expected
    // only after that.
    for (int taps = 0; taps < 2; ++taps) {
        game.Pass(1.5);
        game.Tap({540, 1700});
    }
    ExpectLessons({MergeGuide_52_0, MergeGuide_52_1, MergeGuide_52_2, MergeGuide_52_3});
}

TEST_F(StorageSteps, WhoClosesTheGameOverTheRecyclingIsShownItsPageAtTheNextVisit) {
    ASSERT_NO_FATAL_FAILURE(OpenTheBoardWhenTheStorageRecycles());
    // Killed while the panel is still open and before any tap. The lessons must not be lost with
    // it, but come when the board is opened again.
    game.KillAndRestart();
    visitor.Settle();
    visitor.Tap("playButton");
    ExpectLessons({MergeGuide_52_0, MergeGuide_52_1, MergeGuide_52_2, MergeGuide_52_3});
}

TEST_F(StorageSteps, TheGeneratorsPageIsShownAndThenFilled) {
    visitor.BecomePlayer(20, RecyclingWave);
    visitor.GoToBoard();
    visitor.GoToMap();
    ASSERT_TRUE(MergeModel::Instance().IsGeneratorStorageEnabled());
    Forget({MergeGuide_54_0, MergeGuide_54_1});
    visitor.Tap("playButton");
    ExpectLessons({MergeGuide_54_0, MergeGuide_54_1});

    visitor.GoToBoard();
    MainBoard::Clear(game);
    // Forgotten before the generator is put down, because its arrival on the empty board starts
    // the first step.
    Forget({MergeGuide_55_0, MergeGuide_55_1});
    MainBoard::Put(game, 101551, 4, 3);
    ASSERT_TRUE(game.Until([] { return Tutorial().IsIn(MergeGuide_55_0); }));
    // Followed by hand and not through ExpectLessons, which may follow up to three times. Here a
    // single tap has to be enough, and the board must be empty right after it.
    Pupil::Follow(game);
    game.Pass(0.4);
    EXPECT_EQ(Text(), "") << "one tap puts it away";
    ExpectLessons({MergeGuide_55_1});
    // The call above checks only the step that it was given, so the first one is checked here.
    EXPECT_TRUE(Tutorial().IsFinished(MergeGuide_55_0));
}
