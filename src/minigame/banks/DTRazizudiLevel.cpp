/*
 * Finds a level's row through a map filled from the row list, and reads the highest level number
 * from the list itself.
 */
#include "minigame/banks/DTRazizudiLevel.h"

#include <algorithm>

#include "framework/core/Log.h"

const RazizudiLevelConfig* DTRazizudiLevel::GetLevelConfig(int campaignLevel) const {
    // The map keeps copies, so once it is filled, changes to the list no longer reach look-ups.
    if (levelDic.empty()) {
        for (const RazizudiLevelConfig& row : razizudiLevels) {
            if (!levelDic.emplace(row.campaignLevel, row).second)
                Log::Error("DTRazizudiLevel duplicated campaignLevel {0}", row.campaignLevel);
        }
    }
    const auto found = levelDic.find(campaignLevel);
    return found == levelDic.end() ? nullptr : &found->second;
}

int DTRazizudiLevel::GetMaxCampaignLevel() const {
    int highest = 0;
    for (const auto& row : razizudiLevels) highest = std::max(highest, row.campaignLevel);
    return highest;
}
