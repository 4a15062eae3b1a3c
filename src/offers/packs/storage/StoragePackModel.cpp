/*
 * Decides when the storage pack is offered, at which tier and for how long. A trigger that passes
 * the pause and finds a table row stores the tier, a deadline, the next permitted trigger time and
 * a request to pop up. PopUpIfDue later uses up that request, while a purchase closes the entrance
 * and lifts the pause.
 */
#include "offers/packs/storage/StoragePackModel.h"

#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/TierLadder.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"

const StoragePackInfo* DTStoragePack::GetStoragePackInfo(int groupID) const {
    for (const StoragePackInfo& row : storagePackInfo)
        if (row.groupID == groupID && row.shopPackVersion == Offers::TableVersion()) return &row;
    return nullptr;
}

void StoragePackModel::TryToTriggerStoragePack() {
    constexpr std::int64_t Pause = 12 * TimeUtil::SECONDS_PER_HOUR;
    if (SecondsUntil(Data.nextPackCanTriggeredTimeStamp, Pause) > 0) return;
    const auto cheapest = Offers::TableVersion() == 1 ? ProductNameType::StoragePack_ShopV1_1
                                                      : ProductNameType::StoragePack_ShopV2V3_1;
    // Next needs the previous tier and whether it was bought, so both must be read before they are
    // overwritten below.
    const int tier = TierLadder(Offers::Ladder(cheapest, 7)).Next(Data.groupID, Data.alreadyBought);
    const StoragePackInfo* row = TableOf<DTStoragePack>()->GetStoragePackInfo(tier);
    if (!row) return;
    Data.groupID = tier;
    const std::int64_t now = Offers::Now();
    Data.packEndTimeStamp = now + row->availableTimeInMins * TimeUtil::SECONDS_PER_MINUTE;
    Data.nextPackCanTriggeredTimeStamp = now + Pause;
    Data.alreadyBought = false;
    Data.needToPop = true;
    SaveToLocal();
}

bool StoragePackModel::ShowEntrance() const {
    return Offers::Now() < Data.packEndTimeStamp && !Data.alreadyBought;
}

void StoragePackModel::ShowPopUp() {
    GameManager::UI->ShowUIFormWithGlobalMask("StoragePackPopUp");
}

void StoragePackModel::PopUpIfDue() {
    if (!Data.needToPop) return;
    // Cleared before showing, so one trigger leads to one automatic popup.
    Change(Data.needToPop, false);
    ShowPopUp();
}

void StoragePackModel::MarkPackBought() {
    Data.alreadyBought = true;
    // Ends the pause at once. The bought flag stays set until the next successful trigger, which
    // uses it to choose the tier.
    Data.nextPackCanTriggeredTimeStamp = Offers::Now();
    SaveToLocal();
}

const StoragePackInfo* StoragePackModel::GetOffer() const {
    return TableOf<DTStoragePack>()->GetStoragePackInfo(Data.groupID);
}
