// Plain answers, as if no prop did anything.
#include "merge/board/MergeComponent.h"
#include "merge/board/SavedData.h"
#include "player/items/MergeItemData.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropMergeData.h"

// Answers questions about the boards with fixed neutral values: false, 0, null or an empty result,
// whatever the arguments are. The methods without a result change nothing, and neither props nor
// squares are read. The exception is GetMergeRouteData at the end, which looks into a data table.
// Callers therefore have to take null and 0 as ordinary answers, and must not count on output
// arguments being filled in.
bool MergeComponent::CountsAsAvailableBoardProp(const PropLogic* prop) {
    return false;
}
bool MergeComponent::CanSubmitPropForMergeTask(const PropLogic* prop) {
    return false;
}
// Neither the id nor the index is checked, so an index outside the storage gets the same false as
// a valid one.
bool MergeComponent::CanSubmitStoragePropForMergeTask(int propId, int storageIndex) const {
    return false;
}
// The map is neither filled nor cleared. Counts the caller had in it stay: a map that comes in
// with 3 for some id goes out with 3.
void MergeComponent::GetAllPropNumOnChessboardAndStorageAndInstrumentMaterial(
    SlotMap<int, int>& resultDic, bool ignoreInstrumentIfCooking) const {}
void MergeComponent::ExternalGetAllPropNumOnChessboardAndStorageAndInstrumentMaterial(
    SlotMap<int, int>& resultDic) const {}
void MergeComponent::GetAllPropNumForMergeTask(SlotMap<int, int>& resultDic) const {}
int MergeComponent::GetPropNumForMergeTask(int propId) const {
    return 0;
}
// An empty list of targets also gives false, not the true that a check of all its members would
// give.
bool MergeComponent::CanSubmitMergeTaskTargets(const std::vector<MergeItemData>& targets) const {
    return false;
}
int MergeComponent::GetPropNumOnChessboardAndStorage(int propId, bool isAvailable) const {
    return 0;
}
// notInStorageNum is not written, so the caller must give it a value before the call and will find
// that same value afterwards.
int MergeComponent::GetPropNumOnChessboardAndStorageOrInInstrument(int propId,
                                                                   int& notInStorageNum) const {
    return 0;
}
// Null means that no such prop was found, so the result has to be tested before use.
PropLogic* MergeComponent::GetPropOnChessboard(int propId, bool isAvailable) const {
    return nullptr;
}
// The list is a new, empty one that belongs to the caller; a loop over it simply does not run.
PropList MergeComponent::GetPropListOnChessboard(int propId, bool isAvailable) const {
    return {};
}
PropList MergeComponent::GetPropListOnChessboardForMergeTask(int propId) const {
    return {};
}
PropList MergeComponent::GetAllPropOnChessboard(bool isAvailable) const {
    return {};
}
PropLogic* MergeComponent::FindFirstPropByPropID(int propId) const {
    return nullptr;
}
PropLogic* MergeComponent::FindFirstPropByPropID_CookFinished(int propId) const {
    return nullptr;
}
PropList MergeComponent::GetPropsOfBoard(MergeComponentType type, int propId) const {
    return {};
}
// None of the three switches changes the outcome, which is a result in its initial state.
MergeComponent::PropGroups MergeComponent::GetPropDicOnChessboard(
    bool ignoreOccupiedMaker, bool igonreNotFullBox, bool excludeGeneratorStorageMaterials) const {
    return {};
}
PropList MergeComponent::GetCanMergePropsOnChessboard(const Square* startSquare) const {
    return {};
}
// The answer is 0 even for an id that GetMergeRouteData finds a row for; the two do not consult
// each other.
int MergeComponent::GetMergeRouteId(int propId) const {
    return 0;
}
std::vector<int> MergeComponent::GetMergeRouteList(int propId) const {
    return {};
}
int MergeComponent::GetPropRank(int propId) const {
    return 0;
}
bool MergeComponent::PropMergeRouteOnlyHaveOneLevel(int propId) const {
    return false;
}
// An id of 0 stands for no prop, just as SeedMainBoard lays down only ids above 0. It should not
// be handed on to GenerateProp as a real id.
int MergeComponent::GetNextRankPropID(int propId) const {
    return 0;
}
// The text keeps what it showed before the call, so a reused label still carries its former words.
void MergeComponent::SetPropNameToTextLocalize(LocalizedText& text,
                                               const MergePropData& propData) const {}
std::vector<int> MergeComponent::GetLowestPropGenerator(int propId) const {
    return {};
}
PropLogic* MergeComponent::GetHighestCanGenerateTargetSeriesGenerator(
    int series, bool evenAcceptNoCapacityGenerator) const {
    return nullptr;
}
PropLogic* MergeComponent::GetHighestCanGenerateTargetSeries_ConversionProp(int series) const {
    return nullptr;
}
PropLogic* MergeComponent::GetHighestLevelGenerator() const {
    return nullptr;
}
int MergeComponent::GetConversionPropIDFromSeries(int series) const {
    return 0;
}
void MergeComponent::RecordHighestGeneratorLevel() const {}
// The pairs for starting and ending a drag keep nothing between them. An end without a start, or
// two starts in a row, leaves the board as it was.
void MergeComponent::OnAddTimesPropDragStart(PropLogic& dragged) {}
void MergeComponent::OnAddTimesPropDragEnd() {}
void MergeComponent::OnScissorsPropDragStart(PropLogic& dragged) {}
void MergeComponent::OnScissorsPropDragEnd() {}
void MergeComponent::OnWildCardPropDragStart(PropLogic& dragged) {}
void MergeComponent::OnWildCardPropDragEnd() {}
void MergeComponent::OnRestorationPotionPropDragStart(PropLogic& dragged) {}
void MergeComponent::OnRestorationPotionPropDragEnd() {}
void MergeComponent::OnDuplicateCameraPropDragStart(PropLogic& dragged) {}
void MergeComponent::OnDuplicateCameraPropDragEnd() {}
void MergeComponent::OnSingleAcceleratorDragStart(PropLogic& dragged) {}
void MergeComponent::OnSingleAcceleratorDragEnd() {}
void MergeComponent::FullBoardAccelerate(const Square& orientSquare, int increaseNum) {}
// A caller that obeys this check stops here and does not get as far as MagicWandAddTimes.
bool MergeComponent::MagicWandPreCheck() const {
    return false;
}
void MergeComponent::MagicWandAddTimes(int randomTimes) {}
// The callback is not run, neither now nor later, so no step that has to happen may depend on it
// alone.
void MergeComponent::VortexAllProps(Transform& target, Transform& former, Action<> callback) {}
void MergeComponent::AnimateAllBoxBrokenEffect(int level) {}
void MergeComponent::FreezeAllBubbleCountDown() {}
void MergeComponent::ResumeAllBubbleCountDown() {}
// The limit is not compared with anything: with maxBubbleCount at 5 and no bubble on the board the
// answer is still false.
bool MergeComponent::IfCanGenerateANewBubbleOf(int propID, int maxBubbleCount,
                                               int adsBoxPropID) const {
    return false;
}
bool MergeComponent::CheckIfNeedToTriggerTurboPack(const PropLogic& clicked) {
    return false;
}
// Arrays have a fixed size, so this is five ids of 0 and not an empty list. Asking for empty()
// gives false; callers have to look at the ids themselves. The two methods below give six zeros in
// the same way.
std::array<int, 5> MergeComponent::GetRandomDailyPropArea1IDs() const {
    return {};
}
std::array<int, 6> MergeComponent::GetRandomDailyPropArea2IDs() const {
    return {};
}
std::array<int, 6> MergeComponent::GetRandomDailyPropArea2IDsByMergeTask() const {
    return {};
}
void MergeComponent::SortProp(bool useTypeSeriesLevel) {}
// False regardless of what the storage holds, and its order stays as it is.
bool MergeComponent::SortStorageProp() {
    return false;
}
PropLogic* MergeComponent::GetWeakHintPutIntoStoragePropLogicIfFull(
    const SlotMap<int, int>& taskNeededSeriesIDToHighestLevelDic) const {
    return nullptr;
}
PropLogic* MergeComponent::GetFirstNotYetGetRewardMaxLevelProp(bool ignoreAttachment) const {
    return nullptr;
}
PropLogic* MergeComponent::GetFirstActivityBoardBubble(bool ignoreAttachment) const {
    return nullptr;
}
PropLogic* MergeComponent::GetFirstLevelMaxCollectableProp(bool ignoreAttachment) const {
    return nullptr;
}
PropLogic* MergeComponent::GetFirstOpenedChestOrType121(bool ignoreAttachment) const {
    return nullptr;
}
PropLogic* MergeComponent::GetFirstCloverProp(bool ignoreAttachment) const {
    return nullptr;
}
PropLogic* MergeComponent::FindGatePropOnBoard() const {
    return nullptr;
}
PropLogic* MergeComponent::GetPropLogicAlreadyCookingTarget(int propId) const {
    return nullptr;
}
PropLogic* MergeComponent::GetPropLogicAlreadyCookedTarget(int propId) const {
    return nullptr;
}
PropLogic* MergeComponent::GetPropLogicReadyToCookTarget(int propId) const {
    return nullptr;
}
PropLogic* MergeComponent::GetFirstPropLogicInSeriesIDContainingTargetProp(int instrumentSeries,
                                                                           int propID) const {
    return nullptr;
}
// Both values of toFindCookedTarget give the same answer, so false does not tell a dish that is
// cooking from one that is finished.
bool MergeComponent::StorageAlreadyCookedOrCookingTarget(const DTMergeLevelGoodsCookingData& recipe,
                                                         bool toFindCookedTarget) const {
    return false;
}
// The list finished is left as it came, including props that an earlier call put there, and the
// number returned does not count them.
int MergeComponent::GetCookingOrCookingFinishedPropOnChessboard(int propId,
                                                                PropList& finished) const {
    return 0;
}
int MergeComponent::GetCookingOrCookingFinishedTargetPropNum(int propId) const {
    return 0;
}
MergeComponent::InstrumentCounts
MergeComponent::GetAllCookingOrCookingFinishedPropNumAndReadyToCookPropNumOnChessboard() const {
    return {};
}
PropLogic* MergeComponent::GetHighestCanUseToCookTargetReceipeInstrument(int materialID,
                                                                         int instrumentSeries,
                                                                         int receipeID) const {
    return nullptr;
}
// The recipe and the material play no part; the choice comes back in its initial state, so its
// contents need a test before use.
MergeComponent::InstrumentChoice MergeComponent::GetCookingInstrumentsOfTargetType(
    const DTMergeLevelGoodsCookingData& recipe, int materialPropID) const {
    return {};
}
// Start times stay as they are, even for the instruments listed, and the order of the two fever
// times does not matter.
void MergeComponent::ManipulateStartCookingTime_WhenExitFeverMode(
    std::int64_t feverStart, std::int64_t feverEnd, const std::vector<int>& instrumentIDs) {}

// Null has two causes: the table is not there, or the lookup gives no row for the id. The caller
// cannot tell them apart. The row is a pointer into the table's data, to be read and not deleted.
const PropMergeData* MergeComponent::GetMergeRouteData(int propId) const {
    auto* routes = TableOf<DTMergePropMergeData>();
    return routes ? routes->GetDataRowContainingTargetPropID(propId) : nullptr;
}
