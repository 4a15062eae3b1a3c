/*
 * Links the popups of a round through their callbacks. The invitation gives way to the ranking.
 * The offer to leave opens the confirm menu and hands itself over in Choice; the menu hides with a
 * callback that calls OnEndButtonConfirmed or OnContinueButtonConfirmed on that panel, which then
 * ends the round or changes the model's flags. Offer and menu count down to the same moment, so
 * OnTimeOver has to put their closing in order.
 */
#include "events/masters/screens/MergeMastersScreens.h"

#include "events/masters/MergeMastersModel.h"
#include "events/masters/screens/MergeMastersMainMenu.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/MeetAs.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(MergeMastersReadyPanel, Popup, confirmBtn, invitation)
FIELDS_OF_AFTER(MergeMastersForceEndPanel, Popup, endButton, continueButton, rankTextLocale)
FIELDS_OF_AFTER(MergeMastersForceEndConfirmMenu, Popup, closeButton2, confirmButton, forceEndRoot,
                forceContinueRoot, itemSlots)

namespace {
constexpr const char* MainMenu = "MergeMastersMainMenu";

MergeMastersModel& Model() {
    return MergeMastersModel::Instance();
}

// The choice is gone a moment before the round is.
std::int64_t EndOfChoice() {
    return Model().Data.endTimestamp - 2;
}
}  // namespace

// ---- The invitation

void MergeMastersReadyPanel::InsistOnGo(UIForm& panel) {
    if (auto* ready = MeetAs<MergeMastersReadyPanel>(panel); ready && ready->closeButton)
        ready->closeButton->GetObject().SetActive(false);
}

void MergeMastersReadyPanel::OnOpen(const Value&) {
    Model().poped = true;
    // An earlier showing may have left the button hidden by InsistOnGo. That one must be called
    // after OnOpen, or this line undoes it.
    if (closeButton) closeButton->GetObject().SetActive(true);
    Bind(confirmBtn, &MergeMastersReadyPanel::OnGoClicked);
    const bool comesFromARound = Model().lastResult.rank > 0;
    invitation->SetTerm(comesFromARound ? "Masters.NextRound" : "Masters.Invitation");
    if (const auto* schedule = MergeMastersModel::DataTable().GetCurrSchedule())
        CountDownTo(schedule->EndMomentTimeStamp());
}

void MergeMastersReadyPanel::OnCloseClicked() {
    // This test gives InsistOnGo its effect: a hidden button refuses the close, while a panel that
    // has no such button can still be closed.
    if (!closeButton || closeButton->GetObject().IsActiveSelf()) HideThisForm();
}

void MergeMastersReadyPanel::OnGoClicked() {
    ReplacePopup(*this, MainMenu,
                 [] { GameManager::Event->Fire(CommonEventType::MergeMastersStartOnMainBoard); });
}

// ---- The offer to leave

bool MergeMastersForceEndPanel::CanOpen() {
    return Model().MergeMastersStarted();
}

void MergeMastersForceEndPanel::OnOpen(const Value& userData) {
    mainMenuCache = userData.Or(Ref<MergeMastersMainMenu>());
    Bind(endButton, On(this, [this] { Ask(true); }));
    Bind(continueButton, On(this, [this] { Ask(false); }));
    rankTextLocale->SetParameterValue("0", std::to_string(Model().GetPlayerRank()));
    CountDownTo(EndOfChoice());
}

void MergeMastersForceEndPanel::Ask(bool toEnd) {
    GameManager::UI->ShowUIFormWithGlobalMask<MergeMastersForceEndConfirmMenu>(
        {}, {}, MergeMastersForceEndConfirmMenu::Choice{this, toEnd});
}

void MergeMastersForceEndPanel::OnCloseClicked() {
    // Putting the choice off leaves the flag true; OnContinueButtonConfirmed sets it to false,
    // because there the player has decided.
    if (!Model().Data.enableForceEnd) Model().SetEnableForceEnd(true);
    HideThisForm();
}

// The confirm menu closes by its own countdown.
void MergeMastersForceEndPanel::OnTimeOver() {
    GameManager::Event->Fire(CommonEventType::MergeMastersForceEndPanelCountdownOver);
    if (!GameManager::UI->IsShown<MergeMastersForceEndConfirmMenu>()) return OnCloseClicked();
    // The half second lets the confirm menu go first, and the mask holds touches meanwhile. The
    // callback is tied to this showing of the panel.
    Showing().Mask(GlobalMaskReason::MergeMastersForceEndPanelHide);
    GameManager::Task->AddDelayTriggerTask(0.5f, On(Showing(), [this] { OnCloseClicked(); }));
}

void MergeMastersForceEndPanel::OnEndButtonConfirmed() {
    // Opened without the ranking, the panel puts the ranking in its place. Otherwise it hides, and
    // the ranking that is already open ends the round.
    if (!mainMenuCache) return ReplacePopup(*this, MainMenu, {}, true);
    HideThisForm(
        On(mainMenuCache->Showing(), [menu = mainMenuCache] { menu->EnternalEndThisRound(); }));
}

void MergeMastersForceEndPanel::OnContinueButtonConfirmed() {
    Model().SetEnableForceEnd(false);
    Model().SetForceContinue(true);
    if (mainMenuCache) mainMenuCache->RefreshOnForceEndButtonStatus();
    HideThisForm();
}

void MergeMastersForceEndConfirmMenu::OnOpen(const Value& userData) {
    const Choice choice = userData.Or(Choice());
    forceEndRoot->SetActive(choice.toEnd);
    forceContinueRoot->SetActive(!choice.toEnd);
    cachedTransform->SetSize({1000, choice.toEnd ? 1000.f : 800.f});
    CountDownTo(EndOfChoice());
    Bind(closeButton2, &MergeMastersForceEndConfirmMenu::OnCloseClicked);
    // The lambda holds its own copy of choice, so the answer does not depend on the menu's state
    // once that is hidden. With default user data the panel is null and confirming just closes the
    // menu.
    Bind(confirmButton, On(this, [this, choice] {
             HideThisForm(Always([choice] {
                 if (!choice.panel) return;
                 if (choice.toEnd) {
                     choice.panel->OnEndButtonConfirmed();
                 } else {
                     choice.panel->OnContinueButtonConfirmed();
                 }
             }));
         }));

    // Ranks count from 1, so the list's size is the last rank: with 20 entrants these are the
    // rewards of rank 20.
    const auto rewards = Model().GetRewardsOf(static_cast<int>(Model().Data.rankList.size()));
    for (std::size_t i = 0; i < itemSlots.size(); ++i) {
        // With 2 rewards and 3 slots the third is switched off and gets no OnInit; rewards beyond
        // the last slot are not shown.
        itemSlots[i]->GetObject().SetActive(i < rewards.size());
        if (i < rewards.size()) itemSlots[i]->OnInit(rewards[i]);
    }
}

void MergeMastersForceEndConfirmMenu::OnRelease() {
    // This includes slots that stayed hidden and were given no item this time.
    for (const auto& slot : itemSlots) slot->OnRelease();
    Popup::OnRelease();
}
