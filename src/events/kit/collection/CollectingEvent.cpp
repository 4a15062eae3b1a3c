/*
 * Decides whether something may be claimed, records it, and passes the reward on. The claims ask
 * IsCollecting() first and then let Book() take the thing, which fails when nothing is waiting.
 * After a success the record is saved and the book's event fired, so open screens can refresh.
 */
#include "events/kit/collection/CollectingEvent.h"

#include "engine/base/Lists.h"
#include "framework/core/GameManager.h"
#include "framework/events/EventComponent.h"
#include "player/saves/SavedModel.h"
#include "rewards/RewardManager.h"

MergeItemData CollectingEvent::GiftOf(int) const {
    return MergeItemData::AccelerateItemData(1);
}

bool CollectingEvent::PropIsCollected(int propID) const {
    return Contains(finds.found, propID);
}

bool CollectingEvent::RewardIsCollected(int propID) const {
    return Contains(finds.giftsTaken, propID);
}

bool CollectingEvent::HasAnyClaimableCollectionReward() const {
    return IsCollecting() && Book().HasAnythingToClaim();
}

// ---- Claiming

void CollectingEvent::Changed() {
    saved.SaveToLocal();
    GameManager::Event->Fire(TraitsOfBook().changed);
}

// Empty rewards mean that nothing was taken, so nothing is saved or fired. Otherwise the claim is
// saved before the rewards are handed over.
bool CollectingEvent::Pay(const std::optional<CollectionBook::Rewards>& rewards,
                          const std::string& source) {
    if (!rewards) return false;
    Changed();
    RewardManager::Instance().AddNeedGetReward(*rewards, source);
    return true;
}

bool CollectingEvent::TryClaimPropRewardIsCollected(int propID) {
    if (!IsCollecting() || !Book().TakeGift(propID)) return false;
    Changed();
    return true;
}

bool CollectingEvent::TryClaimGroupReward() {
    // The order matters: Book().TakeGroup() already takes the reward, so it must not run once the
    // run is over.
    return IsCollecting() && Pay(Book().TakeGroup(), TraitsOfBook().groupSource);
}

bool CollectingEvent::TryClaimFinalCollectionReward() {
    return IsCollecting() && Pay(Book().TakeFinal(), TraitsOfBook().finalSource);
}

CollectingEvent::ClaimedAll CollectingEvent::TryClaimAllCollectionReward() {
    ClaimedAll claimed;
    // The call is virtual, so an event's override runs here too, once for each gift.
    for (const int propID : Book().WaitingGifts())
        if (TryClaimPropRewardIsCollected(propID)) claimed.propIDs.push_back(propID);
    while (TryClaimGroupReward()) claimed.group = true;
    claimed.final = TryClaimFinalCollectionReward();
    if (claimed.propIDs.empty()) return claimed;

    // The gifts join the panel when there is one.
    const BookTraits book = TraitsOfBook();
    MergeItemData gifts = book.claimAllGift;
    // One payment covers all opened gifts: a claim-all gift of 2 and 5 opened finds make 10.
    gifts.itemNum *= static_cast<int>(claimed.propIDs.size());
    if (claimed.group || claimed.final) {
        RewardManager::Instance().AddNeedGetReward(gifts, book.giftSource);
    } else {
        RewardManager::Instance().AddRewardWithoutAnim(gifts, book.giftSource, false);
    }
    return claimed;
}

// ---- Pages

bool CollectingEvent::PropDescIsWatched(int propID) const {
    return pagesRead && Contains(*pagesRead, propID);
}

// Saves without firing the book's event, since reading a page claims nothing. Events without pages
// ignore the call.
void CollectingEvent::SetPropDescWatched(int propID) {
    if (!pagesRead) return;
    AddOnce(*pagesRead, propID);
    saved.SaveToLocal();
}
