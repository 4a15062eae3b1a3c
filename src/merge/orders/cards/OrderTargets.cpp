/*
 * Measures what the player holds against an order's recipe and turns it into progress and a sort
 * value. Count takes one tally of the held props and makes a target for each recipe item; AreMet
 * and the progress methods then work on that result alone, whereas IsEnough asks the live board
 * again for a target that is not met.
 */
#include "merge/orders/cards/OrderTargets.h"

#include "merge/board/MergeComponent.h"
#include "merge/inventory/Production.h"
#include "merge/ui/orderbar/MergeTopBarTaskOrderPolicy.h"
#include "tables/items/MergeItemData.h"

namespace {
CookingState CookingStateOf(int propId) {
    const MergePropData* prop = Production::FindProp(propId);
    if (!prop || !Production::IsCooked(*prop)) return CookingState::None;
    const MergeComponent& board = *GameManager::Merge;
    const auto isStored = [&, recipe = Production::FindRecipe(propId)](bool cooked) {
        return recipe && board.StorageAlreadyCookedOrCookingTarget(*recipe, cooked);
    };
    // Cooked is tested first, so a dish that is ready in one place and still cooking in another
    // counts as Cooked.
    if (board.GetPropLogicAlreadyCookedTarget(propId) || isStored(true))
        return CookingState::Cooked;
    if (board.GetPropLogicAlreadyCookingTarget(propId) || isStored(false))
        return CookingState::Cooking;
    return CookingState::None;
}

float VisibleProgress(const OrderTarget& target) {
    return MergeTopBarTaskOrderPolicy::GetVisibleTargetProgress(
        target.IsMet(), target.cooking == CookingState::Cooked,
        target.cooking == CookingState::Cooking);
}

float Fraction(const OrderTarget& target) {
    // Caps the share at 1: holding 5 of 3 gives 1, holding 1 of 2 gives 0.5. A need of 0 with
    // nothing held is already met, so it does not become a divisor.
    return target.IsMet() ? 1 : static_cast<float>(target.have) / static_cast<float>(target.need);
}

float Mean(const std::vector<OrderTarget>& targets, float (*of)(const OrderTarget&)) {
    float sum = 0;
    for (const OrderTarget& target : targets) sum += of(target);
    // An empty list has progress 0, although AreMet is true for it.
    return targets.empty() ? 0 : sum / static_cast<float>(targets.size());
}
}  // namespace

bool OrderTarget::IsEnough() const {
    if (IsMet()) return true;
    const MergeComponent& board = *GameManager::Merge;
    int notInStorage = 0;
    return board.GetPropNumOnChessboardAndStorageOrInInstrument(propId, notInStorage) +
               board.GetCookingOrCookingFinishedTargetPropNum(propId) >=
           need;
}

// The very count that admits a claim, so that a card never offers what would be refused.
OrderTargets OrderTargets::Count(const std::vector<MergeItemData>& recipe) {
    SlotMap<int, int> held;
    GameManager::Merge->GetAllPropNumForMergeTask(held);
    OrderTargets targets;
    for (const MergeItemData& item : recipe) {
        int& left = held[item.itemID];
        targets.all.push_back({item.itemID, item.itemNum, left, CookingStateOf(item.itemID)});
        // What this entry uses up is gone for later ones, so a prop that the recipe names twice is
        // not counted twice. With 3 held and two entries of 2, the first has 3 of 2 and the second
        // 1 of 2.
        left = std::max(left - item.itemNum, 0);
    }
    return targets;
}

bool OrderTargets::AreMet() const {
    return std::ranges::all_of(all, &OrderTarget::IsMet);
}

float OrderTargets::FinishProgress() const {
    return Mean(all, Fraction);
}

float OrderTargets::SortProgress() const {
    return Mean(all, VisibleProgress);
}

float OrderTargets::SortValue(int orderId) const {
    // Progress outweighs the id, which settles ties. At half progress order 10302 gets 50,000 -
    // 10,302 = 39,698 and order 10401 gets 39,599, so 10302 stands first.
    return SortProgress() * 100'000 - static_cast<float>(orderId);
}
