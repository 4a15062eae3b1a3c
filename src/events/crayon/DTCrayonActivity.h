// The table of the crayon picture: when it runs, what its ten stages need, and its one reward.
#pragma once

#include <array>
#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "events/kit/ladder/MapEventSchedule.h"
#include "events/kit/ladder/ScheduleIndex.h"
#include "tables/items/MergeItemData.h"

struct CrayonActivitySchedule : MapEventSchedule {
    int infoGroupID = 1;  // a place in the tier's list of info rows, counted from 1
    FIELDS_AFTER(CrayonActivitySchedule, MapEventSchedule, infoGroupID)
};

struct CrayonActivityInfo {
    static constexpr int StageThresholdCount = 10;
    static constexpr int Unreachable = std::numeric_limits<int>::max();

    int infoID = 0;
    std::string stageThresholdsString;  // "40|55|...": the score of each stage by itself
    std::string rewardString;
    FIELDS(CrayonActivityInfo, infoID, stageThresholdsString, rewardString)

    // Unreachable for an index outside the ten, and where the cell cannot be read.
    int GetStageThreshold(int stageIndex) const;
    std::vector<MergeItemData> Rewards() const;

private:
    using Thresholds = std::array<int, StageThresholdCount>;
    Thresholds ParseThresholds() const;

    mutable std::optional<Thresholds> thresholds;
};

struct DTCrayonActivity {
    std::vector<CrayonActivitySchedule> crayonActivitySchedules;
    std::vector<CrayonActivityInfo> crayonActivityInfos;
    FIELDS(DTCrayonActivity, crayonActivitySchedules, crayonActivityInfos)

    // These answer null when there is none; see ScheduleIndex for `personalStart`.
    const CrayonActivitySchedule* GetCrayonActivitySchedule(int id,
                                                            std::int64_t personalStart) const {
        return schedules.Find(crayonActivitySchedules, id, personalStart);
    }
    const CrayonActivitySchedule* GetCurrentActivitySchedule(std::int64_t personalStart) const {
        return schedules.Current(crayonActivitySchedules, personalStart);
    }
    const CrayonActivityInfo* GetCrayonActivityInfo(int infoID) const;

    // The info row that the player's tier has for a group and a reward set; -1 when it has none.
    int GetInfoID(int group, int rewardConfigIndex) const;

private:
    mutable ScheduleIndex<CrayonActivitySchedule> schedules{ScheduleTestActivity::CrayonActivity,
                                                            "CrayonActivitySchedule"};
    mutable LazyIndex<int> infos{"CrayonActivityInfo"};
};
