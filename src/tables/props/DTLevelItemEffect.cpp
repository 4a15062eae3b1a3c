/*
 * Answers which props a camera can copy and makes the weighted draws of series and props. For each
 * draw a list of weights is built in step with the candidates, so the place that is drawn points
 * back into the caller's list.
 */
#include "tables/props/DTLevelItemEffect.h"

#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tables/reading/WeightedPick.h"

const LevelItemEffectData* DTLevelItemEffect::GetLevelItemEffectData(int propID) const {
    return index.Find(levelItemEffectData, propID,
                      [](const LevelItemEffectData& row) { return row.goodsID; });
}

bool DTLevelItemEffect::TargetPropCanBeCopy(int propID, int cameraLevel) const {
    constexpr int BestCamera = 3;
    // A prop may stand in several rows.
    return std::ranges::any_of(levelItemEffectData, [&](const LevelItemEffectData& row) {
        // Camera 2 copies props of level 1 and 2. A row with 0 or 4 matches no camera, however
        // high.
        return row.goodsID == propID && row.copyItemLevel >= 1 && row.copyItemLevel <= BestCamera &&
               row.copyItemLevel <= cameraLevel;
    });
}

const std::unordered_map<int, int>& DTLevelItemEffect::WeightOfSeries() const {
    const auto* props = TableOf<DTMergePropData>();
    if (weightOfSeries.empty() && props)
        for (auto& row : levelItemEffectData)
            if (const MergePropData* prop = props->GetDataRow(row.goodsID))
                weightOfSeries.try_emplace(prop->Series, row.fireworksSeriesWeight);
    return weightOfSeries;
}

SlotMap<int, int> DTLevelItemEffect::GetSeriesIDTimesDicForTargetTimes(
    int times, const std::vector<int>& series) const {
    SlotMap<int, int> drawn;
    // Without candidates there would be no place to index in the draw below.
    if (series.empty()) return drawn;
    std::vector<int> weights;
    for (int each : series) {
        const auto found = WeightOfSeries().find(each);
        weights.push_back(found == WeightOfSeries().end() ? 0 : found->second);
    }
    // Nothing is taken out between draws, so one series can come up several times.
    for (int i = 0; i < times; ++i) ++drawn[series[WeightedPick::Fair(weights)]];
    return drawn;
}

int DTLevelItemEffect::GetRandomPropPlace(const std::vector<int>& propIDs) const {
    std::vector<int> weights;
    for (int id : propIDs) {
        const LevelItemEffectData* row = GetLevelItemEffectData(id);
        // Props without a row get weight 0 rather than being left out, which would shift the
        // places after them.
        weights.push_back(row ? row->fireworksLevelWeight : 0);
    }
    return WeightedPick::Fair(weights);
}
