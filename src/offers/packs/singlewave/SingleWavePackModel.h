// An offer for the hour after each wave of orders, one tier higher after one that was taken and one
// lower after one that ran out.
#pragma once

#include <cstdint>

#include "player/saves/BaseModel.h"
#include "tables/ProductNameType.h"

struct SingleWavePackModelData : BaseModelData {
    std::int64_t packEndTimeStamp = 0;
    bool pendingAutoPopup = false;
    bool purchasedInCurrentWindow = false;
    int offerTier = -1;
    FIELDS(SingleWavePackModelData, packEndTimeStamp, pendingAutoPopup, purchasedInCurrentWindow,
           offerTier)
};

class SingleWavePackModel : public BaseModel<SingleWavePackModel, SingleWavePackModelData> {
public:
    static constexpr int UnlockAnimLevel = 7, MaxOfferTier = 10;

    // Opens a fresh hour; an offer that still stands keeps its tier.
    void TryTriggerOnSingleWaveComplete();
    bool IsPackActive() const;
    ProductNameType SelectedProduct() const;
    bool NeedPendingAutoPopup() const;
    void RecordAutoPopup() { Change(Data.pendingAutoPopup, false); }
    void OnPurchased();
    void DebugAdjustOfferTier(int delta);

private:
    void Changed();
};
