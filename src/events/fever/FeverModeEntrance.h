// The fever's button beside the board: which state it is in, how far the challenge has come, and
// how long the period lasts. It opens the panel that explains the state.
#pragma once

#include "plugins/entrances/GeneralBehaviourControl.h"

class CountdownTimer;
class DelayButton;
class Image;
class LayoutElement;
class MainBoardRightEntranceBreathEffect;
class Text;

class FeverModeEntrance : public GeneralBehaviourControl {
public:
    Ref<DelayButton> button;
    Ref<SceneObject> buttonBodyRoot, progressBarRoot;
    Ref<SceneObject> feverModeIconImgObj, feverRelayModeIconImgObj;
    Ref<SceneObject> feverModeProgressBarIconImgObj, feverRelayModeProgressBarIconImgObj;
    Ref<Image> progressBarImg;
    Ref<Text> progressText;
    Ref<CountdownTimer> countDownTimer;
    Ref<MainBoardRightEntranceBreathEffect> breatheEffect;
    HAS_FIELDS

    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

private:
    void RefreshMode();
    void RefreshProgress();
    void OnButtonClicked();

    Living shown;
};
