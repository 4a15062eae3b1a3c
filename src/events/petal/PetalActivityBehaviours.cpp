/*
 * Ties the petal event to the board by registering its behaviours, which keep hardly any state and
 * ask the model each time. The start popup begins a run, and the model's open event then brings
 * the entrance. Spawned orders let the model hand out petals, and claimed orders give them back to
 * it. When the time is over, the end popup pays a full box and closes the run, which makes room
 * for the next one.
 */
#include "events/petal/PetalActivityBehaviours.h"

#include "engine/scene/SceneObject.h"
#include "events/kit/ladder/MapEventRules.h"
#include "events/petal/PetalActivityModel.h"
#include "events/petal/screens/PetalScreens.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MapBehaviours.h"
#include "plugins/OrderBehaviours.h"
#include "plugins/entrances/EntranceSlot.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr std::int64_t GraceSeconds = 6 * 3600;

PetalActivityModel& Model() {
    return PetalActivityModel::Instance();
}

// The open panel wears the skin of the run that it starts: the next one while the step asks whether
// the panel can be loaded, the present one once the run has begun.
std::string OpenPanelSkin(const std::string& name) {
    // StartNewSchedule has already moved the skin on by one. Asking for the next one after that
    // would name a panel one skin too far.
    return Model().IsHeld() ? Model().Skinned(name) : Model().SkinnedForNextRun(name);
}

// Closes a run whose time is over. A box that was full by then is still paid. Who has had a box, and
// comes soon enough, is thanked.
class PetalActivityMainBoardEndPopupBehaviour : public MainBoardPopupBehaviour {
public:
    PetalActivityMainBoardEndPopupBehaviour() {
        // The close event queues the step while the board stays open, for a player who wouldn't
        // come past the usual popup round soon.
        GameManager::Event->Subscribe<CommonEventArgs>(
            On(this, [this](const CommonEventArgs& event) {
                if (event.Type == CommonEventType::PetalActivityClose) QueueForFullBox();
            }));
    }
    bool Active() const override { return true; }
    int Priority() const override { return 11; }
    ProcessType Type() const override { return ProcessType::PetalActivityEndPopup; }

    void MainBoardPopup() override {
        // The lease moves on to the panel if one is shown; on the other paths it ends when this
        // method returns.
        StepLease step = PopupStep::Begin(Type());
        using enum MapEventRules::Ending;
        const auto ending = MapEventRules::EndingOf(Model().GetEndTime(), GraceSeconds);
        // A run that began under a wrong clock is closed even though its end lies ahead.
        if (!Model().IsHeld() || (ending == NotYet && !Model().IsFromAWrongClock())) return;
        // A full box counts before it is paid: with no finished round and a full score the player
        // is thanked too.
        const bool hadBox = Model().GetFinishedRoundNum() > 0 || Model().IsRoundFull();
        const bool isThanked = hadBox && ending == Recent;
        const std::string panel = Model().Skinned("PetalActivityEndPanel");
        // Nothing has been paid or closed yet, so the run stays held and a later call can try
        // again. Once the ending is no longer Recent, the run is closed without the panel.
        if (isThanked && !IsReadyOrOnItsWay(panel, true)) return;

        const std::vector<int> lastBox = Model().SendFullBox();
        Model().EndSchedule();
        if (!isThanked) return;
        // The props are copied into the callback, as this method may be over by the time the panel
        // takes them. The list is empty if no box was full at the end.
        PopupStep::Show(std::move(step), panel, Always([lastBox](UIForm& form) {
                            dynamic_cast<PetalActivityEndPanel&>(form).SetLastBox(lastBox);
                        }));
    }

private:
    // The entrance to the box has just left the open board. Somebody who looks at the box may still
    // open it.
    void QueueForFullBox() {
        constexpr float UntilTheTimeIsOver = 1.5f;
        // Asked again on every pass: if the player opened the box before hiding its panel, the
        // round is no longer full and nothing is queued.
        if (!Model().IsRoundFull()) return;
        const std::string box = Model().Skinned("PetalActivityMainPanel");
        if (GameManager::UI->IsShown(box))
            return GameManager::UI->GetUIForm(box)->onHideCompleteAction.Append(
                On(this, &PetalActivityMainBoardEndPopupBehaviour::QueueForFullBox));
        // MainBoardPopup turns back while the ending is NotYet, so the step is queued a little
        // after the close event.
        GameManager::Task->AddDelayTriggerTask(
            UntilTheTimeIsOver, On(this, &PetalActivityMainBoardEndPopupBehaviour::QueueOnBoard));
    }
    void QueueOnBoard() {
        MergeTopBar* orders = MergeTopBar::Find();
        // Without the bar nothing is queued here, and the full box is left to the usual popup
        // round.
        if (!orders) return;
        orders->RunAfterTaskOrderLayoutSettles(On(this, [this] {
            // MainBoardPopup checks everything anew when its turn comes, so a run that was closed
            // in between is not paid twice.
            GameManager::Process->Register(Type(), Priority(),
                                           On(this, [this] { MainBoardPopup(); }));
            GameManager::Process->ExecuteProcess();
        }));
    }
};

// The game stopped while a box was being emptied.
class PetalActivitySendUnsentRewardsBehaviour : public MapTopPopupBehaviour {
public:
    bool Active() const override { return true; }
    int Priority() const override { return 1; }
    ProcessType Type() const override { return ProcessType::PetalActivitySendUnsentRewards; }

    void MapTopPopup(IMapTopPanel&) override {
        const StepLease step = PopupStep::Begin(Type());
        Model().SendUnsentRewards();
    }
};

class PetalActivityMergeTaskUnitTargetExtraBehaviour : public MergeTaskUnitTargetExtraBehaviour {
public:
    bool Active() const override {
        // Marks can outlast the run's time. The behaviour stays active for them, so that claiming
        // such an order still collects its petal, although TryGetTargetExtra no longer shows it.
        return Model().ActivityActive() || !Model().GetMarkedTasks().empty();
    }
    void OnTaskClaimed(const MergeTaskData& order) override { Model().TryReclaimTask(order.ID); }

    std::optional<Extra> TryGetTargetExtra(const MergeTaskData& order, int targetIndex) override {
        if (!Model().ActivityActive() || !Model().IsMarked(order.ID, targetIndex))
            return std::nullopt;
        return Extra{Model().GetPetalItem(), ""};
    }
};

// Unlike the general entrance it wears a skin, and comes while the board is open.
class PetalActivityEntranceBehaviour : public MainBoardRightEntranceBehaviour {
public:
    bool Active() const override { return true; }

    void OnInit(SceneObject& place) override {
        // Kept for the open event, since a run may begin long after the board was set up.
        column = &place;
        GameManager::Event->Subscribe<CommonEventArgs>(
            On(this, &PetalActivityEntranceBehaviour::OnCommonEvent));
        TryInitPetalActivityEntrance();
    }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override {
        slot.OnUpdate(elapseSeconds, realElapseSeconds);
    }
    void OnRelease() override {
        slot.Release();
        column = nullptr;
    }

private:
    void OnCommonEvent(const CommonEventArgs& event) {
        if (event.Type == CommonEventType::PetalActivityOpen) TryInitPetalActivityEntrance();
    }
    void TryInitPetalActivityEntrance() {
        // A null column means not set up yet or already released; an open event then does nothing.
        if (!column || !Model().ActivityActive()) return;
        const std::string asset = Model().Skinned("PetalActivityMainBoardEntrance");
        // If the asset isn't ready, the entrance stays away until the next OnInit or open event.
        if (IsReadyOrOnItsWay(asset, true)) slot.Show(asset, *column);
    }

    EntranceSlot slot;
    Ref<SceneObject> column;
};
}  // namespace

void PetalActivityBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMainBoardPopupBehaviour>(PopupRow{
        .type = ProcessType::PetalActivityStartPopup,
        .priority = 10,
        .panelName = "PetalActivityOpenPanel",
        .remote = true,
        .onPopupReady = [] { Model().StartNewSchedule(); },
        .filters = {[] { return Model().NewScheduleReady(); }},
        .assetNameModifiers = {OpenPanelSkin},
    });
    content.Add<PetalActivityMainBoardEndPopupBehaviour>();
    content.Add<PetalActivitySendUnsentRewardsBehaviour>();
    content.Add<PetalActivityMergeTaskUnitTargetExtraBehaviour>();
    // This is called for each spawn of orders, but the model hands out petals only if it has been
    // allowed to since the last delivery.
    content.Add<SpawnMergeTasksBehaviour>([] { Model().TryDeliverScoreToTasks(); });
    content.Add<PetalActivityEntranceBehaviour>();
}
