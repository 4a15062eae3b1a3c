/*
 * Offers one thing per call, going through the offers by rising priority. The list is gathered and
 * sorted once, at first use, and `startIndex` remembers the place between calls until
 * ResetLoopingIndex.
 */
#include "plugins/popups/EnergyPackLeaveWithoutPurchaseBehaviour.h"

#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "player/fronts/BehaviourRecords.h"
#include "plugins/CustomContentBehaviourCollection.h"

using Offer = EnergyPackLeaveWithoutPurchaseBehaviour;

namespace {
struct Rotation : Singleton<Rotation> {
    Rotation() : offers(CustomContentBehaviourCollection::Instance().GetBehaviours<Offer>()) {
        // Stable, so offers of equal priority keep the order in which the collection gave them.
        std::ranges::stable_sort(offers, {}, &Offer::priority);
    }
    std::vector<Offer*> offers;
    std::size_t startIndex = 0;
};
}  // namespace

void Offer::ResetLoopingIndex() {
    Rotation::Instance().startIndex = 0;
}

Offer* Offer::TryTriggerRecommendedBehaviour() {
    BehaviourRecords& records = BehaviourRecords::Get();
    if (SecondsSince(records.GetLastTimeUseUpAllBehaviourList()) < TimeUtil::SECONDS_PER_HOUR / 2)
        return nullptr;
    Rotation& rotation = Rotation::Instance();
    while (rotation.startIndex < rotation.offers.size()) {
        // Moves on before Active is asked, so an inactive offer loses its turn too.
        Offer* offer = rotation.offers[rotation.startIndex++];
        if (!offer->Active()) continue;
        offer->Invoke();
        return offer;
    }
    records.SetLastTimeUseUpAllBehaviourList(TimeUtil::GetRecentTimeStampInSeconds());
    return nullptr;
}
