// The record as a whole, the board and its orders.
#include "engine/base/Lists.h"
#include "framework/util/Split.h"
#include "merge/board/model/MergeModelDerived.h"
#include "player/saves/RepairBounds.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

void MergeModel::Repair(MergeModelData& data) const {
    constexpr int FirstSlots = 7, MostSlots = 1000, MostOfAKind = 100'000;
    data.storageCapacity = std::clamp(data.storageCapacity, FirstSlots, MostSlots);
    const int lastSpecialSlot = static_cast<int>(data.storageSpecialPageSaveDataList.size()) - 1;
    // An empty list makes both bounds -1, which std::clamp accepts.
    data.lastAutoRecycleIndex = std::clamp(data.lastAutoRecycleIndex, -1, lastSpecialSlot);
    // Other values fall back to 1 rather than to the nearest: 3 becomes 1, not 2 or 4.
    if (!std::set{1, 2, 4, 8}.contains(data.energyMultiplier)) data.energyMultiplier = 1;
    // An unknown wave is found again by the orders that were served.
    data.orderSingleWaveRewardIndex =
        std::clamp(data.orderSingleWaveRewardIndex, -1, HighestSavedCount);
    BoundCounts({&data.orderSingleWaveRewardProgress, &data.diaUnlockStorageSlotNum,
                 &data.levelUnlockStorageSlotNum, &data.notAnimatedLevelUnlockStorageSlotNum,
                 &data.itemUnlockStorageSlotNum, &data.notAnimatedItemUnlockStorageSlotNum,
                 &data.todayFrozenPropGeneratedNum, &data.completedTaskForAdValueOrder168h});
    // The lower bound is -1 because that value has a meaning: GetOrderMultiWaveRewardProgress
    // takes it as progress that is still to be derived.
    data.orderMultiWaveRewardProgress =
        std::clamp(data.orderMultiWaveRewardProgress, -1, HighestSavedCount);
    data.recentBubblePurchases.resize(7);
    BoundMoments({&data.feverModeStartTimeStamp, &data.feverModeEndTimeStamp,
                  &data.TLTERLastTimeStartTimeStamp, &data.tempMultiEnergyEndTimestamp,
                  &data.lastFreeTempMultiEnergyStartTimestamp,
                  &data.recentBubblePurchaseRecordTimestamp, &data.lastFrozenPropGenerateTimestamp,
                  &data.frozenPropTargetCooldownEndTimestamp});
    // A prop whose number was lost is still one.
    auto& waiting = data.newWaitingPropNumList;
    // Numbers belong to the IDs by position, so both lists must be equally long: three IDs with
    // the single number 4 get 4, 1, 1, and surplus numbers are dropped.
    waiting.resize(data.newWaitingPropIDList.size(), 1);
    for (int& number : waiting) number = std::clamp(number, 1, MostOfAKind);
    for (auto& series : data.generatorStorageDataList)
        for (int* count : {&series.lv1Num, &series.lv2Num, &series.lv3Num, &series.lv4Score})
            *count = std::clamp(*count, 0, MostOfAKind);
}

MergeModel::Derived& MergeModel::GetDerived() const {
    // Built on first use and let go by ClearCache, so a reference from here must not be kept
    // across that call.
    if (!derived) derived = std::make_shared<Derived>();
    return *derived;
}
void MergeModel::ClearCache() {
    derived = nullptr;
}

// An empty board text alone does not prove a new player, so the two lists of the prop book are
// asked as well; one entry in either is enough.
bool MergeModel::HadBoard() const {
    return !Data.savedPropDistributedMap.empty() || !Data.propHasGeneratedIDList.empty() ||
           !Data.propHasClaimedIllustrationRewardList.empty();
}

// None stands for a table that is not there as well as for an unknown ID; the caller cannot tell
// them apart.
PropType MergeModel::GetPropType(int propID) const {
    const auto* props = TableOf<DTMergePropData>();
    const MergePropData* row = props ? props->GetDataRow(propID, true) : nullptr;
    return row ? row->propType : PropType::None;
}

bool MergeModel::IsOrderFinished(int orderID) const {
    const std::string order = std::to_string(orderID);
    // Whole entries are compared, since a plain search in the text would find 12 in "112,120".
    for (const std::string_view finished : Split(Data.FinishedMergeTaskIds, ','))
        if (finished == order) return true;
    return false;
}

void MergeModel::InitOrderSingleWaveRewardProgress() {
    // Covers 0 as well as the -1 that Repair lets through; a wave that has begun keeps its
    // progress.
    if (Data.orderSingleWaveRewardIndex < 1) SetOrderSingleWaveRewardIndexAndProgress(1, 0);
}
void MergeModel::SetOrderSingleWaveRewardIndexAndProgress(int index, int progress) {
    Data.orderSingleWaveRewardIndex = index;
    Data.orderSingleWaveRewardProgress = progress;
    SaveToLocal();
}

// Waves count from 1: wave 8 gives (8 - 1) % 5 = 2, and an unknown wave, -1, gives 0. Once
// derived, the value is no longer below 0, and later calls return it as stored.
int MergeModel::GetOrderMultiWaveRewardProgress() {
    constexpr int WavesOfAGroup = 5;
    // Derived from the wave for players who had waves before there were groups.
    if (Data.orderMultiWaveRewardProgress < 0)
        Data.orderMultiWaveRewardProgress =
            std::max(Data.orderSingleWaveRewardIndex - 1, 0) % WavesOfAGroup;
    return Data.orderMultiWaveRewardProgress;
}
void MergeModel::AddOrderMultiWaveRewardProgress() {
    ++Data.orderMultiWaveRewardProgress;
    SaveToLocal();
}

BoardRecords::Reminders MergeModel::GetReminders() const {
    return {Data.generatorNotificationTimeStampInSeconds,
            Data.cookingFinishedNotificationTimeStampInSeconds,
            Data.chestOpenNotificationTimeStampInSeconds};
}
void MergeModel::SetThreeNotificationTimeStamp(std::int64_t generator, std::int64_t cooking,
                                               std::int64_t chestOpen) {
    Change(Data.generatorNotificationTimeStampInSeconds, generator);
    Change(Data.cookingFinishedNotificationTimeStampInSeconds, cooking);
    Change(Data.chestOpenNotificationTimeStampInSeconds, chestOpen);
}

void MergeModel::CacheFeverModeSpeedUp(const FeverSpeedUp& speedUp) {
    SaveToLocal();
    // The exchange sets the flag and tells whether an earlier span is still waiting. If 100 to 160
    // waits and 500 to 530 comes in, the record becomes 100 to 190, for the instruments of both.
    if (std::exchange(Data.needToApplyFeverModeSpeedUp, true)) {
        // All dishes began before the first fever ended, so its span can take in the second one.
        Data.feverModeEndTimeStamp += speedUp.end - speedUp.start;
        for (int id : speedUp.instrumentIDs) AddOnce(Data.feverModeRelatedInstrumentList, id);
        return;
    }
    // Nothing is waiting, so what an earlier TakeFeverModeSpeedUp left in these fields is
    // overwritten.
    Data.feverModeStartTimeStamp = speedUp.start;
    Data.feverModeEndTimeStamp = speedUp.end;
    Data.feverModeRelatedInstrumentList = speedUp.instrumentIDs;
}
std::optional<MergeModel::FeverSpeedUp> MergeModel::TakeFeverModeSpeedUp() {
    if (!Data.needToApplyFeverModeSpeedUp) return std::nullopt;
    // Clearing the flag is what makes a second call come back empty; the span and the list stay in
    // the record but are not read as pending until CacheFeverModeSpeedUp sets the flag again.
    Change(Data.needToApplyFeverModeSpeedUp, false);
    return FeverSpeedUp{Data.feverModeStartTimeStamp, Data.feverModeEndTimeStamp,
                        Data.feverModeRelatedInstrumentList};
}
