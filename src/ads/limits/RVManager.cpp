/*
 * Decides whether one more rewarded ad of a kind may be watched, and counts those that were.
 * FamilyOf maps a kind to its counters in PlayerBehaviorModel's RVData and to two sources of
 * limits, and LimitOf picks the usual source or the ad state's row. CheckRVRestTimeAvailable
 * compares counters with limits and changes no counter; RecordRVTimes counts without checking, so
 * it belongs after the check and once per watched ad.
 */
#include "ads/limits/RVManager.h"

#include "ads/AdsModel.h"
#include "ads/limits/AdsStateManager.h"
#include "ads/limits/DTAdsState.h"
#include "engine/base/Lists.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "services/experiments/ABTestManager.h"

namespace {
using RVManager::Limit;
using Row = AdsStateRVLimitInfo;

bool HasPaid() {
    return AdsModel::Instance().Data.IsRemoveAds;
}

// The usual limits: fewer ads the longer ago the player began to pay.

int DaysSinceFirstPayment() {
    PlayerBehaviorModel& behaviour = PlayerBehaviorModel::Instance();
    return ABTestManager::UseMidRTierForPaidRVLimit()
               ? behaviour.GetDayNumPassedSinceFirstMidRTopUp()
               : behaviour.GetDayNumPassedSinceFirstTopUp();
}

// The values are ads a day, seconds of a stretch, and ads within it. On day 2 that is 100 a day
// and 5 an hour; on day 5 it is 60 and 3; from day 6 on, 40 and 2.
Limit UsualEnergy() {
    const int days = DaysSinceFirstPayment();
    if (days < 3) return {100, 3600, 5};
    if (days < 5) return {80, 3600, 4};
    if (days < 6) return {60, 3600, 3};
    return {40, 3600, 2};
}

Limit UsualBubble() {
    // The experiment replaces the test for payment by one on the group code, so a payer with a
    // code below 2000 keeps the wider limit while it is on.
    const bool isLimited = ABTestManager::UseMidRTierForPaidRVLimit()
                               ? AdsModel::Instance().PlayerIAPGroupCode() >= 2000
                               : HasPaid();
    return isLimited ? Limit{50, 3600, 5} : Limit{100, 3600, 10};
}

// ---- Those of an ad state

// The column for the player: up to level 10, up to 15, above, or for those who paid.
int ByLevel(const Row& row, int Row::*upTo10, int Row::*upTo15, int Row::*above, int Row::*paid) {
    // Payment is asked before the level, so a player of level 5 who has paid gets the paid column.
    if (HasPaid()) return row.*paid;
    const int level = GameManager::PlayerData->GetAnimLevel();
    return row.*(level <= 10 ? upTo10 : level <= 15 ? upTo15 : above);
}

// The table holds minutes and Limit holds seconds: a period of 60 becomes 3600. The period is the
// same for all columns; only the two counts depend on the player.
Limit EnergyOf(const Row& row) {
    return {
        ByLevel(row, &Row::energyTypeRV_DailyCount_Free_U10,
                &Row::energyTypeRV_DailyCount_Free_10_15, &Row::energyTypeRV_DailyCount_Free_15,
                &Row::energyTypeRV_DailyCount_Paid),
        row.energyTypeRV_Period_InMinutes * TimeUtil::SECONDS_PER_MINUTE,
        ByLevel(row, &Row::energyTypeRV_PerPeriodCount_Free_U10,
                &Row::energyTypeRV_PerPeriodCount_Free_10_15,
                &Row::energyTypeRV_PerPeriodCount_Free_15, &Row::energyTypeRV_PerPeriodCount_Paid)};
}

Limit BubbleOf(const Row& row) {
    return {
        ByLevel(row, &Row::bubbleTypeRV_DailyCount_Free_U10,
                &Row::bubbleTypeRV_DailyCount_Free_10_15, &Row::bubbleTypeRV_DailyCount_Free_15,
                &Row::bubbleTypeRV_DailyCount_Paid),
        row.bubbleTypeRV_Period_InMinutes * TimeUtil::SECONDS_PER_MINUTE,
        ByLevel(row, &Row::bubbleTypeRV_PerPeriodCount_Free_U10,
                &Row::bubbleTypeRV_PerPeriodCount_Free_10_15,
                &Row::bubbleTypeRV_PerPeriodCount_Free_15, &Row::bubbleTypeRV_PerPeriodCount_Paid)};
}

Limit AdsBoxOf(const Row& row) {
    // The border here lies between levels 14 and 15, not at 10 and 15 as in ByLevel, and payment
    // plays no part.
    if (GameManager::PlayerData->GetAnimLevel() <= 14)
        return {row.BuyAdsBoxTypeRV_DailyCount_U15,
                row.BuyAdsBoxTypeRV_Period_U15_InMinutes * TimeUtil::SECONDS_PER_MINUTE,
                row.BuyAdsBoxTypeRV_PerPeriodCount_U15};
    return {row.BuyAdsBoxTypeRV_DailyCount_Over15,
            row.BuyAdsBoxTypeRV_Period_Over15_InMinutes * TimeUtil::SECONDS_PER_MINUTE,
            row.BuyAdsBoxTypeRV_PerPeriodCount_Over15};
}

// Kinds of ads that are counted together, and where.
struct Family {
    std::vector<RVType> types;
    // Counters are named by pointers to members, so that the same code can check and record each
    // family.
    int PlayerRVData::*today;
    // A stretch of time; none for what only the day limits.
    std::int64_t PlayerRVData::*start;
    // Null exactly when start is null: the check and the recording test start alone before they
    // use this one.
    int PlayerRVData::*within;
    // The limits are functions and not stored values, since level, payments and ad state can
    // change while the list below lives on.
    Limit (*usual)();
    Limit (*ofState)(const Row& row);
};

const Family* FamilyOf(RVType type) {
    using enum RVType;
    using Data = PlayerRVData;
    // Built once and never changed, so the pointers handed out stay valid. A kind belongs in one
    // family only, because the search stops at the first match.
    static const std::vector<Family> families = {
        {{RefreshHotSale},
         &Data::refreshHotSaleTypeRV_Num,
         nullptr,
         nullptr,
         [] {
             // The zeros are not read by the check: without a start, the day's count alone
             // decides.
             return Limit{3, 0, 0};
         },
         [](const Row& row) {
             return Limit{row.refreshHotSaleRV_DailyCount, 0, 0};
         }},
        {{NoEnergy_GetEnergy, EndlessEnergy_GetEnergy},
         &Data::getEnergyTypeRV_TodayNum,
         &Data::getEnergyTypeRV_FirstRecordTimeStamp,
         &Data::getEnergyTypeRV_Num,
         &UsualEnergy,
         &EnergyOf},
        {{SkipGenerator, SkipCookingTime, SkipBoxTime},
         &Data::generalTypeRV_TodayNum,
         &Data::generalTypeRV_FirstRecordTimeStamp,
         &Data::generalTypeRV_Num,
         [] {
             // The three kinds share these counts: 4 skipped generators and 6 skipped cooking
             // times use up the 10 of a half hour, and none is left for boxes.
             return Limit{100, 1800, 10};
         },
         [](const Row& row) {
             return Limit{row.generalTypeRV_DailyCount,
                          row.generalTypeRV_Period_InMinutes * TimeUtil::SECONDS_PER_MINUTE,
                          row.generalTypeRV_PerPeriodCount};
         }},
        {{BuyBubble},
         &Data::bubbleTypeRV_TodayNum,
         &Data::bubbleTypeRV_FirstRecordTimeStamp,
         &Data::bubbleTypeRV_Num,
         &UsualBubble,
         &BubbleOf},
        {{BuyAdsBoxBubble},
         &Data::buyAdsBoxTypeRV_TodayNum,
         &Data::buyAdsBoxTypeRV_FirstRecordTimeStamp,
         &Data::buyAdsBoxTypeRV_Num,
         [] {
             return Limit{100, 7200, 100};
         },
         &AdsBoxOf},
    };
    for (auto& family : families)
        if (Contains(family.types, type)) return &family;
    // Null means that the kind is neither limited nor counted, as for AdsActivity.
    return nullptr;
}

Limit LimitOf(const Family& family) {
    return AdsStateManager::IfAdsStateNeedsToOverrideRVLimit()
               ? family.ofState(AdsStateManager::GetAdsStateRVLimitInfo())
               : family.usual();
}

// A start that lies ahead comes from a clock that was wrong.
bool IsOver(std::int64_t start, std::int64_t seconds) {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // The last second still belongs to the stretch: begun at 1000 with 3600 seconds, it runs at
    // 4600 and is over at 4601. Without the first test, a start in the future would hold the
    // player to the old count until the clock caught up.
    return start > now || now - start > seconds;
}
}  // namespace

RVManager::Limit RVManager::GetLimit(RVType type) {
    const Family* family = FamilyOf(type);
    // For a kind without a family the zeros mean no limit, not that none are allowed. Ask
    // CheckRVRestTimeAvailable to decide on an offer.
    return family ? LimitOf(*family) : Limit{};
}

bool RVManager::CheckRVRestTimeAvailable(RVType type) {
    const Family* family = FamilyOf(type);
    if (!family) return true;
    PlayerBehaviorModel& behaviour = PlayerBehaviorModel::Instance();
    // Runs before LimitOf, which may take the days since the first payment from this same model.
    behaviour.MigrateRVLimitPaidTierMidRTimeStampIfNeeded();
    const PlayerRVData& watched = behaviour.Data.RVData;
    const Limit limit = LimitOf(*family);
    // The day's limit comes first and holds even when a new stretch could begin. With 3 a day, the
    // third ad passes at a count of 2 and a fourth is refused at 3.
    if (watched.*family->today >= limit.aDay) return false;
    // After a stretch has ended its count is still the old one, as only RecordRVTimes clears it.
    // So the end of the stretch must be tested before the count.
    return !family->start || IsOver(watched.*family->start, limit.seconds) ||
           watched.*family->within < limit.within;
}

void RVManager::RecordRVTimes(RVType type) {
    const Family* family = FamilyOf(type);
    if (!family) return;
    PlayerBehaviorModel& behaviour = PlayerBehaviorModel::Instance();
    PlayerRVData& watched = behaviour.Data.RVData;
    ++(watched.*family->today);
    if (family->start) {
        // The stretch begins with the first ad recorded after the old one ended, and later ads do
        // not prolong it. The count is cleared before it is raised, so that this first ad counts
        // as 1.
        if (IsOver(watched.*family->start, LimitOf(*family).seconds)) {
            watched.*family->start = TimeUtil::GetRecentTimeStampInSeconds();
            watched.*family->within = 0;
        }
        ++(watched.*family->within);
    }
    behaviour.SaveToLocal();
}
