// A save as text, taken from the running game and brought back into it.
#include "framework/sound/SoundComponent.h"
#include "player/saves/SaveDataUtil.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/PlayTest.h"

namespace {
// PlayTest runs the board; these two helpers take a save in and leave the board in between.
struct WholeGameSave : PlayTest {
    static bool Import(const std::string& save) {
        return SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::Keep,
                                            SaveDataUtil::StoreRest::Delete);
    }
    void LeaveBoard() {
        game.Back();
        game.Pass(3);
    }
};

TEST_F(WholeGameSave, BringsThePlayedBoardBackAfterAWipe) {
    // Meant for the halved save further down, the one import here that has to fail.
    ExpectError("This save cannot be read, nothing was changed: parse");
    ClearBoard();
    Put(101551, 4, 3);
    Put(101551, 4, 4);
    DragSquare(4, 3, 4, 4);
    Player().AddCoin(77);
    const std::string board = Text();
    const std::string save = SaveDataUtil::SaveToString();
    LeaveBoard();

    ASSERT_TRUE(Import(R"({"Player.CommonModelData": "{}"})"));  // a new player's
    Restart();
    // Both checks prove that the wipe took effect. Without them the last expectations would also
    // pass if the import did nothing.
    ASSERT_NE(Text(), board);
    ASSERT_EQ(Player().GetCoinNum(), 0);
    LeaveBoard();

    ASSERT_TRUE(Import(save));
    // Half a save comes after the whole one and before the restart, so a refused import that still
    // changed data would show in the board and coins.
    EXPECT_FALSE(Import(save.substr(0, save.size() / 2)));
    Restart();
    EXPECT_EQ(Text(), board);
    EXPECT_EQ(Player().GetCoinNum(), 77);
}

TEST_F(WholeGameSave, SilencesWhatItsPlayerHadSilenced) {
    LeaveBoard();
    Player().SetMusicMuted(true);
    const std::string save = SaveDataUtil::SaveToString();
    // Unmuting after the save leaves the import as the one thing that can mute the group again,
    // and no restart helps it.
    Player().SetMusicMuted(false);
    const auto isMute = [](const char* group) {
        return GameManager::Sound->GetSoundGroup(group)->Mute();
    };
    ASSERT_FALSE(isMute("Music"));
    ASSERT_TRUE(Import(save));
    EXPECT_TRUE(isMute("Music"));
    EXPECT_FALSE(isMute("Sound"));
}
}  // namespace
