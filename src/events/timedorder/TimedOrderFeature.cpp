// The post dog's order against the clock, and the eggs that orders may bring.
#include "events/timedorder/ExtraRewardEggScreens.h"
#include "events/timedorder/TimeLimitedMergeTaskModel.h"
#include "events/timedorder/TimedOrderScreens.h"
#include "framework/steps/ProcessType.h"
#include "framework/steps/StepLease.h"
#include "merge/fronts/TimeLimitedOrders.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/MainBoardBehaviours.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "ui/popups/FormChain.h"

namespace {
using enum ProcessType;

// Checked only after a finished order; the main board popup for the eggs has no such bound.
constexpr int FirstWaveWithEggs = 7;

TimeLimitedMergeTaskModel& Model() {
    return TimeLimitedMergeTaskModel::Instance();
}

// Shared by the two ways to the claim panel, on the main board and after a finished order. The
// filter asks the model whenever it runs, so it sees a reward that became due after registration.
PopupRow ClaimRow(ProcessType type, int priority, bool remote) {
    return {.type = type,
            .priority = priority,
            .panelName = "TimeLimitedMergeTaskClaimRewardPanel",
            .remote = remote,
            .filters = {[] { return Model().HasPendingClaimReward(); }}};
}

void StartAndShow(ProcessType type) {
    // The shared pointer lets the callback keep the lease after this function has returned. If no
    // order starts, the last owner goes at the return and the lease with it.
    auto step = std::make_shared<StepLease>(PopupStep::Begin(type));
    if (!Model().TryStartTask()) return;
    // Set only after a successful start and before the panel is requested, so the card shows no
    // dog while the panel is still to come.
    Model().waitingForStartPanel = true;
    FormChain::ShowThen("TimeLimitedMergeTaskStartPanel", Always([step] {
                            ShowTimedOrderWithoutScene();
                            // Moving the lease into a local ends its life with this callback,
                            // after the order has been shown, even if a copy of the callback lives
                            // on.
                            const StepLease ended = std::move(*step);
                        }));
}

class TimeLimitedMergeTaskPostProcessBehaviour : public MainBoardPostProcessBehaviour {
public:
    // There is no condition here, so PostProcess must also cope with a board that has no timed
    // order.
    bool Active() const override { return true; }
    void OnInit() override { Model().PostProcess(); }
};

class TimeLimitedMergeTaskStartPopupBehaviour : public GeneralMainBoardPopupBehaviour {
public:
    // The row names no panel, because StartAndShow opens it itself, and only once an order has
    // really started.
    TimeLimitedMergeTaskStartPopupBehaviour()
        : GeneralMainBoardPopupBehaviour({.type = TimeLimitedMergeTaskStartPopup, .priority = 5}) {}
    void MainBoardPopup() override { StartAndShow(Type()); }
};

class TimeLimitedMergeTaskAfterTaskFinishPopupBehaviour : public AfterTaskFinishPopupBehaviour {
public:
    TimeLimitedMergeTaskAfterTaskFinishPopupBehaviour()
        : AfterTaskFinishPopupBehaviour(
              {.type = TimeLimitedMergeTaskAfterTaskFinishPopup, .priority = 10}) {}
    // Same path as on the main board, but under its own process type, so the lease is taken for
    // the right step.
    void AfterTaskFinishPopup() override { StartAndShow(Type()); }
};

class TimeLimitedMergeTaskStartCookingBehaviour : public StartCookingBehaviour {
public:
    bool Active() const override { return true; }
    int Priority() const override { return 100; }
    ProcessType Type() const override { return TimeLimitedMergeTaskBuffPopup; }
    void OnStartCooking(PropLogic& instrument) override {
        // The lease is taken before the model is asked. If no buff is due it ends with this
        // function; otherwise it moves on to the panel's step.
        StepLease step = PopupStep::Begin(Type());
        if (Model().ShouldShowBuff(instrument))
            PopupStep::Show(std::move(step), "TimeLimitedMergeTaskBuffPanel", {}, {},
                            Ref<PropLogic>(&instrument));
    }
};

// The claim panel is registered twice: after a finished order, and on the main board for a reward
// that is still pending then. Both rows use the same filter, so neither appears once the debt is
// cleared.
void AddBehaviours(CustomContentBehaviourCollection& content) {
    content.Add<TimeLimitedMergeTaskPostProcessBehaviour>();
    content.Add<GeneralMainBoardPopupBehaviour>(
        ClaimRow(TimeLimitedMergeTaskPendingClaimRewardPopup, 99, true));
    content.Add<TimeLimitedMergeTaskStartPopupBehaviour>();
    content.Add<TimeLimitedMergeTaskStartCookingBehaviour>();
    content.Add<AfterTaskFinishPopupBehaviour>(
        ClaimRow(TimeLimitedMergeTaskClaimRewardPopup, 100, false));
    content.Add<TimeLimitedMergeTaskAfterTaskFinishPopupBehaviour>();
}

void AddEggBehaviours(CustomContentBehaviourCollection& content) {
    // Reads the wave index at each call, so the eggs can begin during a session without
    // registering anew.
    const auto hasCome = [] {
        return GameManager::PlayerData->GetOrderSingleWaveRewardIndex() >= FirstWaveWithEggs;
    };
    content.Add<GeneralMainBoardPopupBehaviour>(
        PopupRow{.type = MainBoard_CheckTLTaskExtraRewardStart,
                 .priority = 10,
                 .panelName = "TLTERStartMenu",
                 .filters = {TLTaskExtraRewardManager::CheckStart}});
    content.Add<AfterTaskFinishPopupBehaviour>(
        PopupRow{.type = MainBoard_FinishTask_CheckTLTERStart,
                 .priority = 100,
                 .panelName = "TLTERStartMenu",
                 .remote = true,
                 .filters = {hasCome, TLTaskExtraRewardManager::CheckStart}});
}
}  // namespace

// Ties the timed order into the game: its table, model, screens and popups, and the hooks that
// drive the model. The merge code can reach the model through the TimeLimitedOrders interface.
void AddTimedOrder(Feature& timed) {
    timed.Table<DTTimeLimitedMergeTask>();
    timed.Model<TimeLimitedMergeTaskModel>();
    timed.Classes<TimeLimitedMergeTaskStartPanel, TimeLimitedMergeTaskClaimRewardPanel,
                  TimeLimitedMergeTaskBuffPanel, TimeLimitedMergeTaskSpineControl,
                  MergeTaskUnitTLTERRoot, TLTERStartMenu>();
    timed.Implements<TimeLimitedOrders, TimeLimitedMergeTaskModel>();
    timed.Behaviours(AddBehaviours);
    // The eggs are a group of their own under this key, apart from the dog's behaviours.
    timed.Behaviours(AddEggBehaviours, "extraReward");
    timed.OnNewDay([] { Model().OnNewDay(); });
    // The id is passed on unfiltered, so the model has to tell its own order from the others.
    timed.OnClaimStarted([](int orderID) { Model().OnTaskClaimStarted(orderID); });
}
