// What the generators of a series give first, one after the other, whatever their shares say.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct MergeHardCodeGenerateData {
    int seriesID = 0;
    std::string ProduceList;  // "101580;101580;101581"
    FIELDS(MergeHardCodeGenerateData, seriesID, ProduceList)

    std::vector<int> HardCodeProducePropIDList() const;
    // -1 from the end of the list on.
    int GetPropID(int sequenceID) const;
};

struct DTMergeHardCodeGenerateData {
    std::vector<MergeHardCodeGenerateData> hardCodeGenerateData;
    FIELDS(DTMergeHardCodeGenerateData, hardCodeGenerateData)

    // None for series that give by their shares from the start.
    const MergeHardCodeGenerateData* GetDataRow(int seriesID) const;
};
