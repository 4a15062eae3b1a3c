/*
 * Runs the chain of story orders in the order bar and the unit that leads on to the dress-up. All
 * progress is one number in MergeModel: above 0 it is the current order, 0 means not begun, and
 * below 0 it is the negated id of the last order done. The bar's behaviours ask
 * CheckAndShowMurmelTask and its counterpart, which first bring that number up to date and then
 * choose card or placeholder. Claiming a card pays, moves the number on and, when the card leaves,
 * fires the event that brings in the next unit.
 */
#include "story/coins/StoryOrders.h"

#include "engine/draw/Text.h"
#include "framework/events/GameEvents.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/orderbar/GeneralMergeTaskUnitBehaviour.h"
#include "rewards/RewardManager.h"
#include "story/coins/StoryCoinTables.h"
#include "story/dressup/DressUpScreens.h"
#include "story/dressup/MurmelDressUpModel.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MurmelMergeBarUnit, MergeBarUnit, button, redPointNumText)

namespace {
// Gives null both for a missing table and for an unknown id, so callers need a single check.
const MurmelTaskData* FindOrder(int id) {
    const auto* orders = TableOf<DTMurmelTaskData>();
    return orders ? orders->GetMurmelTaskData(id) : nullptr;
}

bool IsReached(const MurmelTaskData& order) {
    return GameManager::PlayerData->GetOrderSingleWaveRewardIndex() >= order.minSingleWave;
}

// The card or its placeholder: each comes when the order before it has left.
class StoryOrderUnitBehaviour : public GeneralMergeTaskUnitBehaviour {
public:
    // The condition goes to the base as a filter and is also kept here, because OnRefreshLayout
    // and CanShow ask it directly. Asking is not free of effects: both functions passed in run
    // CheckMurmelTask, which can change the stored order id.
    StoryOrderUnitBehaviour(std::string unitName, bool (*isDue)())
        : GeneralMergeTaskUnitBehaviour(std::move(unitName), false, {isDue}), isDue(isDue) {}

    void OnStatusChange(CommonEventType type, IOrderBar& bar) override {
        if (type == CommonEventType::MurmelTaskFinished && !HasUnit()) TryInitMergeBarUnit(bar);
    }
    // A placeholder makes way for its card once the wave is reached.
    bool OnRefreshLayout(IOrderBar& bar, float spacing, float& offset, float& length) override {
        // While a card is still in the bar, for instance one showing its reward, nothing new is
        // spawned, even if the next order is already due. Spawning comes before the base call so
        // that the new unit is part of this same layout.
        if (!HasUnit() && isDue() && !bar.GetContentUnit(BarUnits::StoryOrder)) Spawn(bar);
        return GeneralMergeTaskUnitBehaviour::OnRefreshLayout(bar, spacing, offset, length);
    }

protected:
    // A card that was claimed stays until it has shown its reward.
    bool CanShow() const override {
        const SceneObject* view = HasUnit() ? GetUnit()->GetView() : nullptr;
        const auto* card = view ? view->Find<MurmelTaskUnit>() : nullptr;
        // Claiming has already moved the chain on, so isDue may speak of the next order or of
        // none; the claiming card must be tested first.
        return (card && card->IsClaiming()) || isDue();
    }

private:
    // A unit that has no container counts as absent, so another may be spawned.
    bool HasUnit() const { return GetUnit() && GetUnit()->GetContainer(); }

    bool (*const isDue)();
};

class MurmelMergeBarUnitBehaviour : public GeneralMergeBarUnitBehaviour {
public:
    MurmelMergeBarUnitBehaviour() : GeneralMergeBarUnitBehaviour("MurmelMergeBarUnit", false, {}) {}
    IOrderBarUnit* TryInitMergeBarUnit(IOrderBar& bar) override { return Spawn(bar); }

protected:
    bool CanShow() const override {
        // The unit shows only while the coins pay for at least one step, which is why a change in
        // coins also has to refresh the layout.
        return MurmelDressUpModel::Instance().GetCanFinishStepNum() > 0 &&
               TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_48_2);
    }
};

class MurmelMergeTaskRewardBehaviour : public MergeTaskRewardBehaviour {
public:
    bool Active() const override {
        // Extra coins on ordinary orders and the chain exclude each other: a player who uses the
        // chain gets none here.
        return !MurmelDressUpModel::IsFormerPeriodOver() &&
               !MergeModel::Instance().GetUseMurmelTask();
    }
    std::optional<MergeItemData> GetExtraMergeItemData(const MergeTaskData& order) const override {
        if (order.MurmelCoin <= 0 || MergeModel::Instance().GetUseMurmelTask()) return std::nullopt;
        return MergeItemData::MurmelCoinData(order.MurmelCoin);
    }
};
}  // namespace

// ---- The chain

void StoryOrders::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<StoryOrderUnitBehaviour>(BarUnits::StoryOrder, &CheckAndShowMurmelTask);
    content.Add<StoryOrderUnitBehaviour>("MurmelTaskComingSoon", &CheckAndShowMurmelTaskComingSoon);
    content.Add<MurmelMergeBarUnitBehaviour>();
    content.Add<MurmelMergeTaskRewardBehaviour>();
}

void StoryOrders::CheckMurmelTask() {
    MergeModel& model = MergeModel::Instance();
    if (!model.GetUseMurmelTask()) return;
    const int current = model.GetCurrentMurmelTaskID();
    // Below the unlock level the number is put back to 0, so the chain starts from order 1 once
    // the level is reached.
    if (GameManager::PlayerData->GetAnimLevel() < GameConfig::UnlockMurmelLevel) {
        model.SetCurrentMurmelTaskID(0);
    } else if (current == 0) {
        model.SetCurrentMurmelTaskID(1);
    } else if (current < 0) {
        // Negating INT_MIN would overflow, so the value is first limited to -INT_MAX. A stored -12
        // looks up order 12; if its row now names 13 as next, the chain resumes at 13, otherwise
        // it stays ended.
        const MurmelTaskData* last = FindOrder(-std::max(current, -INT_MAX));
        if (last && last->nextTaskID > 0) model.SetCurrentMurmelTaskID(last->nextTaskID);
    }
}

const MurmelTaskData* StoryOrders::FindCurrent() {
    const int id = MergeModel::Instance().GetCurrentMurmelTaskID();
    return id > 0 ? FindOrder(id) : nullptr;
}

// Updates the chain before looking, so the answer holds for the order that is current afterwards.
// This and the placeholder's question differ only in the wave test, so for one state at most one
// of them is true.
bool StoryOrders::CheckAndShowMurmelTask() {
    CheckMurmelTask();
    return FindCurrent() && IsReached(*FindCurrent());
}

bool StoryOrders::CheckAndShowMurmelTaskComingSoon() {
    CheckMurmelTask();
    return FindCurrent() && !IsReached(*FindCurrent());
}

std::optional<SideOrder> StoryOrders::CurrentMurmelOrder() const {
    // The wave is not asked here, so an order still shown as a placeholder is reported as well.
    const MurmelTaskData* order = FindCurrent();
    if (!order) return std::nullopt;
    return SideOrder{order->taskID, order->recipeIDString, order->scoreReward};
}

int StoryOrders::MurmelCoinsFromOrder(int orderID) const {
    int coins = 0;
    // Sums by id and does not follow nextTaskID: with orders 1, 2 and 3 paying 10, 20 and 30,
    // asking from 2 gives 50. Without the table the sum is 0.
    if (const auto* orders = TableOf<DTMurmelTaskData>())
        for (const MurmelTaskData& order : orders->murmelTaskDatas)
            if (order.taskID >= orderID) coins += order.scoreReward;
    return coins;
}

// ---- The card

void MurmelTaskUnit::OnSpawn(const Value& unitData) {
    GeneralMergeTaskUnit::OnSpawn(unitData);
    constexpr float Short = 505, Long = 646;
    GetTransform().SetWidth(taskTargetsList.size() < 3 ? Short : Long);
}

// Lower than that of any ordinary order.
float MurmelTaskUnit::GetSortValue() const {
    // The progress only ranks story cards among themselves: 0.5 adds 50,000, which gives about
    // -2,147,432,648. Floats of this size lie 128 apart, so very small differences in progress
    // vanish.
    return taskFinishProgress * 100'000 + static_cast<float>(INT_MIN) + 1000;
}

std::vector<MergeItemData> MurmelTaskUnit::InitRewardList() {
    const MurmelTaskData* order = StoryOrders::FindCurrent();
    if (!order) return {};
    return {MergeItemData::MurmelCoinData(order->scoreReward)};
}

std::vector<MergeItemData> MurmelTaskUnit::InitTaskTargetsList() {
    const MurmelTaskData* order = StoryOrders::FindCurrent();
    return order ? order->RecipeItemDataList() : std::vector<MergeItemData>{};
}

void MurmelTaskUnit::OnClaimButtonClick() {
    // A tap is ignored while other rewards are still being given. The test for a current order
    // also guards OnClaimTaskReward, which dereferences it unchecked.
    if (StoryOrders::FindCurrent() && RewardManager::Instance().GettingRewardCount() == 0)
        GeneralMergeTaskUnit::OnClaimButtonClick();
}

void MurmelTaskUnit::OnClaimTaskReward() {
    const MurmelTaskData& order = *StoryOrders::FindCurrent();
    RewardManager::Instance().AddRewardsWithoutAnim(rewardItemDataList, "MurmelTaskReward");
    // At the end of the chain the order's own id is stored negated, so that CheckMurmelTask can
    // find the row again: order 12 with next -1 leaves -12.
    MergeModel::Instance().SetCurrentMurmelTaskID(order.nextTaskID >= 0 ? order.nextTaskID
                                                                        : -order.taskID);
}

void MurmelTaskUnit::OnUnspawn() {
    // Only a claimed card announces the end of its order; one that is merely taken out of the bar
    // stays silent. StoryOrderUnitBehaviour answers this event type by trying to bring in its
    // unit.
    if (IsClaiming()) GameManager::Event->Fire(CommonEventType::MurmelTaskFinished);
    GeneralMergeTaskUnit::OnUnspawn();
}

// ---- The way to the dress-up

void MurmelMergeBarUnit::OnSpawn(const Value&) {
    button->OnInit(On(Spawned(), [] { DressUpScreens::Enter(); }));
    GameManager::Event->Subscribe<MurmelCoinNumChangeEventArgs>(On(Spawned(), [this] {
        OnRefresh();
        // The count may have dropped to 0 or risen from it, which changes whether CanShow lets the
        // unit stay, so a new text alone is not enough.
        GetGameTopBar()->DeferRefreshLayout();
    }));
    OnRefresh();
}

void MurmelMergeBarUnit::OnRefresh() {
    redPointNumText->SetText(std::to_string(MurmelDressUpModel::Instance().GetCanFinishStepNum()));
}
