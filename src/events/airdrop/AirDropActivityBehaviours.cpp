/*
 * Registers the air drop's steps, order bar unit and energy handlers with the board's collection,
 * and shows its menus one after another. Energy spent outside a window counts towards opening one,
 * and energy spent inside it goes to the score. Both board steps run MainBoardPopup, which
 * refreshes the model and hands over to DeliverAndEnd. The model holds the state; the filters here
 * only ask it.
 */
#include "events/airdrop/AirDropActivityBehaviours.h"

#include "engine/scene/Transform.h"
#include "events/airdrop/AirDropActivityModel.h"
#include "events/kit/orderbar/TokenBarUnitBehaviour.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/ProcessType.h"
#include "framework/steps/StepLease.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "ui/popups/FormChain.h"

namespace {
constexpr const char* MainMenu = "AirDropActivityMainMenu";
constexpr const char* DropMenu = "AirDropActivityAirDropMenu";
constexpr const char* EndMenu = "AirDropActivityEndMenu";

AirDropActivityModel& Model() {
    return AirDropActivityModel::Instance();
}

bool IsRunning() {
    return Model().CanAccumulateActivityScore();
}

bool IsEndMenuDue() {
    // The model can owe the end popup while batches still wait, so the second test puts the drops
    // before the end menu.
    return Model().ShouldShowEndPopup() && !Model().HasPendingAirDropRewardBatches();
}

void RegisterOpenMainMenu() {
    if (!IsReadyOrOnItsWay(MainMenu, true)) return;
    GameManager::Process->Register(ProcessType::AirDropActivityStartPopup, 1393, [] {
        PopupStep::Play({.type = ProcessType::AirDropActivityStartPopup,
                         .panelName = MainMenu,
                         .onPopupReady = [] { Model().ClearPendingStartPopup(); },
                         .filters = {IsRunning}});
    });
}

// One of the board's two steps: the first delivers what is pending, the second only shows the end.
class AirDropActivityMainBoardPopupBehaviour : public GeneralMainBoardPopupBehaviour {
public:
    using GeneralMainBoardPopupBehaviour::GeneralMainBoardPopupBehaviour;

    bool Active() const override { return AirDropActivityModel::IsUnlockLevelReached(); }
    void MainBoardPopup() override {
        StepLease step = PopupStep::Begin(row.type);
        // Must come before the filters: the refresh may end a window and claim its reached
        // milestones, which adds the very batches that the delivery filter looks for. That filter
        // does not refresh by itself.
        Model().RefreshActivityWindowStateIfNeeded();
        if (AllPass(row.filters) && IsReadyOrOnItsWay(row.panelName, true))
            AirDropActivityBehaviours::DeliverAndEnd(std::move(step).WhenHidden());
    }
};
}  // namespace

void AirDropActivityBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    // Kept by reference, because the last energy handler below registers this same step again
    // under its type and priority.
    auto& delivery = content.Add<AirDropActivityMainBoardPopupBehaviour>(
        PopupRow{.type = ProcessType::AirDropActivityMainBoardPendingReward,
                 .priority = 1211,
                 .panelName = DropMenu,
                 .filters = {[] { return Model().HasPendingAirDropRewardBatches(); }}});
    content.Add<AirDropActivityMainBoardPopupBehaviour>(
        PopupRow{.type = ProcessType::AirDropActivityMainBoardEndPopup,
                 .priority = 1210,
                 .panelName = EndMenu,
                 .filters = {IsEndMenuDue}});
    auto& unit = content.Add<TokenBarUnitBehaviour>(
        TokenBarUnitRow{.assetName = "AirDropActivityMergeBarUnit", .filters = {IsRunning}});
    GameManager::Event->Subscribe<AirDropEventArgs>(
        On(unit, [&unit](const AirDropEventArgs& event) {
            // StatusChange comes when a window opens or ends and when an overdue end popup is
            // dropped; score and claim events are passed over here.
            if (event.Type == AirDropEventType::StatusChange) unit.EnsureUnit();
        }));
    content.Add<AfterTaskFinishPopupBehaviour>(
        PopupRow{.type = ProcessType::AirDropActivityMainMenuAfterTask,
                 .priority = 1395,
                 .panelName = MainMenu,
                 .remote = true,
                 .filters = {IsRunning, [] { return Model().HasClaimableMilestone(); }}});
    content.Add<EnergyConsumeBehaviour>(
        [] { return Model().CanAccumulateStaminaTowardTrigger(); },
        [](int energy, Transform&) {
            // True only for the spend that opens the window, so later spends do not ask for the
            // menu again.
            if (Model().OnEnergyConsumeForStaminaTowardTrigger(energy)) RegisterOpenMainMenu();
        });
    content.Add<EnergyConsumeBehaviour>(IsRunning, [](int energy, Transform& source) {
        Model().OnActivityEnergyConsume(energy, source);
    });
    // The window may end on the open board. Its unit leaves then, and what was reached comes with
    // the next spend rather than at the next visit.
    content.Add<EnergyConsumeBehaviour>(
        [] {
            // IsRunning has to be asked first: it refreshes the model, and a window that ends in
            // that moment queues its batches before the next test looks for them.
            return !IsRunning() && Model().HasPendingAirDropRewardBatches() &&
                   IsReadyOrOnItsWay(DropMenu, true);
        },
        On(delivery, [&delivery] {
            GameManager::Process->Register(
                delivery.Type(), delivery.Priority(),
                On(&delivery, &AirDropActivityMainBoardPopupBehaviour::MainBoardPopup));
        }));
}

void AirDropActivityBehaviours::DeliverAndEnd(Action<> done) {
    if (IsEndMenuDue()) return FormChain::ShowThen(EndMenu, std::move(done));
    // Remembered to tell afterwards whether the drop menu has removed a batch. With two batches
    // the menu shows at 2, again at 1, and the call at 0 shows the end menu if it is due or runs
    // `done`.
    const auto pending = Model().Data.pendingAirDropRewardBatches.size();
    if (pending == 0) return done();
    FormChain::ShowThen(DropMenu, Always([=] {
                            const bool wasDelivered =
                                Model().Data.pendingAirDropRewardBatches.size() < pending;
                            // If nothing was removed, showing the menu again could go on forever,
                            // so the chain ends and the batches stay for later.
                            if (wasDelivered) return DeliverAndEnd(done);
                            done();
                        }));
}
