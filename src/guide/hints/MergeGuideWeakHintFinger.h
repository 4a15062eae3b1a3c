// The finger of weak hints: it taps on an object and follows it, or slides between two points, over
// the running game and without a mask. A layout needs only <MergeGuideWeakHintFinger name="..."/>.
#pragma once

#include "guide/layer/GuideFinger.h"

class MergeGuideWeakHintFinger : public GuideFinger {
public:
    // Runs when the object that it taps on is destroyed or hidden. The finger has hidden by then.
    Action<> onTargetLost;

    // A later delayed tap replaces one that still waits.
    void ShowFinger(bool doubleClickAnim, const Transform& target, float delayToShow = 0);
    void ShowFinger(bool doubleClickAnim, const Transform& target, Vector2 worldOffset);
    void ShowFingerSlideAnim(Vector2 from, Vector2 to);
    void SetFingerFlipX();  // until the next tap
    void HideFinger();

    void LateInFrame() override;

private:
    Living delayedTap;
    std::string recentAnim;  // the tap loop that plays; a second tap of its kind leaves it running
};
