// The base of a feature's popups. It binds the close button, the back key, a countdown and the
// question mark, as far as the layout has them; a popup overrides OnOpen to fill itself:
//
//   void PiggyBankPopUp::OnOpen(const Value&) {
//       Bind(buyButton, &PiggyBankPopUp::Buy);
//       CountDownTo(PiggyBankManager::Instance().GetEndTime());
//       icon.Load(*prizeImage, prize, Loads().Add());          the popup waits for this picture
//   }
//
// What is begun for Showing() ends when the popup is hidden, so most popups need no OnRelease.
#pragma once

#include <cstdint>

#include "framework/util/LoadGate.h"
#include "ui/popups/PopupMenuForm.h"

class ActivityTutorialBase;
class CountdownTimer;
class DelayButton;

class Popup : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    // Each may be missing from the layout.
    Ref<DelayButton> closeButton;
    Ref<CountdownTimer> countdownTimer;
    Ref<DelayButton> infoButton;  // opens `tutorial`
    Ref<ActivityTutorialBase> tutorial;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) final;
    bool CheckInitComplete() override { return loads.IsOpen(); }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    // Closes the tutorial page if it is shown, and otherwise acts like the close button.
    void OnEscapeBtnClicked() override;

protected:
    // Return false to cancel the show before OnOpen; the opener's mask and queue step are released.
    // For a popup whose event has ended, or has no row, by the time it is loaded.
    virtual bool CanOpen() { return true; }
    // Binds and fills the popup; runs at every show.
    virtual void OnOpen(const Value& userData) {}
    // Called for the close button and the back key.
    virtual void OnCloseClicked() { HideThisForm(); }
    // The countdown has reached zero.
    virtual void OnTimeOver() { OnCloseClicked(); }

    // The button acts for as long as this showing lasts. A missing button is skipped.
    void Bind(const Ref<DelayButton>& button, Action<> action);
    template <class Form>
    void Bind(const Ref<DelayButton>& button, void (Form::*method)()) {
        Bind(button, On(Showing(), [this, method] { (static_cast<Form*>(this)->*method)(); }));
    }
    void CountDownTo(std::int64_t unixSeconds);
    // The popup stays hidden until all loads that OnOpen added here are done.
    LoadGate& Loads() { return loads; }

private:
    LoadGate loads;
};
