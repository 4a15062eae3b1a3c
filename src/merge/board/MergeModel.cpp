/*
 * Keeps the player's board progress in Data: wave rewards, notification times and a speed-up that
 * waits to be applied. Setters change Data first and then store it through SaveToLocal, or go
 * through Change. The speed-up is put down by one call and collected once by another.
 */
#include "merge/board/MergeModel.h"

bool MergeModel::HadBoard() const {
    return !Data.savedPropDistributedMap.empty() || !Data.propHasGeneratedIDList.empty() ||
           !Data.propHasClaimedIllustrationRewardList.empty();
}

void MergeModel::ClearCache() {
    derived = nullptr;
}

void MergeModel::InitOrderSingleWaveRewardProgress() {
    if (Data.orderSingleWaveRewardIndex < 1) SetOrderSingleWaveRewardIndexAndProgress(1, 0);
}
void MergeModel::SetOrderSingleWaveRewardIndexAndProgress(int index, int progress) {
    Data.orderSingleWaveRewardIndex = index;
    Data.orderSingleWaveRewardProgress = progress;
    SaveToLocal();
}

// A negative progress means that it is not derived yet: wave index 8 gives (8 - 1) % 5 = 2. Index
// 0 is treated like 1 and gives 0.
int MergeModel::GetOrderMultiWaveRewardProgress() {
    constexpr int WavesOfAGroup = 5;
    // Derived from the wave for players who had waves before there were groups.
    if (Data.orderMultiWaveRewardProgress < 0)
        Data.orderMultiWaveRewardProgress =
            std::max(Data.orderSingleWaveRewardIndex - 1, 0) % WavesOfAGroup;
    return Data.orderMultiWaveRewardProgress;
}
// Adds to the stored number as it stands, so GetOrderMultiWaveRewardProgress has to replace a
// negative one first.
void MergeModel::AddOrderMultiWaveRewardProgress() {
    ++Data.orderMultiWaveRewardProgress;
    SaveToLocal();
}

void MergeModel::SetThreeNotificationTimeStamp(std::int64_t generator, std::int64_t cooking,
                                               std::int64_t chestOpen) {
    Change(Data.generatorNotificationTimeStampInSeconds, generator);
    Change(Data.cookingFinishedNotificationTimeStampInSeconds, cooking);
    Change(Data.chestOpenNotificationTimeStampInSeconds, chestOpen);
}

void MergeModel::CacheFeverModeSpeedUp(const FeverSpeedUp& speedUp) {
    Data.needToApplyFeverModeSpeedUp = true;
    Data.feverModeStartTimeStamp = speedUp.start;
    Data.feverModeEndTimeStamp = speedUp.end;
    Data.feverModeRelatedInstrumentList = speedUp.instrumentIDs;
    SaveToLocal();
}
std::optional<MergeModel::FeverSpeedUp> MergeModel::TakeFeverModeSpeedUp() {
    if (!Data.needToApplyFeverModeSpeedUp) return std::nullopt;
    // Only the flag is cleared; the times and instruments stay in Data and are read below. A
    // second call returns nothing.
    Change(Data.needToApplyFeverModeSpeedUp, false);
    return FeverSpeedUp{Data.feverModeStartTimeStamp, Data.feverModeEndTimeStamp,
                        Data.feverModeRelatedInstrumentList};
}
