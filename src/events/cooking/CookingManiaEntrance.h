// The soup kitchen beside the main board: the stage's pot, a ring toward the next stage, and the
// time left. It tells the cards of orders when the shift is over.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "plugins/entrances/GeneralBehaviourControl.h"
#include "ui/widgets/ImageSlot.h"

class CountdownTimer;
class DelayButton;
class FlyReceiverWithPunchAndEffect;
class Image;
class MainBoardRightEntranceBreathEffect;
struct CookingManiaStateChangeEventArgs;

class CookingManiaEntrance : public GeneralBehaviourControl {
public:
    Ref<DelayButton> button;
    Ref<Image> progressCircle, entranceIcon;
    Ref<CountdownTimer> countdownTimer;
    Ref<FlyReceiverWithPunchAndEffect> flyReceiver;
    Ref<MainBoardRightEntranceBreathEffect> breatheEffect;
    std::string stageIcon;  // an address; {0} stands for the stage, 0 to 3
    HAS_FIELDS

    // One icon curves in from `source`; the ring catches up when it lands.
    void RewardFly(const MergeItemData& item, const Transform& source);

    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

private:
    void OnStateChange(const CookingManiaStateChangeEventArgs& event);
    void OnButtonClicked();
    void OnCountdownOver();
    void RefreshIcon();
    void RefreshProgress(bool animate);

    ImageSlot icon;
};
