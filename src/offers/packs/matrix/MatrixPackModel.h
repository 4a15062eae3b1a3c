// One offer for each period of the schedule, chosen from a ladder of seven when the period opens.
#pragma once

#include <cstdint>
#include <vector>

#include "offers/kit/PackSchedule.h"
#include "player/saves/BaseModel.h"
#include "tables/ProductNameType.h"

struct MatrixPackOfferData {
    ProductNameType productNameType = ProductNameType::None;
    int discountPercent = 0;
    FIELDS(MatrixPackOfferData, productNameType, discountPercent)
};

struct DTMatrixPack {
    std::vector<PackScheduleData> schedules;
    std::vector<MatrixPackOfferData> offers;
    FIELDS(DTMatrixPack, schedules, offers)

    const MatrixPackOfferData* GetOffer(ProductNameType product) const;  // or null
};

struct MatrixPackModelData : BaseModelData {
    bool hasOpened = false;
    int scheduleID = 0;
    std::int64_t startTimestamp = 0, endTimestamp = 0;
    int selectedIndex = 0;  // in the ladder, from 0
    bool purchased = false, popupShown = false;
    ProductNameType selectedProduct{};
    FIELDS(MatrixPackModelData, hasOpened, scheduleID, startTimestamp, endTimestamp, selectedIndex,
           purchased, popupShown, selectedProduct)
};

class MatrixPackModel : public BaseModel<MatrixPackModel, MatrixPackModelData> {
public:
    bool IsActive() const;
    // Opens the present period if it is not open yet; whether an offer stands.
    bool RefreshSchedule(bool reopenCurrentSchedule = false);
    bool NeedAutoPopup() { return RefreshSchedule() && !Data.popupShown; }
    void RecordPopup() { Change(Data.popupShown, true); }
    // A screen names the period that it shows by its start.
    bool CanPurchase(std::int64_t periodStart, ProductNameType product);
    void OnPurchased();
    static void NotifyStatusChanged();
    bool DebugReopenCurrentSchedule();
};
