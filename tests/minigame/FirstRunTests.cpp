/*
 * Plays a new player's first launch through the whole game, from the ad set in the settings to the
 * main board, and reads the saved model to see how far the puzzle got. A test changes the settings
 * and files first, then Install starts the game, and only then can the visitor get its hook,
 * because Start creates the visitor. SettleUntil lets the visitor use the forms until the named
 * one comes, while AwaitBoard runs the game alone and leaves the board unplayed. The parameterised
 * test repeats the launch with a campaign bank damaged in one way at a time.
 */
#include "player/fronts/TutorialFront.h"
#include "tests/minigame/PuzzleTest.h"
#include "ui/forms/FormFaults.h"

namespace fs = std::filesystem;

namespace {
struct PuzzleFirstRun : PuzzleTest {
    PuzzleFirstRun() {
        with.features.names.push_back("Guide");
        with.isNewcomer = true;
    }
    // The list of failing forms is not a member of the fixture, so it is emptied here lest the
    // next test inherit it.
    ~PuzzleFirstRun() override { FormFaults::FailAlways({}); }

    // The main tutorial takes over, and leads to the board.
    void ExpectTheGameGoesOn() {
        EXPECT_TRUE(visitor->SettleUntil("MergeMainBoard"));
        EXPECT_EQ(PuzzlePlayer::Menu(), nullptr);
    }
};

TEST_F(PuzzleFirstRun, InstallFromACatAdPlaysFiveLevelsBeforeTheMainTutorial) {
    Install("Spring_CAT_video");
    visitor->useScreen = [this](UIForm& form) {
        if (&form == PuzzlePlayer::Menu()) game->Back();  // which must not close it
        return player->PlayOn(form);
    };
    ExpectTheGameGoesOn();
    // Levels count from 1, so five won levels leave 6 as the current one.
    EXPECT_EQ(Model().GetCurrentLevel(), 6);
    EXPECT_TRUE(Manager().ShowEntrance());
    EXPECT_TRUE(TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_RazizudiEnterMerge));
}

TEST_F(PuzzleFirstRun, OtherInstallsNeverMeetIt) {
    Install("dogs");
    ExpectTheGameGoesOn();
    // A matching name that comes after the main board is reached must no longer switch the puzzle
    // on.
    Manager().OnAttributionCampaignReceived("cats");
    EXPECT_FALSE(Manager().IsFeatureEnabled());
}

TEST_F(PuzzleFirstRun, KillResumesAtTheLevelThatWasLeft) {
    Install("cat");
    visitor->useScreen = [this](UIForm& form) { return player->PlayOn(form); };
    while (Model().GetCurrentLevel() < 3) {
        // This has to be an assertion: it leaves the test if the panel never comes, where an
        // expectation would let the loop run on for ever.
        ASSERT_TRUE(visitor->SettleUntil("RazizudiWinMenu"));
        game->Back();
        game->Pass(0.5);
    }
    game->KillAndRestart();
    ASSERT_TRUE(AwaitBoard());
    EXPECT_EQ(Menu().GetGame().GetCampaignLevel(), 3);
    EXPECT_FALSE(Menu().closeButton->IsActive());
}

TEST_F(PuzzleFirstRun, KillRightAfterEachStepRepeatsAndSkipsNone) {
    Install("cat");
    // Adds three flags and the won levels into one number that grows by one with each step: all
    // flags set at level 1 give 3, and level 6 gives 3 + 6 - 1 = 8. It asks for the model on every
    // call, so it also works after a restart.
    const auto countSteps = [] {
        const RazizudiModelData& saved = Model().Data;
        return saved.initialStoryDone + saved.introGuideDone + saved.tutorialDone +
               saved.currentLevel - 1;
    };
    int steps = 0;
    // The limit of 200 turns ends the test even if progress stops.
    for (int turn = 0; turn < 200 && !Model().Data.inTutorialDone; ++turn) {
        if (countSteps() > steps) {
            // Two steps within one turn would fail here, and a step lost by the kill would fail at
            // the same check after the restart.
            EXPECT_EQ(countSteps(), ++steps);
            game->KillAndRestart();
            EXPECT_EQ(countSteps(), steps);
        }
        game->Back();  // leads on from a story, and must not close a level
        if (PuzzlePlayer::Menu()) player->PlayOn(Menu());
        game->Pass(0.3);
    }
    EXPECT_TRUE(Model().Data.inTutorialDone);
    EXPECT_EQ(steps, 8);
    EXPECT_EQ(Model().GetToolCount(RazizudiTool::Hint), 5);
}

TEST_F(PuzzleFirstRun, GoesOnWithoutItsResultPanels) {
    AllowErrors("RazizudiWinMenu");
    Install("cat");
    FormFaults::FailAlways({"RazizudiWinMenu"});
    visitor->useScreen = [this](UIForm& form) { return player->PlayOn(form); };
    ExpectTheGameGoesOn();
    EXPECT_TRUE(Model().Data.inTutorialDone);
}

TEST_F(PuzzleFirstRun, LostLevelBeginsAnewWithoutItsPanel) {
    AllowErrors("RazizudiFailMenu");
    Install("cat");
    visitor->useScreen = [this](UIForm& form) { return player->PlayOn(form); };
    ASSERT_TRUE(visitor->SettleUntil("RazizudiWinMenu"));
    game->Back();
    ASSERT_TRUE(AwaitBoard());
    FormFaults::FailAlways({"RazizudiFailMenu"});
    // A level starts with three hearts, so this loses exactly the level, and the panel that would
    // offer the retry cannot open.
    for (int heart = 0; heart < 3; ++heart) player->LoseAHeart();
    ASSERT_TRUE(Menu().GetGame().IsFailed());
    game->Pass(1);
    ASSERT_TRUE(AwaitBoard());
    EXPECT_EQ(Menu().GetGame().GetCampaignLevel(), 2);
    EXPECT_EQ(Menu().GetGame().GetHearts(), 3);
}

struct Damage {
    const char* name;
    const char* error;
    int reachedLevel;
    void (*edit)(RazizudiCampaignBankDto& bank);  // null: no file at all
    // The default keeps the whole bank, since substr stops at the end of the string.
    std::size_t keptBytes = std::string::npos;
};

struct PuzzleDamagedBank : PuzzleFirstRun, testing::WithParamInterface<Damage> {
    // The real assets, but for the bank.
    PuzzleDamagedBank() {
        // Hard links spare a copy of the assets, but need the target on the same file system.
        fs::copy(with.assets, bankFile.parent_path(),
                 fs::copy_options::recursive | fs::copy_options::create_hard_links);
        with.assets = bankFile.parent_path();
        // The link shares its content with the real asset. Removing it first makes WriteBank
        // create a new file; writing through the link would overwrite the shipped bank. The case
        // without an edit relies on the file being gone.
        fs::remove(bankFile);
    }
    // The temporary stream closes at the end of the statement, so the bytes are on disk before the
    // game starts.
    void WriteBank(const std::string& bytes) { std::ofstream(bankFile, std::ios::binary) << bytes; }

    const fs::path bankFile = folder / "assets/RazizudiCampaignBank.bytes";
    const std::string sound = ShippedBank("RazizudiCampaignBank");
};

TEST_P(PuzzleDamagedBank, NeverLocksANewPlayerOutAndIsTriedAgain) {
    const Damage& damage = GetParam();
    ExpectError(damage.error);
    if (damage.edit) {
        const auto bank = RazizudiCampaignBankCodec::Unpack(sound);
        damage.edit(*bank);
        // The cut is made after packing, so a short bank is broken as a file although its content
        // was sound.
        WriteBank(RazizudiCampaignBankCodec::Pack(*bank).substr(0, damage.keptBytes));
    }
    Install("cat");
    visitor->useScreen = [this](UIForm& form) { return player->PlayOn(form); };
    ExpectTheGameGoesOn();
    EXPECT_EQ(Model().GetCurrentLevel(), damage.reachedLevel);
    EXPECT_TRUE(Manager().IsTutorialDue());

    // The first failure must not count as having finished the tutorial: with a sound bank the same
    // player gets the puzzle after a restart.
    WriteBank(sound);
    game->Restart();
    EXPECT_TRUE(visitor->SettleUntil("RazizudiWinMenu"));
}

using Bank = RazizudiCampaignBankDto;
// The reached level tells where the campaign broke off. Indices count from 0 and levels from 1, so
// a fault in campaignLevels[1] stops the player at level 2, and a bank cut to two levels stops at
// level 3. Faults in the guide level or in the whole bank leave level 1.
const Damage Damages[] = {
    {"Missing", "failed to load RazizudiCampaignBank", 1, nullptr},
    {"CutShort", "parse campaign bank failed", 1, [](Bank&) {}, 500},
    {"NoTiers", "no tier entries", 1, [](Bank& bank) { bank.tierBanks.clear(); }},
    {"NoGuideLevel", "play mode Tutorial", 1, [](Bank& bank) { bank.spLevels.clear(); }},
    {"OtherGuideLevel", "play mode Tutorial", 1,
     [](Bank& bank) {
         // A valid puzzle of four stripes, whose cats in columns 1, 3, 0 and 2 neither share a
         // column nor touch, yet the tutorial must refuse it because it is not the guide's board.
         bank.spLevels[0].regionMap = {0, 0, 0, 0, 1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3};
         bank.spLevels[0].solution = {1, 3, 0, 2};
     }},
    {"RegionOutOfRange", "play mode Campaign", 1,
     [](Bank& bank) { bank.campaignLevels[0].regionMap[5] = 200; }},
    {"CatOutOfRange", "play mode Campaign", 2,
     [](Bank& bank) { bank.campaignLevels[1].solution[3] = 4; }},
    {"CatsTouch", "play mode Campaign", 2,
     [](Bank& bank) {
         // The columns differ, but each cat touches the next one at a corner.
         bank.campaignLevels[1].solution = {0, 1, 2, 3};
     }},
    {"TooFewLevels", "play mode Campaign", 3, [](Bank& bank) { bank.campaignLevels.resize(2); }}};
// GoogleTest takes only letters, digits and underscores in these names and wants each once, so the
// table's names have no spaces.
INSTANTIATE_TEST_SUITE_P(PuzzleWith, PuzzleDamagedBank, testing::ValuesIn(Damages),
                         [](auto& info) { return info.param.name; });
}  // namespace
