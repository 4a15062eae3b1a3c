/*
 * Names, for FIELDS_OF, the fields of the two saved records whose structs carry HAS_FIELDS. Both
 * lists follow the order of the declarations, which is the stored order, so a new member has to
 * take the same place in the struct and here. The main record also lists members that are kept
 * only for the saves that have them. Three of its strings are marked NullWhenEmpty: the board's
 * text and the two texts of task IDs.
 */
#include "merge/board/model/MergeModelData.h"

// These are the elements of generatorStorageDataList, the last field of the main record. lv4Score
// is stored as points, not as props: at 8 points a prop, 11 stands for one prop still to collect
// and 3 points toward the next.
FIELDS_OF(MergeGeneratorStorageData, seriesID, appear, lv1Num, lv2Num, lv3Num, lv4Score, hidden)

FIELDS_OF(
    MergeModelData, waitingPropIdList, extraWaitingPropIdList, storageSaveDataList, storageCapacity,
    diaUnlockStorageSlotNum, levelUnlockStorageSlotNum, notAnimatedLevelUnlockStorageSlotNum,
    itemUnlockStorageSlotNum, notAnimatedItemUnlockStorageSlotNum, storageAutoMerge,
    propHasGeneratedIDList, propHasClaimedIllustrationRewardList,
    savedPropDistributedMap | NullWhenEmpty, generatorNotificationTimeStampInSeconds,
    cookingFinishedNotificationTimeStampInSeconds, chestOpenNotificationTimeStampInSeconds,
    everShowedPleaseEnableNotificationMenu, seriesIDForceProduceSequenceDic,
    orderSingleWaveRewardIndex, orderSingleWaveRewardProgress, orderMultiWaveRewardProgress,
    CurrentMergeTaskIds | NullWhenEmpty, FinishedMergeTaskIds | NullWhenEmpty, SavedEnergyDateTime,
    TLTERLastTimeStartTimeStamp, TLTERTaskIDList, specialOrderStartTimeStamp,
    specialOrderTaskIDList, specialOrderTaskNumList, recentSpecialOrderID,
    todayUseSpecialRewardForSpecialOrder, energyMultiplier, remoteConfigValue_MainlineTask20250625,
    currentMurmelTaskID, useMurmelTask, useNewWaitingPropList, newWaitingPropIDList,
    newWaitingPropNumList, guide_50_2ForcePutRestorationPotionOnTop, needToApplyFeverModeSpeedUp,
    feverModeStartTimeStamp, feverModeEndTimeStamp, feverModeRelatedInstrumentList,
    tempMultiEnergyEndTimestamp, propLimitToProduceDiscountBubble, recentBubbleSalePopupScheduleID,
    recentBubblePurchases, recentBubblePurchaseRecordTimestamp, propLimitToForceProduceBubble,
    tempMultiEnergyTarget, lastFreeTempMultiEnergyStartTimestamp, storageSpecialPageSaveDataList,
    lastAutoRecycleIndex, specialPreservedBubbleSaleScheduleID, generatorSequenceDic,
    addtionalGeneratorSequenceDic, lastFrozenPropGenerateTimestamp, todayFrozenPropGeneratedNum,
    frozenPropEnergyThreshold, frozenPropEnergyThresholdOutOfDate, frozenPropTargets,
    lastFrozenPropTargetCheckSingleWaveIndex, addtionalGeneratorSequenceDic2,
    frozenPropTargetPropID, frozenPropChainPosition, frozenPropTargetCooldownEndTimestamp,
    completedTaskForAdValueOrder168h, adValueOrder168hReportedTierMask, useNewGeneratorStorageData,
    generatorStorageDataList)
