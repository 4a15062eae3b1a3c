/*
 * Reads the rows of the stage competition: text columns become finishing times, rewards and time
 * ratios, and rounds and curves are found by id or by wave. Parsing and searching are left to
 * ContestTables. What is decided here is how missing or malformed entries are treated.
 */
#include "events/stagecompetition/DTStageCompActivity.h"

#include <charconv>

#include "events/kit/contest/ContestTables.h"
#include "events/kit/contest/Contests.h"
#include "framework/core/Log.h"
#include "framework/util/Split.h"

std::vector<int> StageCompSingleRoundData::RivalFinishTimes(int rivalCount) const {
    std::vector<int> times;
    for (const std::string_view piece : Split(timeModifier, '|')) {
        float factor = 1;
        // On text that is not a number from_chars leaves the factor at 1. For "1.2|x" and three
        // rivals the factors are 1.2 and 1, and the third rival gets the standard time below.
        std::from_chars(piece.data(), piece.data() + piece.size(), factor);
        times.push_back(ContestTables::Share(factor, standardCompleteTimeInSeconds));
    }
    // Only fills up; surplus entries are kept, so the result can be longer than rivalCount.
    if (std::ssize(times) < rivalCount) times.resize(rivalCount, standardCompleteTimeInSeconds);
    return times;
}

std::vector<MergeItemData> StageCompSingleRoundData::RewardsOf(int rank) const {
    const auto lists = ContestTables::RewardLists(rewards);
    // Ranks count from 1; a rank without a list earns nothing.
    if (rank < 1 || rank > std::ssize(lists)) return {};
    return lists[rank - 1];
}

std::vector<float> StageCompCurveData::TimeRatioList() const {
    return ContestTables::BuildRatioList(
        curveTimeIntervalString, {"StageCompCurveData", curveID, "curveTimeIntervalString"});
}

const StageCompSingleRoundData* DTStageCompActivity::GetSingleRoundFromID(int id) const {
    return ContestTables::Find(stageCompSingleRoundData, [id](auto& row) { return row.ID == id; });
}

const StageCompSingleRoundData* DTStageCompActivity::GetPlayerRecentSingleRoundData() const {
    const auto* round =
        ContestTables::Find(stageCompSingleRoundData, [wave = Contests::Wave()](auto& row) {
            // Both ends belong to the round.
            return row.startSingleWaveID <= wave && wave <= row.endSingleWaveID;
        });
    // An empty table gives null without an error. If there are rows but none covers the wave, the
    // last one is used and logged. The pointer leads into the table, so it holds only while the
    // rows stay in place.
    if (round || stageCompSingleRoundData.empty()) return round;
    Log::Error("Unexpected StageComp GetPlayerRecentSingleRoundData Failed");
    return &stageCompSingleRoundData.back();
}

std::vector<const StageCompCurveData*> DTStageCompActivity::GetAllAvailableCurveDataList(
    int waveNum) const {
    return ContestTables::Sorted(
        stageCompCurveData, [waveNum](auto& row) { return row.waveNum == waveNum; },
        &StageCompCurveData::waveNum);
}
