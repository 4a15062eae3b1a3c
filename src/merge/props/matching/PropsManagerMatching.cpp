// How the props of the live board serve the orders. Many ask in each frame, so it is worked out
// once, and again when a prop or an instrument has changed.
#include "merge/props/matching/PropsManagerMatching.h"

#include "engine/base/Lists.h"
#include "merge/fronts/CurrentOrders.h"
#include "merge/inventory/Production.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"
#include "tables/GameConfig.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"

namespace {
using Orders = OrderMatching::Orders;

// The member pointer chooses which question decides, so one loop serves both the matching state
// and the needs. Pretended orders go behind the ones that are already in the list.
void AddPretendOrders(Orders& orders, bool (MergeTaskBehaviour::*countsHere)() const) {
    auto& content = CustomContentBehaviourCollection::Instance();
    for (const auto* pretended : content.GetActiveBehaviours<MergeTaskBehaviour>())
        if (const auto* order = pretended->GetFakeMergeTaskData();
            order && (pretended->*countsHere)())
            orders.push_back(order);
}

// As they are when the sequence is of other orders.
Orders InSequence(const Orders& orders, const std::vector<int>& taskIds) {
    Orders sorted;
    // Orders 5 and 7 with the sequence 7, 5 come out as 7, 5. If order 9 is there too, the sizes
    // differ and all three stay as they were, so no order is lost to an outdated sequence.
    for (int id : taskIds) {
        const auto found = std::ranges::find(orders, id, &MergeTaskData::ID);
        if (found == orders.end()) return orders;
        sorted.push_back(*found);
    }
    return sorted.size() == orders.size() ? sorted : orders;
}
}  // namespace

void PropsManager::PreparePropIDMatchingState() {
    if (matchingStateIsFresh) return;
    matchingStateIsFresh = isInitialized;  // else no frame of its own would end that

    Orders orders = CurrentOrders::Get().GetRows();
    AddPretendOrders(orders, &MergeTaskBehaviour::AffectPropIDMatchingState);
    // Comes after the pretended orders are added, so those can be skipped by their ID too.
    std::erase_if(orders, [&](auto* row) { return Contains(matching->skippedTaskIds, row->ID); });
    const MergeComponent& board = *GameManager::Merge;
    OrderMatching::Counts held;
    board.GetAllPropNumOnChessboardAndStorageAndInstrumentMaterial(held, true);
    // The new state replaces the old one before the two hints are looked up, as they depend on the
    // dishes that it has just chosen.
    const OrderMatching& state = matching->state = OrderMatching(
        std::move(held),
        board.GetAllCookingOrCookingFinishedPropNumAndReadyToCookPropNumOnChessboard(), orders);

    // The hint to start cooking is only for players below the level cap. The one to take a dish
    // out, below, has no such limit.
    const bool isNewPlayer = GameManager::PlayerData->GetAnimLevel() < GameConfig::WeakHintLevelCap;
    matching->readyToCook = isNewPlayer && state.dishToStart
                                ? board.GetPropLogicReadyToCookTarget(state.dishToStart)
                                : nullptr;
    matching->readyToTakeOut =
        state.dishToTakeOut ? board.GetPropLogicAlreadyCookedTarget(state.dishToTakeOut) : nullptr;
}

const OrderMatching& PropsManager::GetOrderMatching() {
    // The getters that go through here refresh the state first, so they cannot be const. Those
    // that read matching->state directly get the last result.
    PreparePropIDMatchingState();
    return matching->state;
}

Square::State PropsManager::GetTargetPropIDTaskMatchingState(int propId) {
    using enum Square::State;
    const OrderMatching& state = GetOrderMatching();
    // The strongest match is tested first: a prop in several lists shows the full match before the
    // partial one, and being a material comes last.
    if (Contains(state.propIDTotalMatchTaskList, propId)) return TaskMatch;
    if (Contains(state.propIDPartlyMatchTaskList, propId)) return TaskPartMatch;
    return Contains(state.propIDAsMaterialList, propId) ? Material : Normal;
}
bool PropsManager::GetTargetPropIDTaskMatchingState_CanBe3(int propId) {
    // Asks about the material list alone, so it can be true for a prop whose state above is
    // TaskMatch or TaskPartMatch.
    return Contains(GetOrderMatching().propIDAsMaterialList, propId);
}
int PropsManager::GetTotalPropNumFromCacheResult(int propId) {
    return GetOrderMatching().Held(propId);
}
int PropsManager::GetCookingFinishedNotTakenTargetPropNumFromCache(int propId) {
    return GetOrderMatching().Finished(propId);
}
int PropsManager::GetReadyToCookTargetPropNumFromCache(int propId) {
    return GetOrderMatching().ReadyToCook(propId);
}
int PropsManager::GetDistributedMaterialProducibleCountForSort(int productId, int maximum,
                                                               int finishedTaken, int readyTaken) {
    return GetOrderMatching().Producible(productId, maximum, finishedTaken, readyTaken);
}

// ---- As it was last worked out

PropLogic* PropsManager::FindPropLogicReadyToCookTaskItem() const {
    return matching->readyToCook.Get();
}
PropLogic* PropsManager::FindPropLogicReadyToTakeOut() const {
    return matching->readyToTakeOut.Get();
}

PropsManager::Recipes PropsManager::GetMaterialPropRelatedCookingDataList(int materialId) const {
    const Recipes* recipes = matching->state.material2CookingDataDic.Find(materialId);
    // A material without recipes gives an empty list. The recipes are returned in a list of their
    // own, so a later refresh does not change it under the caller.
    return recipes ? *recipes : Recipes();
}
PropsManager::Recipes PropsManager::GetAllRelatedCookingDataList() const {
    return GetAllRelatedCookingDataList_WithInputPropList({});
}
PropsManager::Recipes PropsManager::GetAllRelatedCookingDataList_WithInputPropList(
    const std::vector<int>& materials) const {
    Recipes related;
    // Goes material by material, so a recipe that is listed under two materials is added twice.
    for (auto& [material, recipes] : matching->state.material2CookingDataDic)
        for (auto* recipe : recipes)
            if (ContainsAll(recipe->MaterialIDList(), materials)) related.push_back(recipe);
    return related;
}
const DTMergeLevelGoodsCookingData* PropsManager::GetRecipe(int productId) const {
    return Production::RecipeOf(productId);
}
std::vector<PropsManager::PutIntoInstrumentHint>
PropsManager::GetWeakHintToPutIntoInstrumentInfoList() const {
    return matching->state.weakHintToPutIntoInstrumentInfoList;
}

// ---- What the order bar tells

void PropsManager::AddTaskIDSkipCheckForPropIDMatching(int taskId) {
    AddOnce(matching->skippedTaskIds, taskId);
    // Skipping changes which orders count, so the next getter must work the state out again.
    matchingStateIsFresh = false;
}
void PropsManager::RemoveTaskIDSkipCheckForPropIDMatching(int taskId) {
    // Removes the ID wherever it is; one that was not skipped does no harm, apart from a needless
    // refresh.
    std::erase(matching->skippedTaskIds, taskId);
    matchingStateIsFresh = false;
}
void PropsManager::RecordTaskSequence(const std::vector<int>& taskIds) {
    // The matching state does not use the sequence and stays fresh. The needs do use it, so a new
    // sequence shows in them only after PrepareMergeTaskNeedPropInfo.
    matching->taskIDSequenceList = taskIds;
}
const std::vector<int>& PropsManager::GetTaskIDSequenceList() const {
    return matching->taskIDSequenceList;
}

// ---- What the orders need

void PropsManager::PrepareMergeTaskNeedPropInfo() {
    // Sorting comes before the pretended orders are added, since their number would spoil the
    // comparison of sizes in InSequence. Skipped orders are not taken out here, so their props
    // still count as needed.
    Orders orders = InSequence(CurrentOrders::Get().GetRows(), matching->taskIDSequenceList);
    AddPretendOrders(orders, &MergeTaskBehaviour::AffectNeedPropInfo);
    // GetOrderMatching brings the stock up to date first. The needs themselves have no freshness
    // flag and stay as they are until this runs again.
    matching->needs = OrderNeeds(orders, GetOrderMatching());
}
const OrderNeeds& PropsManager::GetOrderNeeds() const {
    return matching->needs;
}
bool PropsManager::ContainsInMergeTaskNeedPropsIdList(int propId) const {
    return Contains(matching->needs.props, propId);
}
std::vector<int> PropsManager::FindOutUsefulPropFromList(const std::vector<int>& candidates) const {
    return matching->needs.PickUseful(candidates);
}
bool PropsManager::TargetPropIDIsTaskRelated(int propId) const {
    return matching->needs.IsOnTheWay(propId);
}
