// "Welcome back": the gifts of three days side by side. Taking today's is the only way out.
#pragma once

#include <array>

#include "ui/effects/TimedEffect.h"
#include "ui/popups/Popup.h"

class Particles;
class ReturningPlayerPanelDayProp;
class ReturningPlayerPanelProgressSlider;

class ReturningPlayerPanel : public Popup {
public:
    Ref<ReturningPlayerPanelProgressSlider> progressSlider;
    Ref<ReturningPlayerPanelDayProp> day1Prop, day2Prop, day3Prop;
    Ref<Particles> crackParticle, fireCrackParticle;
    Ref<Transform> titleTrans;
    Ref<Transform> day1PropFinalPosRef, day2PropFinalPosRef, day3PropFinalPosRef;
    HAS_FIELDS

    void OnRelease() override;
    void OnEscapeBtnClicked() override {}

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    // Null beyond the third day.
    ReturningPlayerPanelDayProp* CardOf(int dayIndex) const;
    void PlayEnterAnim();
    void OnEntered();
    void OnClaimBtnClicked();
    void PlayCrackParticle();
    void LoopCrackEffect();
    void OnClaimAnimFinished();

    TimedEffect crack;
};
