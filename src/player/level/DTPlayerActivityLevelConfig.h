// What a day of normal play amounts to, by how far the player's orders have come.
#pragma once

#include <vector>

#include "engine/data/Fields.h"

struct PlayerActivityLevelConfig {
    int configID = 0;
    int singleWaveFrom = 0;  // order waves, both ends included
    int singleWaveTo = 0;
    int energyBaseline = 0;  // spent in a day
    int taskBaseline = 0;    // orders finished in a day
    FIELDS(PlayerActivityLevelConfig, configID, singleWaveFrom, singleWaveTo, energyBaseline,
           taskBaseline)
};

struct DTPlayerActivityLevelConfig {
    std::vector<PlayerActivityLevelConfig> playerActivityLevelConfigs;
    FIELDS(DTPlayerActivityLevelConfig, playerActivityLevelConfigs)

    const PlayerActivityLevelConfig* GetConfigFromSingleWaveID(int singleWaveID) const {
        for (auto& row : playerActivityLevelConfigs)
            if (row.singleWaveFrom <= singleWaveID && singleWaveID <= row.singleWaveTo) return &row;
        return nullptr;
    }
};
