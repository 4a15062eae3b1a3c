// The table of the cherry blossom: when it may start, its skins, and what its boxes hold.
#pragma once

#include <string>
#include <vector>

#include "events/kit/ladder/MapEventSchedule.h"
#include "events/kit/ladder/MapEventSkin.h"
#include "events/kit/ladder/ScheduleIndex.h"

struct PetalActivitySchedule : MapEventSchedule {
    int configIndex = 1;  // a place in the tier's list of configurations, counted from 1
    FIELDS_AFTER(PetalActivitySchedule, MapEventSchedule, configIndex)
};

using PetalActivitySkin = MapEventSkin;

struct PetalActivityCongfig {
    int configID = 0;
    std::string rewardPoolString;  // props and their weights: "101|30;102|10"
    int randomCount = 0;           // props in a box
    FIELDS(PetalActivityCongfig, configID, rewardPoolString, randomCount)
};

struct DTPetalActivity {
    std::vector<PetalActivitySchedule> petalActivitySchedules;
    std::vector<PetalActivitySkin> petalActivitySkins;
    std::vector<PetalActivityCongfig> petalActivityCongfigs;
    FIELDS(DTPetalActivity, petalActivitySchedules, petalActivitySkins, petalActivityCongfigs)

    // These answer null when there is none; see ScheduleIndex for `personalStart`.
    const PetalActivitySchedule* GetSchedule(int id, std::int64_t personalStart) const {
        return schedules.Find(petalActivitySchedules, id, personalStart);
    }
    const PetalActivitySchedule* GetCurrentActivitySchedule(std::int64_t personalStart) const {
        return schedules.Current(petalActivitySchedules, personalStart);
    }
    const PetalActivityCongfig* GetCongfig(int configID) const;

    // The configuration that the player's tier has for a group; -1 when its list is too short.
    int GetCurrentCongfigID(int group) const;

private:
    mutable ScheduleIndex<PetalActivitySchedule> schedules{ScheduleTestActivity::PetalActivity};
};
