// The interface through which lower layers reach the tutorial and its hints; MergeGuide implements
// it. Without that feature no step runs and all steps count as finished.
//
//   TutorialFront::Get().CheckAndShow(MergeGuide_44_2, {.at = &autoMergeButton->GetTransform()});
//   TutorialFront::Get().Finish(MergeGuide_44_2);
//
// What a step needs, shows and stores stands in its row: see guide/GuideStep.h.
#pragma once

#include "engine/base/Geometry.h"
#include "framework/core/Front.h"
#include "player/MergeGuideType.h"
#include "player/fronts/GuideTargets.h"

class PropLogic;
class Transform;

class TutorialFront : public Front<TutorialFront> {
public:
    // ---- Finished steps
    virtual bool GetTargetGuideIsFinished(int) const { return true; }
    virtual void SetTargetGuideFinished(int) {}
    virtual void RestartTargetGuide(int) {}
    bool IsFinished(MergeGuideType step) const {
        return GetTargetGuideIsFinished(static_cast<int>(step));
    }
    void MarkFinished(MergeGuideType step) { SetTargetGuideFinished(static_cast<int>(step)); }

    // ---- The running step
    virtual MergeGuideType CurrentStep() const { return MergeGuideType::None; }
    bool HasCurrentStep() const { return CurrentStep() != MergeGuideType::None; }
    bool IsIn(MergeGuideType step) const { return CurrentStep() == step; }
    // Begins a step unless one runs, it is finished, or its needs are not met. True when it began.
    virtual bool CheckAndShow(MergeGuideType, const GuideTargets& = {}) { return false; }
    // These three do nothing unless the given step is the running one.
    virtual void Finish(MergeGuideType) {}  // stores it and goes on with what follows
    virtual void Leave(MergeGuideType) {}   // without storing it: it comes again
    virtual void HideFinger(MergeGuideType) {}
    // While a step runs, only what it points at can be touched.
    virtual bool IsOutsideHole(Vector2 /*screenPoint*/) const { return false; }
    // The back key is off too, unless a popup has come before the step.
    virtual bool BlocksBackKey() const { return HasCurrentStep(); }
    // The popup that presents a new generator is on its way.
    virtual void SetMergeNewGeneratorMenuIsOpening(bool) {}

    // ---- Weak hints: a finger that only suggests, and blocks nothing
    // The board gives no merge hint of its own meanwhile.
    virtual bool IsWeakHintShown() const { return false; }
    // Suspends the hints that come after a pause, and lets them go on.
    virtual void SkipCheck() {}
    virtual void ResumeCheck() {}
    virtual void TriggerPointAdditionalProp() {}
    virtual void TriggerPointNewDecorationBtn() {}
    virtual void TriggerPointFinishTaskUnit() {}
    virtual void TriggerPointPlayerLevel() {}
    virtual void TriggerPointGenerator(PropLogic*) {}
    virtual void TriggerPointShopButton(Transform& /*button*/) {}
    virtual void EndPointShopButton() {}
    virtual void TriggerPointTakeOutFromInstrument(PropLogic* /*null: any with a dish*/) {}
    virtual void EndPointTakeOutFromInstrument() {}
    virtual void ShowWeakHintForStartCooking(Transform& /*button*/, float /*delay*/) {}
    virtual void ShowWeakHintForAccelerateJuicer(Transform& /*button*/) {}
    virtual void FinishWeakHintForAccelerateJuicer() {}
    virtual void FinishWeakHint_1_1() {}  // a gift box was tapped
    virtual void PointAtInfoButton() {}   // of the selected prop
    virtual void SetGeneratorStorageHint(const Transform* /*material; null hides the finger*/) {}
};
