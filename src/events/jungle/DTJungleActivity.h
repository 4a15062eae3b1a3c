// The table of the canoe trip: when it runs, its ladders of stages, and its skins.
#pragma once

#include <string>
#include <vector>

#include "events/kit/ladder/MapEventSchedule.h"
#include "events/kit/ladder/MapEventSkin.h"
#include "events/kit/ladder/ScheduleIndex.h"
#include "events/kit/ladder/StageLadder.h"

struct JungleActivitySchedule : MapEventSchedule {
    std::string suffix;   // of asset names, while no skin applies
    int mainItemID = 0;   // the token, while no skin applies
    int infoGroupID = 1;  // a place in the tier's list of ladders, counted from 1
    FIELDS_AFTER(JungleActivitySchedule, MapEventSchedule, suffix, mainItemID, infoGroupID)
};

using JungleActivityInfo = LadderStageRow;
using JungleActivitySkin = MapEventSkin;

struct DTJungleActivity {
    std::vector<JungleActivitySchedule> jungleActivitySchedules;
    std::vector<JungleActivityInfo> jungleActivityInfos;
    std::vector<JungleActivitySkin> jungleActivitySkins;
    FIELDS(DTJungleActivity, jungleActivitySchedules, jungleActivityInfos, jungleActivitySkins)

    // Both answer null when there is none; see ScheduleIndex for `personalStart`.
    const JungleActivitySchedule* GetJungleActivitySchedule(int id,
                                                            std::int64_t personalStart) const;
    const JungleActivitySchedule* GetCurrentActivitySchedule(std::int64_t personalStart) const;

    // The ladder that the player's tier has for a group; -1 when its list is too short.
    int GetInfoID(int group) const;

private:
    mutable ScheduleIndex<JungleActivitySchedule> schedules{ScheduleTestActivity::JungleActivity,
                                                            "JungleActivitySchedule"};
};
