// The table of frozen props: when they come, which ones lead to which target, and how long each
// one lasts. Bad rows are logged and skipped; of two rows with one key the later counts.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/DayWindow.h"

struct FrozenPropSchedule {
    int scheduleID = 0;
    std::string startDay, endDay;
    FIELDS(FrozenPropSchedule, scheduleID, startDay, endDay)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }

private:
    DayMoment start, end;
};

struct FrozenPropLastSecondConfig {
    int propID = 0;
    int lastSecond = 0;
    FIELDS(FrozenPropLastSecondConfig, propID, lastSecond)
};

struct FrozenPropChain {
    int targetPropID = 0;
    std::string frozenPropIDs;  // in the order in which they are handed out, joined by ";"
    FIELDS(FrozenPropChain, targetPropID, frozenPropIDs)

    std::vector<int> FrozenPropIDList() const;
};

struct DTFrozenProp {
    std::vector<FrozenPropSchedule> frozenPropSchedules;
    std::vector<FrozenPropLastSecondConfig> frozenPropLastSecondConfigs;
    std::vector<FrozenPropChain> frozenPropChains;
    FIELDS(DTFrozenProp, frozenPropSchedules, frozenPropLastSecondConfigs, frozenPropChains)

    bool IsInFrozenPropSchedule() const;
    int GetFrozenPropBreakTimestamp(int propID) const;  // seconds that it lasts; 0 without a row
    const std::vector<int>* GetFrozenPropChain(int targetPropID) const;  // null without one

private:
    void Prepare() const;

    mutable bool isPrepared = false;
    mutable std::map<int, int> frozenPropLastSecondDic;
    mutable std::map<int, std::vector<int>> frozenPropChainDic;
};
