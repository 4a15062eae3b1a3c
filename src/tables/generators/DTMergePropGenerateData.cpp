/*
 * Reads what a tapped prop gives and how often. The capacities and the pool text ask the
 * experiment at each call, so nothing here holds on to an old choice. GenerateProps parses the
 * chosen text into ids and weights, and GeneratePropSequenceList spreads these out.
 */
#include "tables/generators/DTMergePropGenerateData.h"

#include "tables/fronts/TableChoices.h"
#include "tables/items/LazyItems.h"
#include "tables/reading/Cells.h"

FIELDS_OF(MergePropGenerateData, ID, ConversionPropString, GeneratePropString,
          GeneratePropString_IAP, RestorePropSeconds, RestorePropSeconds_Alter, initialCapacity,
          restorePropNum, maxCapacity, initialCapacity_IAP, restorePropNum_IAP, maxCapacity_IAP,
          acceleratePrice, reduceTimeInSeconds, reduceTimeInSeconds_Alter,
          EnergyConsumedForGeneration, UseUpCovertToPropsId, UnlockTime)

namespace {
bool RewardsAreReduced() {
    return TableChoices::Get().UseReducedRewards();
}
}  // namespace

int MergePropGenerateData::InitialCapacity() const {
    return RewardsAreReduced() ? initialCapacity_IAP : initialCapacity;
}
int MergePropGenerateData::RestorePropNum() const {
    return RewardsAreReduced() ? restorePropNum_IAP : restorePropNum;
}
int MergePropGenerateData::MaxCapacity() const {
    return RewardsAreReduced() ? maxCapacity_IAP : maxCapacity;
}
const std::string& MergePropGenerateData::PoolText() const {
    // An empty text falls back to the usual pool. The capacities above have no such fallback: a 0
    // in their _IAP column counts as 0.
    return RewardsAreReduced() && !GeneratePropString_IAP.empty() ? GeneratePropString_IAP
                                                                  : GeneratePropString;
}

std::vector<MergeItemData> MergePropGenerateData::ConvertionPropList() const {
    return ItemsOf(ConversionPropString);
}

WeightedIds MergePropGenerateData::GenerateProps() const {
    return Cells::Weighted(PoolText(), {"MergePropGenerateData", ID, "GeneratePropString"});
}

std::vector<int> MergePropGenerateData::GeneratePropSequenceList() const {
    const WeightedIds pool = GenerateProps();
    std::vector<int> sequence;
    // "101580|8;101581|2" becomes eight times 101580, then twice 101581, in the order of the
    // table. A negative weight is raised to 0, since as an unsigned count it would be huge.
    for (std::size_t i = 0; i < pool.ids.size(); ++i)
        sequence.insert(sequence.end(), std::max(pool.weights[i], 0), pool.ids[i]);
    return sequence;
}

const MergePropGenerateData* DTMergePropGenerateData::GetDataRow(int propID) const {
    return index.Find(mergePropGenerateData, propID,
                      [](const MergePropGenerateData& row) { return row.ID; });
}
