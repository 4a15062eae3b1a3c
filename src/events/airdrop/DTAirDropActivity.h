// The air drop's table: for each stretch of orders, the energy that starts it and its milestones.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct AirDropMilestone {
    static constexpr int Count = 3;  // tiers are 1 to 3

    int point = 0;           // the score that reaches it
    std::string rewardPool;  // "prop|weight;prop|weight"
    int randomCount = 0;     // props that it drops
};

struct AirDropActivityConfigRow {
    int configID = 0;
    int startTaskID = 0, endTaskID = 0;  // both included
    int activityLevelTier = 0;           // 0: any
    int dailyStaminaThreshold = 0;
    int milestone1Point = 0;
    std::string milestone1RewardPool;
    int milestone1RandomCount = 0;
    int milestone2Point = 0;
    std::string milestone2RewardPool;
    int milestone2RandomCount = 0;
    int milestone3Point = 0;
    std::string milestone3RewardPool;
    int milestone3RandomCount = 0;
    FIELDS(AirDropActivityConfigRow, configID, startTaskID, endTaskID, activityLevelTier,
           dailyStaminaThreshold, milestone1Point, milestone1RewardPool, milestone1RandomCount,
           milestone2Point, milestone2RewardPool, milestone2RandomCount, milestone3Point,
           milestone3RewardPool, milestone3RandomCount)

    AirDropMilestone Milestone(int tier) const;
};

struct DTAirDropActivity {
    std::vector<AirDropActivityConfigRow> airDropActivityConfigRows, airDropActivityConfigRows_IAP;
    FIELDS(DTAirDropActivity, airDropActivityConfigRows, airDropActivityConfigRows_IAP)

    // 1 for a casual player, 2 for an ordinary one, 3 for a keen one.
    static int GetActivityLevelTierIndex(float activityLevel);
    static int GetRecentMergeTaskIdForConfig();

    // Of the player's scheme.
    const std::vector<AirDropActivityConfigRow>& AirDropActivityConfigRows() const;
    // The first row that fits, else the last; null only without rows.
    const AirDropActivityConfigRow* GetActivityConfigRow(int recentTaskID,
                                                         int activityLevelTier) const;
    const AirDropActivityConfigRow* GetActivityConfigAccordingToPlayerData() const;
    const AirDropActivityConfigRow* GetActivityConfigRowByConfigId(int configId) const;
};
