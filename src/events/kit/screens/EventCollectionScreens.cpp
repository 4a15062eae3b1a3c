/*
 * Connects the shared collection button, panel and slots to a CollectingEvent, whose TraitsOfBook
 * supplies the screen name, end time, gift source and refresh event. Claims go to the event, and
 * the panel gets back a summary to present. PagedCollectionSlot adds a page to read: its tap first
 * opens the gift through the base class, later marks the page as watched and shows it. The red dot
 * is worked out afresh from the event each time.
 */
#include "events/kit/screens/EventCollectionScreens.h"

#include "engine/scene/SceneObject.h"
#include "events/kit/collection/CollectingEvent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

FIELDS_OF_AFTER(PagedCollectionSlot, CollectionSlotBase, redPoint | MayBeMissing)

namespace {
// The gift's count doubles as the switch: zero means that this event has no claim-all.
bool HasClaimAll(const CollectingEvent& event) {
    return event.TraitsOfBook().claimAllGift.itemNum > 0;
}
}  // namespace

// ---- The button

CommonEventType EventCollectionEntrance::RefreshTrigger() const {
    return Event().TraitsOfBook().changed;
}

std::string EventCollectionEntrance::CollectionPanelName() const {
    return Event().TraitsOfBook().screen;
}

int EventCollectionEntrance::GetTotalCount() const {
    return static_cast<int>(Event().Book().AllProps().size());
}

int EventCollectionEntrance::GetCurrentCount() const {
    return Event().Book().FoundCount();
}

bool EventCollectionEntrance::ShowRedPoint() const {
    // Not tied to claim-all, unlike the panel's method of the same name: the dot also shows for
    // events where gifts are claimed one by one.
    return Event().HasAnyClaimableCollectionReward();
}

// ---- The panel

std::int64_t EventCollectionPanel::EndTime() const {
    return Event().TraitsOfBook().endTime;
}

std::vector<CollectionInfoPackage> EventCollectionPanel::GetAllCollectionInfos() const {
    // Held in a local so that the book outlives the loop over its groups.
    const CollectionBook book = Event().Book();
    std::vector<CollectionInfoPackage> infos;
    for (const CollectionBook::Group& each : book.Groups())
        infos.push_back({each.rewards, each.props, each.nameTerm});
    return infos;
}

int EventCollectionPanel::GetCollectedItemNum() const {
    // Progress is measured in claimed gifts against the number of props in the book, so a find
    // counts only once its gift is taken.
    return Event().GetClaimedGiftNum();
}

int EventCollectionPanel::GetCollectionTotalNum() const {
    return static_cast<int>(Event().Book().AllProps().size());
}

std::optional<MergeItemData> EventCollectionPanel::GetFinalRewardIconItemData() const {
    const auto rewards = Event().Book().FinalRewards();
    // A missing final reward and an empty list are treated alike: no icon. Otherwise the first
    // reward represents them.
    if (!rewards || rewards->empty()) return std::nullopt;
    return rewards->front();
}

bool EventCollectionPanel::IsFinalRewardTaken() const {
    return Event().Book().IsFinalPaid();
}

bool EventCollectionPanel::HasAnyClaimableCollectionReward() const {
    return HasClaimAll(Event()) && Event().HasAnyClaimableCollectionReward();
}

bool EventCollectionPanel::TryClaimGroupReward() {
    return Event().TryClaimGroupReward();
}

bool EventCollectionPanel::TryClaimFinalReward() {
    return Event().TryClaimFinalCollectionReward();
}

void EventCollectionPanel::OnClaimAll() {
    // Returns before claiming if the event has no claim-all gift or nothing is claimable, so the
    // model is not touched.
    if (!HasAnyClaimableCollectionReward()) return ShowClaimAllDisabledHint();
    const CollectingEvent::ClaimedAll claimed = Event().TryClaimAllCollectionReward();
    // A final reward alone also sets the second value, since that one stands for group or final.
    // The gift is passed along with the ids of the props it was paid for.
    FinishClaimAll({claimed.propIDs, claimed.group || claimed.final, claimed.final,
                    Event().TraitsOfBook().claimAllGift});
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
    return Event().TraitsOfBook().giftSource;
}

MergeItemData EventCollectionSlot::Gift() const {
    // The event picks the gift for this slot's prop, so slots may differ.
    return Event().GiftOf(PropID());
}

// ---- A slot with a page

bool PagedCollectionSlot::HasPage() const {
    const MergePropData* prop = TableOf<DTMergePropData>()->GetDataRow(PropID());
    // A prop without a table row, or with an empty PropName, has no page. Its slot then shows no
    // dot, and taps go to the base class.
    return prop && !prop->PropName.empty();
}

void PagedCollectionSlot::RefreshRedPoint() {
    if (redPoint)
        redPoint->SetActive(HasPage() && PropIsCollected(PropID()) &&
                            !Event().PropDescIsWatched(PropID()));
}

void PagedCollectionSlot::OnSpawn(int propId, bool isShowArrow, CollectionAreaBase& area) {
    // The base class goes first, because the refresh reads PropID() and not the `propId` passed in
    // here.
    EventCollectionSlot::OnSpawn(propId, isShowArrow, area);
    RefreshRedPoint();
}

void PagedCollectionSlot::OnClick() {
    // Until the gift is taken, a tap belongs to the base class, and the page stays unwatched.
    if (!RewardIsCollected(PropID()) || !HasPage()) return EventCollectionSlot::OnClick();
    // Must come before the refresh, which asks the event again; in the other order the dot would
    // stay lit.
    Event().SetPropDescWatched(PropID());
    RefreshRedPoint();
    ShowPage();
}
