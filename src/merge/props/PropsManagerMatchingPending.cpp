// Plain answers, as if no prop did anything.
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"

// Empty whichever flags are set, so a loop over the result does nothing.
PropList PropsManager::GetNeedShowMergeHintProps(bool exitAfterHighPriority,
                                                 bool exitAfterMidHighPrioriy,
                                                 bool exitAfterMidPriority) {
    return {};
}
void PropsManager::WeakHint_FindOutShowMergeHintProps(bool exitAfterHighPriority,
                                                      bool exitAfterMidHighPrioriy,
                                                      bool exitAfterMidPriority) {}
void PropsManager::ShowMergeHintAnim() {}
// Null stands for no prop found, and showHint starts no hint.
PropLogic* PropsManager::FindPropLogicForPuttingIntoStorage(bool showHint) {
    return nullptr;
}
// Computes nothing and leaves matchingStateIsFresh alone; the answers below are constants and do
// not need this call first.
void PropsManager::PreparePropIDMatchingState() {}
int PropsManager::GetTargetPropIDTaskMatchingState(int propId) {
    return 0;
}
bool PropsManager::GetTargetPropIDTaskMatchingState_CanBe3(int propId) {
    return false;
}
// Zero for each id, as in the two counts that follow, so adding the three together also gives 0.
int PropsManager::GetTotalPropNumFromCacheResult(int propId) {
    return 0;
}
int PropsManager::GetCookingFinishedNotTakenTargetPropNumFromCache(int propId) {
    return 0;
}
int PropsManager::GetReadyToCookTargetPropNumFromCache(int propId) {
    return 0;
}
// Callers must test for null here and in the next method before using the prop.
PropLogic* PropsManager::FindPropLogicReadyToCookTaskItem() const {
    return nullptr;
}
PropLogic* PropsManager::FindPropLogicReadyToTakeOut() const {
    return nullptr;
}
// The list is returned by value, so the caller owns it and may change it.
PropsManager::Recipes PropsManager::GetMaterialPropRelatedCookingDataList(int materialId) const {
    return {};
}
PropsManager::Recipes PropsManager::GetAllRelatedCookingDataList() const {
    return {};
}
PropsManager::Recipes PropsManager::GetAllRelatedCookingDataList_WithInputPropList(
    const std::vector<int>& materials) const {
    return {};
}
// The named shortcuts in the header end here: BigDoughRecipe() asks for 200056 and gets null, as
// do the others.
const DTMergeLevelGoodsCookingData* PropsManager::GetRecipe(int productId) const {
    return nullptr;
}
std::vector<PropsManager::PutIntoInstrumentHint>
PropsManager::GetWeakHintToPutIntoInstrumentInfoList() const {
    return {};
}
void PropsManager::AddTaskIDSkipCheckForPropIDMatching(int taskId) {}
void PropsManager::RemoveTaskIDSkipCheckForPropIDMatching(int taskId) {}
void PropsManager::RecordTaskSequence(const std::vector<int>& taskIds) {}
// Returns a reference, so the empty list is static and outlives the call; a plain local would
// leave the reference dangling. Being const, it stays empty whatever RecordTaskSequence is given.
const std::vector<int>& PropsManager::GetTaskIDSequenceList() const {
    static const std::vector<int> none;
    return none;
}
void PropsManager::PrepareMergeTaskNeedPropInfo() {}
// Does not depend on PrepareMergeTaskNeedPropInfo having run.
bool PropsManager::ContainsInMergeTaskNeedPropsIdList(int propId) const {
    return false;
}
// Empty even when there are candidates: {5, 7} gives {}.
std::vector<int> PropsManager::FindOutUsefulPropFromList(const std::vector<int>& candidates) const {
    return {};
}
bool PropsManager::TargetPropIDIsTaskRelated(int propId) const {
    return false;
}
// Zero whatever has been taken already; even a maximum of 3 gives 0.
int PropsManager::GetDistributedMaterialProducibleCountForSort(int productId, int maximum,
                                                               int finishedTaken, int readyTaken) {
    return 0;
}
