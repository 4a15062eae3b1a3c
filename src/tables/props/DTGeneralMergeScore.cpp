/*
 * Scores a merge by level and series type, and falls back on the prop's source when its series has
 * no score of its own. GetMergeScore tries the direct score first, then walks the sources once for
 * each prop and keeps the result, zeros included.
 */
#include "tables/props/DTGeneralMergeScore.h"

#include "framework/core/Log.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
bool CanScore(const MergePropData& prop) {
    return prop.propType == PropType::DefaultProp_1 ||
           prop.propType == PropType::ChangeToOtherProp_3;
}
}  // namespace

int DTGeneralMergeScore::GetMergeScore(const MergePropData& prop) const {
    if (!CanScore(prop) || prop.Series == 0) return 0;
    if (const int* score = FindScore(prop, prop.Level)) return *score;
    const auto [known, isNew] = propScoreDic.try_emplace(prop.ID, 0);
    if (isNew) known->second = ScoreOfSource(prop);
    return known->second;
}

// Null sends the caller on to the sources. A series of type 1 to 3 without a row for this level
// gives a pointer to 0 instead, which ends the search.
const int* DTGeneralMergeScore::FindScore(const MergePropData& prop, int level) const {
    static constexpr int Nothing = 0;
    auto* routes = TableOf<DTMergePropMergeData>();
    const PropMergeData* route = routes ? routes->GetDataRow(prop.Series) : nullptr;
    if (!route || route->SeriesType < 1 || route->SeriesType > 3) return nullptr;
    const std::pair key(level, route->SeriesType == 3 ? 1 : route->SeriesType);
    const auto* row = mergeScoreDic.Find(
        activityMergeScoreDatas, key,
        [](const ActivityMergeScoreData& each) { return std::pair(each.level, each.seriesType); });
    return row ? &row->score : &Nothing;
}

// Follows the only source of each prop; the levels on the way add up.
int DTGeneralMergeScore::ScoreOfSource(const MergePropData& prop) const {
    const auto* props = TableOf<DTMergePropData>();
    const MergePropData* current = &prop;
    int level = prop.Level;
    // Props that give each other would lead round for ever.
    for (std::size_t steps = 0; steps < props->mergePropData.size(); ++steps) {
        const std::vector<int> sources = current->SourceIntList();
        // With several sources, or none, there is no single path to follow, so the prop is worth
        // nothing.
        if (!CanScore(*current) || sources.size() != 1) return 0;
        current = props->GetDataRow(sources[0]);
        if (!current || current->Series == 0) return 0;
        // A level 2 prop whose source has level 5 is looked up as level 7 in the source's series.
        level += current->Level;
        if (const int* score = FindScore(*current, level)) return *score;
    }
    Log::Error("MergePropData {0}, Source: these props give each other", prop.ID);
    return 0;
}
