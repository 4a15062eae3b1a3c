// The table of the cat rescue: when it runs, its ladders of stages, and its skins.
#pragma once

#include <vector>

#include "events/kit/ladder/MapEventSchedule.h"
#include "events/kit/ladder/MapEventSkin.h"
#include "events/kit/ladder/ScheduleIndex.h"
#include "events/kit/ladder/StageLadder.h"

struct CatRescueActivitySchedule : MapEventSchedule {
    int infoGroupID = 1;  // a place in the tier's list of ladders, counted from 1
    FIELDS_AFTER(CatRescueActivitySchedule, MapEventSchedule, infoGroupID)
};

using CatRescueActivityInfo = LadderStageRow;
using CatRescueActivitySkin = MapEventSkin;

struct DTCatRescueActivity {
    std::vector<CatRescueActivitySchedule> catRescueActivitySchedules;
    std::vector<CatRescueActivityInfo> catRescueActivityInfos;
    std::vector<CatRescueActivitySkin> catRescueActivitySkins;
    FIELDS(DTCatRescueActivity, catRescueActivitySchedules, catRescueActivityInfos,
           catRescueActivitySkins)

    // Both answer null when there is none; see ScheduleIndex for `personalStart`.
    const CatRescueActivitySchedule* GetCatRescueActivitySchedule(
        int id, std::int64_t personalStart) const {
        return schedules.Find(catRescueActivitySchedules, id, personalStart);
    }
    const CatRescueActivitySchedule* GetCurrentActivitySchedule(std::int64_t personalStart) const {
        return schedules.Current(catRescueActivitySchedules, personalStart);
    }

    // The ladder that the player's tier has for a group and a reward set; -1 when it has none.
    int GetInfoID(int group, int rewardConfigIndex) const;

private:
    mutable ScheduleIndex<CatRescueActivitySchedule> schedules{
        ScheduleTestActivity::CatRescueActivity, "CatRescueActivitySchedule"};
};
