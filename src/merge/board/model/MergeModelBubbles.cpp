// Bubbles that merges owe the player, what was paid for bubbles lately, and frozen props.
#include "framework/core/Log.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/model/MergeModel.h"

namespace {
std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}
}  // namespace

// ---- Bubbles that merges owe

// Drops the bubbles owed for props that no order needs any more.
void MergeModel::LowerPropLimitToForceProduceBubble(const SlotMap<int, int>& needed) {
    // A limit can only go down here: 3 owed with 1 still needed becomes 1, while 1 owed with 3
    // needed stays 1. Building a second map lets props that are absent from needed fall out
    // without erasing during the walk.
    SlotMap<int, int> kept;
    for (auto& [propID, limit] : Data.propLimitToForceProduceBubble)
        if (const int* stillNeeded = needed.Find(propID))
            kept[propID] = std::min(limit, *stillNeeded);
    Change(Data.propLimitToForceProduceBubble, kept);
}

bool MergeModel::IsMustDropBubbleProp(int propID) const {
    return Data.propLimitToProduceDiscountBubble.contains(propID);
}

bool MergeModel::IsFroceProduceBubbleProp(int propID) const {
    return Data.propLimitToForceProduceBubble.contains(propID);
}

// Takes one owed bubble off: 2 becomes 1, and at 1 the entry itself goes, because the two
// questions above ask only whether an entry exists. A prop without an entry is logged, and nothing
// is changed or saved.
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
    // Slot 0 is the current day and higher slots are older ones. The division drops a started day,
    // so two and a half days give 2.
    const std::int64_t days = (Now() - recorded) / TimeUtil::SECONDS_PER_DAY;
    // A clock that was set back and a gap as long as the window both restart it at the present
    // time. Only the gap clears the amounts. A record never used has time 0 and so counts as a
    // gap.
    if (Now() < recorded || days >= std::ssize(purchases)) {
        if (Now() > recorded) std::ranges::fill(purchases, 0);
        recorded = Now();
    } else if (days > 0) {
        // The shift does not clear the places it leaves, so they are filled afterwards. After 2
        // days, 5 0 9 0 0 0 0 becomes 0 0 5 0 9 0 0.
        std::shift_right(purchases.begin(), purchases.end(), days);
        std::fill_n(purchases.begin(), days, 0);
        recorded += days * TimeUtil::SECONDS_PER_DAY;
    } else {
        return;
    }
    SaveToLocal();
}

// The refresh comes first, or the value could land in a slot that still stands for an earlier day.
// A day keeps its largest purchase, not the sum: 3, 5 and 4 leave 5.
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

void MergeModel::SetFrozenPropEnergyThreshold(int energy) {
    Data.frozenPropEnergyThreshold = energy;
    Data.frozenPropEnergyThresholdOutOfDate = false;
    SaveToLocal();
}

// Both conditions must hold. The tenth prop of the day closes the choice until ResetFrozenProp
// sets the count back to 0.
bool MergeModel::CanSelectNewFrozenPropTarget() const {
    constexpr int MostInADay = 10, LongestCooldown = 300;
    return SecondsUntil(Data.frozenPropTargetCooldownEndTimestamp, LongestCooldown) == 0 &&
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
    // Written after SetFrozenPropTarget, which sets the cooldown to 0 and would otherwise wipe it.
    Data.frozenPropTargetCooldownEndTimestamp = Now() + cooldownSeconds;
}

// The target, its chain position and its cooldown stay. The old threshold keeps its number but
// counts as out of date until SetFrozenPropEnergyThreshold replaces it.
void MergeModel::ResetFrozenProp() {
    Data.todayFrozenPropGeneratedNum = 0;
    Data.frozenPropEnergyThresholdOutOfDate = true;
    SaveToLocal();
}
