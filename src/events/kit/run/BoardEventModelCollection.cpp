/*
 * Ties a run to its collection: one part describes the book's screen, sources and groups from the
 * event's traits and tables, the other records a prop's first appearance. TryMarkPropAsGot()
 * stores the prop first and then reports it, fires events and updates the pass tasks.
 */
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/EventTables.h"
#include "framework/core/GameManager.h"
#include "framework/events/EventComponent.h"
#include "merge/board/MergeComponent.h"
#include "tables/items/MergeItemData.h"

BoardEventModel::BookTraits BoardEventModel::TraitsOfBook() const {
    return {.screen = AssetName("CollectionPanel"),
            .endTime = EndTime(),
            .changed = traits.events.collectionChanged,
            .giftSource = traits.name + "Board Collection",
            .groupSource = traits.Named(" Collection Group"),
            .finalSource = traits.Named(" All Collected"),
            .claimAllGift = traits.claimAllGift};
}

std::vector<CollectionBook::Group> BoardEventModel::BookGroups() const {
    std::vector<CollectionBook::Group> groups;
    if (const EventSchedule* schedule = Schedule())
        for (const EventPropCollection* row : Table().GetCollections(schedule->CollectionID()))
            groups.push_back(
                {row->PropsToCollect(), row->Rewards(), SkinnedTerm(row->seriesLocale)});
    return groups;
}

void BoardEventModel::TryMarkPropAsGot(int propID) {
    // Props on another board, after the run's end or already collected change nothing.
    if (propID < 1 || Ended() || GameManager::Merge->RecentType != traits.board ||
        PropIsCollected(propID))
        return;
    run.propsEverGot.push_back(propID);
    // Saved before the reports and events, so the code they reach reads a record that already
    // holds this prop.
    Save();

    if (IsReportedWhenGot(propID)) {
        Report("Manual", {{"PropID", propID}});
        // The loop does not stop at a match, so milestones that share a prop are each reported.
        for (const BoardEventTraits::Milestone& milestone : traits.milestones)
            if (milestone.propID == propID) Report(milestone.event, MilestoneNumbers());
    }
    if (LevelOf(propID) > 0) GameManager::Event->Fire(traits.events.mainPropGot, {propID});
    OnPropGot(propID);
    SmallBoardPassModel::Instance().UpdateType1Tasks(traits.Named(), ScheduleID());
    GameManager::Event->Fire(traits.events.collectionChanged, {propID});
}
