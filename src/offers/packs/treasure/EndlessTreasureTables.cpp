/*
 * Finds the steps and schedules of both endless treasures in their tables. GetNextTreasure goes
 * one level up, may jump further to the offer that suits the player's spending group, and turns to
 * the chain's cycle entry when nothing follows. The group is read from the model of the treasure
 * that the offer belongs to, so one step can have different successors for different players.
 */
#include "offers/packs/treasure/EndlessTreasureTables.h"

#include <algorithm>

#include "ads/AdsModel.h"
#include "offers/kit/OfferBasics.h"
#include "offers/packs/treasure/EndlessTreasureModels.h"

namespace {
// Ids 35 to 44 are dealt out in blocks of five: 35 goes to arm 1, 36 and 37 to arm 2, 38 and 39 to
// arm 3, and 40 begins again with arm 1. Variant 0 counts as arm 1; -1 sees none of these ten.
bool IsSeenBy(int variant, int scheduleID) {
    if (scheduleID < 35 || scheduleID > 44) return true;
    constexpr int ArmOfPlace[] = {1, 2, 2, 3, 3};
    return ArmOfPlace[(scheduleID - 35) % 5] == (variant == 0 ? 1 : variant);
}
}  // namespace

const EndlessTreasureStep* DTEndlessTreasure::GetEndlessTreasureData(int activityID,
                                                                     int level) const {
    return Offers::FirstRow(endlessTreasureData, [&](auto& step) {
        return step.activityID == activityID && step.level == level;
    });
}

const EndlessTreasureStep* DTEndlessTreasure::GetCycleEntry(int activityID) const {
    return Offers::FirstRow(endlessTreasureData, [&](auto& step) {
        return step.activityID == activityID && step.cycleEntry == 1;
    });
}

const EndlessTreasureStep* DTEndlessTreasure::FindTier(const EndlessTreasureStep& cheapest,
                                                       int playerGroup) const {
    if (playerGroup < AdsModel::PaidNothing) return &cheapest;
    const std::vector<ProductNameType> packages = Offers::Ladder(cheapest.productNameType, 17);
    // Tiers count from 1, so tier 3 is packages[2]. The clamp keeps the index within the 17
    // packages asked for above.
    const int tier =
        std::clamp(AdsModel::GetProductPriceTierByGroup(packages, playerGroup).first, 1, 17);
    const EndlessTreasureStep* step = &cheapest;
    // Climbs level by level from the cheapest offer. It ends with null if the chain runs out
    // before the wanted package comes.
    while (step && step->productNameType != packages[static_cast<std::size_t>(tier - 1)])
        step = GetEndlessTreasureData(step->activityID, step->level + 1);
    return step;
}

const EndlessTreasureStep* DTEndlessTreasure::GetNextTreasure(
    const EndlessTreasureStep& step) const {
    const EndlessTreasureStep* next = GetEndlessTreasureData(step.activityID, step.level + 1);
    // Without a suitable tier this kind keeps the cheapest offer.
    if (next && next->productNameType == ProductNameType::EndlessTreasureActivity099) {
        const EndlessTreasureStep* suited =
            FindTier(*next, EndlessTreasureModel::Instance().Data.playerGroup);
        return suited ? suited : next;
    }
    // Here a missing tier leaves null, and the chain goes on at its cycle entry instead of at the
    // cheapest offer.
    if (next && next->productNameType == ProductNameType::EndlessTreasure1)
        next = FindTier(*next, EndlessTreasureType2Model::Instance().Data.playerGroup);
    return next ? next : GetCycleEntry(step.activityID);
}

const EndlessTreasureScheduleData* DTEndlessTreasureSchedule::FindCurrentSchedule(
    int variant) const {
    const std::int64_t now = Offers::Now();
    return Offers::FirstRow(endlessTreasureScheduleData, [&](auto& row) {
        // The arm is part of the match, so a running schedule of another arm is passed over and
        // the search goes on to later rows.
        return IsSeenBy(variant, row.scheduleID) && DayWindow::Runs(row, now, Edges::None);
    });
}

const EndlessTreasureScheduleData* DTEndlessTreasureSchedule::GetScheduleData(
    int scheduleID) const {
    return Offers::FirstRow(endlessTreasureScheduleData,
                            [&](auto& row) { return row.scheduleID == scheduleID; });
}

const EndlessTreasureType2ScheduleData* DTEndlessTreasureType2Schedule::FindCurrentSchedule()
    const {
    return DayWindow::First(scheduleDatas, Offers::Now(), Edges::None);
}

const EndlessTreasureType2ScheduleData* DTEndlessTreasureType2Schedule::GetScheduleData(
    int scheduleID) const {
    return Offers::FirstRow(scheduleDatas, [&](auto& row) { return row.scheduleID == scheduleID; });
}
