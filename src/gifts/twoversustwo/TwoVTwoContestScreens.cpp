/*
 * Drives two popups in turn: the first counts down to an end time and, on its confirm button,
 * replaces itself with the second, which starts its match root when shown and kills it when closed
 * or released.
 */
#include "gifts/twoversustwo/TwoVTwoContestScreens.h"

#include "gifts/twoversustwo/TwoVTwoContestMatchRoot.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(TwoVTwoContestOpenMenu, Popup, confirmButton | MayBeMissing)
FIELDS_OF_AFTER(TwoVTwoContestMainMenu, Popup, matchRoot)

void TwoVTwoContestOpenMenu::OnOpen(const Value&) {
    Bind(confirmButton, &TwoVTwoContestOpenMenu::OnConfirmButtonClicked);
}

void TwoVTwoContestOpenMenu::OnShowInit() {
    Popup::OnShowInit();
    StartCountdown(endTimeStamp);
}

void TwoVTwoContestOpenMenu::StartCountdown(std::int64_t endTime) {
    // Kept so that OnShowInit can start the countdown again; 0 or less hides the timer and starts
    // none.
    endTimeStamp = endTime;
    if (countdownTimer) countdownTimer->GetObject().SetActive(endTime > 0);
    if (endTime > 0) CountDownTo(endTime);
}

void TwoVTwoContestOpenMenu::OnConfirmButtonClicked() {
    ReplacePopup(*this, "TwoVTwoContestMainMenu", {}, true);
}

void TwoVTwoContestMainMenu::OnShowInit() {
    Popup::OnShowInit();
    matchRoot->ResetToPlaceholder();
    matchRoot->PlayMatch();
}

void TwoVTwoContestMainMenu::OnCloseClicked() {
    matchRoot->Kill();
    HideThisForm();
}

void TwoVTwoContestMainMenu::OnRelease() {
    // Also covers a popup that goes away without its close button.
    matchRoot->Kill();
    Popup::OnRelease();
}
