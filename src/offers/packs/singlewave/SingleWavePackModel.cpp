/*
 * Keeps one timed offer whose last hour is read back when the next one is triggered: its end stamp
 * and purchase flag decide how the tier moves. A trigger opens the hour, a purchase closes it at
 * once, and both then save and fire the status event through Changed.
 */
#include "offers/packs/singlewave/SingleWavePackModel.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/TierLadder.h"

namespace {
TierLadder Tiers() {
    return TierLadder(Offers::Ladder(ProductNameType::SinglewaveCompletedPack_199,
                                     SingleWavePackModel::MaxOfferTier));
}
}  // namespace

void SingleWavePackModel::TryTriggerOnSingleWaveComplete() {
    if (Offers::ShownLevel() < UnlockAnimLevel) return;
    // A stamp above 0 tells an offer that is over from a save that never had one. This test and
    // the purchase flag must be read before the lines below overwrite them.
    const bool moves = !IsPackActive() && Data.packEndTimeStamp > 0;
    Data.offerTier = moves ? Tiers().Next(Data.offerTier, Data.purchasedInCurrentWindow)
                           : Tiers().Clamp(Data.offerTier);
    Data.packEndTimeStamp = Offers::Now() + TimeUtil::SECONDS_PER_HOUR;
    Data.pendingAutoPopup = true;
    Data.purchasedInCurrentWindow = false;
    Changed();
}

bool SingleWavePackModel::IsPackActive() const {
    return Offers::Now() < Data.packEndTimeStamp && !Data.purchasedInCurrentWindow;
}

ProductNameType SingleWavePackModel::SelectedProduct() const {
    return Tiers().PackageOf(Data.offerTier);
}

bool SingleWavePackModel::NeedPendingAutoPopup() const {
    return Offers::ShownLevel() >= UnlockAnimLevel && Data.pendingAutoPopup && IsPackActive();
}

void SingleWavePackModel::OnPurchased() {
    Data.pendingAutoPopup = false;
    Data.purchasedInCurrentWindow = true;
    Data.packEndTimeStamp = Offers::Now();
    Changed();
}

void SingleWavePackModel::DebugAdjustOfferTier(int delta) {
    // A tier of -1 counts as 1 before the delta, so 2 leads to 3; tier 9 with 5 stops at 10.
    Data.offerTier = std::clamp(AddSaturated(std::max(Data.offerTier, 1), delta), 1, MaxOfferTier);
    Changed();
}

void SingleWavePackModel::Changed() {
    SaveToLocal();
    GameManager::Event->Fire(CommonEventType::SingleWavePackStatusChange);
}
