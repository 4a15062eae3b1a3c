/*
 * Plays the campaign of the cat puzzle as a player who stands at level 6 with the tutorial done.
 * Some tests ask the banks, the hint engine and the manager directly. The others open a level, tap
 * tools or seat cats, and then read the board, the counts of tools and the reported events. Menu()
 * and the moves on the board need an open level, so Open comes first there. Several tests kill the
 * game or make a panel fail, to see that the progress and the way out survive it.
 */
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/RecyclingList.h"
#include "minigame/banks/RazizudiCampaign.h"
#include "minigame/banks/RazizudiCampaignBank.h"
#include "minigame/banks/RazizudiLevelBank.h"
#include "minigame/board/RazizudiHintOverlay.h"
#include "minigame/hints/RazizudiHintEngine.h"
#include "minigame/hints/RazizudiHintLocalization.h"
#include "minigame/screens/RazizudiLevelSelectCellView.h"
#include "minigame/screens/RazizudiLevelSelectPanel.h"
#include "player/PlayerDataComponent.h"
#include "services/language/LocalizedText.h"
#include "tests/minigame/PuzzleTest.h"
#include "ui/forms/FormFaults.h"

namespace {
using Tool = RazizudiTool;

// A player who has the first run behind them.
struct PuzzleCampaign : PuzzleTest {
    // Start comes first, since the model and the manager belong to a running game. The tutorial is
    // marked as done before the level is set, so that a test lands in the campaign and not in the
    // first run. Level 6 is the current one unless a test sets another.
    PuzzleCampaign() {
        Start();
        Model().SetFeatureEligibility(RazizudiFeatureEligibility::Enabled);
        Model().TryMarkTutorialDone();
        Model().TryMarkInTutorialDone();
        Model().SetCurrentLevel(6);
        RazizudiCampaignBank::Instance().EnsureLoaded();
        visitor->Settle();
    }

    // Opens the board directly, without the level select. A failed assertion ends this function
    // alone, so the test body goes on after it.
    void Open(int level) {
        GameManager::UI->ShowUIFormWithGlobalMask("RazizudiMenu", {}, {},
                                                  RazizudiMenuLaunchArgs::Campaign(level));
        ASSERT_TRUE(AwaitBoard());
    }
    // The wait gives the tool time to act before a test looks at the board or the counts.
    void Use(const char* tool) {
        ASSERT_TRUE(visitor->Tap(tool));
        game->Pass(0.6);
    }
    int Reports(const std::string& event) { return game->GetServices().CountOf(event); }
};

TEST_F(PuzzleCampaign, EveryRowOfTheTableHasABoard) {
    const int last = RazizudiCampaign::GetMaxConfiguredLevel();
    for (int level = 1; level <= last; ++level)
        EXPECT_NO_THROW(RazizudiCampaign::ResolveLevel(level));
    // A size beyond the last row would mean that a board exists which the table does not reach.
    EXPECT_EQ(RazizudiCampaign::GetSize(last + 1), 0) << "a board has no row";
}

TEST_F(PuzzleCampaign, IndicesBeyondABankWrapOrAreClamped) {
    const RazizudiCampaignBank& bank = RazizudiCampaignBank::Instance();
    const int count = bank.GetTierLevelCount(6, 2);
    // This bank wraps: an index 3 beyond the count gives the same board as index 3.
    EXPECT_EQ(bank.GetTierLevel(6, 2, count + 3).Regions, bank.GetTierLevel(6, 2, 3).Regions);
    EXPECT_THROW(bank.GetTierLevel(3, 1, 0), std::runtime_error);

    RazizudiLevelBank& older = RazizudiLevelBank::Instance();
    // The older bank has to be loaded before it can be read. Until then it throws, even for an
    // index that is valid later.
    EXPECT_THROW(older.Get(0), std::runtime_error);
    std::string answers;
    // Both ask before the loading is done, and both must be answered, in the order in which they
    // asked. The callbacks run after the loop, so asker is captured by value. The space in "first
    // " separates the two answers.
    for (const char* asker : {"first ", "second"})
        older.PreloadAsync(
            On(older, [&, asker](bool isReady) { answers += isReady ? asker : "?"; }));
    game->Pass(0.1);
    EXPECT_EQ(answers, "first second");
    // Unlike the campaign's bank, this one clamps: -3 gives the first board, and 4 beyond the
    // count gives the last.
    EXPECT_EQ(&older.Get(-3), &older.Get(0));
    EXPECT_EQ(&older.Get(older.Count() + 4), &older.Get(older.Count() - 1));
}

TEST_F(PuzzleCampaign, HintTextsNameColoursAndCountLinesFromOne) {
    using namespace RazizudiHintEngine;
    // Each board is drawn so that its rule applies at once. In the first, region 2 has a single
    // cell, at the third place of the first row. In the second, region 0 lies wholly in the first
    // row. In the fourth, regions 0 and 1 share the first two rows. The texts count that first row
    // as row 1.
    const struct {
        decltype(&FindBestHint) find;
        const char *regions, *words;
    } cases[] = {{FindR1Hint, "0021/0011/0031/0331", "The purple bed has only one place"},
                 {FindR2Hint, "1001/1111/2233/2233", "The olive cat must sit in row 1."},
                 {FindR2Hint, "0000/1022/1123/1133", "All free places of row 1 are olive."},
                 {FindR3R4Hint, "0112/0012/3332/3322", "These 2 colours fit only into 2 rows."},
                 {FindChainHint, "0021/0011/0031/0331", "With a cat here, the purple bed would"}};
    // A level has to be open because the texts are written into the label of its hint overlay.
    Open(6);
    LocalizedText& text = *Menu().hintOverlay->descLocalize;
    for (const auto& [find, regions, words] : cases) {
        RazizudiPuzzleLevel level = LevelOf(regions, "2031");
        // With the map of colours emptied, the names follow the region numbers on all the boards:
        // 0 is olive and 2 is purple.
        level.ColorMap.clear();
        RazizudiHintResult hint = find(level, CellsOf("..../..../..../...."));
        RazizudiHintLocalization::PopulateDescription(hint, level);
        RazizudiHintLocalization::ApplyDescription(text, hint);
        EXPECT_TRUE(text.Target().GetText().starts_with(words)) << text.Target().GetText();
    }
}

TEST_F(PuzzleCampaign, CardsShowWhatALevelWaitsFor) {
    using Mode = RazizudiLevelSelectButtonMode;
    // Level 11 needs player level 2, and this counts before the unfinished levels in front of it:
    // at level 6 the card of 7 asks for the previous level, but that of 11 for the player's level.
    // For 999 even player level 99 is not enough.
    const struct {
        int current, playerLevel, level;
        Mode mode;
    } cases[] = {{6, 1, 5, Mode::Replay},
                 {6, 1, 6, Mode::Play},
                 {6, 1, 7, Mode::FinishPreviousLevelFirst},
                 {6, 1, 11, Mode::ReachAnimLevel},
                 {11, 1, 11, Mode::ReachAnimLevel},
                 {11, 2, 11, Mode::Play},
                 {999, 99, 999, Mode::ReachAnimLevel}};
    for (const auto& [current, playerLevel, level, mode] : cases) {
        Model().SetCurrentLevel(current);
        GameManager::PlayerData->SetAnimLevel(playerLevel);
        EXPECT_EQ(Manager().GetLevelSelectState(level).ButtonMode, mode) << current << " " << level;
    }
}

TEST_F(PuzzleCampaign, BubbleAnnouncesALevelThatOpensUntilItIsSeen) {
    EXPECT_FALSE(Manager().ShouldShowEntranceNewLevelBubble());
    // Reaching level 11 is not enough for the bubble, as the level stays closed until the player
    // has level 2.
    Model().SetCurrentLevel(11);
    EXPECT_FALSE(Manager().ShouldShowEntranceNewLevelBubble());
    GameManager::PlayerData->SetAnimLevel(2);
    EXPECT_TRUE(Manager().ShouldShowEntranceNewLevelBubble());
    Manager().AcknowledgeNewLevelBubble();
    EXPECT_FALSE(Manager().ShouldShowEntranceNewLevelBubble());
}

TEST_F(PuzzleCampaign, PlayerAboveLevelOneIsNotEligible) {
    // Takes back the eligibility that the fixture granted, so that the manager has to decide
    // again. The player's level is raised before it does, and the campaign that arrives afterwards
    // must not change the result.
    Model().Data = {};
    GameManager::PlayerData->SetAnimLevel(2);
    Manager().InitEligibility();
    Manager().OnAttributionCampaignReceived("cat");
    EXPECT_FALSE(Manager().IsFeatureEnabled());
}

TEST_F(PuzzleCampaign, StrokeAcrossTheScreenMarksItsCells) {
    Open(6);
    // Cells are counted line by line, so on a board of six the bottom row is 30 to 35. The stroke
    // names its two ends, and the cells between them have to be marked as well.
    game->Drag(PuzzlePlayer::PointOf(30), PuzzlePlayer::PointOf(35));
    EXPECT_TRUE(TextOf(Menu().GetGame().GetCells(), 6).ends_with("/xxxxxx"));
}

TEST_F(PuzzleCampaign, ThirdWrongCatOffersAReplayAndLeavesTheBoardInPlace) {
    Open(6);
    for (int heart = 0; heart < 3; ++heart) player->LoseAHeart();
    game->Pass(1);
    ASSERT_TRUE(visitor->SettleUntil("RazizudiFailMenu"));
    // Wrong cats may move the board for a moment, but it has to stand at its own place again when
    // the panel is up.
    EXPECT_EQ(Menu().board->boardImg->GetLocalPosition(), Vector2());
    ASSERT_TRUE(visitor->Tap("replayButton"));
    ASSERT_TRUE(AwaitBoard());
    // A replay gives back the three hearts and is reported as a start of its own, hence two starts
    // and one failure.
    EXPECT_EQ(Menu().GetGame().GetHearts(), 3);
    EXPECT_EQ(Reports("Meow_LevelFailed"), 1);
    EXPECT_EQ(Reports("Meow_Start"), 2);
}

TEST_F(PuzzleCampaign, WinningAnOldLevelKeepsTheProgressAndIsNoMilestone) {
    // Level 3 lies behind the player, so the win is reported as a completed level, but not as the
    // milestone of level 3.
    Open(3);
    player->SeatAllCats();
    EXPECT_EQ(Model().GetCurrentLevel(), 6);
    EXPECT_EQ(Reports("Meow_LevelCompleted"), 1);
    EXPECT_EQ(Reports("Meow_3LevelCompleted"), 0);
}

TEST_F(PuzzleCampaign, FinishedBoardCanBeClosedWhenItsPanelFails) {
    AllowErrors("RazizudiWinMenu");
    Open(99);  // is closed, so the current level opens
    // The fault is set after the level is open and strikes once. The won board then stays without
    // its panel, and Back has to lead out of it.
    FormFaults::FailOnce({"RazizudiWinMenu"});
    player->SeatAllCats();
    game->Pass(2);
    game->Back();
    EXPECT_TRUE(game->Until([] { return Visitor::FindShown("RazizudiLevelSelectPanel"); }));
    // The milestone of level 6 shows which level was really played after 99 was asked for.
    EXPECT_EQ(Reports("Meow_6LevelCompleted"), 1);
    EXPECT_EQ(Reports("Meow_Open"), 0);
}

TEST_F(PuzzleCampaign, ClosingAWonLevelDrawsItsCheckMarkInTheLevelSelect) {
    AllowErrors("RazizudiWinMenu");
    Open(6);
    FormFaults::FailOnce({"RazizudiWinMenu"});
    player->SeatAllCats();
    game->Pass(2);
    game->Back();
    ASSERT_TRUE(game->Until([] { return Visitor::FindShown("RazizudiLevelSelectPanel"); }));
    RecyclingList& list = *Visitor::FindShown<RazizudiLevelSelectPanel>()->levelList;
    // The list counts from 0, so cell 5 is the card of level 6.
    const auto& card = *list.GetCell(5)->Find<RazizudiLevelSelectCellView>();
    // The card first appears as not completed, although the level is won, so that the mark can be
    // drawn before the player's eyes. One second later the mark is full and the card offers a
    // replay.
    EXPECT_TRUE(card.uncompletedCardObject->IsActive());
    game->Pass(1);
    EXPECT_TRUE(card.completedCardObject->IsActive());
    EXPECT_EQ(card.greenCheckMarkImage->GetFill(), 1);
    EXPECT_TRUE(card.replayButton->IsActive());
}

TEST_F(PuzzleCampaign, HintExplainsFirstAndChangesTheBoardAtATap) {
    Open(6);
    const RazizudiCells before = Menu().GetGame().GetCells();
    Use("hintTool");
    // Back must not take the explanation away, and the cells stay as they were until the tap that
    // applies the hint.
    game->Back();
    game->Pass(0.5);
    ASSERT_TRUE(Menu().hintOverlay->IsVisible());
    EXPECT_EQ(Menu().hintOverlay->descLocalize->GetTerm(), "UI.MDK.Hint.R1_Mark");
    EXPECT_EQ(Menu().GetGame().GetCells(), before);
    Use("tapToApplyButton");
    EXPECT_NE(Menu().GetGame().GetCells(), before);
    EXPECT_TRUE(Menu().TakesMoves());
    // The whole hint, explanation and change together, costs one of the five charges.
    EXPECT_EQ(Model().GetToolCount(Tool::Hint), 4);
}

TEST_F(PuzzleCampaign, EmptyToolIsRefilledByAnAd) {
    Model().Data.revealCatToolCount = 1;
    Open(6);
    Use("revealCatTool");
    // One cat is on the board from the start, so a single reveal makes two.
    EXPECT_EQ(Menu().GetGame().PlacedCatCount(), 2);
    // With no charge left, the tap opens an ad. Watching it gives back one charge but does not
    // spend it, so there are still two cats afterwards.
    Use("revealCatTool");
    ASSERT_TRUE(game->GetServices().ads->IsShowing());
    game->GetServices().ads->Finish();
    game->Pass(1);
    EXPECT_EQ(Menu().GetGame().PlacedCatCount(), 2);
    EXPECT_EQ(Model().GetToolCount(Tool::RevealCat), 1);
    EXPECT_EQ(Model().GetToolCount(Tool::Hint), 5);
}

TEST_F(PuzzleCampaign, DoubleTapRevealsOneCatAndOpensNoAd) {
    // With two charges a second tap could spend the other one, and with one charge it could open
    // an ad. Both are tried, with taps 0.15 apart.
    for (const int charges : {2, 1}) {
        Model().Data.revealCatToolCount = charges;
        Open(6);
        const int cats = Menu().GetGame().PlacedCatCount();
        visitor->Tap("revealCatTool");
        game->Pass(0.15);
        visitor->Tap("revealCatTool");
        game->Pass(0.6);
        EXPECT_EQ(Menu().GetGame().PlacedCatCount(), cats + 1);
        EXPECT_EQ(Model().GetToolCount(Tool::RevealCat), charges - 1);
        EXPECT_FALSE(game->GetServices().ads->IsShowing());
        // Closes the level, so that the next round opens it afresh with its own number of charges.
        Menu().HideThisForm();
        game->Pass(1);
    }
}

// Without a word to the game, as when the phone closes it.
TEST_F(PuzzleCampaign, ToolsSpentOnALevelThatWasCutShortComeBackOnce) {
    Open(6);
    Use("revealCatTool");
    EXPECT_EQ(Model().GetToolCount(Tool::RevealCat), 4);
    // The first start gives the spent charge back, from 4 to 5. The second must find nothing more
    // to return and stay at 5.
    for (int starts = 0; starts < 2; ++starts) {
        game->KillAndRestart();
        EXPECT_EQ(Model().GetToolCount(Tool::RevealCat), 5);
    }
}

TEST_F(PuzzleCampaign, ToolsSpentOnAWonLevelAreGone) {
    Open(6);
    Use("revealCatTool");
    player->SeatAllCats();
    // The game is killed very soon after the last cat, so the win has to be recorded at once, not
    // when the player leaves the board. Otherwise the next start would give the charge back.
    game->Pass(0.1);
    game->KillAndRestart();
    EXPECT_EQ(Model().GetToolCount(Tool::RevealCat), 4);
}

TEST_F(PuzzleCampaign, LeavingALevelAsksFirstWhenToolsWereSpentOnIt) {
    Open(6);
    Use("revealCatTool");
    // Back asks for confirmation here, because leaving would waste the spent charge. The level
    // select may not appear before the player has agreed.
    game->Back();
    ASSERT_TRUE(game->Until([] { return Visitor::FindShown("GeneralConfirmPopup"); }));
    EXPECT_FALSE(Visitor::FindShown("RazizudiLevelSelectPanel"));
    visitor->Tap("confirmButton");
    EXPECT_TRUE(game->Until([] { return Visitor::FindShown("RazizudiLevelSelectPanel"); }));
}
}  // namespace
