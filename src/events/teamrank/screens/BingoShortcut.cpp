/*
 * Shows or hides the way into the bingo menu. ResetFlipEntrance tests the conditions and, if they
 * hold, wires the button, the red point and the countdown; it runs again when the menu opened from
 * here has closed, as the flips may be used up by then. The countdown needs OnUpdate to be called,
 * and its end hides the object.
 */
#include "events/teamrank/screens/BingoShortcut.h"

#include "engine/scene/SceneObject.h"
#include "events/bingo/WC26ActivityModel.h"
#include "plugins/popups/PopupStep.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(BingoShortcut, flipEntranceButton, flipEntranceRedPoint, flipEntranceCountdownTimer)

namespace {
constexpr const char* BingoMenu = "WC26FlipBingoMenu";

WC26ActivityModel& Bingo() {
    return WC26ActivityModel::Instance();
}

bool FlipEntranceIsVaild() {
    return Bingo().ActivityStarted() && Bingo().ScheduleID() == WC26ActivityModel::RankScheduleID &&
           Bingo().Schedule() && Bingo().ShouldShowMapTopEntrance() &&
           IsReadyOrOnItsWay(BingoMenu, false);
}
}  // namespace

void BingoShortcut::ResetFlipEntrance() {
    const bool isOpen = FlipEntranceIsVaild();
    GetObject().SetActive(isOpen);
    flipEntranceCountdownTimer->OnReset();
    if (!isOpen) return;
    flipEntranceButton->OnInit(On(this, &BingoShortcut::OnFlipEntranceButtonClicked));
    flipEntranceRedPoint->SetActive(Bingo().HasFlipActionAvailable());
    flipEntranceCountdownTimer->CountdownOver.Add(
        On(this, &BingoShortcut::OnFlipEntranceCountdownOver));
    // Schedule() is known to be non-null here, as FlipEntranceIsVaild asked for it.
    flipEntranceCountdownTimer->StartCountdown(Bingo().Schedule()->EndDayTimeStamp());
}

void BingoShortcut::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    flipEntranceCountdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void BingoShortcut::OnFlipEntranceButtonClicked() {
    // Tested again, since the run may have ended after the button was shown.
    if (!FlipEntranceIsVaild()) return;
    GameManager::UI->ShowUIFormWithGlobalMask(
        BingoMenu, On(this, [this](UIForm& menu) {
            menu.onHideCompleteAction.Append(On(this, &BingoShortcut::ResetFlipEntrance));
        }));
}

void BingoShortcut::OnFlipEntranceCountdownOver() {
    GetObject().SetActive(false);
}
