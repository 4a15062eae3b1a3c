// The first closed slot can be bought, the second comes with a level. Special slots open with the
// silver plates that waves of orders bring.
#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/storage/StoragePages.h"
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/storage/DTMergeLevelBag.h"
#include "ui/DiamondPurchase.h"
#include "ui/UIExtension.h"

namespace {
// 0 when there is no more to buy.
int PriceOfNextSlot() {
    const MergeModel& model = MergeModel::Instance();
    // Rows are numbered from 1: with two slots bought, row 3 holds the next price. A missing row
    // and a reached maximum both end in 0, which hides the cover and makes the button do nothing.
    const auto* row =
        TableOf<DTMergeLevelBag>()->GetDataRow(model.GetDiaUnlockStorageSlotNum() + 1);
    return row && !model.ExceedMaximumExpandByLevelAndDia() ? row->cost : 0;
}

// 0 when no level brings one any more.
int LevelOfNextSlot() {
    constexpr int MostBeforeIt = 171;
    const MergeModel& model = MergeModel::Instance();
    const std::vector<int>& levels = TableOf<DTMergeLevelBag>()->levelUnlockList;
    const int had = model.GetLevelUnlockStorageSlotNum();
    // The index is checked before the list is read, as `had` is also the place of the next level:
    // with 3 slots from levels, levels[3] is due. Bought slots count towards the limit, so 100
    // from levels and 71 bought still bring one more, 100 and 72 do not.
    const bool comes = had >= 0 && had < std::ssize(levels) &&
                       had + model.GetDiaUnlockStorageSlotNum() <= MostBeforeIt;
    return comes ? levels[static_cast<std::size_t>(had)] : 0;
}
}  // namespace

MergeStorageLockedProp* MergeStoragePropsManager::FindLockedProp(int realIndex) const {
    // Entries may be empty, so each one is tested first. None when no ice on the board stands for
    // that slot.
    for (auto& ice : lockedPropList)
        if (ice && ice->GetRealIndex() == realIndex) return ice.Get();
    return nullptr;
}

// Returns whether it is shown.
bool MergeStoragePropsManager::PlaceCover(SceneObject& cover, bool isDue, int realIndex) {
    // A slot can be due while its ice is not on the board; its cover is hidden then, just as when
    // nothing is due.
    const MergeStorageLockedProp* ice = isDue ? FindLockedProp(realIndex) : nullptr;
    cover.SetActive(ice != nullptr);
    if (ice) cover.GetTransform().SetPosition(ice->GetTransform().GetPosition());
    return ice != nullptr;
}

void MergeStoragePropsManager::RefreshUnlockCover() {
    const MergeModel& model = MergeModel::Instance();
    // Slots count from 0, so the capacity is also the index of the first closed one: at 20, the
    // diamond cover goes to slot 20 and the level cover to slot 21.
    const int firstClosed = model.GetStorageCapacity();
    const int price = PriceOfNextSlot(), level = LevelOfNextSlot();
    if (PlaceCover(*diamondUnlockCoverRoot, price > 0, firstClosed))
        diamondUnlockPriceText->SetText(std::to_string(price));
    if (PlaceCover(*LevelUnlockCoverRoot, level > 0, firstClosed + 1))
        levelUnlockLevelText->SetText(std::to_string(level));

    const int plates = model.GetStorageSpecialPageNextSilverPlateNum();
    const int special = StoragePages::FirstSpecialSlot + model.GetStorageSpecialPageAvailableNum();
    if (PlaceCover(*silverPlateUnlockCoverRoot, plates > 0, special)) {
        silverPlateProgressText->SetText(
            Format("{0}/{1}", model.GetOrderSingleWaveRewardIndex(), plates));
    }
}

void MergeStoragePropsManager::BreakLastSeveralLockedProp(int count) {
    // Counts back from the capacity after the slots were added: at 21 with a count of 1, only the
    // ice of slot 20 breaks.
    const int capacity = MergeModel::Instance().GetStorageCapacity();
    for (auto& ice : lockedPropList)
        if (ice && ice->GetRealIndex() < capacity && ice->GetRealIndex() >= capacity - count)
            ice->Break();
}

void MergeStoragePropsManager::OnDiamondUnlockSlotButtonClicked() {
    // The price is read again at the click, not taken from the cover's text. When the payment
    // fails, nothing has been changed yet.
    const int price = PriceOfNextSlot();
    if (price <= 0 || !DiamondPurchase::Pay(price, "UnlockInventory")) return;
    GameManager::PlayerData->ExpandStorageCapacityByDia();
    GameManager::Firebase->RecordMessageByEvent("Diamond_For_Inventory", {{"Num", price}});
    // Must follow the expansion, since the ice to break is found from the new capacity. The covers
    // move on last, to the slots that are closed now.
    BreakLastSeveralLockedProp(1);
    RefreshUnlockCover();
}

void MergeStoragePropsManager::OnSilverPlateUnlockSlotButtonClicked() {
    const MergeModel& model = MergeModel::Instance();
    // This button opens nothing, it only tells how many plates are still needed: with 2 of 5 the
    // hint says 3.
    const int missing =
        model.GetStorageSpecialPageNextSilverPlateNum() - model.GetOrderSingleWaveRewardIndex();
    UIExtension::ShowWeakHintWithSpriteExtra("WeakHint.MergeStorageSpecialPage.Ice",
                                             GetTransform().GetPosition() + Vector2(0, 0.1f),
                                             "StorageAtlas[plate]", {std::to_string(missing)});
}
