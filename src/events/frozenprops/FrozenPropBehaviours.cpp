/*
 * Ties the frozen props to what happens on the board. A merge may advance the chain toward a
 * target, a finished order has the target checked, and a merge also offers the lesson until it is
 * finished. Each behaviour opens its popup step first and then hands the work to FrozenPropManager
 * or the tutorial.
 */
#include "events/frozenprops/FrozenPropBehaviours.h"

#include "events/frozenprops/FrozenPropManager.h"
#include "merge/board/Square.h"
#include "merge/board/model/MergeModel.h"
#include "merge/props/PropLogic.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "tables/props/DTMergePropData.h"

namespace {
bool HasTarget() {
    return MergeModel::Instance().HasFrozenPropTarget();
}

class FrozenPropGenerateBehaviour : public MergeBehaviour {
public:
    // A target already chosen keeps this active even when no new one could be selected, so a chain
    // that has begun can go on.
    bool Active() const override {
        return FrozenPropManager::IsOnMainBoard() &&
               (HasTarget() || FrozenPropManager::Instance().CanSelectNewTarget());
    }
    int Priority() const override { return 99; }
    ProcessType Type() const override { return ProcessType::FrozenPropGenerate; }

    void OnPropMerged(const MergedProp& merged) override {
        // The lease needs a name: it lives until the method returns, the early return included,
        // while an unnamed one would end on this line.
        const StepLease step = PopupStep::Begin(Type());
        Square* square = merged.place ? merged.place->GetObject().Find<Square>() : nullptr;
        if (!square) return;
        // The step runs within the merge, unless it had to wait for others.
        const Ref<PropLogic> there = square->GetFilledProp();
        // The new prop's id is passed on only if the square still holds a petrified prop with the
        // merged prop's data. If it was freed, replaced or taken away while the step waited, 0
        // goes out instead.
        const bool isPending = there && there->IsPetrified() && there->propData == merged.propData;
        FrozenPropManager::Instance().TryAdvanceFrozenProp(
            {merged.propData->ID, square, isPending ? merged.newPropId : 0});
    }
};

class FrozenPropTargetCheckBehaviour : public AfterTaskFinishPopupBehaviour {
public:
    FrozenPropTargetCheckBehaviour()
        : AfterTaskFinishPopupBehaviour(
              {.type = ProcessType::FrozenPropTargetCheck, .priority = 10, .panelName = ""}) {}
    // Without a target there is nothing to check, so finished orders don't call for this step.
    bool Active() const override { return HasTarget(); }

    void AfterTaskFinishPopup() override {
        const StepLease step = PopupStep::Begin(Type());
        FrozenPropManager::Instance().CheckTarget();
    }
};

class FrozenPropGuideBehaviour : public MergeBehaviour {
public:
    // Asked anew each time, so the lesson drops out by itself once the tutorial has it as
    // finished.
    bool Active() const override { return !TutorialFront::Get().IsFinished(Lesson); }
    int Priority() const override { return 1; }
    ProcessType Type() const override { return ProcessType::FrozenPropGuide; }

    // Which props were merged doesn't matter; any merge is an occasion for the lesson, and
    // CheckAndShow is left to decide.
    void OnPropMerged(const MergedProp&) override {
        const StepLease step = PopupStep::Begin(Type());
        TutorialFront::Get().CheckAndShow(Lesson);
    }

private:
    static constexpr MergeGuideType Lesson = MergeGuideType::MergeGuide_53_0;
};
}  // namespace

// The three classes can't be named outside this source, so a new behaviour has to be added here to
// take part.
void FrozenPropBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<FrozenPropGenerateBehaviour>();
    content.Add<FrozenPropTargetCheckBehaviour>();
    content.Add<FrozenPropGuideBehaviour>();
}
