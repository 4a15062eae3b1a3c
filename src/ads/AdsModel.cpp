/*
 * Turns the player's payments into a four-digit code and a group from 0 to 6, and keeps the totals
 * of what ads earned. The code is computed from the spent total and two parallel lists of times
 * and prices, then looked up in a fixed table to give the group. Both results are stored in the
 * save and computed on first use, after a payment or when prices are mended. The code then picks
 * the range of offers that suits the player, and goes into the profile that ads are counted with.
 */
#include "ads/AdsModel.h"

#include <map>

#include "ads/limits/AdsStateModel.h"
#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "framework/core/TimeUtil.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/PackageRecords.h"
#include "services/experiments/ABTestManager.h"
#include "services/experiments/PlayerActivityLevelModel.h"
#include "tables/DataTableComponent.h"
#include "tables/tiers/DTPlayerGroupConfig.h"

namespace {
constexpr int FirstGroupOfLargeSums = 2000;

// The limits belong to the higher step: 9.99 gives 1000, 10 gives 2000, 100 gives 3000.
int ThousandsOf(float total) {
    return total < 10 ? 1000 : total < 100 ? 2000 : 3000;
}
// Hundreds and tens come as one number, which falls as payments grow: none gives 220, one to four
// 210, five or more 110.
int TensOf(std::ptrdiff_t paymentsInAWeek) {
    return paymentsInAWeek >= 5 ? 110 : paymentsInAWeek > 0 ? 210 : 220;
}
// Starts at 1 and adds one for each limit that is exceeded, so the result is 1 to 6: 3 gives 1,
// 4.99 gives 2, 60 gives 6.
int LastDigitOf(float largestPrice) {
    int digit = 1;
    for (const float limit : {3.f, 6.f, 10.f, 20.f, 50.f}) digit += largestPrice > limit;
    return digit;
}

int SegmentOf(int code) {
    static const std::map<int, int> segments = {
        {1111, 1}, {1212, 1}, {2211, 1}, {2222, 1}, {2223, 1}, {3222, 1}, {1112, 2},
        {1213, 2}, {2111, 2}, {2212, 2}, {3111, 2}, {3211, 2}, {3223, 2}, {1113, 3},
        {2112, 3}, {2213, 3}, {2113, 4}, {3112, 4}, {3212, 4}, {3213, 5}, {3113, 6}};
    // Codes that are not in the table, 1000 among them, belong to group 0.
    const auto found = segments.find(code);
    return found == segments.end() ? 0 : found->second;
}
}  // namespace

void AdsModel::Repair(AdsModelData& data) const {
    // An index must mean the same payment in both lists, so the longer one loses its surplus at
    // the end.
    const std::size_t payments =
        std::min(data.iapRecordListTimeStamp.size(), data.iapRecordListValue.size());
    data.iapRecordListTimeStamp.resize(payments);
    data.iapRecordListValue.resize(payments);
}

// ---- The player's group

int AdsModel::PlayerIAPGroupCode() {
    if (Data.playerIAPGroupCode < 1) UpdatePlayerGroupAndCode();
    return Data.playerIAPGroupCode;
}
int AdsModel::PlayerGroup() {
    if (Data.playerGroup < 0) UpdatePlayerGroupAndCode();
    return Data.playerGroup;
}

void AdsModel::UpdatePlayerGroupAndCode() {
    // Kept before Change overwrites it, for the comparison with the new code below.
    const int oldCode = Data.playerIAPGroupCode;
    int code = PaidNothing;
    if (Data.iapValue2 > 0) {
        const auto& times = Data.iapRecordListTimeStamp;
        const std::int64_t aWeekAgo =
            TimeUtil::GetRecentTimeStampInSeconds() - 7 * TimeUtil::SECONDS_PER_DAY;
        const auto recent =
            std::ranges::count_if(times, [&](std::int64_t time) { return time > aWeekAgo; });
        float largest = 0;
        for (const float price : Data.iapRecordListValue) largest = std::max(largest, price);
        // Example: 12 spent in all, two payments this week, the largest 7.99: 2000 + 210 + 3 =
        // 2213, which is group 3.
        code = ThousandsOf(Data.iapValue2) + TensOf(recent) + LastDigitOf(largest);
    }
    Change(Data.playerIAPGroupCode, code);
    Change(Data.playerGroup, SegmentOf(code));

    PlayerBehaviorModel& behaviour = PlayerBehaviorModel::Instance();
    // True just for the step across 2000: from 1213 to 2213, but not from 2213 to 3213. A code not
    // computed yet is 0 and counts as below.
    const bool beginsLargeSums = oldCode < FirstGroupOfLargeSums && code >= FirstGroupOfLargeSums;
    if (beginsLargeSums && ABTestManager::UseMidRTierForPaidRVLimit())
        behaviour.RecordFirstMidRTopUpTime(TimeUtil::GetRecentTimeStampInSeconds());
    if (IsSmallRPlayerIAPGroupCode(code)) behaviour.TrySendRVLimitPaidTierSmallREvent();
}

// ---- Payments

void AdsModel::RecordIAP(std::int64_t time, float price) {
    Data.iapRecordListTimeStamp.push_back(time);
    Data.iapRecordListValue.push_back(price);
    // The lists were changed directly, without Change, so they have to be saved here.
    SaveToLocal();
    UpdatePlayerGroupAndCode();
    PlayerActivityLevelModel::Instance().OnIap(price);
}

void AdsModel::CheckWrongIapValue() {
    if (Data.wrongIapValueChecked) return;
    bool isMended = false;
    float total = 0;
    for (float& price : Data.iapRecordListValue) {
        // 499 becomes 4.99. 99 cents would slip under the limit of 100 and is caught by the
        // rounding, while a real 99.99 rounds to 100 and stays. The flag matters: 9900 becomes 99,
        // which a second pass would divide again.
        if (price > 100 || RoundHalfEven(price) == 99) {
            price /= 100;
            isMended = true;
        }
        total += price;
    }
    if (isMended) Data.iapValue2 = total;
    Change(Data.wrongIapValueChecked, true);
    UpdatePlayerGroupAndCode();
}

// ---- Prices that suit the player

AdsModel::Range AdsModel::GetProductPriceTierByGroup(const std::vector<ProductNameType>& products) {
    return GetProductPriceTierByGroup(products, PlayerIAPGroupCode());
}

AdsModel::Range AdsModel::GetProductPriceTierByGroup(const std::vector<ProductNameType>& products,
                                                     int code) {
    const auto* groups = TableOf<DTPlayerGroupConfig>();
    const PlayerGroupConfig* group = groups ? groups->GetConfig(code) : nullptr;
    // Without a table, a matching group or any offers the answer is the first place, also for an
    // empty list.
    if (!group || products.empty()) return {1, 1};
    const auto priceOf = [&](int index) {
        return PackageRecords::Get().GetDefaultPrice(products[static_cast<std::size_t>(index)]);
    };
    const int end = static_cast<int>(products.size()) - 1;
    int first = 0;
    while (first < end && priceOf(first) < group->minPrice) ++first;
    // Stops at first, so the range holds at least one offer. Prices 0.99, 4.99, 9.99 and 19.99
    // with limits 4 and 10 give {2, 3}; if all are too cheap, the last one alone remains.
    int last = end;
    while (last > first && priceOf(last) > group->maxPrice) --last;
    return {first + 1, last + 1};
}

// ---- What ads earned

AdCounters::Profile AdsModel::GetProfile() {
    const AdsStateModelData& state = AdsStateModel::Instance().Data;
    return {std::to_string(PlayerIAPGroupCode()), state.adsIdentity, state.adsState};
}

int AdsModel::CountPaidAd(float value) {
    ++Data.iaaTimes;
    Data.iaaValue += value;
    ++Data.watchRVNum;
    SaveToLocal();
    return Data.watchRVNum;
}

std::string AdsModel::GetIAPIAADebugString() const {
    return Format("{0:F2}|{1}|{2:F2}|{3:F2}", Data.iapValue, Data.iaaTimes, Data.iaaValue,
                  Data.iapValue2);
}
