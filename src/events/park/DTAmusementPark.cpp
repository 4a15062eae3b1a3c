#include "events/park/DTAmusementPark.h"

#include <numeric>

#include "engine/base/Chance.h"
#include "events/kit/contest/ContestTables.h"
#include "events/kit/contest/Contests.h"
#include "services/experiments/ABTestManager.h"

namespace {
// Each weight's part of their sum; empty unless that is positive.
std::vector<float> Shares(const std::string& weights, const CellPlace& place) {
    const std::vector<int> parts = Cells::Ints(weights, place, '|');
    const auto whole = static_cast<float>(std::accumulate(parts.begin(), parts.end(), 0));
    std::vector<float> shares;
    for (const int part : parts)
        if (whole > 0) shares.push_back(static_cast<float>(part) / whole);
    return shares;
}

// The last row that fits; null when none does.
template <class Row, class Fits>
const Row* FindLast(const std::vector<Row>& rows, Fits fits) {
    const auto found = std::find_if(rows.rbegin(), rows.rend(), fits);
    return found == rows.rend() ? nullptr : &*found;
}
}  // namespace

int AmusementParkCurveData::CalculateRestPlayer(std::int64_t passedTimeInSeconds,
                                                std::int64_t timeInSeconds, int restPlayer) const {
    if (passedTimeInSeconds >= timeInSeconds) return 0;
    const auto times = Shares(restPlayerCurveInterval,
                              {"AmusementParkCurveData", curveID, "restPlayerCurveInterval"});
    const auto taken =
        Shares(reducePlayerRatio, {"AmusementParkCurveData", curveID, "reducePlayerRatio"});
    float remaining = 1;
    std::int64_t left = std::max<std::int64_t>(passedTimeInSeconds, 0);
    for (std::size_t i = 0; i < std::min(times.size(), taken.size()); ++i) {
        const auto length = static_cast<std::int64_t>(times[i] * static_cast<float>(timeInSeconds));
        if (left < length) {
            remaining -= static_cast<float>(left) / static_cast<float>(length) * taken[i];
            break;
        }
        remaining -= taken[i];
        left -= length;
    }
    return std::max(ContestTables::Share(remaining, restPlayer), 1);
}

int AmusementParkOverallData::NeedToken() const {
    return ABTestManager::PlayerIsIAPScheme() ? needToken_IAP : needToken;
}

const std::vector<MergeItemData>& AmusementParkOverallData::RewardList() const {
    return rewardList.Of(ABTestManager::PlayerIsIAPScheme() ? rewardString_IAP : rewardString);
}

int AmusementParkOverallData::GetRandomCurveID() const {
    const std::vector<int> ids =
        Cells::Ints(randomCurveID, {"AmusementParkOverallData", stageID, "randomCurveID"}, ';');
    return ids.empty() ? 1 : ids[Chance::Range(0, static_cast<int>(ids.size()))];
}

const AmusementParkScheduleData* DTAmusementPark::GetScheduleData(int id) const {
    return ContestTables::Find(amusementParkScheduleData, [id](auto& row) { return row.ID == id; });
}

const AmusementParkScheduleData* DTAmusementPark::GetNowSchedule() const {
    return ContestTables::Find(amusementParkScheduleData, [now = Contests::Now()](auto& row) {
        return row.PreviewStartMomentTimeStamp() <= now && now < row.EndMomentTimeStamp();
    });
}

const AmusementParkOverallData* DTAmusementPark::GetOverallData(int tierID, int difficultyID,
                                                                int stageID) const {
    return ContestTables::Find(amusementParkOverallData, [=](auto& row) {
        return row.tierID == tierID && row.difficultyID == difficultyID && row.stageID == stageID;
    });
}

const AmusementParkOverallData* DTAmusementPark::GetRecentDifficultyFinalOverallData(
    int tierID, int difficultyID) const {
    return FindLast(amusementParkOverallData, [=](auto& row) {
        return row.tierID == tierID && row.difficultyID == difficultyID;
    });
}

const AmusementParkCurveData* DTAmusementPark::GetCurveData(int curveID) const {
    const auto* curve =
        FindLast(amusementParkCurveData, [=](auto& row) { return row.curveID == curveID; });
    return curve || amusementParkCurveData.empty() ? curve : &amusementParkCurveData.front();
}
