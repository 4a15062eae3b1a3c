// Which props the magic wand favours, and which ones a camera can copy.
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/base/SlotMap.h"
#include "engine/data/Fields.h"
#include "tables/reading/LazyIndex.h"

struct LevelItemEffectData {
    int goodsID = 0;                // the prop
    int fireworksSeriesWeight = 0;  // of its series, when the wand picks series
    int fireworksLevelWeight = 0;   // of the prop, when it then picks among them
    int copyItemLevel = 0;          // the lowest camera that copies it, 1 to 3; others: none does
    FIELDS(LevelItemEffectData, goodsID, fireworksSeriesWeight, fireworksLevelWeight, copyItemLevel)
};

struct DTLevelItemEffect {
    std::vector<LevelItemEffectData> levelItemEffectData;
    FIELDS(DTLevelItemEffect, levelItemEffectData)

    const LevelItemEffectData* GetLevelItemEffectData(int propID) const;
    bool TargetPropCanBeCopy(int propID, int cameraLevel) const;
    // Draws `times` times among these series: how often each was drawn.
    SlotMap<int, int> GetSeriesIDTimesDicForTargetTimes(int times,
                                                        const std::vector<int>& series) const;
    // Draws one of these props by weight: its place in the list, 0 when none has a weight.
    int GetRandomPropPlace(const std::vector<int>& propIDs) const;

private:
    const std::unordered_map<int, int>& WeightOfSeries() const;
    mutable LazyIndex<int> index;
    mutable std::unordered_map<int, int> weightOfSeries;
};
