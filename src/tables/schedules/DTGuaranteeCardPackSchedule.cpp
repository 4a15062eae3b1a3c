/*
 * Draws the stars of a pack's cards by weight, and finds the row on sale together with the moment
 * at which that answer expires.
 */
#include "tables/schedules/DTGuaranteeCardPackSchedule.h"

#include "framework/core/TimeUtil.h"
#include "tables/reading/WeightedPick.h"

std::vector<int> GuaranteeCardScheduleData::OpenPack(int num) const {
    if (stars.ids.empty())
        stars = Cells::Weighted(randomCardsString,
                                {"GuaranteeCardScheduleData", ID, "randomCardsString"});
    std::vector<int> drawn;
    // Without entries there is nothing to draw from, so the result is empty whatever `num` is.
    if (stars.ids.empty()) return drawn;
    for (int i = 0; i < num; ++i) drawn.push_back(stars.ids[WeightedPick::Fair(stars.weights)]);
    return drawn;
}

const GuaranteeCardScheduleData* DTGuaranteeCardPackSchedule::GetNowGuaranteePackSchedule(
    std::int64_t& nextRefreshTime) const {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    nextRefreshTime = DayWindow::Never;
    for (auto& row : guaranteeCardPackScheduleData) {
        if (row.outOfBuild != 0) continue;
        if (DayWindow::Runs(row, now)) {
            // The first running row in table order wins, and its end replaces any start noted from
            // earlier rows.
            nextRefreshTime = row.EndMomentTimeStamp();
            return &row;
        }
        // While nothing runs, the nearest start is kept: at 100, starts at 500 and 300 give 300.
        // With none ahead it stays Never.
        if (row.StartMomentTimeStamp() > now)
            nextRefreshTime = std::min(nextRefreshTime, row.StartMomentTimeStamp());
    }
    return nullptr;
}
