// The editions of the small board, and the board with which each begins.
#pragma once

#include "events/kit/edition/EditionTables.h"

struct SmallBoardActivityInfo : EditionRow {
    FIELDS(SmallBoardActivityInfo, activityID, previewStartDay, startDay, endDay, packStartDay,
           mainPropSeriesID, energyCostString, basePropID, storyID, perfabSuffix, skip)
};

struct DTSmallBoardActivitySchedule {
    std::vector<SmallBoardActivityInfo> scheduleData;
    FIELDS(DTSmallBoardActivitySchedule, scheduleData)

    const SmallBoardActivityInfo* GetActivityInfo(int activityID) const {
        return FindEdition(scheduleData, activityID);
    }
    const SmallBoardActivityInfo* GetNowSmallboardActivityInfo() const {
        return FindCurrentEdition(scheduleData);
    }
};

struct DTActivityLevelInit {
    // Layouts name the props of a chain that begins with this id; an edition's own take their place.
    static constexpr int TemplateBasePropID = 301001;

    std::vector<ActivityLevelInitData> activityLevelInitData1, activityLevelInitData2;
    FIELDS(DTActivityLevelInit, activityLevelInitData1, activityLevelInitData2)

    // Layout 1 or 2; null for any other.
    const std::vector<ActivityLevelInitData>* GetInitData(int layout) const {
        if (layout == 1) return &activityLevelInitData1;
        return layout == 2 ? &activityLevelInitData2 : nullptr;
    }
};
