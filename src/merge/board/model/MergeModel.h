// The main board's saved state: the board's text, the storage, props that wait, what generators
// give next, bubbles and frozen props. Lower floors reach it as BoardRecords, through
// GameManager::PlayerData, which also tells of changes. It knows no live board: whoever needs both
// asks them in turn.
//
// Sources by chapter: MergeModel.cpp (record, orders), ...Storage.cpp, ...Waiting.cpp,
// ...GeneratorStorage.cpp, ...Bubbles.cpp, ...Output.cpp.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/SlotSet.h"
#include "merge/board/SavedData.h"
#include "merge/board/model/MergeModelData.h"
#include "player/fronts/BoardRecords.h"
#include "tables/items/MergeItemData.h"

struct MergePropData;
struct PropMergeData;

// A slot of the storage while it is sorted.
struct InfoForSortStorage {
    int propID = 0;  // 0: empty
    int sortValue = 0;
    PropSavedData savedData;
};

class MergeModel : public BaseModel<MergeModel, MergeModelData>, public BoardRecords {
public:
    void ClearCache() override;

    // ---- The board

    std::string GetSavedPropDistributedMap() const override { return Data.savedPropDistributedMap; }
    void SetSavedPropDistributedMap(const std::string& map) override {
        Change(Data.savedPropDistributedMap, map);
    }
    // Whether there ever was a board: an empty one counts, since its props were there before.
    bool HadBoard() const;
    PropType GetPropType(int propID) const override;

    // ---- Orders

    std::string GetCurrentMergeTaskIds() const override { return Data.CurrentMergeTaskIds; }
    void SetCurrentMergeTaskIds(const std::string& ids) override {
        Change(Data.CurrentMergeTaskIds, ids);
    }
    std::string GetFinishedMergeTaskIds() const override { return Data.FinishedMergeTaskIds; }
    void SetFinishedMergeTaskIds(const std::string& ids) override {
        Change(Data.FinishedMergeTaskIds, ids);
    }
    bool IsOrderFinished(int orderID) const override;
    int GetOrderSingleWaveRewardIndex() const override { return Data.orderSingleWaveRewardIndex; }
    int GetOrderSingleWaveRewardProgress() const override {
        return Data.orderSingleWaveRewardProgress;
    }
    // The first wave begins, unless it has.
    void InitOrderSingleWaveRewardProgress();
    void SetOrderSingleWaveRewardIndexAndProgress(int index, int progress) override;
    int GetOrderMultiWaveRewardProgress() override;
    void AddOrderMultiWaveRewardProgress() override;
    void ResetOrderMultiWaveRewardProgress() override {
        Change(Data.orderMultiWaveRewardProgress, 0);
    }
    // Which main line of orders the player has; -1 until it is settled.
    int GetRemoteConfigValue_MainlineTask20250625() const {
        return Data.remoteConfigValue_MainlineTask20250625;
    }
    int GetMainlineTaskVariant() const override {
        return Data.remoteConfigValue_MainlineTask20250625;
    }
    void SetRemoteConfigValue_MainlineTask20250625(int value) {
        Change(Data.remoteConfigValue_MainlineTask20250625, value);
    }

    // ---- Energy, reminders, tutorial

    DateTime GetSavedEnergyDateTime() const override { return Data.SavedEnergyDateTime; }
    void SetSavedEnergyDateTime(DateTime start) override {
        Change(Data.SavedEnergyDateTime, start);
    }
    Reminders GetReminders() const override;
    void SetThreeNotificationTimeStamp(std::int64_t generator, std::int64_t cooking,
                                       std::int64_t chestOpen) override;
    bool GetEverShowedPleaseEnableNotificationMenu() const override {
        return Data.everShowedPleaseEnableNotificationMenu;
    }
    void SetEverShowedPleaseEnableNotificationMenu(bool shown) override {
        Change(Data.everShowedPleaseEnableNotificationMenu, shown);
    }
    bool GetGuide_50_2ForcePutRestorationPotionOnTop() const {
        return Data.guide_50_2ForcePutRestorationPotionOnTop;
    }
    void SetGuide_50_2ForcePutRestorationPotionOnTop(bool on) {
        Change(Data.guide_50_2ForcePutRestorationPotionOnTop, on);
    }

    // ---- Storage: slots
    //
    // Filled slots stand before the empty ones. What is returned is a copy.

    std::vector<int> GetStorageIDList() override;  // 0 for an empty slot
    std::vector<std::string> GetStorageSaveDataList() override;
    // The slots' props; an empty slot has no data.
    const std::vector<PropSavedData>& GetPropsInBoxList();
    int GetStorageRecentNum() const override;
    void PrepareStorageSaveDataList();  // at the map's preload, so that the board opens quickly
    void CompactStorage();              // closes the gaps
    void AddPropToStorage(const PropSavedData& prop) override;
    // Writes some slots; false when they do not fit.
    bool SaveStorageSaveData(const std::vector<PropSavedData>& slots, int startIndex) override;
    void RemovePropFromStorage(int index) override;
    // For whoever changed a slot's data in place.
    PropSavedData& GetPropInBox(int index);
    void SavePropSaveDataOfTargetIndexBackToString(int index) override;
    void SetAllStorageData(const std::vector<InfoForSortStorage>& sorted);

    // ---- Storage: capacity, automatic merging

    int GetStorageCapacity() const override { return Data.storageCapacity; }
    int GetDiaUnlockStorageSlotNum() const override { return Data.diaUnlockStorageSlotNum; }
    int GetLevelUnlockStorageSlotNum() const override {
        return Data.levelUnlockStorageSlotNum + Data.notAnimatedLevelUnlockStorageSlotNum;
    }
    int GetNeedAnimateStorageSlotNum() const override {
        return Data.notAnimatedLevelUnlockStorageSlotNum + Data.notAnimatedItemUnlockStorageSlotNum;
    }
    void ExpandStorageCapacityByDia() override;
    void ExpandStorageCapacityByLevel() override;
    void ExpandStorageCapacityByItem() override;
    bool IsStorageUnlockLevel(int level) const override;
    bool ExceedMaximumExpandByLevelAndDia() const;
    void MarkLevelAndItemUnlockSlotAnimated() override;
    bool GetStorageAutoMerge() const { return Data.storageAutoMerge; }
    void SetStorageAutoMerge(bool on) { Change(Data.storageAutoMerge, on); }
    void TriggerAutoMerge();  // joins equal props until none are left, if it is switched on

    // ---- Storage: the page for the highest generators, one slot for each

    std::vector<std::string> GetStorageSpecialPageSaveDataList() const {
        return Data.storageSpecialPageSaveDataList;
    }
    bool IsOnStorageSpecialPage(int propID) const;
    int GetStorageSpecialPageAvailableNum() const;
    SlotSet<int> GetStorageSpecialPagePropIDSet() const override;
    int GetStorageSpecialPageNextSilverPlateNum() const;  // -1 when every slot is open
    int GetCurrentStorageSpecialPagePropNum() const;
    // Whether the prop's own slot is open and empty; AddPropToStorage then puts it there.
    bool TestSaveToStorageSpecialPage(int propID) override;
    bool TrySaveToStorageSpecialPage(const PropSavedData& data);
    void RemovePropFromStorageSpecialPage(int index);
    // The last slot whose generator made others useless; whether one has opened since. See
    // AutoRecycling.h.
    int GetLastAutoRecycleIndex() const { return Data.lastAutoRecycleIndex; }
    bool GetNeedShowAutoRecyclePanel() const;
    // Each slot that has opened takes its generator, whose series leaves the generator storage.
    // `extraUses`: what the generators that it replaces had, by its id.
    void FillNewSpecialPageSlots(const SlotMap<int, int>& extraUses);

    // ---- Props that wait to be put on the board

    bool CheckHasAdditionalPropId() const override;
    std::vector<int> GetAllAdditionalPropIds() const override;  // one entry for each prop
    SlotSet<int> GetAllAdditionalPropIDHashset() const override;
    // In the order in which they are offered: what the tutorial needs, then what leads to
    // generators that the player never had, then the rest. Without counts there is an entry for
    // each prop.
    std::vector<int> GetSortedWaitingPropList(std::vector<int>& counts) override;
    void AddAdditionalPropIdFirst(int propId) override;
    void RemoveFirstPropWithID(int propId) override;
    void InitWaitingPropIdList() override;  // a new player's
    void DEBUG_ClearWaitingPropIdList();
    // Granted, but its icon still flies: it joins the others when that lands.
    void AddExtraAdditionalPropID(int propId) override;
    bool SyncAllExtraAdditionalPropIDs() override;
    bool SyncSpecificExtraAdditionalPropID(const MergeItemData& item) override;
    // A save may hold what is no prop any more. Needs the tables. Returns how many of
    // which prop were dropped.
    std::map<int, int> DropUnknownWaitingProps();
    // From level 15 on they are kept sorted.
    void TryStartUseNewWaitingPropListIfNot();
    // What the tutorial needs on top; -1 for none.
    void SetForcePutOnTopProp(int propId) { forcePutOnTopPropID = propId; }
    void ClearForcePutOnTopProp() { forcePutOnTopPropID = -1; }
    int GetForcePutOnTopProp() const { return forcePutOnTopPropID; }

    // ---- Generator storage: parts of level 1 to 3 become generators of level 4

    static constexpr int GeneratorStorageScorePerProp = 8;
    static constexpr int GeneratorStorageUnlockSingleWave = 87;
    bool IsGeneratorStorageEnabled() const { return Data.useNewGeneratorStorageData; }
    // Switches it on once the player has come far enough.
    void CheckGeneratorStorageAtMap();
    // Whether a prop can go there. Not one of a series that was recycled: nobody would see it
    // again.
    bool IsGeneratorStorageMaterial(int propId) const;
    bool IsGeneratorStorageMaterial(const MergePropData* row) const;
    // Its best generator has left for the special page, and its parts are of no use any more.
    bool IsGeneratorStorageSeriesHidden(int seriesId) const;
    // False when it is no material: it then stays where it is.
    bool TryAddGeneratorStorageMaterial(int propId, int count, bool playerInitiated);
    // Tells analytics, with how far the player is.
    void RecordGeneratorStorageEvent(const std::string& eventName, int propId) const;
    // What its page shows, in order: generators or instruments.
    std::vector<MergeGeneratorStorageData> GetVisibleGeneratorStorage(bool isGenerator);
    int GetGeneratorStoragePropId(int seriesId, int level) const;  // 0 without one
    // Whether the materials that are held would give one more prop.
    static bool CanCraftGeneratorStorageProp(const MergeGeneratorStorageData& entry);
    // Turns one stored material into points toward the next prop of level 4. False without one.
    bool TryUseGeneratorStorageMaterial(int seriesId, int level);
    // Takes out the finished props; the caller credits them.
    std::vector<MergeItemData> CollectGeneratorStorageRewards();

    // ---- Bubbles

    // Merges into what the orders need owe the player a discounted bubble, so many times for each
    // prop. BubbleManager says how many.
    void SetPropLimitToProduceDiscountBubble(const SlotMap<int, int>& limits) {
        Change(Data.propLimitToProduceDiscountBubble, limits);
    }
    bool IsMustDropBubbleProp(int propID) const;
    void RecordDiscountBubbleGenerated(int propID);
    // The same for bubbles at their full price.
    void SetPropLimitToForceProduceBubble(const SlotMap<int, int>& limits) {
        Change(Data.propLimitToForceProduceBubble, limits);
    }
    void LowerPropLimitToForceProduceBubble(const SlotMap<int, int>& needed);
    bool IsFroceProduceBubbleProp(int propID) const;
    void RecordForceProduceBubbleGenerated(int propID);
    // What the player paid for a bubble lately, in diamonds.
    void RecordBubblePurchase(int value);
    int GetMaxPurchaseIn7Days();
    void RefreshBubblePurchases();  // on a new day

    // ---- Frozen props

    std::int64_t GetLastFrozenPropGenerateTimestamp() const {
        return Data.lastFrozenPropGenerateTimestamp;
    }
    void SetLastFrozenPropGenerateTimestamp(std::int64_t value) {
        Change(Data.lastFrozenPropGenerateTimestamp, value);
    }
    int GetTodayFrozenPropGeneratedNum() const { return Data.todayFrozenPropGeneratedNum; }
    void AddTodayFrozenPropGeneratedNum(int value);
    // The energy to be spent before the next one, by what the player had on the day's first board.
    int GetFrozenPropEnergyThreshold() const { return Data.frozenPropEnergyThreshold; }
    bool IsFrozenPropEnergyThresholdOutOfDate() const {
        return Data.frozenPropEnergyThresholdOutOfDate;
    }
    void SetFrozenPropEnergyThreshold(int energy);
    int GetFrozenPropTargetPropID() const { return Data.frozenPropTargetPropID; }
    int GetFrozenPropChainPosition() const { return Data.frozenPropChainPosition; }
    std::int64_t GetFrozenPropTargetCooldownEndTimestamp() const {
        return Data.frozenPropTargetCooldownEndTimestamp;
    }
    bool HasFrozenPropTarget() const { return Data.frozenPropTargetPropID > 0; }
    bool CanSelectNewFrozenPropTarget() const;
    void SetFrozenPropTarget(int targetPropID);
    void SetFrozenPropChainPosition(int position) {
        Change(Data.frozenPropChainPosition, position);
    }
    void ResetFrozenPropTarget(int cooldownSeconds);
    void DebugResetFrozenPropTargetAndCooldown() { SetFrozenPropTarget(0); }
    void ResetFrozenProp();  // on a new day

    // ---- What generators give

    // -1 when the generator gives nothing.
    int GetNextPropToGenerator(int propID, bool isAutoGenerator);
    // The fixed first outputs of a series; less than 0 when there are none left.
    int GetForceGenerateID(int series) override;
    int GetEnergyMultiplier() const { return Data.energyMultiplier; }
    void SetEnergyMultiplier(int newMultiplier);
    std::int64_t GetTempMultiEnergyEndTimestamp() const { return Data.tempMultiEnergyEndTimestamp; }
    void SetTempMultiEnergyEndTimestamp(std::int64_t value) {
        Change(Data.tempMultiEnergyEndTimestamp, value);
    }
    int GetTempMultiEnergyTarget();
    void SetTempMultiEnergyTarget(int level) { Change(Data.tempMultiEnergyTarget, level); }
    std::int64_t GetLastFreeTempMultiEnergyStartTimestamp();
    void SetLastFreeTempMultiEnergyStartTimestamp(std::int64_t value) {
        Change(Data.lastFreeTempMultiEnergyStartTimestamp, value);
    }

    // ---- The prop book: what the player has had

    bool SetPropHasGenerated(int propID) override;  // true for the first time
    bool CheckPropHasGenerated(int propID) const override;
    bool CheckPropHasClaimedIllustrationReward(int propID) const override;
    bool ShowIllustrationRedPoint() const override { return !Data.propHasGeneratedIDList.empty(); }
    bool SetPropHasClaimedIllustrationRewardList(int propID) override;
    void ClearAllPropHasGeneratedIDList() override;
    void Debug_ResetAllIllustrationRewardClaimState() override;

    // ---- Records of other features

    int GetCurrentMurmelTaskID() const { return Data.currentMurmelTaskID; }
    void SetCurrentMurmelTaskID(int value) { Change(Data.currentMurmelTaskID, value); }
    bool GetUseMurmelTask();
    // What the story's orders still pay, from the present one on.
    MergeItemData GetRestingMurmelTaskTotalReward() const;
    void FinishAllMurmelTask() { SetCurrentMurmelTaskID(-55); }

    int GetRecentBubbleSalePopupScheduleID() const { return Data.recentBubbleSalePopupScheduleID; }
    void RecordBubbleSalePopup(int scheduleID) {
        Change(Data.recentBubbleSalePopupScheduleID, scheduleID);
    }
    int GetSpecialPreservedBubbleSaleScheduleID() const {
        return Data.specialPreservedBubbleSaleScheduleID;
    }
    void SetSpecialPreservedBubbleSaleScheduleID(int scheduleID) {
        Change(Data.specialPreservedBubbleSaleScheduleID, scheduleID);
    }

    // The fever ended while the board was closed: what it cooked faster is added when the board is
    // loaded. `Take` answers it once.
    struct FeverSpeedUp {
        std::int64_t start = 0, end = 0;
        std::vector<int> instrumentIDs;
    };
    void CacheFeverModeSpeedUp(const FeverSpeedUp& speedUp);
    std::optional<FeverSpeedUp> TakeFeverModeSpeedUp();

    // Counts the orders of the player's first week, and reports when they reach certain numbers.
    void RecordCompletedTaskForAdValueOrder168h();

private:
    void Repair(MergeModelData& data) const override;
    bool IsWorthSalvaging() const override { return true; }

    // Storage
    std::vector<PropSavedData>& Slots();
    const std::vector<int>& SlotIDs();
    void PadStorage();
    void ExpandStorageCapacity();
    bool CanAutoMerge(int propID);
    bool MergeSlots(int from, int to);
    int PadSpecialPage();  // the number of its open slots
    int FindSpecialPageSlot(int propID) const;

    // Waiting props
    void AddWaitingProp(int propId);
    void TryUpdatePriorityList(int newlyGeneratedProp);

    // Generator storage
    void EnsureGeneratorStorageData();
    MergeGeneratorStorageData* FindGeneratorStorage(int seriesId);
    bool MarkGeneratorStorageSeriesDiscovered(int propId);
    void HideRecycledGeneratorStorageSeries(int seriesId);

    void UseBubble(SlotMap<int, int>& limits, int propID, const char* operation);

    // Derived from the record and the tables when it is first needed.
    struct Derived;
    Derived& GetDerived() const;
    mutable std::shared_ptr<Derived> derived;
    int forcePutOnTopPropID = -1;
};
