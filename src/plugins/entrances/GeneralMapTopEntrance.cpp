/*
 * Runs an entrance button while its slot holds it: OnInit wires the button, the countdown and the
 * optional event, OnReopen refreshes, and OnRelease undoes the wiring. Subclasses steer it through
 * PopupPanelName, EndTime and UpdateObj, which runs on loading, on reopening and after the awaited
 * event.
 */
#include "plugins/entrances/GeneralMapTopEntrance.h"

#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(GeneralMapTopEntrance, button, countDownTimer | MayBeMissing, popUpPanelName,
          listenCommonEvent, eventTypeToListen, endTime)

void GeneralMapTopEntrance::OnInit() {
    button->OnInit(On(this, &GeneralMapTopEntrance::OnButtonClicked));
    StartCountdown();
    if (listenCommonEvent)
        GameManager::Event->Subscribe<CommonEventArgs>(
            On(this, &GeneralMapTopEntrance::OnCommonEvent));
    UpdateObj();
}

void GeneralMapTopEntrance::StartCountdown() {
    if (!countDownTimer || EndTime() == NoEnd) return;
    const auto over = On(this, &GeneralMapTopEntrance::OnCountdownOver);
    // OnReopen comes here again with the same timer; a handler added twice would run
    // OnCountdownOver twice.
    if (!countDownTimer->CountdownOver.Has(over)) countDownTimer->CountdownOver.Add(over);
    countDownTimer->StartCountdown(EndTime());
}

void GeneralMapTopEntrance::OnReopen() {
    StartCountdown();  // another run of the event may have begun
    UpdateObj();
}

void GeneralMapTopEntrance::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    if (countDownTimer) countDownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void GeneralMapTopEntrance::OnRelease() {
    button->OnReset();
    if (countDownTimer) countDownTimer->OnReset();
    if (listenCommonEvent)
        GameManager::Event->Unsubscribe<CommonEventArgs>(
            On(this, &GeneralMapTopEntrance::OnCommonEvent));
}

void GeneralMapTopEntrance::OnButtonClicked() {
    GameManager::UI->ShowUIFormWithGlobalMask(PopupPanelName());
}

void GeneralMapTopEntrance::OnCountdownOver() {
    // Deactivated before the event goes out, so listeners already find it gone from view. The slot
    // still holds the object, and a later Show can bring it back.
    GetObject().SetActive(false);
    GameManager::Event->Fire(MapTopEntranceNumberChangeEventArgs{this});
}

void GeneralMapTopEntrance::OnCommonEvent(const CommonEventArgs& event) {
    if (event.Type == eventTypeToListen) UpdateObj();
}
