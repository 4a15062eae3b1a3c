// What the main board keeps of the player: orders done, props that wait, the storage, the prop
// book. Without a board: nothing anywhere.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/SlotMap.h"
#include "engine/base/SlotSet.h"
#include "framework/core/Front.h"
#include "tables/PropType.h"

class PropSavedData;
struct MergeItemData;

class BoardRecords : public Front<BoardRecords> {
public:
    // Orders
    virtual int GetOrderSingleWaveRewardIndex() const { return 0; }
    virtual int GetOrderSingleWaveRewardProgress() const { return 0; }
    virtual int GetOrderMultiWaveRewardProgress() { return 0; }
    virtual void SetOrderSingleWaveRewardIndexAndProgress(int /*index*/, int /*progress*/) {}
    virtual void AddOrderMultiWaveRewardProgress() {}
    virtual void ResetOrderMultiWaveRewardProgress() {}
    virtual std::string GetCurrentMergeTaskIds() const { return ""; }
    virtual void SetCurrentMergeTaskIds(const std::string&) {}
    virtual std::string GetFinishedMergeTaskIds() const { return ""; }
    virtual void SetFinishedMergeTaskIds(const std::string&) {}

    virtual bool IsOrderFinished(int /*orderID*/) const { return false; }
    // An earlier experiment with the orders, which few players are still in: 0 for all others.
    virtual int GetMainlineTaskVariant() const { return 0; }

    // Props, generators and the board itself
    virtual PropType GetPropType(int /*propID*/) const { return PropType{}; }
    virtual int GetForceGenerateID(int /*seriesID*/) { return -1; }
    virtual std::string GetSavedPropDistributedMap() const { return ""; }
    virtual void SetSavedPropDistributedMap(const std::string&) {}

    // Props that wait to be placed
    virtual bool CheckHasAdditionalPropId() const { return false; }
    virtual std::vector<int> GetAllAdditionalPropIds() const { return {}; }
    virtual SlotSet<int> GetAllAdditionalPropIDHashset() const { return {}; }
    virtual std::vector<int> GetSortedWaitingPropList(std::vector<int>& counts) {
        counts.clear();
        return {};
    }
    virtual void AddAdditionalPropIdFirst(int /*propId*/) {}
    virtual void AddExtraAdditionalPropID(int /*propId*/) {}
    virtual void RemoveFirstPropWithID(int /*propId*/) {}
    virtual void InitWaitingPropIdList() {}
    virtual bool SyncAllExtraAdditionalPropIDs() { return false; }
    virtual bool SyncSpecificExtraAdditionalPropID(const MergeItemData&) { return false; }

    // Storage
    virtual bool TestSaveToStorageSpecialPage(int /*propID*/) { return false; }
    virtual std::vector<int> GetStorageIDList() { return {}; }
    virtual std::vector<std::string> GetStorageSaveDataList() { return {}; }
    virtual int GetStorageRecentNum() const { return 0; }
    virtual int GetStorageCapacity() const { return 0; }
    virtual SlotSet<int> GetStorageSpecialPagePropIDSet() const { return {}; }
    virtual int GetDiaUnlockStorageSlotNum() const { return 0; }
    virtual int GetLevelUnlockStorageSlotNum() const { return 0; }
    virtual int GetNeedAnimateStorageSlotNum() const { return 0; }
    virtual void SavePropSaveDataOfTargetIndexBackToString(int /*index*/) {}
    virtual void MarkLevelAndItemUnlockSlotAnimated() {}
    virtual void AddPropToStorage(const PropSavedData&) {}
    virtual bool SaveStorageSaveData(const std::vector<PropSavedData>& /*slots*/,
                                     int /*startIndex*/) {
        return false;
    }
    virtual void RemovePropFromStorage(int /*index*/) {}
    virtual void ExpandStorageCapacityByDia() {}
    virtual void ExpandStorageCapacityByItem() {}
    virtual void ExpandStorageCapacityByLevel() {}
    // Whether a slot of the storage opens at this level.
    virtual bool IsStorageUnlockLevel(int /*level*/) const { return false; }

    // The prop book
    virtual bool ShowIllustrationRedPoint() const { return false; }
    virtual bool CheckPropHasGenerated(int /*propID*/) const { return false; }
    virtual bool CheckPropHasClaimedIllustrationReward(int /*propID*/) const { return false; }
    virtual bool SetPropHasGenerated(int /*propID*/) { return false; }
    virtual void ClearAllPropHasGeneratedIDList() {}
    virtual bool SetPropHasClaimedIllustrationRewardList(int /*propID*/) { return false; }
    virtual void Debug_ResetAllIllustrationRewardClaimState() {}

    // When energy began to come back, in local time; the least moment: it does not. Without a board
    // the store keeps it by itself.
    virtual DateTime GetSavedEnergyDateTime() const;
    virtual void SetSavedEnergyDateTime(DateTime start);

    // When generators are full again, cooking ends and a box opens: seconds since 1970 on the local
    // clock; 0 for nothing to remind of.
    struct Reminders {
        std::int64_t generator = 0, cooking = 0, chestOpen = 0;
    };
    virtual Reminders GetReminders() const { return {}; }
    virtual void SetThreeNotificationTimeStamp(std::int64_t /*generator*/, std::int64_t /*cooking*/,
                                               std::int64_t /*chestOpen*/) {}
    virtual bool GetEverShowedPleaseEnableNotificationMenu() const { return false; }
    virtual void SetEverShowedPleaseEnableNotificationMenu(bool) {}
};
