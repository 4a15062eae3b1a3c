/*
 * Finds rows in the sheets of an event's table by id or by the current time. The lookups by id go
 * through two linear searches, one that gathers every match and one that stops at the first, while
 * the item override and the two questions about the present have loops of their own. Rows are
 * handed out as pointers into the table's own vectors, so they hold only until those vectors are
 * changed or reloaded.
 */
#include "events/kit/run/BoardEventTable.h"

#include "framework/core/TimeUtil.h"

// Keeps the order of the sheet. A Sheet steps by the size of the event's own row class, so a
// derived row that is larger than Row is still found at the right address.
template <class Row>
std::vector<const Row*> BoardEventTable::RowsWith(Sheet<Row> rows, int Row::*key, int id) {
    std::vector<const Row*> found;
    for (std::size_t i = 0; i < rows.size(); ++i)
        if (rows[i]->*key == id) found.push_back(rows[i]);
    return found;
}

template <class Row>
const Row* BoardEventTable::FirstWith(Sheet<Row> rows, int Row::*key, int id) {
    for (std::size_t i = 0; i < rows.size(); ++i)
        if (rows[i]->*key == id) return rows[i];
    return nullptr;
}

const EventSchedule* BoardEventTable::GetSchedule(int scheduleID) const {
    return FirstWith(Schedules(), &EventSchedule::scheduleID, scheduleID);
}

const EventSchedule* BoardEventTable::GetCurrentActivitySchedule(bool previewIncluded,
                                                                 Edges edges) const {
    // The clock is read once, so that all rows are measured against the same moment.
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    const Sheet<EventSchedule> rows = Schedules();
    for (std::size_t i = 0; i < rows.size(); ++i) {
        // The flag moves only the beginning. With a preview from day 1, a start on day 3 and an
        // end on day 5, day 2 finds the row with the flag and nothing without it.
        const std::int64_t begin =
            previewIncluded ? rows[i]->PreviewDayTimeStamp() : rows[i]->StartDayTimeStamp();
        if (DayWindow::Holds(begin, rows[i]->EndDayTimeStamp(), now, edges)) return rows[i];
    }
    return nullptr;
}

const EventConfig* BoardEventTable::GetConfig(int configID) const {
    return FirstWith(Configs(), &EventConfig::configID, configID);
}

std::vector<const EventPropCollection*> BoardEventTable::GetCollections(int collectionID) const {
    // The row type is spelled out because a plain vector turns into a Sheet only by conversion,
    // which template deduction does not consider.
    return RowsWith<EventPropCollection>(collections, &EventPropCollection::propCollectionID,
                                         collectionID);
}

std::vector<const EventStageRewardInfo*> BoardEventTable::GetStageRewardInfos(int infoID) const {
    return RowsWith(Stages(), &EventStageRewardInfo::rewardInfoID, infoID);
}

std::vector<const EventUnlockInfo*> BoardEventTable::GetUnlockInfos(int infoID) const {
    return RowsWith<EventUnlockInfo>(unlockInfos, &EventUnlockInfo::infoID, infoID);
}

const EventLevelInitRow* BoardEventTable::GetLevelInitRow(int row) const {
    return FirstWith(LayoutRows(), &EventLevelInitRow::row, row);
}

const EventItemOverride* BoardEventTable::GetItemOverride(int itemOverrideID, int propID) const {
    // An id below 1 means that the run has no overrides. Without this check an id of 0 would match
    // rows whose id was left at its default.
    if (itemOverrideID < 1) return nullptr;
    for (const EventItemOverride& row : itemOverrides)
        if (row.id == itemOverrideID && row.propID == propID) return &row;
    return nullptr;
}

const EventBoostConfig* BoardEventTable::GetBoostConfig(int configID) const {
    return FirstWith(BoostConfigs(), &EventBoostConfig::configID, configID);
}

const EventBoostSchedule* BoardEventTable::GetBoostSchedule(int scheduleID) const {
    return FirstWith<EventBoostSchedule>(boostSchedules, &EventBoostSchedule::scheduleID,
                                         scheduleID);
}

const EventBoostSchedule* BoardEventTable::GetCurrentBoostSchedule() const {
    // Where boosts overlap, the earlier row of the sheet wins. A row without an end day is passed
    // over, since it never holds.
    for (const EventBoostSchedule& row : boostSchedules)
        if (row.Holds(TimeUtil::GetRecentTimeStampInSeconds())) return &row;
    return nullptr;
}
