#include "engine/draw/Text.h"
#include "minigame/banks/RazizudiCampaign.h"
#include "minigame/banks/RazizudiCampaignBank.h"
#include "minigame/board/RazizudiHintOverlay.h"
#include "player/PlayerDataComponent.h"
#include "services/language/LocalizedText.h"
#include "tests/minigame/PuzzleTest.h"
#include "ui/FormFaults.h"

namespace {
using Tool = RazizudiTool;

// A player who has the first run behind them.
struct PuzzleCampaign : PuzzleTest {
    PuzzleCampaign() {
        Start();
        Model().SetFeatureEligibility(RazizudiFeatureEligibility::Enabled);
        Model().TryMarkTutorialDone();
        Model().TryMarkInTutorialDone();
        Model().SetCurrentLevel(6);
        RazizudiCampaignBank::Instance().EnsureLoaded();
        visitor->Settle();
    }

    void Open(int level) {
        GameManager::UI->ShowUIFormWithGlobalMask("RazizudiMenu", {}, {}, RazizudiMenuLaunchArgs::Campaign(level));
        ASSERT_TRUE(AwaitBoard());
    }
    void LoseAHeart() {
        const RazizudiGame& play = Menu().GetGame();
        int cell = 0;
        while (play.GetLevel().IsSolutionCell(cell) || play.GetCellState(cell) != RazizudiCellState::Empty) ++cell;
        player->DoubleTap(cell);
    }
    void Use(const char* tool) {
        ASSERT_TRUE(visitor->Tap(tool));
        game->Pass(0.6);
    }
    int Reports(const std::string& event) { return game->GetServices().CountOf(event); }
};

TEST_F(PuzzleCampaign, EveryRowOfTheTableHasABoard) {
    const int last = RazizudiCampaign::GetMaxConfiguredLevel();
    for (int level = 1; level <= last; ++level) EXPECT_NO_THROW(RazizudiCampaign::ResolveLevel(level));
    EXPECT_EQ(RazizudiCampaign::GetSize(last + 1), 0) << "a board has no row";
}

TEST_F(PuzzleCampaign, CardsShowWhatALevelWaitsFor) {
    using Mode = RazizudiLevelSelectButtonMode;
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
    Model().SetCurrentLevel(11);
    EXPECT_FALSE(Manager().ShouldShowEntranceNewLevelBubble());
    GameManager::PlayerData->SetAnimLevel(2);
    EXPECT_TRUE(Manager().ShouldShowEntranceNewLevelBubble());
    Manager().AcknowledgeNewLevelBubble();
    EXPECT_FALSE(Manager().ShouldShowEntranceNewLevelBubble());
}

TEST_F(PuzzleCampaign, PlayerAboveLevelOneIsNotEligible) {
    Model().Data = {};
    GameManager::PlayerData->SetAnimLevel(2);
    Manager().InitEligibility();
    Manager().OnAttributionCampaignReceived("cat");
    EXPECT_FALSE(Manager().IsFeatureEnabled());
}

TEST_F(PuzzleCampaign, StrokeAcrossTheScreenMarksItsCells) {
    Open(6);
    game->Drag(PuzzlePlayer::PointOf(30), PuzzlePlayer::PointOf(35));
    EXPECT_TRUE(TextOf(Menu().GetGame().GetCells(), 6).ends_with("/xxxxxx"));
}

TEST_F(PuzzleCampaign, ThirdWrongCatOffersAReplayAndLeavesTheBoardInPlace) {
    Open(6);
    for (int heart = 0; heart < 3; ++heart) LoseAHeart();
    game->Pass(1);
    ASSERT_TRUE(visitor->SettleUntil("RazizudiFailMenu"));
    EXPECT_EQ(Menu().board->boardImg->GetLocalPosition(), Vector2());
    ASSERT_TRUE(visitor->Tap("replayButton"));
    ASSERT_TRUE(AwaitBoard());
    EXPECT_EQ(Menu().GetGame().GetHearts(), 3);
    EXPECT_EQ(Reports("Meow_LevelFailed"), 1);
    EXPECT_EQ(Reports("Meow_Start"), 2);
}

TEST_F(PuzzleCampaign, WinningAnOldLevelKeepsTheProgressAndIsNoMilestone) {
    Open(3);
    player->SeatAllCats();
    EXPECT_EQ(Model().GetCurrentLevel(), 6);
    EXPECT_EQ(Reports("Meow_LevelCompleted"), 1);
    EXPECT_EQ(Reports("Meow_3LevelCompleted"), 0);
}

TEST_F(PuzzleCampaign, FinishedBoardCanBeClosedWhenItsPanelFails) {
    AllowErrors("RazizudiWinMenu");
    Open(99);  // is closed, so the current level opens
    FormFaults::FailOnce({"RazizudiWinMenu"});
    player->SeatAllCats();
    game->Pass(2);
    game->Back();
    EXPECT_TRUE(game->Until([] { return Visitor::FindShown("RazizudiLevelSelectPanel"); }));
    EXPECT_EQ(Reports("Meow_6LevelCompleted"), 1);
    EXPECT_EQ(Reports("Meow_Open"), 0);
}

TEST_F(PuzzleCampaign, HintExplainsFirstAndChangesTheBoardAtATap) {
    Open(6);
    const RazizudiCells before = Menu().GetGame().GetCells();
    Use("hintTool");
    game->Back();
    game->Pass(0.5);
    ASSERT_TRUE(Menu().hintOverlay->IsVisible());
    EXPECT_EQ(Menu().hintOverlay->descLocalize->GetTerm(), "UI.MDK.Hint.R1_Mark");
    EXPECT_EQ(Menu().GetGame().GetCells(), before);
    Use("tapToApplyButton");
    EXPECT_NE(Menu().GetGame().GetCells(), before);
    EXPECT_TRUE(Menu().TakesMoves());
    EXPECT_EQ(Model().GetToolCount(Tool::Hint), 4);
}

TEST_F(PuzzleCampaign, EmptyToolIsRefilledByAnAd) {
    Model().Data.revealCatToolCount = 1;
    Open(6);
    Use("revealCatTool");
    EXPECT_EQ(Menu().GetGame().PlacedCatCount(), 2);
    Use("revealCatTool");
    ASSERT_TRUE(game->GetServices().ads->IsShowing());
    game->GetServices().ads->Finish();
    game->Pass(1);
    EXPECT_EQ(Menu().GetGame().PlacedCatCount(), 2);
    EXPECT_EQ(Model().GetToolCount(Tool::RevealCat), 1);
    EXPECT_EQ(Model().GetToolCount(Tool::Hint), 5);
}
}  // namespace
