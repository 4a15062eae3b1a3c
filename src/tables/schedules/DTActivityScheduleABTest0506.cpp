/*
 * Tells whether a schedule id is open to the player's test arm. IsVaild finds the event's row by
 * parsing each row's name, then refuses an id that stands in the list of another arm. Each list is
 * read from its text at the first question and kept in the row.
 */
#include "tables/schedules/DTActivityScheduleABTest0506.h"

#include "engine/base/Lists.h"
#include "framework/core/Log.h"
#include "tables/fronts/TableChoices.h"
#include "tables/reading/Cells.h"

ScheduleTestActivity ActivityScheduleABTest0506Data::ActivityType() const {
    return EnumFromName<ScheduleTestActivity>(name).value_or(ScheduleTestActivity::None);
}

bool ActivityScheduleABTest0506Data::Has(Ids& ids, const std::string& text, const char* column,
                                         int scheduleID) const {
    // Parsed once per row and column; a later change of the text has no effect on the kept list.
    if (!ids) ids = Cells::Ints(text, {"ActivityScheduleABTest0506Data", name, column});
    return Contains(*ids, scheduleID);
}

const ActivityScheduleABTest0506Data* DTActivityScheduleABTest0506::GetSingleRow(
    ScheduleTestActivity activityType) const {
    for (auto& row : activityScheduleABTest0506Datas)
        if (row.ActivityType() == activityType) return &row;
    return nullptr;
}

bool DTActivityScheduleABTest0506::IsVaild(ScheduleTestActivity activityType,
                                           int scheduleID) const {
    const auto* row = GetSingleRow(activityType);
    if (!row) {
        Log::Error(
            "ActivityScheduleABTest0506Data Get Single Row Failed activityType:{0} scheduleID:{1}",
            EnumName(activityType), scheduleID);
        return false;
    }
    // Each plan leaves out what only the others have.
    const int arm = TableChoices::Get().GetEffectiveActivityScheduleABTestArm();
    // With original "1;2", groupA "3" and groupB "4", arm 2 refuses 1, 2 and 4 but accepts 3, and
    // also 7, which no list has.
    if (arm <= 1) return !row->InGroupA(scheduleID) && !row->InGroupB(scheduleID);
    if (arm == 2) return !row->InOriginal(scheduleID) && !row->InGroupB(scheduleID);
    if (arm == 3) return !row->InOriginal(scheduleID) && !row->InGroupA(scheduleID);
    // Arms above 3 filter nothing.
    return true;
}
