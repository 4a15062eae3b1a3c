/*
 * Finds boost configs by id or by group with a linear scan of the table, and turns a level of a
 * config's main chain into a prop id. The pointers it returns point into `configs`, so they hold
 * only while that vector stays unchanged.
 */
#include "events/boardboost/DTSmallBoardBoostV2.h"

#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropMergeData.h"

FIELDS_OF(SmallBoardBoostV2Config, configID, groupID, mainSeriesID, triggerLevel, targetLevel,
          triggerPropValueMin, triggerPropValueMax, timeLimitInSeconds, successCoolDownInSeconds,
          failCoolDownInSeconds, reward)
FIELDS_OF(DTSmallBoardBoostV2, configs)

int SmallBoardBoostV2Config::PropOfLevel(int level) const {
    const PropMergeData* chain = TableOf<DTMergePropMergeData>()->GetDataRow(mainSeriesID);
    // Levels count from 1 and the route from 0: level 3 reads entry 2, while level 0 or a level
    // past the end gives -1.
    if (!chain || level < 1 || level > std::ssize(chain->MergeRoute())) return -1;
    return chain->MergeRoute()[level - 1];
}

const SmallBoardBoostV2Config* DTSmallBoardBoostV2::GetConfig(int configID) const {
    for (const auto& config : configs)
        if (config.configID == configID) return &config;
    return nullptr;
}

std::vector<const SmallBoardBoostV2Config*> DTSmallBoardBoostV2::GetConfigsByGroup(
    int groupID) const {
    std::vector<const SmallBoardBoostV2Config*> group;
    for (const auto& config : configs)
        if (config.groupID == groupID) group.push_back(&config);
    return group;
}
