/*
 * Turns table rows into what a round needs. A rival's kind is drawn from a pool by weight, and
 * that kind then draws a finish time and a curve, whose weights become running shares of the time
 * and the points. Each draw is a new one, so a caller that needs the same rival later has to keep
 * the result. Schedules are looked up here too, by id or by the current day.
 */
#include "events/kit/contest/ContestTables.h"

#include "engine/base/Chance.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/Split.h"
#include "tables/reading/WeightedPick.h"

std::vector<float> RivalCurveData::TimeRatioList() const {
    return ContestTables::BuildRatioList(curveTimeIntervalString,
                                         {"RivalCurveData", curveID, "curveTimeIntervalString"});
}

std::vector<float> RivalCurveData::PointRatioList() const {
    return ContestTables::BuildRatioList(getPointValueString,
                                         {"RivalCurveData", curveID, "getPointValueString"});
}

int RivalKindData::GetRandomFinishTime(int lostInARow, EasyMode easy) const {
    const int seconds = Chance::Range(minRoundFinishTimeInSecond, maxRoundFinishTimeInSecond);
    // The larger threshold comes first, because a streak that reaches it has passed the smaller
    // one as well. With 3 and 5, four losses take factor 1 and five take factor 2. A factor above
    // 1 lengthens the time, which slows the rival.
    if (lostInARow >= easy.second) return ContestTables::Share(easyModeFactor2, seconds);
    if (lostInARow >= easy.first) return ContestTables::Share(easyModeFactor1, seconds);
    return seconds;
}

int RivalKindData::GetRandomCurveID() const {
    const std::vector<int> ids = Cells::Ints(useCurveID, {"RivalKindData", ID, "useCurveID"}, '|');
    return ids.empty() ? 0 : ids[Chance::Range(0, static_cast<int>(ids.size()))];
}

namespace ContestTables {
std::vector<float> BuildRatioList(const std::string& weights, const CellPlace& place) {
    std::vector<float> ratios;
    std::int64_t sum = 0;
    // Each entry holds the sum so far: "2|3|5" gives 2, 5 and 10, which the division below turns
    // into 0.2, 0.5 and 1.
    for (const int weight : Cells::Ints(weights, place, '|')) {
        sum += weight;
        ratios.push_back(static_cast<float>(sum));
    }
    // Keeps the division from a zero sum. A curve without shares gives a rival that never scores.
    if (sum <= 0) return {};
    // The last entry is the sum itself and so becomes exactly 1: the last step falls on the full
    // time and the full points.
    for (float& ratio : ratios) ratio /= static_cast<float>(sum);
    return ratios;
}

std::vector<std::vector<MergeItemData>> RewardLists(const std::string& text) {
    std::vector<std::vector<MergeItemData>> lists;
    for (const std::string_view piece : Split(text, '_'))
        MergeItemData::ParseMergeItemDataList(piece, lists.emplace_back());
    return lists;
}

int Share(float ratio, int whole) {
    // 0.25 of 10 is 2.5 and gives 2. Above 2^24 a float cannot hold every whole number, so large
    // wholes may come back slightly off.
    return ToInt(ratio * static_cast<float>(whole));
}

const ContestScheduleData* FindSchedule(const std::vector<ContestScheduleData>& rows, int id) {
    // An id below 1 stands for no schedule, even if a row has kept the default id 0.
    return id < 1 ? nullptr : Find(rows, [id](auto& row) { return row.scheduleID == id; });
}

const ContestScheduleData* ScheduleToJoin(const std::vector<ContestScheduleData>& rows,
                                          const std::vector<int>& finishedIDs) {
    const auto* running = DayWindow::First(rows, TimeUtil::GetRecentTimeStampInSeconds());
    // Only the first running row counts. Once it is finished, another row that overlaps it is not
    // offered.
    return running && !Contains(finishedIDs, running->scheduleID) ? running : nullptr;
}

const RivalKindData* DrawFromPool(const std::vector<RivalKindData>& kinds, int poolID) {
    std::vector<const RivalKindData*> pool;
    std::vector<int> weights;
    for (const RivalKindData& kind : kinds) {
        if (kind.PoolID != poolID) continue;
        pool.push_back(&kind);
        // Pool and weights grow together, since the index drawn from one is used in the other. A
        // negative weight counts as 0.
        weights.push_back(std::max(kind.weight, 0));
    }
    if (pool.empty()) return nullptr;
    const int id = pool[WeightedPick::Fair(weights)]->ID;
    // Rows that repeat a pool and an id each add their weight to the draw, but all lead to the
    // first of them.
    return Find(kinds, [=](auto& kind) { return kind.PoolID == poolID && kind.ID == id; });
}

const RivalCurveData* DrawCurve(const std::vector<RivalCurveData>& curves,
                                const RivalKindData& kind) {
    const int id = kind.GetRandomCurveID();
    // A kind without curves asks for id 0, and normally ends in the draw from all curves below.
    if (auto* named = Find(curves, [id](auto& curve) { return curve.curveID == id; })) return named;
    return curves.empty() ? nullptr : &curves[Chance::Range(0, static_cast<int>(curves.size()))];
}
}  // namespace ContestTables
