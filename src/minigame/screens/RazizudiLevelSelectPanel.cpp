/*
 * Lists the configured campaign levels and scrolls to the one just won or else to the current one.
 * OnOpen keeps the parameters for the later calls: BindCard holds back the card of the level just
 * won, and PlayJustCompletedLevel plays its change 0.15 s after OnShowInit. Choosing a level
 * closes the panel and opens RazizudiMenu.
 */
#include "minigame/screens/RazizudiLevelSelectPanel.h"

#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "framework/steps/TaskComponent.h"
#include "minigame/RazizudiAnalytics.h"
#include "minigame/RazizudiModel.h"
#include "minigame/banks/RazizudiCampaign.h"
#include "minigame/banks/RazizudiCampaignBank.h"
#include "minigame/screens/RazizudiLevelSelectCellView.h"
#include "minigame/screens/RazizudiMenu.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(RazizudiLevelSelectPanel, Popup, levelList)

using Self = RazizudiLevelSelectPanel;

namespace {
constexpr float CompleteTransitionStartDelay = 0.15f;
}

void Self::OnOpen(const Value& userData) {
    params = userData.Or(RazizudiLevelSelectPanelParams());
    const bool hasLevels = RazizudiCampaignBank::Instance().IsReady();
    // Without a ready bank the list is shown empty and nothing is scrolled.
    const int count = hasLevels ? RazizudiCampaign::GetMaxConfiguredLevel() : 0;
    levelList->Show(count, On(this, &Self::BindCard));
    if (count == 0) return;

    const int level = params.JustCompletedLevel > 0 ? params.JustCompletedLevel
                                                    : RazizudiModel::Instance().GetCurrentLevel();
    // Levels count from 1 and cards from 0. With 50 levels, a current level of 51 is cut to 50 and
    // leads to card 49.
    levelList->view->SetNormalized(levelList->GetPositionOf(std::min(level, count) - 1, 0.5f));
    levelList->Refresh();
}

void Self::BindCard(SceneObject& card, int index) {
    auto& view = *card.Find<RazizudiLevelSelectCellView>();
    view.Bind(index + 1, On(this, &Self::OnLevelSelected));
    if (index + 1 == params.JustCompletedLevel) view.PrepareForCompleteTransition();
}

void Self::OnShowInit() {
    if (!params.SuppressOpenAnalytics) RazizudiAnalytics::RecordOpen();
    GameManager::Task->AddDelayTriggerTask(CompleteTransitionStartDelay,
                                           On(Showing(), [this] { PlayJustCompletedLevel(); }));
    Popup::OnShowInit();
}

void Self::PlayJustCompletedLevel() {
    // Cleared first, so that a card bound later shows its finished state at once. If the card is
    // out of sight, no change is played.
    const int level = std::exchange(params.JustCompletedLevel, 0);
    if (SceneObject* card = level > 0 ? levelList->GetCell(level - 1) : nullptr)
        card->Find<RazizudiLevelSelectCellView>()->PlayLevelCompletedTransition();
}

void Self::OnLevelSelected(int campaignLevel) {
    if (!RazizudiManager::Instance().CanPlayLevel(campaignLevel)) return;
    // Otherwise a later visit to the list would still play this old win.
    RazizudiManager::Instance().ClearPendingLevelSelectCompleteAnimLevel();
    // Takes along only the number, not the panel, which is being hidden when this runs.
    HideThisForm(Always([campaignLevel] {
        GameManager::UI->ShowUIFormWithGlobalMask<RazizudiMenu>(
            {}, {}, RazizudiMenuLaunchArgs::Campaign(campaignLevel));
    }));
}
