// The chains of both endless treasures, and when each of the two runs.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/ProductNameType.h"
#include "tables/items/LazyItems.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/DayWindow.h"

struct EndlessTreasureStep {
    int activityID = 0;  // its chain
    int level = 0;       // from 1, without gaps
    std::string rewardString;
    ProductNameType productNameType = ProductNameType::None;  // None: free
    std::string discount;
    int cycleEntry = 0;  // 1: the chain goes on here after its last step
    FIELDS(EndlessTreasureStep, activityID, level, rewardString, productNameType, discount,
           cycleEntry)

    bool IsProduct() const { return productNameType != ProductNameType::None; }
    const std::vector<MergeItemData>& Rewards() const { return rewards.Of(rewardString); }

private:
    LazyItems rewards;
};

struct DTEndlessTreasure {
    std::vector<EndlessTreasureStep> endlessTreasureData;
    FIELDS(DTEndlessTreasure, endlessTreasureData)

    const EndlessTreasureStep* GetEndlessTreasureData(int activityID, int level) const;  // or null
    // In place of a chain's cheapest offer comes the first one that suits the player's spending group.
    // Null only for a chain without a cycle entry.
    const EndlessTreasureStep* GetNextTreasure(const EndlessTreasureStep& step) const;

private:
    const EndlessTreasureStep* GetCycleEntry(int activityID) const;
    const EndlessTreasureStep* FindTier(const EndlessTreasureStep& cheapest, int playerGroup) const;
};

struct TreasureSchedule {
    int scheduleID = 0;  // later ones have higher ids
    std::string startDay, endDay;
    int activityID = 0;
    FIELDS(TreasureSchedule, scheduleID, startDay, endDay, activityID)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }

private:
    DayMoment start, end;
};

struct EndlessTreasureScheduleData : TreasureSchedule {
    std::string theme;     // after "_" in the names of its assets
    int scheduleType = 0;  // 0: not beside the event boards
    FIELDS_AFTER(EndlessTreasureScheduleData, TreasureSchedule, theme, scheduleType)
};

struct DTEndlessTreasureSchedule {
    std::vector<EndlessTreasureScheduleData> endlessTreasureScheduleData;
    FIELDS(DTEndlessTreasureSchedule, endlessTreasureScheduleData)

    // Of the schedules 35 to 44 each arm of an experiment sees only its own.
    const EndlessTreasureScheduleData* FindCurrentSchedule(int variant) const;
    const EndlessTreasureScheduleData* GetScheduleData(int scheduleID) const;
};

struct EndlessTreasureType2ScheduleData : TreasureSchedule {
    std::string suffix;  // directly after the names of its assets
    FIELDS_AFTER(EndlessTreasureType2ScheduleData, TreasureSchedule, suffix)
};

struct DTEndlessTreasureType2Schedule {
    std::vector<EndlessTreasureType2ScheduleData> scheduleDatas;
    FIELDS(DTEndlessTreasureType2Schedule, scheduleDatas)

    const EndlessTreasureType2ScheduleData* FindCurrentSchedule() const;
    const EndlessTreasureType2ScheduleData* GetScheduleData(int scheduleID) const;
};
