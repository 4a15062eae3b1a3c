/*
 * Picks and keeps the offer of the present schedule period. RefreshSchedule is the gate: it finds
 * the period, leaves an opened one alone, and otherwise moves along the ladder by the last choice
 * and whether it was bought, then saves the result. Purchase checks and popups go through it, so
 * the record is brought up to date before it is read. Purchases and forced reopenings fire an
 * event that tells the screens to look again.
 */
#include "offers/packs/matrix/MatrixPackModel.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/TierLadder.h"
#include "tables/DataTableComponent.h"
#include "tables/reading/DayWindow.h"

const MatrixPackOfferData* DTMatrixPack::GetOffer(ProductNameType product) const {
    const auto offer = std::ranges::find(offers, product, &MatrixPackOfferData::productNameType);
    return offer == offers.end() ? nullptr : &*offer;
}

// Buying ends the offer at once, even though its period still runs.
bool MatrixPackModel::IsActive() const {
    return Data.hasOpened && !Data.purchased &&
           DayWindow::Holds(Data.startTimestamp, Data.endTimestamp, Offers::Now());
}

bool MatrixPackModel::RefreshSchedule(bool reopenCurrentSchedule) {
    const DTMatrixPack* table = TableOf<DTMatrixPack>();
    const PackScheduleData* period =
        table ? PackSchedule::GetSchedule(table->schedules, Offers::Now()) : nullptr;
    if (!period) return false;
    // Both the ID and the start have to match, so a row that is given a new start counts as a new
    // period.
    const bool isOpen = Data.hasOpened && Data.scheduleID == period->ID &&
                        Data.startTimestamp == period->StartTimestamp();
    // An opened period is never chosen anew here. Once its offer is bought the answer stays false
    // until the next period.
    if (isOpen && !reopenCurrentSchedule)
        return IsActive() && table->GetOffer(Data.selectedProduct);

    const std::vector<ProductNameType> products = Offers::Ladder(ProductNameType::MatrixPack_99, 7);
    const auto isKnown = [&](ProductNameType product) {
        return FindPackage(product) && table->GetOffer(product);
    };
    // The choice must not change under a running purchase, and all seven products need a package
    // and an offer row before anything is written. On failure the old record stays whole.
    if (IsTakingOffer() || !std::ranges::all_of(products, isKnown)) return false;
    const TierLadder ladder(products);
    // Tiers count from 1 and selectedIndex from 0. An index of 2 is passed as tier 3, and a player
    // without an earlier offer as 0.
    const int tier =
        ladder.Next(Data.hasOpened ? AddSaturated(Data.selectedIndex, 1) : 0, Data.purchased);
    // Clears purchased and popupShown for the new period, so the ladder had to read the old values
    // before this.
    Data = {};
    Data.hasOpened = true;
    Data.scheduleID = period->ID;
    Data.startTimestamp = period->StartTimestamp();
    Data.endTimestamp = period->EndTimestamp();
    Data.selectedIndex = tier - 1;
    Data.selectedProduct = ladder.PackageOf(tier);
    SaveToLocal(true);
    return true;
}

bool MatrixPackModel::CanPurchase(std::int64_t periodStart, ProductNameType product) {
    return RefreshSchedule() && Data.startTimestamp == periodStart &&
           Data.selectedProduct == product;
}

void MatrixPackModel::OnPurchased() {
    // A bought offer also counts as shown, so it does not pop up by itself.
    Data.purchased = Data.popupShown = true;
    SaveToLocal(true);
    NotifyStatusChanged();
}

void MatrixPackModel::NotifyStatusChanged() {
    GameManager::Event->Fire(CommonEventType::MatrixPackStatusChange);
}

bool MatrixPackModel::DebugReopenCurrentSchedule() {
    if (!RefreshSchedule(true)) return false;
    NotifyStatusChanged();
    return true;
}
