// The cherry blossom beside the main board: the round's progress, and the way to its box. It also
// watches the board for marked props, and flies their petals in from the order cards.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "plugins/entrances/GeneralBehaviourControl.h"

class CountdownTimer;
class DelayButton;
class FlyReceiverWithPunchAndEffect;
class Image;
class MainBoardRightEntranceBreathEffect;
class Text;
struct CommonEventArgs;
struct PropChangeEventArgs;

class PetalActivityMainboardEntrance : public GeneralBehaviourControl {
public:
    Ref<DelayButton> button;
    Ref<Image> progressCircle;
    Ref<Text> progressText;
    Ref<CountdownTimer> countDownTimer;
    Ref<SceneObject> countdownRootObj, claimRootObj;  // the second once the round is full
    Ref<MainBoardRightEntranceBreathEffect> breatheEffect;
    Ref<FlyReceiverWithPunchAndEffect> receiver;
    Ref<Transform> noticeRoot;
    std::vector<Ref<SceneObject>> noticeTexts;  // in the order of Notice
    HAS_FIELDS

    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnReopen() override;

private:
    enum Notice { NewRound, OneLeft, RoundFull };

    void OnCommonEvent(const CommonEventArgs& event);
    void OnPropChange(const PropChangeEventArgs& event);
    void OnClick();
    void OnCountdownOver();

    void RefreshProgress();
    void FlyPetalIn(int mark);
    void OnPetalArrived();
    void ShowNotice(Notice notice);
    void HideNotice();
};
