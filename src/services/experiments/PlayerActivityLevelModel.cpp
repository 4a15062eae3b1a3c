/*
 * Measures the player's activity from the three days before today and blends two such measurements
 * into one level. The On... methods add to entry 0 of the lists. OnNewDay moves the lists along,
 * stores the parameters for yesterday and today, and drops the cached level, which
 * GetActivityLevel computes again when asked. What is recorded today therefore changes the level
 * only after the next change of day.
 */
#include "services/experiments/PlayerActivityLevelModel.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "player/level/DTPlayerActivityLevelConfig.h"
#include "tables/DataTableComponent.h"

namespace {
constexpr int DaysKept = 4;
constexpr int DaysUntilMeasured = 15;

// What a longer absence raises the weight of earlier days to.
constexpr int LongestAbsence = 15;
int WeightAfterAbsence(int days) {
    if (days > 14) return LongestAbsence;
    if (days > 10) return 12;
    if (days > 5) return 8;
    return days > 2 ? 4 : 0;
}

// The oldest entry comes round to the front and is overwritten: {5, 3, 2, 1} becomes {0, 5, 3, 2}.
template <class Number>
void BeginDay(std::vector<Number>& days) {
    std::rotate(days.rbegin(), days.rbegin() + 1, days.rend());
    days[0] = 0;
}

int SumOfDaysBefore(const std::vector<int>& days) {
    return AddSaturated(AddSaturated(days[1], days[2]), days[3]);
}
}  // namespace

// Other methods index the lists without checking, so each gets its fixed length here, with zeros
// for missing days. The clamp also keeps the divisor in ComputeLevel at 1 or more.
void PlayerActivityLevelModel::Repair(PlayerActivityLevelModelData& data) const {
    data.iapRecord.resize(2);
    for (auto* days : {&data.energyConsumptionRecord, &data.taskRecord, &data.singleWaveRecord})
        days->resize(DaysKept);
    data.recordedNotLoginDaysParameter =
        std::clamp(data.recordedNotLoginDaysParameter, 0, LongestAbsence);
}

void PlayerActivityLevelModel::OnEnergyConsume(int amount) {
    int& today = Data.energyConsumptionRecord[0];
    Change(today, AddSaturated(today, amount));
}
void PlayerActivityLevelModel::OnTaskFinish() {
    Change(Data.taskRecord[0], AddSaturated(Data.taskRecord[0], 1));
}
void PlayerActivityLevelModel::OnIap(float value) {
    Change(Data.iapRecord[0], Data.iapRecord[0] + value);
}
// Only the first call sets the time; later ones must not restart the waiting period in
// ComputeLevel.
void PlayerActivityLevelModel::RecordLv7() {
    if (Data.lv7Timestamp == Data.NotYet)
        Change(Data.lv7Timestamp, TimeUtil::GetRecentTimeStampInSeconds());
}

void PlayerActivityLevelModel::OnNewDay() {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    const int days = TimeUtil::GetDayDeltaBetweenAAndB(Data.lastRecordTimestamp, now);
    Data.lastRecordTimestamp = now;
    int& weight = Data.recordedNotLoginDaysParameter;
    // Coming back after 7 days raises a weight of 3 to 8, and the next day in a row lowers it to
    // 7. A second call on the same day, with 0 days between, changes nothing here.
    weight = days == 1 ? std::max(weight - 1, 0) : std::max(weight, WeightAfterAbsence(days));

    // Four shifts push out all that was recorded before, so a longer absence needs no more of
    // them.
    const int shifts = std::min(days, DaysKept);
    for (int shift = 1; shift <= shifts; ++shift) {
        // Measured before the last shift, while the lists still stand as they did a day earlier;
        // after 3 days away that is after two shifts.
        if (shift == shifts) Data.yesterdayActivityParameter = GetActivityParameter();
        ShiftDay();
    }
    Data.todayActivityParameter = GetActivityParameter();
    activityLevel = -1;
    SaveToLocal();
}

void PlayerActivityLevelModel::ShiftDay() {
    BeginDay(Data.iapRecord);
    BeginDay(Data.energyConsumptionRecord);
    BeginDay(Data.taskRecord);
    BeginDay(Data.singleWaveRecord);
    // Entry 1 is the day that has just ended, and it takes the progress reached by now. Entry 0
    // stays 0, as GetActivityParameter starts at entry 1.
    Data.singleWaveRecord[1] = GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
}

// The days before today against what the tables expect of them.
float PlayerActivityLevelModel::GetActivityParameter() const {
    const auto* table = TableOf<DTPlayerActivityLevelConfig>();
    int energy = 0, tasks = 0;
    for (int day = 1; day < DaysKept; ++day) {
        const int wave = Data.singleWaveRecord[static_cast<std::size_t>(day)];
        const auto* expected = table ? table->GetConfigFromSingleWaveID(wave) : nullptr;
        if (!expected) return 1;
        energy += expected->energyBaseline;
        tasks += expected->taskBaseline;
    }
    return (static_cast<float>(SumOfDaysBefore(Data.energyConsumptionRecord)) /
                static_cast<float>(energy) +
            static_cast<float>(SumOfDaysBefore(Data.taskRecord)) / static_cast<float>(tasks)) /
           2;
}

float PlayerActivityLevelModel::GetActivityLevel() {
    if (activityLevel < 0) {
        activityLevel = ComputeLevel();
        // Zero divided by zero in the parameters gives NaN, which is not below 0 and would
        // otherwise stay cached.
        if (std::isnan(activityLevel)) activityLevel = 1;
    }
    return activityLevel;
}

float PlayerActivityLevelModel::ComputeLevel() const {
    if (Data.lv7Timestamp == Data.NotYet) return 1;
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    if (TimeUtil::GetDayDeltaBetweenAAndB(Data.lv7Timestamp, now) < DaysUntilMeasured) return 1;
    // At weight 0 only today's parameter counts; at weight 4 it has a fifth and yesterday's has
    // four fifths.
    const float ofToday = 1 / static_cast<float>(Data.recordedNotLoginDaysParameter + 1);
    // Spending nothing yesterday gives a factor of 1, spending 9 gives 2 and 99 gives 3.
    const float boughtYesterday = std::log10(Data.iapRecord[1] + 1) + 1;
    return Data.yesterdayActivityParameter * (1 - ofToday) +
           Data.todayActivityParameter * ofToday * boughtYesterday;
}
