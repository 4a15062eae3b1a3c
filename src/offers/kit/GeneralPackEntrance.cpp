/*
 * Runs a pack's entrance button: a click opens the popup named by PopupPanelName, and the end of
 * the countdown hides the entrance and runs the owner's action.
 */
#include "offers/kit/GeneralPackEntrance.h"

#include <utility>

#include "engine/scene/SceneObject.h"
#include "plugins/popups/PopupStep.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(GeneralPackEntrance, button, countDownTimer, popUpPanelName)

void GeneralPackEntrance::OnInit(std::int64_t endTime, Action<> finished) {
    OnCountDownFinishedCache = std::move(finished);
    button->OnInit(
        On(this, [this] { GameManager::UI->ShowUIFormWithGlobalMask(PopupPanelName()); }));
    // Subscribed before the start, so that a countdown that ends at once is not missed.
    countDownTimer->CountdownOver.Add(On(this, &GeneralPackEntrance::OnCountdownOver));
    countDownTimer->StartCountdown(endTime);
}

void GeneralPackEntrance::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    countDownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void GeneralPackEntrance::OnProcessTrigger(ProcessType type) {
    PopupStep::Show(PopupStep::Begin(type), PopupPanelName());
}

void GeneralPackEntrance::OnCountdownOver() {
    GetObject().SetActive(false);
    // Empties the member before the action runs, so the same action cannot run twice.
    std::exchange(OnCountDownFinishedCache, {})();
}
