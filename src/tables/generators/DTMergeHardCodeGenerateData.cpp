/*
 * Gives the fixed first props of a series by position. The text is parsed again at each call.
 */
#include "tables/generators/DTMergeHardCodeGenerateData.h"

#include "tables/reading/Cells.h"

std::vector<int> MergeHardCodeGenerateData::HardCodeProducePropIDList() const {
    return Cells::Ints(ProduceList, {"MergeHardCodeGenerateData", seriesID, "ProduceList"});
}

// Counts from 0: in "101580;101580;101581" 1 gives 101580, 2 gives 101581, and 3 or a negative
// number gives -1.
int MergeHardCodeGenerateData::GetPropID(int sequenceID) const {
    const std::vector<int> props = HardCodeProducePropIDList();
    return sequenceID >= 0 && sequenceID < static_cast<int>(props.size()) ? props[sequenceID] : -1;
}

const MergeHardCodeGenerateData* DTMergeHardCodeGenerateData::GetDataRow(int seriesID) const {
    for (auto& row : hardCodeGenerateData)
        if (row.seriesID == seriesID) return &row;
    return nullptr;
}
