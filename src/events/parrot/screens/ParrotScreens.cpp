/*
 * Opens and closes the three side panels around the main one, with the schedule and the model
 * deciding which may open. The waiting panel needs a coming schedule, the ready panel a current
 * stage and a running schedule, and the fail panel hands over to the rewards if there are some.
 */
#include "events/parrot/screens/ParrotScreens.h"

#include "events/parrot/ParrotActivityModel.h"
#include "tables/DataTableComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF_AFTER(ParrotActivityReadyPanel, Popup, confirmBtn, mainPanelName)
FIELDS_OF_AFTER(ParrotActivityFailPanel, Popup, okBtn)

bool ParrrotActivityWaitingPanel::CanOpen() {
    return TableOrEmpty<DTParrotActivitySchedule>().GetCurrPreviewSchedule() != nullptr;
}

void ParrrotActivityWaitingPanel::OnOpen(const Value&) {
    // Looked up again, since the preview may have passed after CanOpen; then no countdown starts.
    if (const auto* coming = TableOrEmpty<DTParrotActivitySchedule>().GetCurrPreviewSchedule())
        CountDownTo(coming->StartMomentTimeStamp());
}

bool ParrotActivityReadyPanel::CanOpen() {
    const ParrotActivityModel& model = ParrotActivityModel::Instance();
    // OnOpen dereferences the schedule without a test and relies on this check.
    return model.GetCurrentStage() && model.GetSchedule();
}

void ParrotActivityReadyPanel::OnOpen(const Value&) {
    Bind(confirmBtn, &ParrotActivityReadyPanel::OnCloseClicked);
    CountDownTo(ParrotActivityModel::Instance().GetSchedule()->EndMomentTimeStamp());
}

void ParrotActivityReadyPanel::OnCloseClicked() {
    ReplacePopup(*this, mainPanelName);
}

void ParrotActivityFailPanel::OnOpen(const Value&) {
    Bind(okBtn, &ParrotActivityFailPanel::OnCloseClicked);
}

// What was reached follows.
void ParrotActivityFailPanel::OnCloseClicked() {
    if (!ParrotActivityModel::Instance().GetRewards().rewards.empty()) Dusk::AwaitAfter(*this);
    HideThisForm();
}
