// The amusement park's table: its schedules, a row for each stage of each difficulty, and the
// curves along which a stage's free places dwindle.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/LazyItems.h"
#include "tables/reading/DayWindow.h"

struct AmusementParkScheduleData {
    int ID = 0;
    std::string startDay, endDay;
    std::string previewDay;  // it is announced from then on
    FIELDS(AmusementParkScheduleData, ID, startDay, endDay, previewDay)

    std::int64_t PreviewStartMomentTimeStamp() const { return preview.BeginOf(previewDay); }
    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }

private:
    DayMoment preview, start, end;
};

// Weights, "1|3", divide a stage's time into intervals, and say how many places each one takes.
struct AmusementParkCurveData {
    int curveID = 0;
    std::string restPlayerCurveInterval, reducePlayerRatio;
    FIELDS(AmusementParkCurveData, curveID, restPlayerCurveInterval, reducePlayerRatio)

    // At least 1 until the time is up, and 0 from then on.
    int CalculateRestPlayer(std::int64_t passedTimeInSeconds, std::int64_t timeInSeconds,
                            int restPlayer) const;
};

// A stage.
struct AmusementParkOverallData {
    int tierID = 0, difficultyID = 0, stageID = 0;
    int needToken = 0, needToken_IAP = 0;
    int restPlayer = 0;  // its places at the start
    int timeInSeconds = 0;
    std::string restPlayerCurveInterval, reducePlayerRatio;  // its own curve
    std::string randomCurveID;                               // "1;2": one of them is drawn
    std::string rewardString, rewardString_IAP;
    FIELDS(AmusementParkOverallData, tierID, difficultyID, stageID, needToken, needToken_IAP,
           restPlayer, timeInSeconds, restPlayerCurveInterval, reducePlayerRatio, randomCurveID,
           rewardString, rewardString_IAP)

    int NeedToken() const;
    const std::vector<MergeItemData>& RewardList() const;
    int GetRandomCurveID() const;  // 1 when the column cannot be read
    AmusementParkCurveData OwnCurve() const {
        return {0, restPlayerCurveInterval, reducePlayerRatio};
    }

private:
    LazyItems rewardList;
};

struct DTAmusementPark {
    std::vector<AmusementParkScheduleData> amusementParkScheduleData;
    std::vector<AmusementParkOverallData> amusementParkOverallData;
    std::vector<AmusementParkCurveData> amusementParkCurveData;
    FIELDS(DTAmusementPark, amusementParkScheduleData, amusementParkOverallData,
           amusementParkCurveData)

    // Each is null where nothing fits.
    const AmusementParkScheduleData* GetScheduleData(int id) const;
    const AmusementParkScheduleData* GetNowSchedule() const;  // also one that is only announced
    const AmusementParkOverallData* GetOverallData(int tierID, int difficultyID, int stageID) const;
    const AmusementParkOverallData* GetRecentDifficultyFinalOverallData(int tierID,
                                                                        int difficultyID) const;
    const AmusementParkCurveData* GetCurveData(int curveID) const;  // the first for an unknown id
};
