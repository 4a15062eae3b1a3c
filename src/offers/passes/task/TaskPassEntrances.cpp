/*
 * Gives the task pass two ways in, an entrance on the map and a unit in the order bar. Both are
 * offered only while IsRunning holds, and both follow TaskPassEventArgs to show whether rewards
 * are waiting. The unit in the bar is held out of sight from its spawn until a layout has given it
 * a place, and the end of its countdown asks for a new layout.
 */
#include "offers/passes/task/TaskPassEntrances.h"

#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/task/screens/TaskPassMainMenuV2.h"
#include "player/MergeGuideType.h"
#include "player/behaviour/PlayerTaskPassData.h"
#include "player/behaviour/taskpass/TaskPassEventArgs.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/orderbar/IOrderBar.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(MapTopTaskPassEntranceV2, OfferEntrance, taskPassButtonSkeleton)
FIELDS_OF_AFTER(TaskPassEntranceUnitV2, MergeBarUnit, button, countDownTimer, redPointGO,
                redPointNumText)

namespace {
bool IsRunning() {
    const PlayerTaskPassData& pass = TaskPassManager::Record();
    // The end itself no longer counts: with an end at 1000 the pass runs at 999 and is over at
    // 1000.
    return pass.isOpen && Offers::Now() < pass.endTimeStampInSecond;
}

// A pass that opens changes the skin, which brings its unit into an open bar.
class TaskPassEntranceUnitBehaviour : public GeneralMergeBarUnitBehaviour {
public:
    TaskPassEntranceUnitBehaviour()
        : GeneralMergeBarUnitBehaviour(BarUnits::TaskPass, false, {&IsRunning}) {}

    bool OnRefreshLayout(IOrderBar& bar, float spacing, float& offset, float& length) override {
        auto* unit = dynamic_cast<MergeBarUnitLogic*>(GetUnit());
        // Others may stand now where it stood before it was hidden.
        if (unit && !unit->IsShown()) unit->HoldUntilSortedLayout();
        // The unit is released and refreshed only after the base has given it a place; a refusal
        // leaves it held.
        if (!GeneralMergeBarUnitBehaviour::OnRefreshLayout(bar, spacing, offset, length) || !unit)
            return false;
        unit->MarkSortedForLayout();
        unit->OnRefresh();
        // Asked at each successful layout, since only then is the unit where the player can see
        // it.
        TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_33_0);
        return true;
    }

    void OnStatusChange(CommonEventType event, IOrderBar& bar) override {
        auto* row = dynamic_cast<MergeTopBar*>(&bar);
        // The other events and other kinds of bar are left alone here, because unspawning needs
        // the bar to be a MergeTopBar.
        if (event != CommonEventType::ChangeSkin || !row) return;
        // The old unit goes first, so that the bar sets up a fresh one for the pass that has just
        // opened. Without an old unit the setup below is still tried.
        if (auto* unit = dynamic_cast<MergeBarUnitLogic*>(GetUnit())) row->UnspawnGameBarUnit(unit);
        TryInitMergeBarUnit(bar);
    }
};
}  // namespace

void TaskPassBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<TaskPassEntranceUnitBehaviour>();
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.assetName = "MapTopTaskPassEntranceV2",
                       .commonEventTypeToListen = {CommonEventType::ChangeSkin},
                       .filters = {&IsRunning}});
}

void MapTopTaskPassEntranceV2::OnInit() {
    OfferEntrance::OnInit();
    // The number of waiting rewards can change while the map is open, so the event runs the same
    // update again.
    GameManager::Event->Subscribe<TaskPassEventArgs>(On(this, [this] { UpdateObj(); }));
}

void MapTopTaskPassEntranceV2::UpdateObj() {
    OfferEntrance::UpdateObj();
    const std::string clip = WaitingCount() > 0 ? "click" : "idle";
    const Skeleton::Play now = taskPassButtonSkeleton->GetCurrent();
    // Starting the clip at each update would throw it back to its beginning. Going from 0 to 3
    // waiting rewards changes the clip; going from 3 to 2 lets it run on.
    if (!now.IsCurrent() || now.GetClip() != clip) taskPassButtonSkeleton->PlayClip(clip, true);
}

std::int64_t MapTopTaskPassEntranceV2::EndTime() const {
    return TaskPassManager::Record().endTimeStampInSecond;
}

int MapTopTaskPassEntranceV2::WaitingCount() const {
    return TaskPassManager::GetWaitingCount();
}

void TaskPassEntranceUnitV2::OnSpawn(const Value&) {
    button->OnInit([] {
        // Opening the pass is what this step asks of the player, so the tap finishes it before the
        // menu comes up.
        TutorialFront::Get().Finish(MergeGuideType::MergeGuide_33_1);
        GameManager::UI->ShowUIFormWithGlobalMask<TaskPassMainMenuV2>();
    });
    GameManager::Event->Subscribe<TaskPassEventArgs>(
        On(Spawned(), [this] { UpdateRedpointState(); }));
    // Out of sight until the row has a place for it.
    GetLogic()->HoldUntilSortedLayout();
    // The layout asked for here reaches OnRefreshLayout above, which ends the hold.
    GetGameTopBar()->DeferRefreshLayout();
    // By now IsRunning has turned false, so the bar is rebuilt and then laid out again without
    // relying on another event.
    countDownTimer->CountdownOver.Add(On(Spawned(), [this] {
        GetGameTopBar()->DeferRebuildLayout();
        GetGameTopBar()->DeferRefreshLayout();
    }));
    OnRefresh();
}

void TaskPassEntranceUnitV2::OnRefresh() {
    // Keeps a pass that is over from starting a countdown to a time already past.
    if (!IsRunning()) return;
    countDownTimer->StartCountdown(TaskPassManager::Record().endTimeStampInSecond);
    UpdateRedpointState();
}

void TaskPassEntranceUnitV2::OnUpdate(float deltaTime, float realElapseSeconds) {
    // The timer is driven by the unit's own updates.
    countDownTimer->OnUpdate(deltaTime, realElapseSeconds);
}

// Resets the two parts by hand; the callbacks made in OnSpawn through Spawned() are tied to that
// spawn instead.
void TaskPassEntranceUnitV2::OnUnspawn() {
    button->OnReset();
    countDownTimer->OnReset();
}

void TaskPassEntranceUnitV2::UpdateRedpointState() {
    const int count = TaskPassManager::GetWaitingCount();
    SetShown(redPointGO, count > 0);
    redPointNumText->SetText(std::to_string(count));
}
