// The days on which the shop adds card packs to its diamonds, and the packages of those days.
#pragma once

#include "tables/reading/DayWindow.h"

struct DiamondPackScheduleData {
    int scheduleID = 0;
    std::string startDay, endDay;
    int groupID = 0;
    FIELDS(DiamondPackScheduleData, scheduleID, startDay, endDay, groupID)

    std::int64_t GetStartTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t GetEndDateStamp() const { return end.EndOf(endDay); }

private:
    DayMoment start, end;
};

// The packages that stand in for the shop's own.
struct DiamondPackPackageGroupData {
    int groupID = 0;
    int packageIDForDiamond1 = 0, packageIDForDiamond2 = 0, packageIDForDiamond3 = 0;
    int packageIDForDiamond4 = 0, packageIDForDiamond5 = 0, packageIDForDiamond6 = 0;
    FIELDS(DiamondPackPackageGroupData, groupID, packageIDForDiamond1, packageIDForDiamond2,
           packageIDForDiamond3, packageIDForDiamond4, packageIDForDiamond5, packageIDForDiamond6)
};

struct DTDiamondPackSchedule {
    std::vector<DiamondPackScheduleData> diamondPackScheduleData;
    std::vector<DiamondPackPackageGroupData> diamondPackPackageGroupData;
    FIELDS(DTDiamondPackSchedule, diamondPackScheduleData, diamondPackPackageGroupData)

    const DiamondPackScheduleData* FindCurrentSchedule() const;  // neither end included
    const DiamondPackPackageGroupData* GetDiamondPackPackageGroupData(int groupID) const;
};
