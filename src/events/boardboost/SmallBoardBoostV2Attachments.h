// The two widgets that show a running boost on its host: on the unit in the order bar, and in the
// board's level bar. A host's layout names them, or it instantiates the assets of these names. It
// calls OnUpdate in every frame, also while they are hidden.
#pragma once

#include "events/boardboost/BoostPropPicture.h"

class CountdownTimer;
class DelayButton;
class Particles;
struct CommonEventArgs;

class SmallBoardBoostV2EntranceAttachment : public BoostPropPicture {
public:
    Ref<CountdownTimer> countdownTimer;
    HAS_FIELDS

    void OnInit();
    void Refresh();
    void OnUpdate(float elapseSeconds, float realElapseSeconds);
    void OnRelease();

private:
    void OnCommonEvent(const CommonEventArgs& event);
    void Hide();
};

// Records the boost's failure when its time is over, and opens the main panel when it is tapped.
// Its host calls OnInit again after each start.
class SmallBoardBoostV2ProgressBarAttachment : public BoostPropPicture {
public:
    Ref<SceneObject> normalBG, successBG;
    Ref<CountdownTimer> countdownTimer;
    Ref<DelayButton> btn;
    Ref<Particles> particleOnShown;
    HAS_FIELDS

    void OnInit();
    void Refresh();
    void OnUpdate(float elapseSeconds, float realElapseSeconds);
    void OnRelease();
    void OnBtnClicked();

private:
    void OnCommonEvent(const CommonEventArgs& event);
    void OnCountdownOver();
    void ShowSuccess(bool hasSucceeded);
};
