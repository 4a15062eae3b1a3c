// The rag cart: energy for old props on a crowded board.
#include "events/recycle/SpareOrderBehaviour.h"
#include "events/recycle/ragcart/RecycleTaskModel.h"
#include "events/recycle/ragcart/RecycleTaskTargetUtil.h"
#include "events/recycle/ragcart/RecycleTaskUnit.h"
#include "framework/steps/ProcessType.h"
#include "framework/steps/StepLease.h"
#include "framework/steps/TaskComponent.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/MainBoardBehaviours.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/orderbar/GeneralMergeTaskUnitBehaviour.h"
#include "plugins/popups/PopupStep.h"

namespace {
RecycleTaskModel& Model() {
    return RecycleTaskModel::Instance();
}

class RecycleTaskUnitBehaviour : public GeneralMergeTaskUnitBehaviour {
public:
    RecycleTaskUnitBehaviour()
        : GeneralMergeTaskUnitBehaviour(RecycleTaskUnit::AssetName, false, {}) {}
    // The model is updated before the base class decides about the unit, so an offer whose three
    // hours are over does not open a cart, and one that waited for the next day does.
    IOrderBarUnit* TryInitMergeBarUnit(IOrderBar& bar) override {
        Model().CheckAndEndOrContinueRecycle();
        return GeneralMergeTaskUnitBehaviour::TryInitMergeBarUnit(bar);
    }

protected:
    // The cart stays until its leaving animation has ended.
    bool CanShow() const override {
        // The second half is needed because the offer turns invalid before the cart is gone, both
        // when it ends and after the third group of a day.
        return Model().RecycleTaskVaild() || (GetUnit() && GetUnit()->GetContainer());
    }
};

// The cart looks at the board, so that must be loaded.
class RecycleTaskStartBehaviour : public MainBoardPostProcessBehaviour {
public:
    // Only a reference is kept, so the unit's behaviour has to be registered first and must
    // outlive this one.
    explicit RecycleTaskStartBehaviour(RecycleTaskUnitBehaviour& unit) : unit(unit) {}
    bool Active() const override { return true; }
    void OnInit() override {
        Model().CheckAndEndOrContinueRecycle();
        MergeTopBar* bar = MergeTopBar::Find();
        // The start is tried before the bar is looked at, so an offer begins even when there is no
        // bar; the cart can then come with a later call of TryInitMergeBarUnit.
        if (Model().CheckAndStartRecycle() && bar && unit.TryInitMergeBarUnit(*bar))
            bar->DeferRefreshLayout();
    }

private:
    RecycleTaskUnitBehaviour& unit;
};

class RecycleTaskUnitFocusBehaviour : public MainBoardPopupBehaviour {
public:
    // Each new group sets needFocus in the model, so the scroll is wanted again for every group
    // and not just for the first.
    bool Active() const override { return Model().RecycleTaskVaild() && Model().Data.needFocus; }
    int Priority() const override { return 1; }
    ProcessType Type() const override { return ProcessType::RecycleTaskUnitFocus; }
    void MainBoardPopup() override {
        // Held to the end of the function, so the early return below lets go of the step as well.
        const StepLease step = PopupStep::Begin(Type());
        MergeTopBar* bar = MergeTopBar::Find();
        // Leaving here does not touch needFocus, so the scroll stays wanted and can be tried at
        // the next opportunity.
        if (!bar || !bar->GetGameBarUnit(RecycleTaskUnit::AssetName) ||
            TutorialFront::Get().HasCurrentStep())
            return;
        GameManager::Task->AddDelayTriggerTask(
            0.1f, On(bar, [bar] { RecycleTaskUnit::ScrollIntoView(*bar); }));
    }
};

void AddBehaviours(CustomContentBehaviourCollection& content) {
    // The inner call registers the unit's behaviour and passes the result on, which settles the
    // order the start behaviour relies on.
    content.Add<RecycleTaskStartBehaviour>(content.Add<RecycleTaskUnitBehaviour>());
    content.Add<SpareOrderBehaviour>(DTMergeTaskData::RECYCLE_TASK_ID,
                                     [] { return Model().Targets(); });
    content.Add<RecycleTaskUnitFocusBehaviour>();
}
}  // namespace

void AddRecycle(Feature& cart) {
    cart.Table<DTRecycleTask>();
    cart.Model<RecycleTaskModel>();
    cart.Classes<RecycleTaskUnit>();
    cart.Behaviours(AddBehaviours);
}
