/*
 * Looks up the race's table rows: the chests and rounds that serve a player, the schedule, and the
 * rivals who ride. Rows are found by a saved ID or by the player's recent order, in the first or
 * second reward configuration. The lookups return pointers into the tables, so a result must not
 * outlive its table. A round's total, low score and rewards also depend on the player's IAP
 * scheme.
 */
#include "events/race/DTRaceActivityV2.h"

#include "framework/core/Log.h"
#include "services/experiments/ABTestManager.h"
#include "tables/GameConfig.h"
#include "tables/fronts/OrderProgress.h"
#include "tables/reading/WeightedPick.h"

using ContestTables::Find;

namespace {
// The smallest order in progress counts first, then the largest finished one, and 0 stands for a
// player with neither.
int RecentTaskID() {
    const OrderProgress& orders = OrderProgress::Get();
    return orders.SmallestCurrentOrderID().value_or(orders.LargestFinishedOrderID().value_or(0));
}

// Both ends belong to the range: a row from 10 to 20 serves orders 10 and 20, but not 21.
template <class Row>
bool Serves(const Row& row, int taskID) {
    return row.startTaskID <= taskID && taskID <= row.endTaskID;
}

// The copy loses its brackets before it is split at the commas: "[7,8]" becomes "7,8" and yields 7
// and 8.
std::vector<int> IDsInBrackets(std::string text, int row, std::string_view column) {
    std::erase_if(text, [](char sign) { return sign == '[' || sign == ']'; });
    return Cells::Ints(text, {"RaceActivityV2SingleRoundData", row, column}, ',');
}
}  // namespace

// The number must match exactly, so five wins yield an empty list and not the fourth round's chest
// again.
std::vector<MergeItemData> RaceActivityV2OverallData::RewardListAfter(int wonRounds) const {
    std::vector<MergeItemData> list;
    if (wonRounds == 4) MergeItemData::ParseMergeItemDataList(rewards_4th, list);
    if (wonRounds == 8) MergeItemData::ParseMergeItemDataList(rewards_8th, list);
    if (wonRounds == 12) MergeItemData::ParseMergeItemDataList(rewards_12th, list);
    return list;
}

int RaceActivityV2SingleRoundData::TotalScore() const {
    return ABTestManager::PlayerIsIAPScheme() ? totalScore_IAP : totalScore;
}

int RaceActivityV2SingleRoundData::LowScoreThreshold() const {
    return ABTestManager::PlayerIsIAPScheme() ? lowScoreThreshold_IAP : lowScoreThreshold;
}

const std::vector<std::vector<MergeItemData>>& RaceActivityV2SingleRoundData::RewardListList()
    const {
    // Parsed once and kept in the row, so later calls return the same lists; an empty result is
    // parsed again next time.
    if (rewardListList.empty())
        rewardListList =
            ContestTables::RewardLists(ABTestManager::PlayerIsIAPScheme() ? rewards_IAP : rewards);
    return rewardListList;
}

const std::vector<RaceActivityV2OverallData>& DTRaceActivityV2::GetActiveOverallDataList(
    int configIndex) const {
    // An empty second table falls back to the first, as does an index other than 1. The rounds
    // make this choice separately, so the two can come from different configurations.
    const bool second = configIndex == 1 && !raceActivityV2OverallData_2.empty();
    return second ? raceActivityV2OverallData_2 : raceActivityV2OverallData;
}

const std::vector<RaceActivityV2SingleRoundData>& DTRaceActivityV2::GetActiveSingleRoundDataList(
    int configIndex) const {
    const bool second = configIndex == 1 && !raceActivityV2SingleRoundData_2.empty();
    return second ? raceActivityV2SingleRoundData_2 : raceActivityV2SingleRoundData;
}

const ContestScheduleData* DTRaceActivityV2::GetScheduleData(int scheduleID) const {
    return ContestTables::FindSchedule(raceActivityV2ScheduleData, scheduleID);
}

const RaceActivityV2OverallData* DTRaceActivityV2::GetOverallData(int id, int configIndex) const {
    return Find(GetActiveOverallDataList(configIndex), [id](auto& row) { return row.ID == id; });
}

const RaceActivityV2SingleRoundData* DTRaceActivityV2::GetSingleRoundFromID(int id,
                                                                            int configIndex) const {
    return Find(GetActiveSingleRoundDataList(configIndex),
                [id](auto& row) { return row.ID == id; });
}

const RaceActivityV2OverallData* DTRaceActivityV2::GetOverallDataAccordingToPlayerData(
    int configIndex) const {
    const auto& rows = GetActiveOverallDataList(configIndex);
    if (rows.empty()) return nullptr;
    const int taskID = RecentTaskID();
    if (auto* found = Find(rows, [taskID](auto& row) { return Serves(row, taskID); })) return found;
    Log::Error("GetOverallDataAccordingToPlayerData failed");
    return &rows.back();
}

const RaceActivityV2SingleRoundData* DTRaceActivityV2::GetSingleRoundAccordingToPlayerData(
    int round, int configIndex) const {
    const int taskID = RecentTaskID();
    const auto* found = Find(GetActiveSingleRoundDataList(configIndex),
                             [=](auto& row) { return row.round == round && Serves(row, taskID); });
    if (!found)
        Log::Error("GetSingleRoundAccordingToPlayerData error inputRound {0} recentTaskID {1}",
                   round, taskID);
    return found;
}

const RivalKindData* DTRaceActivityV2::GetAIData(int id) const {
    return Find(raceActivityV2AIData, [id](auto& row) { return row.ID == id; });
}

const RivalKindData* DTRaceActivityV2::GetRandomAI(const std::vector<int>& ids) const {
    std::vector<int> weights;
    for (const int id : ids) {
        const RivalKindData* kind = GetAIData(id);
        // An unknown ID gets weight 0 instead of being left out, because the picked index must fit
        // the positions in ids.
        weights.push_back(kind ? kind->weight : 0);
    }
    return ids.empty() ? nullptr : GetAIData(ids[WeightedPick::Fair(weights)]);
}

std::vector<int> DTRaceActivityV2::GetAIIDList(const RaceActivityV2SingleRoundData& round) const {
    std::vector<int> ids = IDsInBrackets(round.assignAIStrength, round.ID, "assignAIStrength");
    const auto range = IDsInBrackets(round.randomAIStrength, round.ID, "randomAIStrength");
    // Without two bounds there is no range to draw from, so the result can hold fewer than four;
    // PreparePlayerData handles that.
    if (range.size() < 2) return ids;

    std::vector<int> candidates;
    for (const RivalKindData& kind : raceActivityV2AIData)
        if (range[0] <= kind.ID && kind.ID <= range[1]) candidates.push_back(kind.ID);
    std::ranges::sort(candidates);
    // Drawn rivals stay among the candidates, so one can ride twice. With "[7,8]" and "[1,3]", 7
    // and 8 are followed by two draws from 1 to 3. GetRandomAI finds a row here, since the
    // candidates come from the same table.
    while (!candidates.empty() && std::ssize(ids) < GameConfig::RaceActivityCompetitorNum)
        ids.push_back(GetRandomAI(candidates)->ID);
    return ids;
}
