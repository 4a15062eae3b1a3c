// Rows that the tables of all contests share: when a contest runs, how fast a rival is, and how
// its points are spread over that time.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/Cells.h"
#include "tables/reading/DayWindow.h"

struct ContestScheduleData {
    int scheduleID = 0;
    std::string startDay, endDay;
    int ConfigID = 0;  // selects the rounds of this run
    FIELDS(ContestScheduleData, scheduleID, startDay, endDay, ConfigID)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }

private:
    DayMoment start, end;
};

// Weights, "1|1|2", divide a rival's time and its points into steps.
struct RivalCurveData {
    int curveID = 0;
    std::string curveTimeIntervalString, getPointValueString;
    FIELDS(RivalCurveData, curveID, curveTimeIntervalString, getPointValueString)

    std::vector<float> TimeRatioList() const;
    std::vector<float> PointRatioList() const;
};

// After how many rounds lost in a row the rivals slow down, and slow down more.
struct EasyMode {
    int first = 3, second = 5;
};

// A kind of rival.
struct RivalKindData {
    int PoolID = 0;
    int ID = 0;
    int minRoundFinishTimeInSecond = 0, maxRoundFinishTimeInSecond = 0;
    float easyModeFactor1 = 1, easyModeFactor2 = 1;
    int weight = 0;
    std::string useCurveID;  // "1|2": one of them is drawn
    FIELDS(RivalKindData, PoolID, ID, minRoundFinishTimeInSecond, maxRoundFinishTimeInSecond,
           easyModeFactor1, easyModeFactor2, weight, useCurveID)

    // Seconds that one rival of this kind needs for a round.
    int GetRandomFinishTime(int lostInARow = 0, EasyMode easy = {}) const;
    int GetRandomCurveID() const;  // 0 without any
};

namespace ContestTables {
// The first row that fits; null when none does.
template <class Row, class Fits>
const Row* Find(const std::vector<Row>& rows, Fits fits) {
    const auto found = std::find_if(rows.begin(), rows.end(), fits);
    return found == rows.end() ? nullptr : &*found;
}

// All rows that fit, sorted by a member.
template <class Row, class Fits>
std::vector<const Row*> Sorted(const std::vector<Row>& rows, Fits fits, int Row::*key) {
    std::vector<const Row*> found;
    for (const Row& row : rows)
        if (fits(row)) found.push_back(&row);
    std::stable_sort(found.begin(), found.end(),
                     [key](const Row* a, const Row* b) { return a->*key < b->*key; });
    return found;
}

// Running shares of the weights: "1|1|2" gives 0.25, 0.5 and 1. Empty unless their sum is positive.
std::vector<float> BuildRatioList(const std::string& weights, const CellPlace& place);
// One list of items for each rank, joined by "_".
std::vector<std::vector<MergeItemData>> RewardLists(const std::string& text);
// A part of a whole, in single precision and truncated.
int Share(float ratio, int whole);

const ContestScheduleData* FindSchedule(const std::vector<ContestScheduleData>& rows, int id);
// The schedule that runs now, unless the player has finished it already.
const ContestScheduleData* ScheduleToJoin(const std::vector<ContestScheduleData>& rows,
                                          const std::vector<int>& finishedIDs);

// By weight; null for an empty pool.
const RivalKindData* DrawFromPool(const std::vector<RivalKindData>& kinds, int poolID);
// One of the kind's curves, or any curve when the table lacks that one; null without curves.
const RivalCurveData* DrawCurve(const std::vector<RivalCurveData>& curves,
                                const RivalKindData& kind);
}  // namespace ContestTables
