// The jumble sale's button beside the main board. While it is there it drives the model: it hears
// of new props and orders, and looks at the clock.
#pragma once

#include <vector>

#include "merge/props/PropLogic.h"
#include "plugins/entrances/GeneralBehaviourControl.h"

class CountdownTimer;
class DelayButton;
class Image;
class MainBoardRightEntranceBreathEffect;
class Particles;
class SceneObject;
struct CommonEventArgs;
struct PropChangeEventArgs;
struct RecycleTaskV2StateChangedEventArgs;

class RecycleTaskV2Entrance : public GeneralBehaviourControl {
public:
    Ref<DelayButton> button;
    Ref<Image> progressCircle;
    Ref<SceneObject> stage1ActiveRoot, tokenTemplate;
    Ref<CountdownTimer> countdownTimer;
    Ref<MainBoardRightEntranceBreathEffect> breatheEffect;
    Ref<Particles> punchParticle;
    HAS_FIELDS

    // None while it cannot be seen.
    static RecycleTaskV2Entrance* Find();

    void OnInit() override;
    void OnReopen() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    void PlayAbsorbFeedback();

private:
    void OnButtonClick();
    void OnPropChange(const PropChangeEventArgs& event);
    void OnCommonEvent(const CommonEventArgs& event);
    void OnModelStateChanged(const RecycleTaskV2StateChangedEventArgs& event);
    void FlyItemToEntrance(const PropLogic& from);
    void RefreshProgress(bool animate);

    std::vector<Ref<PropLogic>> waitingForFlyPropLogicList;  // they scored while still moving
    Living listening;
};
