// The tutorial, as screens meet it. Without one no step ever runs.
#pragma once

#include "framework/core/Front.h"
#include "player/MergeGuideType.h"

class DelayButton;
class Transform;

class TutorialFront : public Front<TutorialFront> {
public:
    virtual bool HasCurrentStep() const { return false; }
    virtual bool IsIn(MergeGuideType) const { return false; }  // that step runs now
    virtual void CheckAndShowMergeGuide_30_0() {}              // what to do without energy
    // Goes on in the menu that sells energy: points at the button, and leaves the area bright.
    virtual void StartMergeGuide_30_1(DelayButton& /*button*/, Transform& /*area*/) {}

    // The level bar has a reward to claim.
    virtual void CheckAndShowMergeGuide_7_1(Transform& /*bar*/) {}
    virtual void CheckAndShowMergeGuide_10_1(Transform& /*bar*/) {}
    virtual void TriggerPointPlayerLevel() {}  // a mere hint
    // The player has opened the level's rewards.
    virtual void FinishLevelBarGuides() {}
    // A step among those rewards: points at the button, and leaves the area bright.
    virtual void PointAtLevelReward(MergeGuideType, Transform& /*button*/, Transform& /*area*/) {}
};
