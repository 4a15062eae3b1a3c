// What a merge is worth to the events that pay for merges: by the level of the props and by the
// kind of their series. Props of other series are worth what leads to them.
#pragma once

#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/LazyIndex.h"

struct MergePropData;

struct ActivityMergeScoreData {
    int level = 0;
    int seriesType = 0;  // 1 or 2; series of type 3 count as 1
    int score = 0;
    FIELDS(ActivityMergeScoreData, level, seriesType, score)
};

struct DTGeneralMergeScore {
    std::vector<ActivityMergeScoreData> activityMergeScoreDatas;
    FIELDS(DTGeneralMergeScore, activityMergeScoreDatas)

    // Of merging two of these props; 0 when that pays nothing.
    int GetMergeScore(const MergePropData& prop) const;

private:
    // None for series that have no score of their own.
    const int* FindScore(const MergePropData& prop, int level) const;
    int ScoreOfSource(const MergePropData& prop) const;

    mutable LazyIndex<std::pair<int, int>> mergeScoreDic{"DTGeneralMergeScore"};
    mutable std::unordered_map<int, int>
        propScoreDic;  // of props that are worth what leads to them
};
