/*
 * Runs the common part of a feature popup's life: it checks whether the popup may open, binds the
 * standard buttons, lets the subclass fill itself, and only then starts the base form. Callbacks
 * are tied to the present showing, so they end with it.
 */
#include "ui/popups/Popup.h"

#include "engine/scene/SceneObject.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/tutorials/ActivityTutorialBase.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"

FIELDS_OF_AFTER(Popup, PopupMenuForm, closeButton | MayBeMissing, countdownTimer | MayBeMissing,
                infoButton | MayBeMissing, tutorial | MayBeMissing)

void Popup::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    loads.Reset();
    if (!CanOpen()) {
        // The base OnInit does not run on this path, so the group is set here before the form is
        // hidden.
        SetGroup(group);
        return GameManager::UI->HideUIForm(this);
    }
    Bind(closeButton, &Popup::OnCloseClicked);
    if (tutorial) Bind(infoButton, On(tutorial.Get(), &ActivityTutorialBase::Show));
    // OnOpen may itself hide the popup. The token tells whether this showing still lasts; if not,
    // the base must not start a form that has closed.
    const LifeToken showing = Showing().Life();
    OnOpen(userData);
    if (showing.Alive()) PopupMenuForm::OnInit(group, ready, userData);
}

void Popup::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    // The countdown stands still during initialisation, so time cannot run out on a popup that is
    // not up yet.
    if (countdownTimer && !IsInitialising())
        countdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
    PopupMenuForm::OnUpdate(elapseSeconds, realElapseSeconds);
}

void Popup::OnRelease() {
    if (countdownTimer) countdownTimer->OnReset();
    if (tutorial) tutorial->OnRelease();
    PopupMenuForm::OnRelease();
}

void Popup::OnEscapeBtnClicked() {
    if (tutorial && tutorial->GetObject().IsActive()) return tutorial->Close();
    OnCloseClicked();
}

void Popup::Bind(const Ref<DelayButton>& button, Action<> action) {
    if (!button) return;
    // A button acts a moment after the tap. By then the popup may be closing, or covered.
    button->OnInit(On(Showing(), [this, action = std::move(action)] {
        if (!cachedTransform || cachedTransform->IsActive()) action();
    }));
}

void Popup::CountDownTo(std::int64_t unixSeconds) {
    if (!countdownTimer) return;
    // Before OnTimeOver, which may begin the next countdown.
    countdownTimer->CountdownOver.Add([](CountdownTimer& over) { ShowTimeIsUp(over); });
    countdownTimer->CountdownOver.Add(On(this, &Popup::OnTimeOver));
    // Started last, so that both handlers are in place even if the countdown ends at once.
    countdownTimer->StartCountdown(unixSeconds);
}
