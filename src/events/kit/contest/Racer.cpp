/*
 * Draws the rivals' looks and whole runs, and reads places from them. A curve becomes a list of
 * offsets and a list of points, the elapsed seconds select the step reached, and the standings of
 * all lanes are sorted into ranks. Nothing is random once a run is drawn, so the same second gives
 * the same points again.
 */
#include "events/kit/contest/Racer.h"

#include <numeric>
#include <tuple>

#include "engine/base/Chance.h"
#include "engine/base/Format.h"
#include "events/kit/contest/ContestTables.h"
#include "player/PlayerDataComponent.h"
#include "player/profile/DTUserPortrait.h"
#include "tables/DataTableComponent.h"

namespace {
// The smaller key wins a full tie.
float TieKey(int lane, TieOrder ties) {
    const float place = static_cast<float>(lane);
    if (ties == TieOrder::ByLane) return place;
    // Lanes 0 to 4 get the keys 2, 1, 0.5, 1.5 and 2.5. No two lanes share a key.
    return lane < 2 ? 2 - place : place - 1.5f;
}
}  // namespace

std::vector<RivalLook> RivalLook::Draw(int count) {
    std::vector<int> portraits, frames;
    if (const auto* table = TableOf<DTUserPortrait>(); table && count > 0) {
        // One more than needed, because the player's own portrait may be among them and is then
        // removed. If it is not, the resize below cuts off the spare one.
        portraits = table->GetRandomDistinctPortraitIDs(count + 1);
        std::erase(portraits, GameManager::PlayerData->GetHeadPortrait());
        frames = table->GetRandomFrameIDsWithSpecialWeight(count);
    }
    const auto size = static_cast<std::size_t>(std::max(count, 0));
    // Fills up with portrait 0 when the table is missing or has too few, so that the loop below
    // finds an entry for each rival.
    portraits.resize(size, 0);
    frames.resize(size, DTUserPortrait::defaultPortriatFrame);

    std::vector<RivalLook> looks;
    for (std::size_t i = 0; i < size; ++i)
        looks.push_back({Format("User{0:D3}", Chance::Range(0, 1000)), portraits[i], frames[i]});
    return looks;
}

ScoreGraph ScoreGraph::Of(const RivalCurveData& curve, int finishTime, int target) {
    const std::vector<float> times = curve.TimeRatioList(), points = curve.PointRatioList();
    ScoreGraph graph;
    for (std::size_t i = 0; i < std::min(times.size(), points.size()); ++i) {
        // Shares 0.25, 0.5 and 1 with 100 seconds and a target of 10 give the offsets 25, 50 and
        // 100 and the points 2, 5 and 10.
        graph.timeStampOffsetToGetPointList.push_back(ContestTables::Share(times[i], finishTime));
        graph.pointList.push_back(ContestTables::Share(points[i], target));
    }
    return graph;
}

Standing ScoreGraph::GetRealPoint(std::int64_t elapsedSeconds) const {
    // With offsets 10 and 20 and points 5 and 9, second 10 still gives nothing, second 11 gives 5
    // since 10, and second 25 gives 9 since 20.
    const int steps = Racers::StepsPassed(timeStampOffsetToGetPointList, elapsedSeconds);
    if (steps == 0) return {};
    // Offsets without matching points count as 0 instead of reading past the end of the list.
    const int points = steps <= std::ssize(pointList) ? pointList[steps - 1] : 0;
    return {points, timeStampOffsetToGetPointList[steps - 1]};
}

std::string ScoreGraph::ToString() const {
    std::string text;
    for (const std::int64_t offset : timeStampOffsetToGetPointList) text += Format("{0}|", offset);
    text += '_';
    for (const int points : pointList) text += Format("{0}|", points);
    return text;
}

int Racers::StepsPassed(const std::vector<std::int64_t>& offsets, std::int64_t elapsedSeconds) {
    // Stops at the first offset not yet passed, so the offsets have to be in rising order.
    const auto next = std::ranges::find_if(
        offsets, [=](std::int64_t offset) { return offset >= elapsedSeconds; });
    return static_cast<int>(next - offsets.begin());
}

std::vector<int> Racers::RanksOf(const std::vector<Standing>& standings, TieOrder ties) {
    std::vector<int> lanes(standings.size());
    std::iota(lanes.begin(), lanes.end(), 0);
    std::ranges::sort(lanes, {}, [&](int lane) {
        const Standing& standing = standings[lane];
        // Points are negated to put the most first, in 64 bits so that even the lowest int can be
        // negated. The lane key settles every full tie, so the result does not depend on the sort
        // being stable.
        return std::tuple(-std::int64_t{standing.points}, standing.since, TieKey(lane, ties));
    });
    std::vector<int> ranks(standings.size());
    // Turns the order of lanes into a rank for each lane: the order 2, 0, 1 gives the ranks 2, 3,
    // 1.
    for (int place = 0; place < std::ssize(lanes); ++place) ranks[lanes[place]] = place + 1;
    return ranks;
}
