// The entrants of a round and their order. A rival's whole run is drawn when the round starts, so
// it moves on by the clock alone, also while the game is closed.
#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct RivalCurveData;

// Who a rival appears to be.
struct RivalLook {
    std::string name;
    int portraitID = 0, frameID = 0;

    // With faces that differ, also from the player's, as far as there are enough portraits.
    static std::vector<RivalLook> Draw(int count);
};

// Points, and the second of the round in which they were reached.
struct Standing {
    int points = 0;
    std::int64_t since = 0;
};

// A rival's points rise in steps; each counts from the second after its offset.
struct ScoreGraph {
    std::vector<std::int64_t> timeStampOffsetToGetPointList;
    std::vector<int> pointList;
    FIELDS(ScoreGraph, timeStampOffsetToGetPointList, pointList)

    // Reaches `target` after `finishTime` seconds.
    static ScoreGraph Of(const RivalCurveData& curve, int finishTime, int target);
    Standing GetRealPoint(std::int64_t elapsedSeconds) const;
    std::string ToString() const;  // "10|20|_5|9|"
};

struct Racer {
    std::string playerName;
    bool isPlayer = false;
    int observedPoint = 0;  // as the screen last showed it
    int realPoint = 0;
    std::int64_t timeSpanInSecondToReachRealPoint = 0;
    int portraitID = 0, portraitFrameID = 0;
    ScoreGraph scoreGraph;
    int rank = 0;
    FIELDS(Racer, playerName, isPlayer, observedPoint, realPoint, timeSpanInSecondToReachRealPoint,
           portraitID, portraitFrameID, scoreGraph, rank)
};

// Who is ahead when points and times are equal.
enum class TieOrder {
    ByLane,     // the lower lane
    FromMiddle  // the middle one of five lanes, then 1, 3, 0, 4
};

// Operations on the racers of a round, in lane order. `R` is Racer or a record with its members.
namespace Racers {
inline constexpr int NoCap = std::numeric_limits<int>::max();

// Ranks from 1: more points first, then the earlier time, then the lane.
std::vector<int> RanksOf(const std::vector<Standing>& standings, TieOrder ties);
// How many of these offsets lie before that second.
int StepsPassed(const std::vector<std::int64_t>& offsets, std::int64_t elapsedSeconds);

// The rivals, with the player in the middle lane. `graphOf(i)` draws the run of rival i.
template <class R, class GraphOf>
std::vector<R> LineUp(int rivalCount, GraphOf graphOf) {
    std::vector<R> racers;
    for (const RivalLook& look : RivalLook::Draw(rivalCount)) {
        R rival;
        rival.playerName = look.name;
        rival.portraitID = look.portraitID;
        rival.portraitFrameID = look.frameID;
        rival.scoreGraph = graphOf(static_cast<int>(racers.size()));
        racers.push_back(std::move(rival));
    }
    R player;
    player.isPlayer = true;
    racers.insert(racers.begin() + (racers.size() + 1) / 2, std::move(player));
    return racers;
}

// Null when the list has no player.
template <class List>
auto* Player(List& racers) {
    const auto found = std::ranges::find_if(racers, [](auto& racer) { return racer.isPlayer; });
    return found == racers.end() ? nullptr : &*found;
}

template <class R>
void Place(R& racer, Standing standing) {
    racer.realPoint = standing.points;
    racer.timeSpanInSecondToReachRealPoint = standing.since;
}

// Moves every rival to where it is at that second of the round.
template <class R>
void Advance(std::vector<R>& racers, std::int64_t elapsedSeconds) {
    for (R& racer : racers)
        if (!racer.isPlayer) Place(racer, racer.scoreGraph.GetRealPoint(elapsedSeconds));
}

// Points above `cap` count as `cap`.
template <class R>
void Rank(std::vector<R>& racers, TieOrder ties, int cap = NoCap) {
    std::vector<Standing> standings;
    for (const R& racer : racers)
        standings.push_back(
            {std::min(racer.realPoint, cap), racer.timeSpanInSecondToReachRealPoint});
    const std::vector<int> ranks = RanksOf(standings, ties);
    for (std::size_t lane = 0; lane < racers.size(); ++lane) racers[lane].rank = ranks[lane];
}

// Whether anybody has other points than the screen last showed, which it keeps in `observedPoint`.
template <class R>
bool HaveMoved(const std::vector<R>& racers, int R::*observedPoint) {
    return !std::ranges::equal(racers, racers, {}, &R::realPoint, observedPoint);
}

template <class R>
int CountAtGoal(const std::vector<R>& racers, int target) {
    return static_cast<int>(
        std::ranges::count_if(racers, [=](const R& racer) { return racer.realPoint >= target; }));
}
}  // namespace Racers
