// The table of the postcard jigsaw: when it runs, how many pieces orders pay, and its puzzles.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/DayWindow.h"
#include "tables/reading/LazyIndex.h"

struct JigsawActivitySchedule {
    int scheduleID = 0;  // later schedules have larger ids
    std::string startDay, endDay;
    // A place in the tier's list of configurations, counted from 1.
    int configIndexInPlayerTier = 0, configIndexInPlayerTier_IAP = 0;
    std::string suffix;  // of asset names
    FIELDS(JigsawActivitySchedule, scheduleID, startDay, endDay, configIndexInPlayerTier,
           configIndexInPlayerTier_IAP, suffix)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }
    int ConfigIndexInPlayerTier() const;  // by the player's scheme

private:
    DayMoment start, end;
};

struct JigsawActivityConfig {
    int configID = 0;
    float taskItemRatio = 0;  // pieces for each point of an order's Score2
    int stageInfoGroupID = 0;
    FIELDS(JigsawActivityConfig, configID, taskItemRatio, stageInfoGroupID)
};

struct JigsawActivityStageInfo {
    int stageInfoGroupID = 0;
    int stage = 0;       // 1, 2, 3 ... without gaps
    int puzzleSize = 0;  // rows, and columns: 3 to 10
    std::string rewardString;
    FIELDS(JigsawActivityStageInfo, stageInfoGroupID, stage, puzzleSize, rewardString)

    std::vector<MergeItemData> Rewards() const;
};

struct DTJigsawActivity {
    std::vector<JigsawActivitySchedule> jigsawActivitySchedules;
    std::vector<JigsawActivityConfig> jigsawActivityConfigs;
    std::vector<JigsawActivityStageInfo> jigsawActivityStageInfos;
    FIELDS(DTJigsawActivity, jigsawActivitySchedules, jigsawActivityConfigs,
           jigsawActivityStageInfos)

    // All answer null when there is none.
    const JigsawActivitySchedule* GetSchedule(int scheduleID) const;
    const JigsawActivitySchedule* GetCurrentSchedule() const;  // not in its first or last second
    const JigsawActivityConfig* GetConfig(int configID) const;
    const JigsawActivityStageInfo* GetStageInfo(int groupID, int stage) const;

private:
    mutable LazyIndex<int> scheduleDic{"JigsawActivitySchedule"};
    mutable LazyIndex<int> configDic{"JigsawActivityConfig"};
    mutable LazyIndex<std::pair<int, int>> stageInfoDic{"JigsawActivityStageInfo"};
};
