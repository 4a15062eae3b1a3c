/*
 * Keeps the goods of the daily shop with their purchases, and the day's offers of energy. A new
 * day, or goods more than a day old, lead to Refresh, which draws area 1 and, if its own time has
 * come, area 2. New goods for area 2 go in through SetArea2, so their purchases start at 0 and
 * listeners are told. Nothing is saved here: results tell the caller whether the record changed.
 */
#include "player/behaviour/PlayerShopData.h"

#include "engine/base/Lists.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/fronts/DailyGoods.h"
#include "player/fronts/OfferFronts.h"
#include "player/level/PlayerLevelModel.h"
#include "player/saves/RepairBounds.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"
#include "tables/items/DTShopRandomGoods.h"

namespace {
constexpr int LastLevelWithoutLadder = 5;
constexpr int UnfitForSale = 102501;  // a prop that must not be offered

// The weekdays on which a lack of energy leads to the endless-energy ladder; none for settings that
// leave it as it is.
const std::vector<DayOfWeek>* LadderDays() {
    using enum DayOfWeek;
    static const std::vector<DayOfWeek> days[] = {
        {Sunday, Wednesday, Friday}, {Sunday, Monday, Wednesday, Friday}, {Wednesday}};
    const int setting = ABTestManager::RemoteConfig_EndlessEnergySchedule_20260305();
    return setting >= 0 && setting < 3 ? &days[setting] : nullptr;
}

void TellNewGoods() {
    if (GameManager::Event)
        GameManager::Event->Fire(CommonEventType::MergeShopDailyAvailablePropChange);
}

// An empty place and a prop unfit for sale count alike, so a draw that swaps one for the other is
// no better.
auto CountEmpty(const std::vector<int>& props) {
    return std::ranges::count_if(props, [](int id) { return id == 0 || id == UnfitForSale; });
}
}  // namespace

void PlayerShopData::IsRefreshDataByNewDay() {
    if (TableOf<DTShopRandomGoods>()) {
        Refresh();
    } else {
        // Without the table no goods can be drawn. A time of 0 makes them look more than a day
        // old, so CheckDataAvailable draws them when it is next asked.
        refreshTimeStamp = 0;
    }
    manualRefreshArea2Times = 0;
    todyaBuyEnergyTimes = 0;
    // The first link is the day's gift. Each later one was opened by diamonds.
    if (const int taken = std::exchange(todayEndlessEnergyRewardIndex, 0); taken > 0)
        EndlessEnergyFront::Get().PayFreeReward(taken + 1);
    // Up to level 5 the ladder is off. Above that the weekday decides, and a setting without
    // weekdays leaves the choice as it was.
    if (PlayerLevelModel::Instance().GetAnimLevel() <= LastLevelWithoutLadder) {
        todayUseEndlessRewardPanel = false;
    } else if (const auto* days = LadderDays()) {
        todayUseEndlessRewardPanel = Contains(*days, TimeUtil::Now().WeekDay());
    }
    todayHaveJumpToShopFreePack = false;
    todayHaveTriggerMoreEnergyPack = false;
}

void PlayerShopData::Repair() {
    // New places are filled with 0, and what goes beyond the fixed length is cut off.
    dailyPackAreaBuyTimesArray.resize(3);
    dailyPropArea1BuyTimesArray.resize(6);
    dailyPropArea2BuyTimesArray.resize(6);
    // Only empty lists are filled, so goods already drawn stay. Six zeros count as no goods at
    // all, and CheckArea2PropIDLegal then draws for area 2.
    for (auto* props : {&area1PropIDArray, &area2PropIDArray})
        if (props->empty()) props->resize(6);
    BoundCounts({&todayEndlessEnergyRewardIndex});
    BoundMoments({&refreshTimeStamp, &nextArea2RefreshTimeStamp,
                  &lastPopEnergyEmptyPackPopupTimeStamp, &energyEmptyPackPopupCoolDownOverTimeStamp,
                  &lastPopActivityPackTimeStamp, &moreEnergyPackEndTimeStamp,
                  &turboPackEndTimeStamp});
}

void PlayerShopData::Refresh() {
    std::ranges::fill(dailyPackAreaBuyTimesArray, 0);
    std::ranges::fill(dailyPropArea1BuyTimesArray, 0);
    refreshTimeStamp = TimeUtil::GetRecentTimeStampInSeconds();
    area1PropIDArray = DailyGoods::Get().DrawArea1();
    // Area 2 has its own times, so a refresh of the shop may leave its goods and purchases as they
    // are.
    RefreshDailyPropArea2IfNeeded();
    normalBarBuyTimesDic.clear();
    TellNewGoods();
}

void PlayerShopData::SetArea2(std::vector<int> props) {
    area2PropIDArray = std::move(props);
    // A new set of goods may be improved once more by CheckArea2PropIDLegal.
    isArea2Redrawn = false;
    std::ranges::fill(dailyPropArea2BuyTimesArray, 0);
    TellNewGoods();
}

bool PlayerShopData::RefreshDailyPropArea2IfNeeded() {
    if (SecondsUntil(nextArea2RefreshTimeStamp, TimeUtil::SECONDS_PER_DAY) > 0) return false;
    SetArea2(DailyGoods::Get().DrawArea2());
    nextArea2RefreshTimeStamp =
        TimeUtil::GetNextServer_0_6_12_18(TimeUtil::GetRecentTimeStampInSeconds());
    // The count of manual refreshes starts over with each draw that comes by the clock.
    manualRefreshArea2Times = 0;
    return true;
}

bool PlayerShopData::CheckDataAvailable() {
    const std::int64_t age = TimeUtil::GetRecentTimeStampInSeconds() - refreshTimeStamp;
    // At exactly one day the goods still hold. A time in the future gives an age below 0, which
    // also leaves area 1 alone.
    if (age <= TimeUtil::SECONDS_PER_DAY) return RefreshDailyPropArea2IfNeeded();
    Refresh();
    return true;
}

// While nothing better is to be had the goods stay, and so does what was bought of them.
bool PlayerShopData::CheckArea2PropIDLegal() {
    const auto empty = CountEmpty(area2PropIDArray);
    const bool hasGoods = empty < std::ssize(area2PropIDArray);
    // A set with some goods and some gaps gets one try. Without any goods each call tries again.
    if (empty == 0 || (hasGoods && isArea2Redrawn)) return false;
    std::vector<int> props = DailyGoods::Get().DrawArea2();
    // With two gaps among six places, a draw with one gap is taken, and another with two is
    // dropped.
    const bool isBetter = CountEmpty(props) < empty;
    if (isBetter) SetArea2(std::move(props));
    // Must follow SetArea2, which clears the mark. The other way round a set that still has gaps
    // would be drawn again at the next call.
    isArea2Redrawn = true;
    return isBetter;
}

void PlayerShopData::ManualRefreshArea2PropIDArray() {
    // Leaves the time of the next draw alone, so that one comes as planned.
    SetArea2(DailyGoods::Get().DrawArea2());
}

void PlayerShopData::TriggerMoreEnergyPack(std::int64_t now) {
    constexpr int seconds = 60, highestStep = 6;
    todayHaveTriggerMoreEnergyPack = true;
    moreEnergyPackEndTimeStamp = now + seconds;
    const int step = std::clamp(moreEnergyPackBuyCondition, 0, highestStep);
    // A purchase raises the step to an even one, using whole division: 0 gives 2, 1 and 2 give 4,
    // and from 3 on it is 6, the highest. Without a purchase it falls by 1, down to 0.
    moreEnergyPackBuyCondition = energyPackBoughtInThisPeriod
                                     ? std::min((step + 3) / 2 * 2, highestStep)
                                     : std::max(step - 1, 0);
    // Cleared only after it was judged above, as the new offer begins a new period.
    energyPackBoughtInThisPeriod = false;
}

void ActivityPackData::IsRefreshDataByNewDay() {
    TodayActivityPackShowTimes = 0;
    everJumpToShopFromEnergyEmptyPack = false;
}
// These marks last until the next version, while those above last a day.
void ActivityPackData::IsRefreshDataByVersion() {
    everFocusedOnEventBGItemInChangeImagePanel = false;
    everFocusedOnFirstTileItemInChangeImagePanel = false;
}
