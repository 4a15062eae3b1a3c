// What is saved of the main board and of all that belongs to it.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/SlotMap.h"
#include "player/saves/BaseModel.h"

// One series of the generator storage.
struct MergeGeneratorStorageData {
    int seriesID = 0;
    bool appear = false;  // the player has had a prop of the series
    int lv1Num = 0;       // materials held, by level
    int lv2Num = 0;
    int lv3Num = 0;
    int lv4Score = 0;     // toward props of level 4
    bool hidden = false;  // no longer offered, since its generator was recycled
    bool HasMaterials() const { return lv1Num > 0 || lv2Num > 0 || lv3Num > 0; }
    HAS_FIELDS
};

// The order is the stored one. A member without a comment is kept for saves that have it.
struct MergeModelData : BaseModelData {
    // Props that wait to be put on the board, the newest first; those whose icon still flies.
    std::vector<int> waitingPropIdList;
    std::vector<int> extraWaitingPropIdList;

    // The storage: for each slot the prop's saved data, or nothing.
    std::vector<std::string> storageSaveDataList;
    int storageCapacity = 7;
    int diaUnlockStorageSlotNum = 0;  // slots bought with diamonds
    int levelUnlockStorageSlotNum = 0;
    int notAnimatedLevelUnlockStorageSlotNum = 0;
    int itemUnlockStorageSlotNum = 0;
    int notAnimatedItemUnlockStorageSlotNum = 0;
    bool storageAutoMerge = false;

    // Props that the player has had: with a reward of the prop book to claim, and without.
    std::vector<int> propHasGeneratedIDList;
    std::vector<int> propHasClaimedIllustrationRewardList;

    std::string savedPropDistributedMap;  // the main board's text

    // Reminders, in Unix seconds.
    std::int64_t generatorNotificationTimeStampInSeconds = 0;
    std::int64_t cookingFinishedNotificationTimeStampInSeconds = 0;
    std::int64_t chestOpenNotificationTimeStampInSeconds = 0;
    bool everShowedPleaseEnableNotificationMenu = false;

    // By generator series: the next place in its fixed first outputs; -1 when these are used up.
    SlotMap<int, int> seriesIDForceProduceSequenceDic;

    // Orders.
    int orderSingleWaveRewardIndex = 0;  // 0 before waves begin
    int orderSingleWaveRewardProgress = 0;
    int orderMultiWaveRewardProgress = -1;  // waves of the group of five; -1 until first asked
    std::string CurrentMergeTaskIds;
    std::string FinishedMergeTaskIds;

    DateTime SavedEnergyDateTime;  // since when energy comes back, in local time

    std::int64_t TLTERLastTimeStartTimeStamp = 0;  // time-limited orders
    std::vector<int> TLTERTaskIDList;
    std::int64_t specialOrderStartTimeStamp = 0;
    std::vector<int> specialOrderTaskIDList;
    std::vector<int> specialOrderTaskNumList;
    int recentSpecialOrderID = 0;
    bool todayUseSpecialRewardForSpecialOrder = false;

    int energyMultiplier = 1;                         // of a generator's tap
    int remoteConfigValue_MainlineTask20250625 = -1;  // the main line of orders; -1 until decided
    int currentMurmelTaskID = 0;                      // -55 once all are done
    int useMurmelTask = -1;                           // -1 undecided, 0 no, 1 yes

    // Waiting props, sorted and counted; these two lists then stand for the first one.
    bool useNewWaitingPropList = false;
    std::vector<int> newWaitingPropIDList;
    std::vector<int> newWaitingPropNumList;
    bool guide_50_2ForcePutRestorationPotionOnTop = false;

    // A fever that ended while the board was closed: its instruments still owe their gain.
    bool needToApplyFeverModeSpeedUp = false;
    std::int64_t feverModeStartTimeStamp = 0;
    std::int64_t feverModeEndTimeStamp = 0;
    std::vector<int> feverModeRelatedInstrumentList;

    std::int64_t tempMultiEnergyEndTimestamp = 0;

    // By prop: how many discounted bubbles are still to come.
    SlotMap<int, int> propLimitToProduceDiscountBubble;
    int recentBubbleSalePopupScheduleID = 0;
    std::vector<int> recentBubblePurchases = std::vector<int>(7);  // the largest of each day
    std::int64_t recentBubblePurchaseRecordTimestamp = 0;
    SlotMap<int, int> propLimitToForceProduceBubble;

    int tempMultiEnergyTarget = 0;
    std::int64_t lastFreeTempMultiEnergyStartTimestamp = 0;

    // The storage's page for the highest generators.
    std::vector<std::string> storageSpecialPageSaveDataList;
    int lastAutoRecycleIndex = -1;
    int specialPreservedBubbleSaleScheduleID = -1;

    // By generator: what it gives next, for the taps of each energy multiplier.
    SlotMap<int, std::vector<int>> generatorSequenceDic;
    SlotMap<int, std::vector<int>> addtionalGeneratorSequenceDic;

    // Frozen props.
    std::int64_t lastFrozenPropGenerateTimestamp = 0;
    int todayFrozenPropGeneratedNum = 0;
    int frozenPropEnergyThreshold = 0;
    bool frozenPropEnergyThresholdOutOfDate = true;
    std::vector<int> frozenPropTargets;
    int lastFrozenPropTargetCheckSingleWaveIndex = 0;
    SlotMap<int, std::vector<int>> addtionalGeneratorSequenceDic2;
    int frozenPropTargetPropID = 0;
    int frozenPropChainPosition = -1;
    std::int64_t frozenPropTargetCooldownEndTimestamp = 0;

    // Orders of the player's first week, for the value of ads.
    int completedTaskForAdValueOrder168h = 0;
    int adValueOrder168hReportedTierMask = 0;

    bool useNewGeneratorStorageData = false;
    std::vector<MergeGeneratorStorageData> generatorStorageDataList;
    HAS_FIELDS
};
