/*
 * Runs a popup in one of two modes, preview or start. OnOpen picks the mode by the clock, and the
 * end of the preview's countdown leads on to start mode without reopening. Each mode resets the
 * other's timer before it starts its own, so OnUpdate can tick both.
 */
#include "events/kit/panels/EXCVStyleReadyPanel.h"

#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/ProcessComponent.h"
#include "player/PlayerDataComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(EXCVStyleReadyPanel, Popup, waitButton, goButton, waitLevelButton, previewPart,
                startPart, level7Part, level5Part, timerEnd, timerStart)

namespace {
bool HasOpeningLevel() {
    return GameManager::PlayerData->GetAnimLevel() >= EXCVStyleReadyPanel::OpeningLevel;
}
}  // namespace

void EXCVStyleReadyPanel::OnOpen(const Value&) {
    Bind(waitButton, &EXCVStyleReadyPanel::OnCloseClicked);
    Bind(goButton, &EXCVStyleReadyPanel::OnGoClicked);
    Bind(waitLevelButton, &EXCVStyleReadyPanel::ShowLevelHint);
    level7Part->SetActive(HasOpeningLevel());
    level5Part->SetActive(!HasOpeningLevel());

    previewEndTimestamp = StartDayTimeStamp();
    activityEndTimestamp = EndDayTimeStamp();
    // At the very second of the start the panel still opens in preview; start mode needs a later
    // time.
    if (TimeUtil::GetRecentTimeStampInSeconds() > previewEndTimestamp)
        SetStartMode();
    else
        SetPreviewMode();
}

void EXCVStyleReadyPanel::SetPreviewMode() {
    previewPart->SetActive(true);
    startPart->SetActive(false);
    timerEnd->OnReset();
    // The handler is added before the countdown starts, so that its end cannot be missed.
    timerStart->CountdownOver.Add(On(this, &EXCVStyleReadyPanel::SetStartMode));
    timerStart->StartCountdown(previewEndTimestamp);
}

void EXCVStyleReadyPanel::SetStartMode() {
    previewPart->SetActive(false);
    startPart->SetActive(true);
    timerStart->OnReset();
    timerEnd->CountdownOver.Add(On(this, &EXCVStyleReadyPanel::OnTimeOver));
    timerEnd->StartCountdown(activityEndTimestamp);
}

void EXCVStyleReadyPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    if (IsInitialising()) return;
    timerEnd->OnUpdate(elapseSeconds, realElapseSeconds);
    timerStart->OnUpdate(elapseSeconds, realElapseSeconds);
}

void EXCVStyleReadyPanel::OnGoClicked() {
    // Below the opening level the click does nothing, and the waiting popups stay registered.
    if (!HasOpeningLevel()) return;
    // Has to come before OpenBoard, or it could also drop what the board registers while it opens.
    GameManager::Process->UnregisterAll();
    OpenBoard();
}

// The actions move only once the board stands: if it fails to show, this panel still runs them.
void EXCVStyleReadyPanel::OpenBoard() {
    GameManager::UI->ShowUIFormWithGlobalMask(
        PanelName(), On(Showing(), [this](UIForm& board) {
            // The actions have to move before this panel hides, or its own end would run them
            // while the board is still up. Now they wait for the board to hide.
            board.onHideCompleteAction.Append(onHideCompleteAction.Take());
            HideThisForm();
        }));
}

void EXCVStyleReadyPanel::ShowLevelHint() {
    UIExtension::ShowWeakHint("WeakHint.ActivityWillOpenWhenReachLevel8",
                              waitLevelButton->GetTransform().GetPosition());
}

void EXCVStyleReadyPanel::OnRelease() {
    // Both timers are reset, whichever mode was on, so neither countdown outlives the panel.
    timerEnd->OnReset();
    timerStart->OnReset();
    Popup::OnRelease();
}
