/*
 * Looks up rows of the streak contest's table by contest, tier and layer, and splits its list
 * cells into numbers. The lookups hand out pointers to rows, not copies, so the table has to
 * outlive their use.
 */
#include "events/streak/DTStreakContest.h"

std::vector<int> StreakContestRoundConfigData::RewardScoreList() const {
    return Cells::Ints(RewardScore, {"StreakContestRoundConfigData", StreakLayer, "RewardScore"},
                       '|');
}

std::vector<int> StreakContestRoundConfigData::RobotPoolIDList() const {
    return Cells::Ints(RobotPoolID, {"StreakContestRoundConfigData", StreakLayer, "RobotPoolID"},
                       '|');
}

const ContestScheduleData* DTStreakContest::GetSchedule(int scheduleID) const {
    return ContestTables::FindSchedule(StreakContestSchedule, scheduleID);
}

const StreakContestRoundConfigData* DTStreakContest::GetRoundConfig(int configID, int tier,
                                                                    int layer) const {
    // The layer must match exactly. One beyond the highest row finds nothing, which is why
    // ClampStreakLayer exists.
    return ContestTables::Find(StreakContestRoundConfig, [=](auto& row) {
        return row.ConfigID == configID && row.Singlewave == tier && row.StreakLayer == layer;
    });
}

std::vector<const StreakContestRoundConfigData*> DTStreakContest::GetRoundConfigs(int configID,
                                                                                  int tier) const {
    const auto fits = [=](auto& row) { return row.ConfigID == configID && row.Singlewave == tier; };
    return ContestTables::Sorted(StreakContestRoundConfig, fits,
                                 &StreakContestRoundConfigData::StreakLayer);
}

int DTStreakContest::ClampStreakLayer(int configID, int tier, int layer) const {
    const auto rows = GetRoundConfigs(configID, tier);
    // Relies on GetRoundConfigs sorting by layer, so the last row is the highest. With layers 1 to
    // 5, layer 7 becomes 5 and 3 stays 3; without rows the layer comes back unchanged.
    const int highest = rows.empty() ? 0 : rows.back()->StreakLayer;
    return highest > 0 ? std::min(layer, highest) : layer;
}

std::vector<const StreakContestRewardConfigData*> DTStreakContest::GetRewardConfigs(
    int tier) const {
    // The tier alone selects the stages, so all contests share one reward track per tier.
    const auto fits = [=](auto& row) { return row.Singlewave == tier; };
    return ContestTables::Sorted(StreakContestRewardConfig, fits,
                                 &StreakContestRewardConfigData::Stage);
}
