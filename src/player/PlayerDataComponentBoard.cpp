// Orders, waiting props, storage and prop book: what the main board keeps.
#include "engine/base/SlotSet.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/BoardRecords.h"
#include "tables/items/MergeItemData.h"

namespace {
BoardRecords& Board() {
    return BoardRecords::Get();
}

// Events are delivered later, so that whoever hears them finds the change made.
void Tell(CommonEventType type) {
    if (GameManager::Event) GameManager::Event->Fire(type);
}
}  // namespace

bool PlayerDataComponent::ShowShopEntrance() const {
    return Board().IsOrderFinished(10804) || Board().IsOrderFinished(10805) ||
           Board().IsOrderFinished(10806);
}

void PlayerDataComponent::SyncSpecificExtraAdditionalPropID(const MergeItemData& item) {
    // Some may have joined although not all that the item stands for were there.
    const auto before = Board().GetAllAdditionalPropIds().size();
    Board().SyncSpecificExtraAdditionalPropID(item);
    if (Board().GetAllAdditionalPropIds().size() != before && GameManager::Event)
        GameManager::Event->Fire(AdditionalPropAddEventArgs{});
}

void PlayerDataComponent::AddPropToStorage(const PropSavedData& prop) {
    Tell(CommonEventType::StorageNumChangeEvent);
    Board().AddPropToStorage(prop);
}
bool PlayerDataComponent::SaveStorageSaveData(const std::vector<PropSavedData>& slots,
                                              int startIndex) {
    Tell(CommonEventType::StorageNumChangeEvent);
    return Board().SaveStorageSaveData(slots, startIndex);
}
void PlayerDataComponent::RemovePropFromStorage(int index) {
    Tell(CommonEventType::StorageNumChangeEvent);
    Board().RemovePropFromStorage(index);
}
void PlayerDataComponent::ExpandStorageCapacityByDia() {
    Board().ExpandStorageCapacityByDia();
    Tell(CommonEventType::ExpandStorageEvent);
}
void PlayerDataComponent::ExpandStorageCapacityByItem() {
    Board().ExpandStorageCapacityByItem();
    Tell(CommonEventType::ExpandStorageEvent);
}

int PlayerDataComponent::GetOrderSingleWaveRewardIndex() const {
    return Board().GetOrderSingleWaveRewardIndex();
}
int PlayerDataComponent::GetOrderSingleWaveRewardProgress() const {
    return Board().GetOrderSingleWaveRewardProgress();
}
int PlayerDataComponent::GetOrderMultiWaveRewardProgress() const {
    return Board().GetOrderMultiWaveRewardProgress();
}
void PlayerDataComponent::SetOrderSingleWaveRewardIndexAndProgress(int index, int progress) {
    Board().SetOrderSingleWaveRewardIndexAndProgress(index, progress);
}
void PlayerDataComponent::AddOrderMultiWaveRewardProgress() {
    Board().AddOrderMultiWaveRewardProgress();
}
void PlayerDataComponent::ResetOrderMultiWaveRewardProgress() {
    Board().ResetOrderMultiWaveRewardProgress();
}
std::string PlayerDataComponent::GetCurrentMergeTaskIds() const {
    return Board().GetCurrentMergeTaskIds();
}
void PlayerDataComponent::SetCurrentMergeTaskIds(const std::string& ids) {
    Board().SetCurrentMergeTaskIds(ids);
}
std::string PlayerDataComponent::GetFinishedMergeTaskIds() const {
    return Board().GetFinishedMergeTaskIds();
}
void PlayerDataComponent::SetFinishedMergeTaskIds(const std::string& ids) {
    Board().SetFinishedMergeTaskIds(ids);
}
DateTime PlayerDataComponent::GetSavedEnergyDateTime() const {
    return Board().GetSavedEnergyDateTime();
}
void PlayerDataComponent::SetSavedEnergyDateTime(DateTime start) {
    Board().SetSavedEnergyDateTime(start);
}
int PlayerDataComponent::GetForceGenerateID(int seriesID) {
    return Board().GetForceGenerateID(seriesID);
}
std::string PlayerDataComponent::GetSavedPropDistributedMap() const {
    return Board().GetSavedPropDistributedMap();
}
void PlayerDataComponent::SetSavedPropDistributedMap(const std::string& map) {
    Board().SetSavedPropDistributedMap(map);
}
void PlayerDataComponent::SetThreeNotificationTimeStamp(std::int64_t generator,
                                                        std::int64_t cooking,
                                                        std::int64_t chestOpen) {
    Board().SetThreeNotificationTimeStamp(generator, cooking, chestOpen);
}
bool PlayerDataComponent::GetEverShowedPleaseEnableNotificationMenu() const {
    return Board().GetEverShowedPleaseEnableNotificationMenu();
}
void PlayerDataComponent::SetEverShowedPleaseEnableNotificationMenu(bool shown) {
    Board().SetEverShowedPleaseEnableNotificationMenu(shown);
}
bool PlayerDataComponent::CheckHasAdditionalPropId() const {
    return Board().CheckHasAdditionalPropId();
}
std::vector<int> PlayerDataComponent::GetAllAdditionalPropIds() const {
    return Board().GetAllAdditionalPropIds();
}
SlotSet<int> PlayerDataComponent::GetAllAdditionalPropIDHashset() const {
    return Board().GetAllAdditionalPropIDHashset();
}
std::vector<int> PlayerDataComponent::GetSortedWaitingPropList(std::vector<int>& counts) const {
    return Board().GetSortedWaitingPropList(counts);
}
void PlayerDataComponent::AddAdditionalPropIdFirst(int propId) {
    Board().AddAdditionalPropIdFirst(propId);
}
void PlayerDataComponent::AddExtraAdditionalPropID(int propId) {
    Board().AddExtraAdditionalPropID(propId);
}
void PlayerDataComponent::RemoveFirstPropWithID(int propId) {
    Board().RemoveFirstPropWithID(propId);
}
void PlayerDataComponent::InitWaitingPropIdList() {
    Board().InitWaitingPropIdList();
}
bool PlayerDataComponent::TestSaveToStorageSpecialPage(int propID) const {
    return Board().TestSaveToStorageSpecialPage(propID);
}
std::vector<int> PlayerDataComponent::GetStorageIDList() const {
    return Board().GetStorageIDList();
}
std::vector<std::string> PlayerDataComponent::GetStorageSaveDataList() const {
    return Board().GetStorageSaveDataList();
}
int PlayerDataComponent::GetStorageRecentNum() const {
    return Board().GetStorageRecentNum();
}
int PlayerDataComponent::GetStorageCapacity() const {
    return Board().GetStorageCapacity();
}
SlotSet<int> PlayerDataComponent::GetStorageSpecialPagePropIDSet() const {
    return Board().GetStorageSpecialPagePropIDSet();
}
int PlayerDataComponent::GetDiaUnlockStorageSlotNum() const {
    return Board().GetDiaUnlockStorageSlotNum();
}
int PlayerDataComponent::GetLevelUnlockStorageSlotNum() const {
    return Board().GetLevelUnlockStorageSlotNum();
}
int PlayerDataComponent::GetNeedAnimateStorageSlotNum() const {
    return Board().GetNeedAnimateStorageSlotNum();
}
void PlayerDataComponent::SavePropSaveDataOfTargetIndexBackToString(int index) {
    Board().SavePropSaveDataOfTargetIndexBackToString(index);
}
void PlayerDataComponent::MarkLevelAndItemUnlockSlotAnimated() {
    Board().MarkLevelAndItemUnlockSlotAnimated();
}
bool PlayerDataComponent::ShowIllustrationRedPoint() const {
    return Board().ShowIllustrationRedPoint();
}
bool PlayerDataComponent::CheckPropHasGenerated(int propID) const {
    return Board().CheckPropHasGenerated(propID);
}
bool PlayerDataComponent::CheckPropHasClaimedIllustrationReward(int propID) const {
    return Board().CheckPropHasClaimedIllustrationReward(propID);
}
bool PlayerDataComponent::SetPropHasGenerated(int propID) {
    return Board().SetPropHasGenerated(propID);
}
void PlayerDataComponent::ClearAllPropHasGeneratedIDList() {
    Board().ClearAllPropHasGeneratedIDList();
}
bool PlayerDataComponent::SetPropHasClaimedIllustrationRewardList(int propID) {
    return Board().SetPropHasClaimedIllustrationRewardList(propID);
}
void PlayerDataComponent::Debug_ResetAllIllustrationRewardClaimState() {
    Board().Debug_ResetAllIllustrationRewardClaimState();
}
