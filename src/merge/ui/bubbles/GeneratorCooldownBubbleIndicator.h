// Over an empty generator: a tool that would help, and a button that makes it jump onto the
// generator, from the board, the storage or the props that wait beside the orders.
#pragma once

#include "engine/motion/Tween.h"
#include "merge/ui/bubbles/BubbleIndicator.h"
#include "merge/ui/bubbles/HelperProp.h"
#include "ui/MaskToken.h"

class GeneratorCooldownBubbleIndicator : public BubbleIndicatorBase {
public:
    Ref<DelayButton> actionButton;
    Ref<Transform> bubbleBackgroundImage;
    HAS_FIELDS

    // False when the player has no such tool, or one is on its way.
    bool TryShowBubbleOnTargetPropLogic(PropLogic& generator);
    // Each frame: a press beside it ends it.
    void TickHideOnOutsideInput(float elapseSeconds);

    void HideBubble() override;
    void InstantHideBubble() override;
    void OnInit() override;
    void OnRelease() override;

private:
    struct Offer {
        Ref<PropLogic> generator;
        HelperProp tool;
        bool operator==(const Offer&) const = default;
    };

    void OnActionButtonClicked();
    void JumpFromBoard(const Offer& taken);
    void JumpFromRewardArea(const Offer& taken);
    void JumpFromOffBoard(const Offer& taken, Vector2 start);
    // The tool is used when it lands; however the jump ends, touches count again.
    Tween Jump(Transform& tool, const Offer& taken);

    Offer offer;
    float bubbleInputProtectTime = 0;
    MaskToken helperUse;  // held while a tool is on its way
};
