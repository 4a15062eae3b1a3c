// Bubbles that merges owe the player, what was paid for bubbles lately, and frozen props.
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}
}  // namespace

// ---- Bubbles that merges owe

void MergeModel::ResetPropLimitToProduceDiscountBubble() {
    PropsIngrediantManager::Instance().ResetPropLimitToProduceDiscountBubble(
        Data.propLimitToProduceDiscountBubble);
    SaveToLocal();
}

void MergeModel::ResetPropLimitToForceProduceBubble() {
    PropsIngrediantManager::Instance().ResetPropLimitToForceProduceBubble(
        Data.propLimitToForceProduceBubble);
    SaveToLocal();
}

// Between order waves they only become fewer.
void MergeModel::RefreshPropLimitToForceProduceBubbleAfterTaskSubmitted() {
    SlotMap<int, int> needed, kept;
    PropsIngrediantManager::Instance().ResetPropLimitToForceProduceBubble(needed);
    for (auto& [propID, limit] : Data.propLimitToForceProduceBubble)
        if (const int* stillNeeded = needed.Find(propID))
            kept[propID] = std::min(limit, *stillNeeded);
    Change(Data.propLimitToForceProduceBubble, kept);
}

bool MergeModel::IsMustDropBubbleProp(int propID) const {
    return Data.propLimitToProduceDiscountBubble.contains(propID);
}

// A frozen prop of the next level stands in for the one that is owed: it takes this one to break
// it.
bool MergeModel::IsDowngradedMustDropBubbleProp(int propID,
                                                int& originalMustDropBubblePropID) const {
    auto* routes = TableOf<DTMergePropMergeData>();
    const int next = routes ? routes->GetNextRankPropID(propID) : -1;
    originalMustDropBubblePropID = next;
    if (next < 0 || !IsMustDropBubbleProp(next) || !GameManager::Merge) return false;
    return std::ranges::any_of(GameManager::Merge->GetSquares().All(), [next](const Square* each) {
        const PropLogic* prop = each->GetFilledProp();
        return prop && prop->propId == next && prop->IsFrozenProp();
    });
}

bool MergeModel::IsFroceProduceBubbleProp(int propID) const {
    return Data.propLimitToForceProduceBubble.contains(propID);
}

void MergeModel::UseBubble(SlotMap<int, int>& limits, int propID, const char* operation) {
    int* limit = limits.Find(propID);
    if (!limit) return Log::Error("ERROR WHEN {0}", operation);
    if (--*limit < 1) limits.erase(propID);
    SaveToLocal();
}
void MergeModel::RecordDiscountBubbleGenerated(int propID) {
    UseBubble(Data.propLimitToProduceDiscountBubble, propID, "RecordDiscountBubbleGenerated");
}
void MergeModel::RecordForceProduceBubbleGenerated(int propID) {
    UseBubble(Data.propLimitToForceProduceBubble, propID, "RecordForceProduceBubbleGenerated");
}

// ---- What was paid for bubbles

// The window moves by whole days only, and so does its time: a part of a day counts toward the
// next.
void MergeModel::RefreshBubblePurchases() {
    auto& purchases = Data.recentBubblePurchases;
    std::int64_t& recorded = Data.recentBubblePurchaseRecordTimestamp;
    const std::int64_t days = (Now() - recorded) / TimeUtil::SECONDS_PER_DAY;
    if (Now() < recorded || days >= std::ssize(purchases)) {
        if (Now() > recorded) std::ranges::fill(purchases, 0);
        recorded = Now();
    } else if (days > 0) {
        std::shift_right(purchases.begin(), purchases.end(), days);
        std::fill_n(purchases.begin(), days, 0);
        recorded += days * TimeUtil::SECONDS_PER_DAY;
    } else {
        return;
    }
    SaveToLocal();
}

void MergeModel::RecordBubblePurchase(int value) {
    RefreshBubblePurchases();
    Change(Data.recentBubblePurchases[0], std::max(Data.recentBubblePurchases[0], value));
}

int MergeModel::GetMaxPurchaseIn7Days() {
    RefreshBubblePurchases();
    return std::ranges::max(Data.recentBubblePurchases);
}

// ---- Frozen props

void MergeModel::AddTodayFrozenPropGeneratedNum(int value) {
    Data.todayFrozenPropGeneratedNum += value;
    SaveToLocal();
}

// Worked out once a day, when the main board is open.
int MergeModel::GetFrozenPropEnergyThreshold() {
    const PropsManager* input = PropsManager::Instance.Get();
    const bool isMainBoardOpen = GameManager::Merge && input && input->isMainBoardPropsManager &&
                                 GameManager::Merge->RecentType == MergeComponentType::MainBoard_1;
    if (Data.frozenPropEnergyThresholdOutOfDate && isMainBoardOpen) {
        Data.frozenPropEnergyThreshold =
            PropsIngrediantManager::Instance().GetFrozenPropEnergyThreshold();
        Data.frozenPropEnergyThresholdOutOfDate = false;
        SaveToLocal();
    }
    return Data.frozenPropEnergyThreshold;
}

bool MergeModel::CanSelectNewFrozenPropTarget() const {
    constexpr int MostInADay = 10;
    return Now() >= Data.frozenPropTargetCooldownEndTimestamp &&
           Data.todayFrozenPropGeneratedNum < MostInADay;
}

void MergeModel::SetFrozenPropTarget(int targetPropID) {
    Data.frozenPropTargetPropID = targetPropID;
    Data.frozenPropChainPosition = -1;
    Data.frozenPropTargetCooldownEndTimestamp = 0;
    SaveToLocal();
}

void MergeModel::ResetFrozenPropTarget(int cooldownSeconds) {
    SetFrozenPropTarget(0);
    Data.frozenPropTargetCooldownEndTimestamp = Now() + cooldownSeconds;
}

void MergeModel::ResetFrozenProp() {
    Data.todayFrozenPropGeneratedNum = 0;
    Data.frozenPropEnergyThresholdOutOfDate = true;
    SaveToLocal();
}
