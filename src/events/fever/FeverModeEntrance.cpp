/*
 * Shows the fever's state on a button beside the board. OnInit draws it once and then subscribes
 * to FeverModeEventArgs: a change of state redraws icons and countdown through RefreshMode, and
 * any of these events redraws the bar through RefreshProgress. It keeps no copy of the state but
 * reads FeverModeManager each time.
 */
#include "events/fever/FeverModeEntrance.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/LayoutGroups.h"
#include "events/fever/FeverInfoScreens.h"
#include "events/fever/FeverModeManager.h"
#include "framework/events/EventComponent.h"
#include "merge/ui/board/RightEntrances.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(FeverModeEntrance, button, buttonBodyRoot, progressBarRoot, feverModeIconImgObj,
          feverRelayModeIconImgObj, feverModeProgressBarIconImgObj,
          feverRelayModeProgressBarIconImgObj, progressBarImg, progressText, countDownTimer,
          breatheEffect | MayBeMissing)

using enum FeverModeEnum;

namespace {
FeverModeEnum Mode() {
    return FeverModeManager::Instance().RecentFeverMode();
}
// Covers the waiting and the burning relay, which share icons and panel.
bool IsRelay() {
    return Mode() == ChallengingFeverRelayMode || Mode() == InFeverRelayMode;
}
}  // namespace

void FeverModeEntrance::OnInit() {
    GetObject().SetName("feverModeEntrance");  // the tutorial finds it by this name
    button->OnInit(On(this, &FeverModeEntrance::OnButtonClicked));
    RefreshMode();
    RefreshProgress();
    GameManager::Event->Subscribe<FeverModeEventArgs>(
        On(shown, [this](const FeverModeEventArgs& event) {
            // Energy events come often and touch just the bar; restarting the countdown for them
            // would be wasted work.
            if (event.Type == FeverEventType::FeverModeChange) RefreshMode();
            RefreshProgress();
        }));
    if (breatheEffect) breatheEffect->StartBreathe();
}

void FeverModeEntrance::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    countDownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void FeverModeEntrance::OnRelease() {
    // Retired first, so that no event redraws the button while its parts are being reset.
    shown.Retire();
    button->OnReset();
    countDownTimer->OnReset();
    if (breatheEffect) breatheEffect->EndBreathe();
}

void FeverModeEntrance::RefreshMode() {
    buttonBodyRoot->SetActive(Mode() != None);
    GetObject().FindOrAdd<LayoutElement>().ignored = Mode() == None;  // the column closes up
    // The body is hidden, so the icons may keep their last look; the countdown must stop, as there
    // is no period to show.
    if (Mode() == None) return countDownTimer->OnReset();
    feverModeIconImgObj->SetActive(!IsRelay());
    feverRelayModeIconImgObj->SetActive(IsRelay());
    feverModeProgressBarIconImgObj->SetActive(!IsRelay());
    feverRelayModeProgressBarIconImgObj->SetActive(IsRelay());
    // The bar measures the way to a fever and goes away once one burns.
    progressBarRoot->SetActive(Mode() == ChallengingFeverMode ||
                               Mode() == ChallengingFeverRelayMode);
    // GetDeadline gives the end of the period while the fever burns, and the end of the week while
    // it is still to be earned.
    countDownTimer->StartCountdown(FeverModeManager::Instance().GetDeadline());
}

void FeverModeEntrance::RefreshProgress() {
    const FeverModeModelData& fever = FeverModeManager::Record();
    // The text keeps its last value here, as RefreshMode hides the whole bar in these states.
    if (Mode() == InFeverMode || Mode() == InFeverRelayMode) return progressBarImg->SetFill(1);
    // The relay waits for one order.
    const int done = IsRelay() ? 0 : fever.accumulatedEnergyConsumed;
    // The floor of 1 keeps an unset target of 0 from dividing by zero. A challenge with 40 of 100
    // spent fills 0.4 and reads "40/100"; a waiting relay reads "0/1".
    const int target = IsRelay() ? 1 : std::max(fever.targetEnergyConsumToEnterFeverMode, 1);
    progressBarImg->SetFill(static_cast<float>(done) / static_cast<float>(target));
    progressText->SetText(Format("{0}/{1}", done, target));
}

void FeverModeEntrance::OnButtonClicked() {
    if (Mode() == None) return;
    if (IsRelay()) {
        GameManager::UI->ShowUIFormWithGlobalMask<FeverRelayModeInfoPanel>();
    } else {
        GameManager::UI->ShowUIFormWithGlobalMask<FeverModeInfoPanel>();
    }
}
