// The timed goals that board events set: from which level of their main chain to which, in what
// time, and for what.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/LazyItems.h"

struct SmallBoardBoostV2Config {
    int configID = 0;
    int groupID = 0;  // each host event draws from one group
    int mainSeriesID = 0;
    int triggerLevel = 0;  // a merge that makes this level starts it; levels count from 1
    int targetLevel = 0;
    // How near the player must be to the target, in props of level 1; both included.
    int triggerPropValueMin = 0, triggerPropValueMax = 0;
    int timeLimitInSeconds = 0;
    int successCoolDownInSeconds = 0, failCoolDownInSeconds = 0;  // from the scheduled end
    std::string reward;
    HAS_FIELDS

    const std::vector<MergeItemData>& Reward() const { return items.Of(reward); }
    int StepCount() const { return targetLevel - triggerLevel; }
    // -1 when the chain has no such level.
    int PropOfLevel(int level) const;

private:
    LazyItems items;
};

struct DTSmallBoardBoostV2 {
    std::vector<SmallBoardBoostV2Config> configs;
    HAS_FIELDS

    const SmallBoardBoostV2Config* GetConfig(int configID) const;
    // In table order.
    std::vector<const SmallBoardBoostV2Config*> GetConfigsByGroup(int groupID) const;
};
