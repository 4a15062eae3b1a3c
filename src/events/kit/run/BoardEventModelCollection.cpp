#include "engine/base/Lists.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/CollectionBook.h"
#include "events/kit/run/EventRows.h"
#include "framework/core/GameManager.h"
#include "framework/events/EventComponent.h"
#include "merge/board/MergeComponent.h"
#include "player/items/MergeItemData.h"
#include "player/rewards/RewardManager.h"

CollectionBook BoardEventModel::Book() const {
    std::vector<CollectionBook::Group> groups;
    if (const EventSchedule* schedule = Schedule())
        for (const EventPropCollection* row : Table().GetCollections(schedule->CollectionID()))
            groups.push_back({row->PropsToCollect(), row->Rewards(), row->seriesLocale});
    return CollectionBook(std::move(groups),
                          {run.propsEverGot, run.propsEverCollected, run.groupsEverCollected});
}

bool BoardEventModel::PropIsCollected(int propID) const {
    return Contains(run.propsEverGot, propID);
}

bool BoardEventModel::RewardIsCollected(int propID) const {
    return Contains(run.propsEverCollected, propID);
}

void BoardEventModel::TryMarkPropAsGot(int propID) {
    if (propID < 1 || Ended() || GameManager::Merge->RecentType != traits.board ||
        PropIsCollected(propID))
        return;
    run.propsEverGot.push_back(propID);
    Save();

    if (IsReportedWhenGot(propID)) {
        Report("Manual", {{"PropID", propID}});
        for (const BoardEventTraits::Milestone& milestone : traits.milestones)
            if (milestone.propID == propID) Report(milestone.event, MilestoneNumbers());
    }
    if (LevelOf(propID) > 0) GameManager::Event->Fire(traits.events.mainPropGot, {propID});
    OnPropGot(propID);
    SmallBoardPassModel::Instance().UpdateType1Tasks(traits.Named(), ScheduleID());
    GameManager::Event->Fire(traits.events.collectionChanged, {propID});
}

bool BoardEventModel::TryClaimPropRewardIsCollected(int propID) {
    if (Ended() || !Book().TakeGift(propID)) return false;
    Save();
    GameManager::Event->Fire(traits.events.collectionChanged);
    return true;
}

bool BoardEventModel::PayCollection(const std::optional<Rewards>& rewards,
                                    const std::string& source) {
    if (!rewards) return false;
    Save();
    RewardManager::Instance().AddNeedGetReward(*rewards, traits.Named(source));
    GameManager::Event->Fire(traits.events.collectionChanged);
    return true;
}

bool BoardEventModel::TryClaimGroupReward() {
    return !Ended() && PayCollection(Book().TakeGroup(), " Collection Group");
}

bool BoardEventModel::TryClaimFinalCollectionReward() {
    return !Ended() && PayCollection(Book().TakeFinal(), " All Collected");
}

BoardEventModel::ClaimedAll BoardEventModel::TryClaimAllCollectionReward() {
    ClaimedAll claimed;
    for (const int propID : Book().WaitingGifts())
        if (TryClaimPropRewardIsCollected(propID)) claimed.propIDs.push_back(propID);
    while (TryClaimGroupReward()) claimed.group = true;
    claimed.final = TryClaimFinalCollectionReward();
    if (claimed.propIDs.empty()) return claimed;

    // The gifts join the panel when there is one.
    MergeItemData gifts = traits.claimAllGift;
    gifts.itemNum *= static_cast<int>(claimed.propIDs.size());
    if (claimed.group || claimed.final) {
        RewardManager::Instance().AddNeedGetReward(gifts, GiftSource());
    } else {
        RewardManager::Instance().AddRewardWithoutAnim(gifts, GiftSource(), false);
    }
    return claimed;
}
