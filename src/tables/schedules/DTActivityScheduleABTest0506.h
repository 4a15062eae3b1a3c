// Which schedules of the four small map events a player sees: an experiment gives each group of
// players its own plan.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Names.h"
#include "engine/data/Fields.h"

#define SCHEDULE_TEST_ACTIVITIES(X) \
    X(None, 0) X(JungleActivity, 1) X(CatRescueActivity, 2) X(CrayonActivity, 3) X(PetalActivity, 4)
NAMED_ENUM(ScheduleTestActivity, SCHEDULE_TEST_ACTIVITIES)

struct ActivityScheduleABTest0506Data {
    std::string name;                      // of a ScheduleTestActivity
    std::string original, groupA, groupB;  // schedule ids of each plan: "1;2"
    FIELDS(ActivityScheduleABTest0506Data, name, original, groupA, groupB)

    // None for an unknown name.
    ScheduleTestActivity ActivityType() const;
    bool InOriginal(int scheduleID) const {
        return Has(originalSet, original, "original", scheduleID);
    }
    bool InGroupA(int scheduleID) const { return Has(groupASet, groupA, "groupA", scheduleID); }
    bool InGroupB(int scheduleID) const { return Has(groupBSet, groupB, "groupB", scheduleID); }

private:
    using Ids = std::optional<std::vector<int>>;
    bool Has(Ids& ids, const std::string& text, const char* column, int scheduleID) const;
    mutable Ids originalSet, groupASet, groupBSet;
};

struct DTActivityScheduleABTest0506 {
    std::vector<ActivityScheduleABTest0506Data> activityScheduleABTest0506Datas;
    FIELDS(DTActivityScheduleABTest0506, activityScheduleABTest0506Datas)

    const ActivityScheduleABTest0506Data* GetSingleRow(ScheduleTestActivity activityType) const;
    // Whether the player's plan has that schedule. One that no plan lists is in all of them; an
    // event without a row has none.
    bool IsVaild(ScheduleTestActivity activityType, int scheduleID) const;
};
