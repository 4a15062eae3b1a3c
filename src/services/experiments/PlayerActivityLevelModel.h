// How much the player plays, compared with what the tables expect at that stage of the game: about
// 1 for an ordinary player, less for a casual one. Live events choose their difficulty by it.
#pragma once

#include <cstdint>
#include <limits>
#include <vector>

#include "player/saves/BaseModel.h"

struct PlayerActivityLevelModelData : BaseModelData {
    static constexpr std::int64_t NotYet = std::numeric_limits<std::int64_t>::max();
    // Lists begin with today; the days before follow.
    std::int64_t lastRecordTimestamp = 0;
    std::vector<float> iapRecord = {0, 0};  // money spent
    std::vector<int> energyConsumptionRecord = {0, 0, 0, 0};
    std::vector<int> taskRecord = {0, 0, 0, 0};        // orders finished
    std::vector<int> singleWaveRecord = {0, 0, 0, 0};  // how far the orders had come
    float todayActivityParameter = 0;
    float yesterdayActivityParameter = 0;
    int recordedNotLoginDaysParameter = 0;  // high after a long absence
    std::int64_t lv7Timestamp = NotYet;
    FIELDS(PlayerActivityLevelModelData, lastRecordTimestamp, iapRecord, energyConsumptionRecord,
           taskRecord, singleWaveRecord, todayActivityParameter, yesterdayActivityParameter,
           recordedNotLoginDaysParameter, lv7Timestamp | KeepsDefault)
};

class PlayerActivityLevelModel
    : public BaseModel<PlayerActivityLevelModel, PlayerActivityLevelModelData> {
public:
    // Events treat less, or more, as a group of its own.
    static constexpr float IAP_ACTIVITY_LEVEL_LOW_THRESHOLD = 0.7f;
    static constexpr float IAP_ACTIVITY_LEVEL_HIGH_THRESHOLD = 1.3f;

    // 1 until the player has played two weeks from level 7 on.
    float GetActivityLevel();
    int GetTodayEnergyConsumption() const { return Data.energyConsumptionRecord[0]; }
    float GetTodayIAP() const { return Data.iapRecord[0]; }

    void OnEnergyConsume(int amount);
    void OnTaskFinish();
    void OnIap(float value);
    void RecordLv7();  // the player is at level 7 or above
    void OnNewDay();

    void ClearCache() override { activityLevel = -1; }

protected:
    void Repair(PlayerActivityLevelModelData& data) const override;

private:
    float ComputeLevel() const;
    float GetActivityParameter() const;
    void ShiftDay();
    float activityLevel = -1;  // below 0: not computed since the day began
};
