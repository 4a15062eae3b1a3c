// The countdown beside the board, and the popup that announces the double packs.
#pragma once

#include "plugins/entrances/GeneralBehaviourControl.h"
#include "ui/popups/Popup.h"

class GroupAlpha;
class MainBoardRightEntranceBreathEffect;

class DoubleCardPackActivityMainBoardRightEntrance : public GeneralBehaviourControl {
public:
    Ref<DelayButton> button;
    Ref<CountdownTimer> countdownTimer;
    Ref<MainBoardRightEntranceBreathEffect> breatheEffect;
    HAS_FIELDS

    void OnInit() override;
    void OnReopen() override { RestartCountdown(); }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

private:
    void RestartCountdown();
    void OnCountdownOver();
};

// When the announcement is dismissed, sparks fly from it to the packs on the orders' cards.
class DoubleCardPackActivityOpenPopup : public Popup {
public:
    Ref<DelayButton> confirmButton;
    Ref<GroupAlpha> canvasGroup;  // all but the sparks
    Ref<Transform> flyRootTrans;  // its first child is the sample of a spark
    Ref<Transform> leavingPacks;  // a copy of the announced ones that shrinks into the sparks
    HAS_FIELDS

    void SetOpenByClick() { openByProgressAnim = false; }
    void OnShowInit() override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override { HideThisForm(); }

private:
    void FlyToPacks();
    bool openByProgressAnim = true;
};
