#include "events/petal/PetalActivityBehaviours.h"

#include "engine/scene/SceneObject.h"
#include "events/kit/ladder/MapEventRules.h"
#include "events/petal/PetalActivityModel.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MapBehaviours.h"
#include "plugins/OrderBehaviours.h"
#include "plugins/entrances/EntranceSlot.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"

namespace {
constexpr std::int64_t GraceSeconds = 6 * 3600;

PetalActivityModel& Model() {
    return PetalActivityModel::Instance();
}

// The open panel wears the skin of the run that it starts: the next one while the step asks whether
// the panel can be loaded, the present one once the run has begun.
std::string OpenPanelSkin(const std::string& name) {
    return Model().IsHeld() ? Model().Skinned(name) : Model().SkinnedForNextRun(name);
}

// Closes a run whose time is over. A box that was full by then is still paid. Who has had a box, and
// comes soon enough, is thanked.
class PetalActivityMainBoardEndPopupBehaviour : public MainBoardPopupBehaviour {
public:
    bool Active() const override { return true; }
    int Priority() const override { return 11; }
    ProcessType Type() const override { return ProcessType::PetalActivityEndPopup; }

    void MainBoardPopup() override {
        StepLease step = PopupStep::Begin(Type());
        using enum MapEventRules::Ending;
        const auto ending = MapEventRules::EndingOf(Model().GetEndTime(), GraceSeconds);
        if (!Model().IsHeld() || (ending == NotYet && !Model().IsFromAWrongClock())) return;
        Model().SendFullBox();
        if (ending != Recent || Model().GetFinishedRoundNum() == 0) return Model().EndSchedule();

        const std::string panel = Model().Skinned("PetalActivityEndPanel");
        if (!IsReadyOrOnItsWay(panel, true)) return;
        Model().EndSchedule();
        PopupStep::Show(std::move(step), panel);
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
        if (!column || !Model().ActivityActive()) return;
        const std::string asset = Model().Skinned("PetalActivityMainBoardEntrance");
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
    content.Add<SpawnMergeTasksBehaviour>([] { Model().TryDeliverScoreToTasks(); });
    content.Add<PetalActivityEntranceBehaviour>();
}
