// How far the puzzle's campaign goes, and when each level opens. The boards are in the bank.
#pragma once

#include <map>
#include <vector>

#include "engine/data/Fields.h"

struct RazizudiLevelConfig {
    int campaignLevel = 0;
    int unlockAnimLevel = 0;  // the player's shown level
    int prefillMode = 0;      // negative: an early level begins without its given cat
    FIELDS(RazizudiLevelConfig, campaignLevel, unlockAnimLevel, prefillMode)
};

struct DTRazizudiLevel {
    std::vector<RazizudiLevelConfig> razizudiLevels;
    FIELDS(DTRazizudiLevel, razizudiLevels)

    // The first row of that number; null when there is none.
    const RazizudiLevelConfig* GetLevelConfig(int campaignLevel) const;
    int GetMaxCampaignLevel() const;  // 0 without rows

private:
    mutable std::map<int, RazizudiLevelConfig> levelDic;  // built at the first look-up
};
