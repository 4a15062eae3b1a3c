// The prices that each spending group of players is offered.
#pragma once

#include "engine/data/Fields.h"
#include "tables/reading/LazyIndex.h"

struct PlayerGroupConfig {
    int playerGroupCode = 0;
    int minPrice = 0, maxPrice = 0;  // US cents, both included
    FIELDS(PlayerGroupConfig, playerGroupCode, minPrice, maxPrice)
};

struct DTPlayerGroupConfig {
    std::vector<PlayerGroupConfig> playerGroupConfigs;
    FIELDS(DTPlayerGroupConfig, playerGroupConfigs)

    // None for a group that has no row.
    const PlayerGroupConfig* GetConfig(int playerGroupCode) const {
        return dic.Find(playerGroupConfigs, playerGroupCode,
                        [](const PlayerGroupConfig& row) { return row.playerGroupCode; });
    }

private:
    mutable LazyIndex<int> dic{"DTPlayerGroupConfig"};
};
