/*
 * Keeps one round's racers, clock and goal, and saves them after each change. StartActivity fixes
 * the round's numbers in the saved data and gives each rival a graph of finish times;
 * CalculateRealPoint then moves the racers to the present, ranks them and saves. The player's
 * points come from outside through SetPlayerPointAndUpdateAllPoint. Elapsed time is counted from
 * startTimeStamp, so the list and that stamp belong together and are set and cleared together.
 */
#include "events/stagecompetition/StageCompActivityModel.h"

#include "engine/base/Chance.h"
#include "engine/base/Format.h"
#include "events/kit/contest/ContestTables.h"
#include "events/kit/contest/Contests.h"
#include "framework/util/Shuffle.h"
#include "player/saves/RepairBounds.h"
#include "tables/GameConfig.h"

StageCompScoreGraph StageCompScoreGraph::Of(const StageCompCurveData& curve, int finishTime) {
    StageCompScoreGraph graph;
    for (const float ratio : curve.TimeRatioList())
        graph.timeStampOffsetToGetPointList.push_back(ContestTables::Share(ratio, finishTime));
    return graph;
}

// The offsets count from the start of the round, not from the wave before. With 10, 20 and 40, a
// rival at 25 seconds has 2 waves, reached at 20; before the first offset the result is 0 waves at
// 0.
Standing StageCompScoreGraph::GetRealPoint(std::int64_t elapsedSeconds) const {
    const int waves = Racers::StepsPassed(timeStampOffsetToGetPointList, elapsedSeconds);
    return {waves, waves > 0 ? timeStampOffsetToGetPointList[waves - 1] : 0};
}

std::string StageCompScoreGraph::ToString() const {
    std::string text;
    for (const std::int64_t offset : timeStampOffsetToGetPointList) text += Format("{0}|", offset);
    return text;
}

void StageCompActivityModel::StartActivity(const StageCompSingleRoundData& round,
                                           const std::vector<const StageCompCurveData*>& curves) {
    Data.roundID = round.ID;
    Data.waveNumCache = round.waveNum;
    // The wave at which the player is done: 12 + 5 = 17 for a round of 5 begun at wave 12. The
    // points are later counted back from it.
    Data.targetWaveNum = Contests::Wave() + round.waveNum;
    Data.activityDurationInHrsCache = round.activityDurationInHrs;
    Data.playerPoint = 0;
    // The start also sets the stamp for the weekly pause, so the pause holds even for a round that
    // is dropped before its end.
    Data.startTimeStamp = Data.lastStageCompFinishedTimeStamp = Contests::Now();
    Data.everPlayedPlayerGather = false;

    std::vector<int> times = round.RivalFinishTimes(GameConfig::StageCompCompetitorNum);
    // The times arrive in the order of the table's factors; without the shuffle the same place in
    // the line-up would get the same factor each round. Curves are drawn separately, so two rivals
    // may share one.
    Shuffle(times);
    Data.playerDataList = Racers::LineUp<Hiker>(GameConfig::StageCompCompetitorNum, [&](int rival) {
        return StageCompScoreGraph::Of(*curves[Chance::Range(0, static_cast<int>(curves.size()))],
                                       times[rival]);
    });
    CalculateRealPoint();
}

void StageCompActivityModel::EndActivity(int rank) {
    Data.playerRankWhenFinished = rank;
    Data.lastStageCompFinishedTimeStamp = Contests::Now();
    Data.roundID = -1;
    Data.startTimeStamp = -1;
    Data.everPlayedPlayerGather = false;
    Data.playerPoint = 0;
    Data.playerDataList.clear();
    SaveToLocal();
}

void StageCompActivityModel::RecordFinishSingleWaveTimeStamp() {
    Data.lastFinishSingleWaveTimeStamp = Contests::Now();
    SaveToLocal();
}

void StageCompActivityModel::DEBUG_SetLastSingleWaveFinishTimeStampToTwoDaysAgo() {
    // Two days are 172,800 seconds, so this opens only rounds with a lower threshold, and the
    // weekly pause still applies.
    Change(Data.lastFinishSingleWaveTimeStamp, Contests::Now() - 2 * TimeUtil::SECONDS_PER_DAY);
}

void StageCompActivityModel::SetPlayerPointAndUpdateAllPoint(int points) {
    Data.playerPoint = points;
    // The moment is stored with the points, since it decides whether the finish was in time.
    // Callers should pass only changed points, or the moment moves.
    if (Hiker* player = Racers::Player(Data.playerDataList))
        Racers::Place(*player, {points, Contests::Now() - Data.startTimeStamp});
    CalculateRealPoint();
}

void StageCompActivityModel::CalculateRealPoint() {
    Racers::Advance(Data.playerDataList, Contests::Now() - Data.startTimeStamp);
    Racers::Rank(Data.playerDataList, TieOrder::FromMiddle);
    SaveToLocal();
}

int StageCompActivityModel::GetPlayerRank() const {
    const Hiker* player = Racers::Player(Data.playerDataList);
    // Without a player this gives the last place, which is 0 for an empty list.
    return player ? player->rank : static_cast<int>(Data.playerDataList.size());
}

bool StageCompActivityModel::RecentRoundIsFinished() const {
    const Hiker* player = Racers::Player(Data.playerDataList);
    return player && player->realPoint >= Data.waveNumCache;
}

// A round of 24 hours lasts 86,400 seconds: a finish at 86,399 is in time, one at 86,400 is not.
// The first test also makes sure that there is a player to read.
bool StageCompActivityModel::WasFinishedInTime() const {
    return RecentRoundIsFinished() &&
           Racers::Player(Data.playerDataList)->timeSpanInSecondToReachRealPoint < Duration();
}

bool StageCompActivityModel::HavePlayerStageRootAnimToPlay() const {
    const Hiker* player = Racers::Player(Data.playerDataList);
    return player && player->observedPointOnStageRoot < player->realPoint;
}

void StageCompActivityModel::RecordObserved(int Hiker::*observedPoint) {
    for (Hiker& hiker : Data.playerDataList) hiker.*observedPoint = hiker.realPoint;
    SaveToLocal();
}

bool StageCompActivityModel::TakeGathering() {
    // The flag is set in the same step that reads it, and only the first call of a round has
    // something to save.
    if (std::exchange(Data.everPlayedPlayerGather, true)) return false;
    SaveToLocal();
    return true;
}

// A round that the screens could not show is dropped.
void StageCompActivityModel::Repair(StageCompActivityModelData& record) const {
    // The list must hold the player and exactly the configured number of rivals, so changing that
    // number drops rounds that are already saved.
    const bool isWhole =
        std::ssize(record.playerDataList) == GameConfig::StageCompCompetitorNum + 1 &&
        Racers::Player(record.playerDataList) && record.waveNumCache > 0 &&
        record.waveNumCache <= MostWaves;
    constexpr int mostHours = 24 * 366;
    const bool hasItsTime = BoundedMoment(record.startTimeStamp) > 0 &&
                            record.activityDurationInHrsCache >= 0 &&
                            record.activityDurationInHrsCache <= mostHours;
    // Records without a round pass untouched. A dropped round pays nothing, but its stamps for the
    // last wave and the weekly pause stay.
    if (record.roundID < 1 || (isWhole && hasItsTime)) return;
    record.startTimeStamp = -1;
    record.roundID = -1;
    record.playerDataList.clear();
}
