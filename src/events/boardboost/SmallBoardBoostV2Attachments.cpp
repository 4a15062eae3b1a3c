/*
 * Keeps two widgets in line with the boost model through common events: the one on the unit
 * rereads the model at each status change, while the one in the level bar answers a failure, the
 * turn to success and its own arrival. The bar's countdown also drives the model, since its end is
 * what reports the failure. Both subscribe in OnInit and must be released to unsubscribe.
 */
#include "events/boardboost/SmallBoardBoostV2Attachments.h"

#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "events/boardboost/SmallBoardBoostV2MainPanel.h"
#include "events/boardboost/SmallBoardBoostV2Model.h"
#include "framework/events/EventComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(SmallBoardBoostV2EntranceAttachment, BoostPropPicture, countdownTimer)
FIELDS_OF_AFTER(SmallBoardBoostV2ProgressBarAttachment, BoostPropPicture, normalBG, successBG,
                countdownTimer, btn, particleOnShown)

namespace {
using OnUnit = SmallBoardBoostV2EntranceAttachment;
using OnBar = SmallBoardBoostV2ProgressBarAttachment;

SmallBoardBoostV2Model& Boost() {
    return SmallBoardBoostV2Model::Instance();
}
}  // namespace

void OnUnit::OnInit() {
    GameManager::Event->Subscribe<CommonEventArgs>(On(this, &OnUnit::OnCommonEvent));
    Refresh();
}

void OnUnit::Refresh() {
    GetObject().SetActive(Boost().IsInBoost());
    if (!Boost().IsInBoost()) return;
    ShowProp(Boost().GetCurrTargetPropID());
    countdownTimer->CountdownOver.Add(On(this, &OnUnit::Hide));
    countdownTimer->StartCountdown(Boost().GetEndTime());
}

void OnUnit::Hide() {
    GetObject().SetActive(false);
}

void OnUnit::OnCommonEvent(const CommonEventArgs& event) {
    // The model changes its data before it tells a status, so Refresh already reads the new state:
    // an end time ahead after a start, 0 after a success or a failure.
    if (SmallBoardBoostV2Status::Of(event)) Refresh();
}

void OnUnit::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    countdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void OnUnit::OnRelease() {
    GameManager::Event->Unsubscribe<CommonEventArgs>(On(this, &OnUnit::OnCommonEvent));
    countdownTimer->OnReset();
}

void OnBar::OnInit() {
    Refresh();
    btn->OnInit(On(this, &OnBar::OnBtnClicked));
    ShowProp(Boost().GetCurrTargetPropID());
    ShowSuccess(false);
    HideEffect(particleOnShown.Get());
    GameManager::Event->Subscribe<CommonEventArgs>(On(this, &OnBar::OnCommonEvent));
}

void OnBar::Refresh() {
    GetObject().SetActive(Boost().IsInBoost());
    countdownTimer->OnReset();
    // The test is for 0 and not for IsInBoost: a boost that ran out without being settled still
    // has its end time, so it gets a countdown whose handler can record the failure.
    if (Boost().GetEndTime() == 0) return;
    countdownTimer->CountdownOver.Add(On(this, &OnBar::OnCountdownOver));
    countdownTimer->StartCountdown(Boost().GetEndTime());
}

// OnBoostFail does nothing while the model's clock still says the boost runs. Refresh then starts
// the countdown again for the rest; after a recorded failure the end time is 0 and the bar stays
// hidden.
void OnBar::OnCountdownOver() {
    Boost().OnBoostFail();
    Refresh();
}

void OnBar::ShowSuccess(bool hasSucceeded) {
    normalBG->SetActive(!hasSucceeded);
    successBG->SetActive(hasSucceeded);
    countdownTimer->GetObject().SetActive(!hasSucceeded);
    if (hasSucceeded) ShowInColour(true);
}

void OnBar::OnCommonEvent(const CommonEventArgs& event) {
    if (const auto status = SmallBoardBoostV2Status::Of(event)) {
        // A success must not refresh: the end time is 0 by then, so the bar would hide before it
        // could show its success look.
        if (status->result == SmallBoardBoostV2Result::Fail) Refresh();
    } else if (event.Type == CommonEventType::SmallBoardBoostV2ProgressBarTurnToSuccessMode) {
        ShowSuccess(true);
    } else if (event.Type == CommonEventType::SmallBoardBoostV2ProgressBarShown) {
        PlayEffect(particleOnShown.Get());
    }
}

void OnBar::OnBtnClicked() {
    if (Boost().IsInBoost())
        GameManager::UI->ShowUIFormWithGlobalMask<SmallBoardBoostV2MainPanel>();
}

void OnBar::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    countdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void OnBar::OnRelease() {
    GameManager::Event->Unsubscribe<CommonEventArgs>(On(this, &OnBar::OnCommonEvent));
    btn->OnReset();
}
