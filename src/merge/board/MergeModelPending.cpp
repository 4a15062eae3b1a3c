// Plain answers, as if no prop did anything.
#include "merge/board/MergeModel.h"

#include <algorithm>

// The list is returned by value and is a new one on each call, so a caller may change it without
// touching Data.
std::vector<int> MergeModel::GetStorageIDList() {
    return {};
}
std::vector<std::string> MergeModel::GetStorageSaveDataList() {
    return {};
}
// The result is a reference, so the empty list is static: a local one would be gone before the
// caller could read it.
const std::vector<PropSavedData>& MergeModel::GetPropsInBoxList() {
    static const std::vector<PropSavedData> none;
    return none;
}
int MergeModel::GetStorageRecentNum() const {
    return 0;
}
void MergeModel::PrepareStorageSaveDataList() {}
void MergeModel::AddPropToStorage(const PropSavedData& prop) {}
// False for any slots and any start index; neither argument is read, and Data stays as it is.
bool MergeModel::SaveStorageSaveData(const std::vector<PropSavedData>& slots, int startIndex) {
    return false;
}
void MergeModel::RemovePropFromStorage(int index) {}
// Every index gives the same static object, and it can be written to: what one caller stores in it
// is still there for the next, whatever index that one asks for.
PropSavedData& MergeModel::GetPropInBox(int index) {
    static PropSavedData none;
    return none;
}
void MergeModel::SavePropSaveDataOfTargetIndexBackToString(int index) {}
void MergeModel::SetAllStorageData(const std::vector<InfoForSortStorage>& sorted) {}
void MergeModel::ExpandStorageCapacityByDia() {}
void MergeModel::ExpandStorageCapacityByLevel() {}
void MergeModel::ExpandStorageCapacityByItem() {}
bool MergeModel::IsStorageUnlockLevel(int level) const {
    return false;
}
bool MergeModel::ExceedMaximumExpandByLevelAndDia() const {
    return false;
}
void MergeModel::MarkLevelAndItemUnlockSlotAnimated() {}
void MergeModel::TriggerAutoMerge() {}
int MergeModel::GetStorageSpecialPageAvailableNum() const {
    return 0;
}
// Empty, in agreement with the count of 0 from GetCurrentStorageSpecialPagePropNum. Whoever
// changes one of the two has to keep them in step.
SlotSet<int> MergeModel::GetStorageSpecialPagePropIDSet() const {
    return {};
}
int MergeModel::GetStorageSpecialPageNextSilverPlateNum() const {
    return 0;
}
int MergeModel::GetCurrentStorageSpecialPagePropNum() const {
    return 0;
}
bool MergeModel::TestSaveToStorageSpecialPage(int propID) {
    return false;
}
// Gives the same answer as TestSaveToStorageSpecialPage, so asking first and then saving cannot
// disagree.
bool MergeModel::TrySaveToStorageSpecialPage(const PropSavedData& data) {
    return false;
}
void MergeModel::RemovePropFromStorageSpecialPage(int index) {}
// False matches the empty results of GetAllAdditionalPropIds and GetAllAdditionalPropIDHashset;
// the three have to change together.
bool MergeModel::CheckHasAdditionalPropId() const {
    return false;
}
std::vector<int> MergeModel::GetAllAdditionalPropIds() const {
    return {};
}
SlotSet<int> MergeModel::GetAllAdditionalPropIDHashset() const {
    return {};
}
// `counts` is not written, not even cleared. Entries that the caller had in it stay there beside
// an empty result, so it should be passed in empty.
std::vector<int> MergeModel::GetSortedWaitingPropList(std::vector<int>& counts) {
    return {};
}
void MergeModel::AddAdditionalPropIdFirst(int propId) {}
void MergeModel::RemoveFirstPropWithID(int propId) {}
void MergeModel::InitWaitingPropIdList() {}
void MergeModel::DEBUG_ClearWaitingPropIdList() {}
void MergeModel::AddExtraAdditionalPropID(int propId) {}
bool MergeModel::SyncAllExtraAdditionalPropIDs() {
    return false;
}
bool MergeModel::SyncSpecificExtraAdditionalPropID(const MergeItemData& item) {
    return false;
}
void MergeModel::TryStartUseNewWaitingPropListIfNot() {}
void MergeModel::TryUpdatePriorityList(int newlyGeneratedProp) {}
void MergeModel::CheckGeneratorStorageAtMap() {}
bool MergeModel::MarkGeneratorStorageSeriesDiscovered(int propId) {
    return false;
}
// Both overloads give the same answer, whether a prop is named by its id or by its row; the row is
// not read, so null is accepted here.
bool MergeModel::IsGeneratorStorageMaterial(int propId) const {
    return false;
}
bool MergeModel::IsGeneratorStorageMaterial(const MergePropData* row) const {
    return false;
}
// False tells the caller that nothing was taken in; `count` and `playerInitiated` make no
// difference.
bool MergeModel::TryAddGeneratorStorageMaterial(int propId, int count, bool playerInitiated) {
    return false;
}
void MergeModel::RecordGeneratorStorageEvent(const std::string& eventName, int propId) const {}
void MergeModel::HideRecycledGeneratorStorageSeries(int seriesId) {}
std::vector<MergeGeneratorStorageData> MergeModel::GetVisibleGeneratorStorage(bool isGenerator) {
    return {};
}
int MergeModel::GetGeneratorStoragePropId(int seriesId, int level) const {
    return 0;
}
// Agrees with TryUseGeneratorStorageMaterial, which is false for every series and level.
bool MergeModel::CanCraftGeneratorStorageProp(const MergeGeneratorStorageData& entry) {
    return false;
}
bool MergeModel::TryUseGeneratorStorageMaterial(int seriesId, int level) {
    return false;
}
std::vector<MergeItemData> MergeModel::CollectGeneratorStorageRewards() {
    return {};
}
void MergeModel::ResetPropLimitToProduceDiscountBubble() {}
bool MergeModel::IsMustDropBubbleProp(int propID) const {
    return false;
}
// The second parameter is left untouched along with the answer false, so a caller has to give it a
// value beforehand or read it only after true.
bool MergeModel::IsDowngradedMustDropBubbleProp(int propID,
                                                int& originalMustDropBubblePropID) const {
    return false;
}
void MergeModel::RecordDiscountBubbleGenerated(int propID) {}
void MergeModel::ResetPropLimitToForceProduceBubble() {}
void MergeModel::RefreshPropLimitToForceProduceBubbleAfterTaskSubmitted() {}
bool MergeModel::IsFroceProduceBubbleProp(int propID) const {
    return false;
}
void MergeModel::RecordForceProduceBubbleGenerated(int propID) {}
void MergeModel::RefreshBubblePurchases() {}
void MergeModel::RecordBubblePurchase(int value) {}
int MergeModel::GetMaxPurchaseIn7Days() {
    return 0;
}
void MergeModel::AddTodayFrozenPropGeneratedNum(int value) {}
int MergeModel::GetFrozenPropEnergyThreshold() {
    return 0;
}
bool MergeModel::CanSelectNewFrozenPropTarget() const {
    return false;
}
void MergeModel::SetFrozenPropTarget(int targetPropID) {}
void MergeModel::ResetFrozenPropTarget(int cooldownSeconds) {}
void MergeModel::DebugResetFrozenPropTargetAndCooldown() {}
void MergeModel::ResetFrozenProp() {}
bool MergeModel::GetNeedShowAutoRecyclePanel() const {
    return false;
}
// The info is made with empty braces, so its members have their default values.
MergeStorageAutoRecycleInfo MergeModel::AutoRecycleMergeStorage() {
    return {};
}
int MergeModel::GetNextPropToGenerator(int propID, bool isAutoGenerator) {
    return 0;
}
int MergeModel::GetForceGenerateID(int series) {
    return 0;
}
void MergeModel::SetEnergyMultiplier(int newMultiplier) {}
int MergeModel::GetTempMultiEnergyTarget() {
    return 0;
}
std::int64_t MergeModel::GetLastFreeTempMultiEnergyStartTimestamp() {
    return 0;
}
// Does not look at Data.propHasClaimedIllustrationRewardList, though HadBoard takes an entry in
// that list as a sign of an earlier board.
bool MergeModel::CheckPropHasClaimedIllustrationReward(int propID) const {
    return false;
}
bool MergeModel::SetPropHasClaimedIllustrationRewardList(int propID) {
    return false;
}
// Leaves Data.propHasGeneratedIDList alone: an id recorded by SetPropHasGenerated is still found
// after this call.
void MergeModel::ClearAllPropHasGeneratedIDList() {}
void MergeModel::Debug_ResetAllIllustrationRewardClaimState() {}
bool MergeModel::GetUseMurmelTask() {
    return false;
}
MergeItemData MergeModel::GetRestingMurmelTaskTotalReward() const {
    return {};
}
void MergeModel::RecordCompletedTaskForAdValueOrder168h() {}

// Walks the whole list for an id that is not in it, so the cost grows with the number of recorded
// props.
bool MergeModel::CheckPropHasGenerated(int propID) const {
    return std::ranges::find(Data.propHasGeneratedIDList, propID) !=
           Data.propHasGeneratedIDList.end();
}
// True only the first time an id is recorded. A repeated id returns before the list and the save
// are touched, which keeps the list free of duplicates from here.
bool MergeModel::SetPropHasGenerated(int propID) {
    if (CheckPropHasGenerated(propID)) return false;
    Data.propHasGeneratedIDList.push_back(propID);
    SaveToLocal();
    return true;
}
