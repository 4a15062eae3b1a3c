/*
 * Decides who has the cat puzzle, which levels are open and what the map shows of it. Progress is
 * kept in RazizudiModel, whose current level is the first one not yet won. Eligibility stays
 * pending until the attribution or the check at init settles it. An enabled player then goes
 * through the first run, a chain of forms chosen from saved flags, and LeaveInTutorial gives the
 * map back after it. The entrance, its bubble and the level selection stay closed until that run
 * is done.
 */
#include "minigame/RazizudiManager.h"

#include <algorithm>
#include <cctype>

#include "engine/frame/Device.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/assets/downloads/DownloadComponent.h"
#include "framework/core/Log.h"
#include "framework/steps/TaskComponent.h"
#include "map/MapTopPanelManager.h"
#include "minigame/RazizudiAnalytics.h"
#include "minigame/RazizudiModel.h"
#include "minigame/banks/RazizudiCampaign.h"
#include "minigame/banks/RazizudiCampaignBank.h"
#include "minigame/screens/RazizudiLaunchArgs.h"
#include "minigame/screens/RazizudiLevelSelectPanel.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/SystemScreens.h"

using Eligibility = RazizudiFeatureEligibility;

namespace {
constexpr int OpeningStory = 1001;

RazizudiModel& Model() {
    return RazizudiModel::Instance();
}

int PlayerLevel() {
    return GameManager::PlayerData->GetAnimLevel();
}

// Looks for the letters anywhere in the name and in either case, so "Summer_CAT_01" passes. The
// inner cast matters because tolower is undefined for negative char values.
bool IsEligibleCampaign(std::string name) {
    for (char& letter : name)
        letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return name.find("cat") != std::string::npos;
}

void RefreshEntrance() {
    if (auto* panel = MapTopPanelManager::Find()) panel->UpdateRazizudiBtnVisibility();
}

// Asks for the download of a form that is not on the device.
bool IsAtHand(const std::string& form) {
    if (AssetAddressUtils::IsReadyToLoad(form)) return true;
    // The answer is still false after this. The caller gives up for now, and a later try can find
    // the form.
    if (Device::NetworkReachable()) GameManager::Download->AddDownload(form);
    return false;
}

// Needs the guide as well as the levels. If the first run had 2 campaign levels, the current level
// would have to be at least 3.
bool AreInTutorialLevelsWon() {
    return Model().Data.tutorialDone &&
           Model().GetCurrentLevel() > GameConfig::RazizudiInTutorialCampaignLevels;
}
}  // namespace

// ---- Who has it

void RazizudiManager::InitEligibility() {
    // The check runs a single time, so a player who is still pending and later grows past the
    // limit is not shut out by it.
    if (!Model().TryMarkInitFinished()) return;
    if (IsEligibilityPending() &&
        PlayerLevel() > GameConfig::RazizudiLegacyPlayerMaxAnimLevelAtInit)
        Model().SetFeatureEligibility(Eligibility::Disabled);
}

// An answer that comes late interrupts nothing: the first run begins when the map is next shown.
void RazizudiManager::OnAttributionCampaignReceived(const std::string& campaign) {
    // The first answer is final: a player who is already enabled or disabled keeps that state.
    if (!IsEligibilityPending()) return;
    const bool isEligible = IsEligibleCampaign(campaign);
    Model().SetFeatureEligibility(isEligible ? Eligibility::Enabled : Eligibility::Disabled);
    if (isEligible) RazizudiAnalytics::RecordFeatureEnabled(campaign);
    // For a player who was just disabled the callback runs at once, so the entrance is refreshed
    // after either answer.
    PreloadCampaignBank([] { RefreshEntrance(); });
}

bool RazizudiManager::IsFeatureEnabled() const {
    return Model().Data.featureEligibility == Eligibility::Enabled;
}

bool RazizudiManager::IsEligibilityPending() const {
    return Model().Data.featureEligibility == Eligibility::Unknown;
}

void RazizudiManager::PreloadCampaignBank(Action<bool> done) {
    // Here true means that there is nothing to wait for, not that the bank is loaded. Whoever
    // needs levels must ask the bank whether it is ready.
    if (!IsFeatureEnabled()) return done(true);
    RazizudiCampaignBank::Instance().PreloadAsync(std::move(done));
}

// ---- Levels

bool RazizudiManager::IsLevelCompleted(int campaignLevel) const {
    return campaignLevel < Model().GetCurrentLevel();
}

// Won levels stay open for replay. Progress and anim level must both suffice: with current level
// 5, level 6 is closed at any anim level, and level 5 waits until its own unlock level is reached.
bool RazizudiManager::CanPlayLevel(int campaignLevel) const {
    return IsFeatureEnabled() && campaignLevel >= 1 && campaignLevel <= Model().GetCurrentLevel() &&
           PlayerLevel() >= RazizudiCampaign::GetUnlockAnimLevel(campaignLevel);
}

RazizudiLevelSelectCellState RazizudiManager::GetLevelSelectState(int campaignLevel) const {
    using Mode = RazizudiLevelSelectButtonMode;
    RazizudiLevelSelectCellState state{IsLevelCompleted(campaignLevel), Mode::Hidden,
                                       RazizudiCampaign::GetUnlockAnimLevel(campaignLevel)};
    // A level that lacks both conditions names the anim level first. The button remains hidden
    // when neither is lacking but the level cannot be played, as with the feature off.
    if (PlayerLevel() < state.ReachAnimLevel) {
        state.ButtonMode = Mode::ReachAnimLevel;
    } else if (campaignLevel > Model().GetCurrentLevel()) {
        state.ButtonMode = Mode::FinishPreviousLevelFirst;
    } else if (CanPlayLevel(campaignLevel)) {
        state.ButtonMode = state.IsLevelCompleted ? Mode::Replay : Mode::Play;
    }
    return state;
}

int RazizudiManager::GetEntryCampaignLevel() const {
    // The current level can lie beyond the last configured one. With current level 12 and 10
    // configured, the search starts at 10; if 10 and 9 still wait for their anim level, it ends at
    // 8. The result is at least 1, even when level 1 cannot be played.
    int level = std::min(Model().GetCurrentLevel(), RazizudiCampaign::GetMaxConfiguredLevel());
    while (level > 1 && !CanPlayLevel(level)) --level;
    return std::max(level, 1);
}

bool RazizudiManager::HasNextPlayableLevel(int campaignLevel) {
    const int next = campaignLevel + 1;
    // The first run stops after its fixed number of levels, even if the following one could
    // already be played.
    if (IsTutorialDue() && next > GameConfig::RazizudiInTutorialCampaignLevels) return false;
    return CanPlayLevel(next);
}

int RazizudiManager::GetPrimaryUnfinishedPlayableCampaignLevel() {
    const int level = Model().GetCurrentLevel();
    // Zero stands for no open level. It is below every real level, which the comparisons for the
    // bubble rely on.
    return ShowEntrance() && CanPlayLevel(level) ? level : 0;
}

void RazizudiManager::OnLevelWon(int campaignLevel) {
    // Progress is stored before the entrance is refreshed, so that the refresh works with the new
    // level.
    Model().OnLevelWon(campaignLevel);
    justWonLevel = campaignLevel;
    RefreshEntrance();
}

// ---- The entrance

bool RazizudiManager::ShowEntrance() {
    return IsFeatureEnabled() && !IsTutorialDue() &&
           PlayerLevel() >= GameConfig::UnlockRazizudiActivityLevel;
}

// The level that is open when this is first asked is no news.
int RazizudiManager::GetAcknowledgedLevel() {
    // A negative number means that nothing was stored yet, so this getter writes on its first use.
    // If no level is open, the one before the current is stored: with level 4 still locked that is
    // 3, and the bubble appears once 4 can be played.
    if (Model().Data.newLevelBubbleAcknowledgedCampaignLevel < 0) {
        const int open = GetPrimaryUnfinishedPlayableCampaignLevel();
        Model().AcknowledgeNewLevelBubble(open > 0 ? open : Model().GetCurrentLevel() - 1);
    }
    return Model().Data.newLevelBubbleAcknowledgedCampaignLevel;
}

bool RazizudiManager::ShouldShowEntranceNewLevelBubble() {
    return ShowEntrance() && GetAcknowledgedLevel() < GetPrimaryUnfinishedPlayableCampaignLevel();
}

void RazizudiManager::AcknowledgeNewLevelBubble() {
    const int open = GetPrimaryUnfinishedPlayableCampaignLevel();
    // Only a higher level is stored, so a moment without an open level, which gives 0, cannot
    // bring old news back.
    if (open <= GetAcknowledgedLevel()) return;
    Model().AcknowledgeNewLevelBubble(open);
    RefreshEntrance();
}

void RazizudiManager::OpenLevelSelection() {
    if (!ShowEntrance()) return;
    RazizudiCampaignBank& bank = RazizudiCampaignBank::Instance();
    // A tap that comes too early only starts the loading; a later one can open the panel.
    if (!bank.IsReady()) {
        bank.EnsureLoaded();
        return Log::Error("Razizudi: campaign bank not ready.");
    }
    if (!IsAtHand("RazizudiLevelSelectPanel")) return;
    ClearPendingLevelSelectCompleteAnimLevel();
    GameManager::UI->ShowUIFormWithGlobalMask<RazizudiLevelSelectPanel>();
}

// ---- The first run

bool RazizudiManager::IsTutorialDue() {
    // inTutorialDone covers the whole first run, while tutorialDone covers just the guided puzzle
    // within it.
    return IsFeatureEnabled() && !Model().Data.inTutorialDone;
}

// Goes on in the next frame, since a step that gives the map back must find it fully entered.
void RazizudiManager::TryContinueInTutorial(MapTopPanelManager&) {
    if (!IsTutorialDue()) return;
    // When the attribution came while the map moved in, the map has already shown GlobalMaskPanel,
    // which only the main tutorial would hide.
    GameManager::UI->ShowGlobalMaskPanel(GlobalMaskReason::RazizudiInTutorial);
    GameManager::UI->HideUIForm<GlobalMaskPanel>();
    GameManager::Task->AddDelayTriggerTask(
        0, On(this,
              [this] { PreloadCampaignBank(On(this, &RazizudiManager::ShowNextInTutorialStep)); }));
}

// Works out the next step from the saved flags on each call, so an interrupted run resumes at its
// first unfinished step. The branches stand in the order of the run: story, intro guide, guided
// puzzle, campaign levels. The story and the intro guide save their flag when they are hidden and
// then come back here.
void RazizudiManager::ShowNextInTutorialStep() {
    const RazizudiModelData& saved = Model().Data;
    // A bank that is not ready ends this attempt but not the run: LeaveInTutorial marks nothing
    // while the levels are unwon, so the run stays due.
    if (AreInTutorialLevelsWon() || !RazizudiCampaignBank::Instance().IsReady()) {
        LeaveInTutorial();
    } else if (!saved.initialStoryDone) {
        ShowInTutorialForm("MergeStoryPanel", OpeningStory, On(this, [this] {
                               Model().SetInitialStoryDone();
                               ShowNextInTutorialStep();
                           }));
    } else if (!saved.tutorialDone && !saved.introGuideDone) {
        const Action<> dismissed = On(this, [this] {
            Model().SetIntroGuideDone();
            ShowNextInTutorialStep();
        });
        ShowInTutorialForm("RazizudiIntroGuidePanel", dismissed);
    } else if (!saved.tutorialDone) {
        ShowInTutorialForm("RazizudiMenu", RazizudiMenuLaunchArgs::InTutorialGuide());
    } else {
        ShowInTutorialForm("RazizudiMenu",
                           RazizudiMenuLaunchArgs::InTutorialCampaign(saved.currentLevel));
    }
}

void RazizudiManager::ShowInTutorialForm(const std::string& form, const Value& userData,
                                         Action<> hidden) {
    if (!IsAtHand(form)) return LeaveInTutorial();
    // The mask stays until the form is there, and the follow-up is attached to that form.
    // LeaveInTutorial, passed below for the other outcome, lifts the same mask.
    const ShowAction shown = Always([hidden](UIForm& opened) {
        GameManager::UI->HideGlobalMaskPanel(GlobalMaskReason::RazizudiInTutorial);
        opened.onHideCompleteAction.Append(hidden);
    });
    GameManager::UI->ShowUIFormWithGlobalMask(
        form, shown, On(this, &RazizudiManager::LeaveInTutorial), userData);
}

void RazizudiManager::OnTutorialCompleted() {
    // Completing the guide again sends no second event.
    if (Model().TryMarkTutorialDone()) RazizudiAnalytics::RecordTutorialEnd();
}

void RazizudiManager::LeaveInTutorial() {
    // This is reached by a finished run and by one that cannot go on now. Only the finished one is
    // marked and reported, and only once.
    if (AreInTutorialLevelsWon() && Model().TryMarkInTutorialDone()) {
        RazizudiAnalytics::RecordTutorialCampaignEnd();
        Model().TryMarkCampaignLevelAttempted(GameConfig::RazizudiInTutorialCampaignLevels);
    }
    // Lifted before the panel is looked up, so the mask cannot remain when the map has no panel to
    // update.
    GameManager::UI->HideGlobalMaskPanel(GlobalMaskReason::RazizudiInTutorial);
    MapTopPanelManager* panel = MapTopPanelManager::Find();
    if (!panel) return;
    panel->UpdateRazizudiBtnVisibility();
    panel->CheckAndShowGuide();
    panel->TryRegisterDeferredEnterMapProcess();
}

bool RazizudiManager::IsEnterMergeGuideDue() {
    // Waits for the end of the whole first run, so this guide is not due between its puzzles.
    return IsFeatureEnabled() && Model().Data.inTutorialDone &&
           !TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_RazizudiEnterMerge);
}
