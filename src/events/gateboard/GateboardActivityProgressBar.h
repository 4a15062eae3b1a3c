// The gate board's chain bar: levels beyond the stage are locked, a key marks the one that opens the
// gate, and reaching that one plays the gate's opening.
#pragma once

#include "events/gateboard/GateboardActivityManager.h"
#include "events/kit/edition/ChainProgressBar.h"
#include "ui/MaskToken.h"

class GateboardActivityProgressBar : public OfEdition<ChainProgressBar, GateboardActivityManager> {
public:
    Ref<Transform> keyBubbleGO;
    HAS_FIELDS

    Action<> onGateOpened;  // after the scene

    void Refresh(bool withAnim) override;
    void OnRelease() override;
    // Plays the gate's opening if a level that was not shown yet has earned it.
    void CheckIfNeedToShowNewProp();

private:
    std::span<const float> SliderValues() const override;
    float ScrollPosition(int highestIndex) const override;
    float FlySeconds() const override { return 0.3f; }
    bool IsLocked(int index) const override;
    void OnRefreshed(bool wasAnimated) override;
    void RefreshKeyBubblePosition(bool playAnim);
    void ShowOpenGateMenu();

    MaskToken newPropMask;
};
