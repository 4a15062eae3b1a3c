/*
 * Answers the contest's questions to its table by filtering and sorting rows. An order wave is
 * first resolved to a band, and the band then gives the rounds by streak layer. Results are
 * pointers to rows, so they hold as long as the table's vectors stay unchanged.
 */
#include "events/penguin/DTPenguinContest.h"

bool PenguinContestRoundConfigData::ContainsLockedSinglewave(int wave) const {
    const auto start =
        Cells::Ints(SinglewaveStartIndex,
                    {"PenguinContestRoundConfigData", SingleWaveID, "SinglewaveStartIndex"}, '|');
    // Both ends belong to the band: "12|30" with an end of 40 holds the waves 12 to 40. An empty
    // start counts as 0.
    return (start.empty() ? 0 : start.front()) <= wave && wave <= SinglewaveEndIndex;
}

std::vector<int> PenguinContestRoundConfigData::RobotPoolIDList() const {
    return Cells::Ints(RobotPoolID, {"PenguinContestRoundConfigData", SingleWaveID, "RobotPoolID"},
                       '|');
}

const ContestScheduleData* DTPenguinContest::GetSchedule(int scheduleID) const {
    return ContestTables::FindSchedule(PenguinContestSchedule, scheduleID);
}

int DTPenguinContest::ResolveSingleWaveID(int configID, int wave) const {
    const auto* band = ContestTables::Find(PenguinContestRoundConfig, [=](auto& row) {
        return row.ConfigID == configID && row.ContainsLockedSinglewave(wave);
    });
    return band ? band->SingleWaveID : 0;
}

std::vector<const PenguinContestRoundConfigData*> DTPenguinContest::GetRoundConfigs(
    int configID, int wave) const {
    const int band = ResolveSingleWaveID(configID, wave);
    // Band 0 means that no row holds the wave. Without this test, rows whose SingleWaveID was left
    // at 0 would match.
    if (band < 1) return {};
    // Rows are matched by band and not by wave, so all layers of the band come along even if one
    // of them has another range.
    const auto fits = [=](auto& row) {
        return row.ConfigID == configID && row.SingleWaveID == band;
    };
    return ContestTables::Sorted(PenguinContestRoundConfig, fits,
                                 &PenguinContestRoundConfigData::StreakLayer);
}

const PenguinContestRoundConfigData* DTPenguinContest::GetRoundConfig(int configID, int wave,
                                                                      int layer) const {
    for (const auto* row : GetRoundConfigs(configID, wave))
        if (row->StreakLayer == layer) return row;
    return nullptr;
}

int DTPenguinContest::ClampStreakLayer(int configID, int wave, int layer) const {
    const auto rows = GetRoundConfigs(configID, wave);
    const int highest = rows.empty() ? 0 : rows.back()->StreakLayer;
    // With layers up to 3, a 5 becomes 3 and a 0 becomes 1. Without rows the layer is returned as
    // it came, which also keeps std::clamp from getting a bound below 1.
    return highest > 0 ? std::clamp(layer, 1, highest) : layer;
}

std::vector<const RivalKindData*> DTPenguinContest::PickRandomAIsFromPools(
    const std::vector<int>& poolIDs) const {
    std::vector<const RivalKindData*> picked;
    // The result can be shorter than poolIDs, so its indexes need not match those of the pools.
    for (const int pool : poolIDs)
        if (const auto* kind = ContestTables::DrawFromPool(PenguinContestAIPoolConfig, pool))
            picked.push_back(kind);
    return picked;
}

PenguinStages DTPenguinContest::GetRewardConfigs(int singleWaveID) const {
    const auto fits = [=](auto& row) { return row.Singlewave == singleWaveID; };
    return ContestTables::Sorted(PenguinContestRewardConfig, fits,
                                 &PenguinContestRewardConfigData::Stage);
}

int DTPenguinContest::CountReached(const PenguinStages& stages, int totalRewardScore) {
    // For needs of 10, 20 and 30, a total of 25 stops at the third and gives 2, while exactly 20
    // also gives 2. The stages must come sorted, as from GetRewardConfigs.
    const auto next = std::ranges::find_if(
        stages, [=](auto* stage) { return stage->NeedScore > totalRewardScore; });
    return static_cast<int>(next - stages.begin());
}
