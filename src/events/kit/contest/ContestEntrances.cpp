/*
 * Shows a contest's map button and order bar card by the phase that the concrete contest reports.
 */
#include "events/kit/contest/ContestEntrances.h"

#include "engine/scene/SceneObject.h"
#include "events/kit/contest/ContestWidgets.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(ContestEntrance, GeneralMapTopEntrance, lastChanceGO)
FIELDS_OF_AFTER(ContestBarUnit, ProgressBarUnit, lastChanceInfo)

void ContestEntrance::UpdateObj() {
    const ContestPhase phase = GetPhase();
    countDownTimer->GetObject().SetActive(phase == ContestPhase::Open);
    lastChanceGO->SetActive(phase == ContestPhase::LastChance);
    // In the phase Over the button shows neither countdown nor sign, but stays while a result
    // waits. The qualified call is needed: the contest's own OnCountdownOver leads back here and
    // would never end.
    if (phase == ContestPhase::Over && !HasRoundToShow()) GeneralMapTopEntrance::OnCountdownOver();
}

void ContestBarUnit::Refresh(bool) {
    ShowPhase(GetPhase(), *countDownTimer, *lastChanceInfo);
}

void ContestBarUnit::OnCountdownOver() {
    if (!IsRunning()) return OnStatusChange();
    ProgressBarUnit::OnCountdownOver();
    Refresh(true);
}
