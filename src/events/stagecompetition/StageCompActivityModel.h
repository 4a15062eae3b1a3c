// The saved state of the stage competition: a round in which the player and four rivals each
// finish a few order waves. A racer's points are its finished waves.
#pragma once

#include "events/kit/contest/Racer.h"
#include "events/stagecompetition/DTStageCompActivity.h"
#include "player/saves/BaseModel.h"

struct StageCompScoreGraph {
    std::vector<std::int64_t> timeStampOffsetToGetPointList;  // a wave counts from the second after
    FIELDS(StageCompScoreGraph, timeStampOffsetToGetPointList)

    static StageCompScoreGraph Of(const StageCompCurveData& curve, int finishTime);
    Standing GetRealPoint(std::int64_t elapsedSeconds) const;
    std::string ToString() const;  // "10|20|"
};

struct StageCompActivityPlayerData {
    std::string playerName;
    bool isPlayer = false;
    int observedPointOnStageRoot = 0, observedPointOnTrack = 0;  // as each view last showed it
    int realPoint = 0;
    std::int64_t timeSpanInSecondToReachRealPoint = 0;
    int portraitID = 0, portraitFrameID = 0;
    StageCompScoreGraph scoreGraph;
    int rank = 0;
    FIELDS(StageCompActivityPlayerData, playerName, isPlayer, observedPointOnStageRoot,
           observedPointOnTrack, realPoint, timeSpanInSecondToReachRealPoint, portraitID,
           portraitFrameID, scoreGraph, rank)
};

struct StageCompActivityModelData : BaseModelData {
    std::int64_t lastFinishSingleWaveTimeStamp = 0;
    std::int64_t lastStageCompFinishedTimeStamp = 0;  // or started
    int roundID = 0;                                  // below 1 while none runs
    std::int64_t startTimeStamp = 0;
    bool everPlayedPlayerGather = false;
    int waveNumCache = 0;
    int targetWaveNum = 0;  // the player's wave once the round is done
    int activityDurationInHrsCache = 0;
    int playerPoint = 0;
    std::vector<StageCompActivityPlayerData> playerDataList;
    int playerRankWhenFinished = 0;
    FIELDS(StageCompActivityModelData, lastFinishSingleWaveTimeStamp,
           lastStageCompFinishedTimeStamp, roundID, startTimeStamp, everPlayedPlayerGather,
           waveNumCache, targetWaveNum, activityDurationInHrsCache, playerPoint, playerDataList,
           playerRankWhenFinished)
};

class StageCompActivityModel
    : public BaseModel<StageCompActivityModel, StageCompActivityModelData> {
public:
    using Hiker = StageCompActivityPlayerData;
    static constexpr int MostWaves = 9;  // that the views have room for

    // The round's wave count must have a curve.
    void StartActivity(const StageCompSingleRoundData& round,
                       const std::vector<const StageCompCurveData*>& curves);
    void EndActivity(int rank);
    void RecordFinishSingleWaveTimeStamp();
    // A round starts for players who have not finished a wave for some time.
    void DEBUG_SetLastSingleWaveFinishTimeStampToTwoDaysAgo();

    void SetPlayerPointAndUpdateAllPoint(int points);
    void CalculateRealPoint();
    int GetPlayerRank() const;
    bool RecentRoundIsFinished() const;
    bool WasFinishedInTime() const;
    std::int64_t Duration() const { return std::int64_t{Data.activityDurationInHrsCache} * 3600; }

    bool HavePlayerStageRootAnimToPlay() const;
    // Each view goes on from here the next time.
    void RecordObservedPointOnStageRoot() { RecordObserved(&Hiker::observedPointOnStageRoot); }
    void RecordObservedPointOnTrack() { RecordObserved(&Hiker::observedPointOnTrack); }
    bool TakeGathering();  // true once in a round

protected:
    void Repair(StageCompActivityModelData& record) const override;

private:
    void RecordObserved(int Hiker::*observedPoint);
};
