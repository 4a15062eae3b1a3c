/*
 * Answers the questions of the shared collection button, panel and slots from a BoardEventModel
 * and its book. Most methods only forward; the real choice is whether the event's traits name a
 * claim-all gift. With one, a single button claims everything and each slot shows that gift;
 * without one, gifts are claimed slot by slot and the base class decides what they are.
 */
#include "events/kit/screens/EventCollection.h"

#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/CollectionBook.h"

namespace {
// A gift with a count above zero switches the event to claiming all at once; there is no separate
// flag.
bool HasClaimAll(const BoardEventModel& event) {
    return event.Traits().claimAllGift.itemNum > 0;
}
}  // namespace

// ---- The button

CommonEventType EventCollectionEntrance::RefreshTrigger() const {
    return Event().Traits().events.collectionChanged;
}

std::string EventCollectionEntrance::CollectionPanelName() const {
    return Event().AssetName("CollectionPanel");
}

int EventCollectionEntrance::GetTotalCount() const {
    return static_cast<int>(Event().Book().AllProps().size());
}

int EventCollectionEntrance::GetCurrentCount() const {
    return Event().Book().FoundCount();
}

bool EventCollectionEntrance::ShowRedPoint() const {
    // With claim-all the dot covers whatever the model calls claimable. Without it, only gifts
    // waiting in the book light it.
    return HasClaimAll(Event()) ? Event().HasAnyClaimableCollectionReward()
                                : !Event().Book().WaitingGifts().empty();
}

// ---- The panel

std::int64_t EventCollectionPanel::EndTime() const {
    return Event().EndTime();
}

std::vector<CollectionInfoPackage> EventCollectionPanel::GetAllCollectionInfos() const {
    // The local keeps the book alive for the whole loop, whatever Groups() returns.
    const CollectionBook book = Event().Book();
    std::vector<CollectionInfoPackage> infos;
    for (const CollectionBook::Group& each : book.Groups())
        infos.push_back({each.rewards, each.props, Event().SkinnedTerm(each.nameTerm)});
    return infos;
}

int EventCollectionPanel::GetCollectedItemNum() const {
    // Counts claimed gifts, while the button counts finds. A prop that is found but whose gift is
    // still unopened raises the button's number and not this one.
    return Event().GetClaimedGiftNum();
}

std::optional<MergeItemData> EventCollectionPanel::GetFinalRewardIconItemData() const {
    const auto rewards = Event().Book().FinalRewards();
    // No final reward and an empty list both mean no icon, which also keeps front() from being
    // called on an empty list. Of several rewards the first stands for the rest.
    if (!rewards || rewards->empty()) return std::nullopt;
    return rewards->front();
}

bool EventCollectionPanel::HasAnyClaimableCollectionReward() const {
    // False for events without a claim-all gift, even if single gifts wait; OnClaimAll then shows
    // its hint.
    return HasClaimAll(Event()) && Event().HasAnyClaimableCollectionReward();
}

bool EventCollectionPanel::TryClaimGroupReward() {
    return Event().TryClaimGroupReward();
}

bool EventCollectionPanel::TryClaimFinalReward() {
    return Event().TryClaimFinalCollectionReward();
}

void EventCollectionPanel::OnClaimAll() {
    if (!HasAnyClaimableCollectionReward()) return ShowClaimAllDisabledHint();
    const BoardEventModel::ClaimedAll claimed = Event().TryClaimAllCollectionReward();
    // The second value says that a group or the final reward was paid, the third the final one
    // alone. Only a group gives true, false; the final reward gives true, true.
    FinishClaimAll({claimed.propIDs, claimed.group || claimed.final, claimed.final});
}

// ---- A slot

bool EventCollectionSlot::PropIsCollected(int id) const {
    return Event().PropIsCollected(id);
}

bool EventCollectionSlot::RewardIsCollected(int id) const {
    return Event().RewardIsCollected(id);
}

bool EventCollectionSlot::TryClaimPropRewardIsCollected(int id) {
    return Event().TryClaimPropRewardIsCollected(id);
}

std::string EventCollectionSlot::RewardSourceString() const {
    return Event().GiftSource();
}

MergeItemData EventCollectionSlot::Gift() const {
    // With claim-all each slot shows the same gift, whatever its prop.
    return HasClaimAll(Event()) ? Event().Traits().claimAllGift : CollectionSlotBase::Gift();
}
