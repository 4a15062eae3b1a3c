// The interface through which lower layers reach the tutorial and its hints; MergeGuide implements
// it. Without that feature no step runs and all steps count as finished.
//
//   TutorialFront::Get().CheckAndShow(MergeGuide_44_2, {.at = &autoMergeButton->GetTransform()});
//   TutorialFront::Get().Finish(MergeGuide_44_2);
//
// What a step needs, shows and stores stands in its row: see guide/GuideStep.h.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "framework/core/Front.h"
#include "player/MergeGuideType.h"

class PropLogic;
class Transform;

// The targets that a form passes when it offers a step. The step's row says which it uses.
struct GuideTargets {
    Ref<Transform> at;     // what the player shall touch or look at
    Ref<Transform> area;   // a larger rectangle around it
    Ref<Transform> other;  // a second place: where a drag ends
    Ref<PropLogic> prop;   // its square is used when `at` is null
    // Usually a form's Showing(). When it ends the step is left without being stored.
    Ref<Living> owner;
    std::string term;                  // in place of the row's, for a term with a skin's suffix
    std::optional<float> tipHeight;    // in place of the row's
    std::vector<std::string> sprites;  // addresses of the tip's <sprite=0>, <sprite=1> ...
    // Runs when the step is finished and no further step of its chain follows.
    Action<> onFinished;
};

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
