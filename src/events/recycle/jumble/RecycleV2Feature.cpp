// The jumble sale: tags on what orders lack open a stall for spare props.
#include <optional>

#include "engine/scene/SceneObject.h"
#include "events/recycle/SpareOrderBehaviour.h"
#include "events/recycle/jumble/DTRecycleTaskV2.h"
#include "events/recycle/jumble/RecycleTaskV2Entrance.h"
#include "events/recycle/jumble/RecycleTaskV2Model.h"
#include "events/recycle/jumble/RecycleTaskV2Screens.h"
#include "events/recycle/jumble/RecycleTaskV2Unit.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessType.h"
#include "merge/board/BoardEvents.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/MainBoardBehaviours.h"
#include "plugins/OrderBehaviours.h"
#include "plugins/Question.h"
#include "plugins/entrances/GeneralMainBoardRightEntranceBehaviour.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/orderbar/GeneralMergeTaskUnitBehaviour.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "tables/items/MergeItemData.h"

namespace {
// RecycleTaskV2Unit::PlayEntrance writes out the same name to scroll to the unit, so the two must
// change together.
constexpr const char* UnitName = "RecycleTaskV2Unit";

RecycleTaskV2Model& Model() {
    return RecycleTaskV2Model::Instance();
}

// Brings the sale up to date when the board is set up. What has run out is closed first, so that
// the attempt to start a sale meets the model in its current state.
class RecycleTaskV2MainBoardPostProcessBehaviour : public MainBoardPostProcessBehaviour {
public:
    bool Active() const override { return true; }
    void OnInit() override {
        Model().TryExpireStage2();
        Model().TryEndPart1IfNeeded();
        // The flag is added to, not replaced: a later OnInit that starts nothing must not wipe out
        // a popup still waiting to be shown.
        shouldShowStartPopup |= Model().TryStartIfEligible();
    }

    bool shouldShowStartPopup = false;
};

class RecycleTaskV2UnitBehaviour : public GeneralMergeTaskUnitBehaviour {
public:
    RecycleTaskV2UnitBehaviour() : GeneralMergeTaskUnitBehaviour(UnitName, false, {}) {
        // Each change of the sale is told as one of the orders, and so is the leaving of its unit.
        GameManager::Event->Subscribe<MergeTaskChangeEventArgs>(On(this, [this] { OpenStall(); }));
    }

protected:
    // The unit stays until its leaving animation has ended.
    bool CanShow() const override { return Model().Stage2HasRemainingTime() || HasUnit(); }

private:
    // A unit without a container does not count, so a stall that has left the bar can be opened
    // again.
    bool HasUnit() const { return GetUnit() && GetUnit()->GetContainer(); }

    // Runs on every change of the orders and therefore has to be harmless when repeated: it does
    // nothing without a bar or while a unit is still there, even one that is just leaving. The
    // event that follows the leaving gives it another chance, which is how a sale that started
    // meanwhile gets its stall.
    void OpenStall() {
        MergeTopBar* bar = MergeTopBar::Find();
        if (bar && !HasUnit() && TryInitMergeBarUnit(*bar)) bar->DeferRefreshLayout();
    }
};

// Puts the sale's tag on marked targets of ordinary orders and tells the model when such an order
// is claimed. Both happen only while part 1 is active.
class RecycleTaskV2MainTaskTargetExtraBehaviour : public MergeTaskUnitTargetExtraBehaviour {
public:
    bool Active() const override { return Model().Part1Active(); }
    int Priority() const override { return 10; }
    void OnTaskClaimed(const MergeTaskData& order) override { Model().OnMainTaskClaimed(order); }
    std::optional<Extra> TryGetTargetExtra(const MergeTaskData& order, int targetIndex) override {
        // The mark belongs to an order and a position in it, so one target of an order can carry
        // the tag while its neighbour gets none.
        if (!Model().IsStage1TargetMarked(order.ID, targetIndex)) return std::nullopt;
        return Extra{RecycleTaskV2ProviderRegistry::Provider().GetStage1TargetExtraItem(),
                     "RecycleAtlas[tag-back]"};
    }
};

void AddBehaviours(CustomContentBehaviourCollection& content) {
    // The popup's filter below keeps a reference to this behaviour, so it must stay at its address
    // for as long as the popup is registered.
    auto& start = content.Add<RecycleTaskV2MainBoardPostProcessBehaviour>();
    // The filter takes the flag down as it reads it, so one start asks for one popup. The flag is
    // cleared before part 1 is checked, and a request that meets an inactive part 1 is dropped,
    // not kept for later.
    content.Add<GeneralMainBoardPopupBehaviour>(PopupRow{
        .type = ProcessType::RecycleTaskV2StartPopup,
        .priority = 10,
        .panelName = "RecycleTaskV2MainPanel",
        .filters = {[&start] {
            return std::exchange(start.shouldShowStartPopup, false) && Model().Part1Active();
        }}});
    content.Add<GeneralMainBoardRightEntranceBehaviour>(
        "RecycleTaskV2Entrance", false, Filters{[] { return Model().EntranceVisible(); }});
    content.Add<RecycleTaskV2UnitBehaviour>();
    // Hands over the same list that the unit takes its targets from; it is read on each call, so a
    // changed order is followed without registering again.
    content.Add<SpareOrderBehaviour>(DTMergeTaskData::RECYCLE_TASK_V2_ID,
                                     [] { return Model().Data.currentStage2Targets; });
    content.Add<RecycleTaskV2MainTaskTargetExtraBehaviour>();
    content.Add<SpawnMergeTasksBehaviour>(Always([] { Model().SyncStage1Targets(); }));
}
}  // namespace

void AddRecycleV2(Feature& sale) {
    sale.Table<DTRecycleTaskV2>();
    sale.Model<RecycleTaskV2Model>();
    sale.Classes<RecycleTaskV2Entrance, RecycleTaskV2MainPanel, RecycleTaskV2NotEndPanel,
                 RecycleTaskV2Tutorial, RecycleTaskV2Unit, RecycleTaskV2TwoColorCountdownTimer,
                 RecycleTaskV2CountdownTimer, RecycleTaskV2RewardPanel>();
    sale.Behaviours(AddBehaviours);
}
