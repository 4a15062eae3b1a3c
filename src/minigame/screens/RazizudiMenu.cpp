/*
 * Runs the puzzle screen: it loads a level into the game, builds the board from it and answers the
 * game's events with sounds, views, reports and the next screen. OnOpen picks the mode, and
 * BeginPlayMode goes through ClearLevel, LoadLevel and RebuildGrid. Only the last sets hasLevel,
 * without which nothing is refreshed and no move is taken. The end of a campaign level schedules
 * ShowResultMenu through nextStage, and its panel calls back to go on, replay or leave.
 */
#include "minigame/screens/RazizudiMenu.h"

#include "engine/draw/Text.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "minigame/RazizudiManager.h"
#include "minigame/RazizudiModel.h"
#include "minigame/banks/RazizudiCampaign.h"
#include "minigame/banks/RazizudiCampaignBank.h"
#include "minigame/banks/RazizudiLevelBank.h"
#include "minigame/board/RazizudiBoardView.h"
#include "minigame/board/RazizudiCatSkeletonPlayer.h"
#include "minigame/board/RazizudiCellCopies.h"
#include "minigame/board/RazizudiEncouragementPlayer.h"
#include "minigame/board/RazizudiHintOverlay.h"
#include "minigame/board/RazizudiStatusViews.h"
#include "minigame/board/RazizudiTutorialView.h"
#include "minigame/screens/RazizudiLevelSelectPanel.h"
#include "minigame/screens/RazizudiResultScreens.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/GeneralConfirmPopup.h"

FIELDS_OF_AFTER(RazizudiMenu, Popup, board, notTutorialRoot, tutorialOnlyRoot, titleLocalize,
                catsNumText, placedCatsCountCatSkeleton, heartSlots, ruleBar, revealCatTool,
                hintTool, hintOverlay, tutorialView, encouragementPlayer, catEffects)

using Mode = RazizudiPlayMode;
using Self = RazizudiMenu;

namespace {
constexpr float ResultShowDelay = 0.65f, MusicFadeSeconds = 1;

RazizudiManager& Manager() {
    return RazizudiManager::Instance();
}
}  // namespace

// ---- Opening and closing

void RazizudiMenu::WhenCreated() {
    Popup::WhenCreated();
    // Added once for the life of the menu; in OnOpen they would pile up with each opening.
    game.StateChanged.Add(On(this, &Self::RefreshGameplayState));
    game.WrongPlacement.Add(On(this, &Self::OnWrongPlacement));
    game.LevelCompleted.Add(On(this, &Self::OnLevelCompleted));
    game.LevelFailed.Add(On(this, &Self::OnLevelFailed));
}

void RazizudiMenu::OnOpen(const Value& userData) {
    Bind(revealCatTool->button, &Self::OnRevealCatClicked);
    Bind(hintTool->button, &Self::OnHintClicked);
    Bind(tutorialView->tutorialConfirmButton, &Self::OnTutorialConfirmClicked);
    GameManager::Event->Subscribe<RewardAdEarnedRewardEventArgs>(
        On(Showing(),
           [this](const RewardAdEarnedRewardEventArgs& event) { OnRewardAdEarned(event); }));

    // Takes full launch arguments or a bare number, which is a Legacy index. Given neither, it
    // opens Legacy level 0.
    const auto launch = userData.Or(RazizudiMenuLaunchArgs::Legacy(userData.Or(0)));
    const RazizudiModelData& saved = RazizudiModel::Instance().Data;
    // Once the first run is done, even a launch that asks for it is an ordinary one, with a close
    // button and the opening animation.
    isInTutorial = launch.IsInTutorial && !saved.inTutorialDone;
    playPopUpAnim = !isInTutorial;
    if (closeButton) closeButton->GetObject().SetActive(!isInTutorial);

    if (launch.Mode == Mode::Legacy) {
        ClearLevel();  // nobody loads the older bank beforehand
        RazizudiLevelBank::Instance().PreloadAsync(
            On(Showing(), [=, this] { BeginPlayMode(Mode::Legacy, launch.LegacyLevelIndex); }));
    } else if (launch.Mode == Mode::Tutorial && saved.tutorialDone) {
        // A finished guide is not played again; the player lands in the campaign instead.
        BeginPlayMode(Mode::Campaign, Manager().GetEntryCampaignLevel());
    } else {
        BeginPlayMode(launch.Mode, launch.LegacyLevelIndex);
    }
}

void RazizudiMenu::OnShowInit() {
    SoundExtension::StopMusic(MusicFadeSeconds);
    // Tied to the showing, so the area music returns whichever way the screen is left.
    Showing().AtEnd([] { SoundExtension::PlayAreaMusic(); });
    if (isInTutorial && guide.IsActive()) RazizudiAnalytics::TryRecordTutorialStart();
    Popup::OnShowInit();
}

void RazizudiMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    touch.Tick(elapseSeconds);
    // The encouragement clock stands still while the board enters, under a hint or a result, after
    // the end and in the guide level.
    if (TakesMoves() && !game.IsOver() && !IsGuideLevel()) encouragement.Tick(realElapseSeconds);
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
}

void RazizudiMenu::OnCloseClicked() {
    if (isInTutorial || isResultMenuOpen || hintOverlay->IsVisible()) return;
    // Only a player who has spent tools on this level is asked before leaving.
    if (!RazizudiModel::Instance().HasSpentTools()) return LeaveLevel();
    GameManager::UI->ShowUIFormWithGlobalMask<GeneralConfirmPopup>(
        On(Showing(), [this](GeneralConfirmPopup& question) {
            question.SetInfo("UI.MDK.Leave", "UI.MDK.LeaveInfo", On(this, &Self::LeaveLevel));
        }));
}

void RazizudiMenu::LeaveLevel() {
    // A result panel may be due within 0.65 s of the end and must not open over the next screen.
    nextStage.Cancel();
    if (!IsCampaign()) return HideThisForm();
    // Consuming the pending level hands the win to the list, which draws its check once. The
    // second value keeps this return from being recorded as an opening.
    const RazizudiLevelSelectPanelParams params{
        Manager().ConsumePendingLevelSelectCompleteAnimLevel(), true};
    HideThisForm(Always([params] {
        GameManager::UI->ShowUIFormWithGlobalMask<RazizudiLevelSelectPanel>({}, {}, params);
    }));
}

void RazizudiMenu::ExitToMain() {
    if (!isInTutorial) return HideThisForm();
    HideThisForm([] { Manager().LeaveInTutorial(); });
}

void RazizudiMenu::OnRelease() {
    ClearLevel();
    placedCatsCountCatSkeleton->Hide();
    sounds.Reset();
    Popup::OnRelease();
}

// ---- Beginning a level

void RazizudiMenu::BeginPlayMode(Mode mode, int level) {
    ClearLevel();
    // Loading can throw, for instance when the guide's steps do not fit the level. ClearLevel has
    // left hasLevel false, so the screen then stays empty and takes no moves.
    try {
        LoadLevel(mode, level);
    } catch (const std::exception& error) {
        Log::Warning(error.what());
        Log::Error("Razizudi: failed to begin play mode {0}.", EnumName(mode));
        // The first run has no close button, so the screen has to leave by itself. It goes through
        // nextStage because this code may still be running inside OnOpen.
        if (isInTutorial) nextStage.Start(0, On(this, &Self::ExitToMain));
        return;
    }
    RebuildGrid();
}

void RazizudiMenu::LoadLevel(Mode mode, int level) {
    if (mode == Mode::Legacy) {
        game.LoadLevel(level);
    } else if (mode == Mode::Tutorial) {
        RazizudiCampaignBank::Instance().EnsureLoaded();
        game.LoadTutorialLevel(RazizudiCampaignBank::Instance().GetGuideLevel());
        // Must follow the loading, since Begin compares the level in the game with its own
        // solution.
        guide.Begin();
    } else {
        // With 30 levels, 0 becomes 1 and 31 becomes 30. The second case arises when the next
        // level is asked for after the last one.
        level = std::min(std::max(level, 1), RazizudiCampaign::GetMaxConfiguredLevel());
        // A level that is still locked gives way to the entry level; the first run skips this
        // check.
        if (!isInTutorial && !Manager().CanPlayLevel(level))
            level = Manager().GetEntryCampaignLevel();
        RazizudiCampaignLevel resolved = RazizudiCampaign::ResolveLevel(level);
        game.LoadCampaignLevel(level, std::move(resolved.Puzzle), resolved.PrefillCellIndex);
    }
}

void RazizudiMenu::ClearLevel() {
    RazizudiModel::Instance().EndLevel();
    // From here RefreshGameplayState returns at once, until RebuildGrid sets hasLevel again.
    hasLevel = isResultMenuOpen = isHintCoolingDown = false;
    nextStage.Cancel();
    hintCooldown.Cancel();
    // An inactive guide allows everything, so its limits do not reach into the next level.
    guide.End();
    touch.Reset();
    board->Clear();
    hintOverlay->HideImmediate();
    tutorialView->HideImmediate();
    encouragementPlayer->Clear();
    ruleBar->StopHighlight();
    heartSlots->OnRelease();
    // Both roots go off here, and RebuildGrid switches on the one that fits.
    notTutorialRoot->SetActive(false);
    tutorialOnlyRoot->SetActive(false);
}

void RazizudiMenu::RebuildGrid() {
    // Has to come before RefreshGameplayState below, which does nothing without a level.
    hasLevel = true;
    const RazizudiCellView::Touches touches{On(this, &Self::OnCellPointerDown),
                                            On(this, &Self::OnCellPointerUp),
                                            On(this, &Self::OnCellPointerEnter)};
    // The mask and the finger wait for the board's callback, while the messages of the step appear
    // at once.
    board->Build(game, touches, On(this, [this] {
                     if (guide.IsActive())
                         tutorialView->ShowMaskAndFinger(guide.CurrentStep(), *board, game);
                     RefreshToolButtons();
                 }));
    sounds.PlayBoardEnter();
    encouragement.Reset(game.GetLevel(), game.PlacedCatCount() > 0);

    (IsGuideLevel() ? tutorialOnlyRoot : notTutorialRoot)->SetActive(true);
    if (guide.IsActive()) tutorialView->ShowMessages(guide.CurrentStep());
    // The index counts from 0 and the title from 1: index 4 is shown as 5.
    titleLocalize->SetParameterValue("{0}", std::to_string(game.GetLevelIndex() + 1));
    placedCatsCountCatSkeleton->SetIdleStatic();
    RefreshGameplayState();
    // The attempt is kept for the report of the win or the loss, which ties it to this start.
    if (IsReported()) attempt = RazizudiAnalytics::RecordStart(game);
}

void RazizudiMenu::RefreshGameplayState() {
    if (!hasLevel) return;
    heartSlots->Show(game.GetHearts());
    catsNumText->SetText(Format(CatsNumTextFormat, game.PlacedCatCount(), game.TotalCatCount()));
    RefreshToolButtons();
    board->Refresh(game);
    // The cells of the mask follow the board, so that both show the same state.
    tutorialView->maskCells->Refresh(game);
}

bool RazizudiMenu::TakesMoves() const {
    // Does not ask whether the game is over; OnUpdate checks that separately.
    return hasLevel && !board->IsEntering() && !hintOverlay->IsVisible() && !isResultMenuOpen;
}

// ---- The end of a level

void RazizudiMenu::OnLevelCompleted() {
    RazizudiModel::Instance().EndLevel();
    // The sound of the last cat would otherwise run on into the one for the cleared board.
    sounds.StopMarkCat();
    for (const auto& cell : board->Cells()) cell->PlayCatAppear(false);
    sounds.PlayAllCleared();
    if (!IsGuideLevel()) RazizudiHaptics::PlayWin();
    if (!IsCampaign()) return;
    if (IsReported()) RazizudiAnalytics::RecordLevelCompleted(game, attempt);
    // Told before the delay, so a player who leaves within the 0.65 s still keeps the win.
    Manager().OnLevelWon(game.GetCampaignLevel());
    nextStage.Start(ResultShowDelay, On(this, &Self::ShowResultMenu));
}

void RazizudiMenu::OnLevelFailed() {
    RazizudiModel::Instance().EndLevel();
    RazizudiHaptics::PlayToolOrFail();
    if (IsReported()) RazizudiAnalytics::RecordLevelFailed(game, attempt);
    if (IsCampaign()) nextStage.Start(ResultShowDelay, On(this, &Self::ShowResultMenu));
}

void RazizudiMenu::ShowResultMenu() {
    // A hint still on view would otherwise stay over the finished board.
    hintOverlay->HideImmediate();
    // Blocks moves and the close button while the panel is up. It falls back to false through
    // ClearLevel or the callback below.
    isResultMenuOpen = true;
    // Without its panel a finished board can be closed; the first run goes on as the panel would.
    const Action<> failed = On(Showing(), [this] {
        isResultMenuOpen = false;
        if (!isInTutorial) return;
        if (game.IsFailed()) return OnFailMenuReplay();
        if (Manager().HasNextPlayableLevel(game.GetCampaignLevel())) {
            OnWinMenuNextLevel();
        } else {
            ExitToMain();
        }
    });
    if (game.IsWon()) {
        const RazizudiWinMenuParams params{game.GetCampaignLevel(),
                                           On(Showing(), [this] { OnWinMenuNextLevel(); }),
                                           On(Showing(), [this] { ExitToMain(); })};
        GameManager::UI->ShowUIFormWithGlobalMask<RazizudiWinMenu>({}, failed, params);
    } else {
        const RazizudiFailMenuParams params{game.PlacedCatCount(), game.TotalCatCount(),
                                            On(Showing(), [this] { OnFailMenuReplay(); })};
        GameManager::UI->ShowUIFormWithGlobalMask<RazizudiFailMenu>({}, failed, params);
    }
}

void RazizudiMenu::OnWinMenuNextLevel() {
    // The player goes straight on, so the list must not replay this win later.
    Manager().ClearPendingLevelSelectCompleteAnimLevel();
    BeginPlayMode(Mode::Campaign, game.GetCampaignLevel() + 1);
}

// Plays the same level again without loading it anew. The reset comes while hasLevel is false, so
// a StateChanged from it cannot refresh the cleared board; RebuildGrid then draws the fresh state.
void RazizudiMenu::OnFailMenuReplay() {
    ClearLevel();
    game.ResetCurrentLevel();
    RebuildGrid();
}
