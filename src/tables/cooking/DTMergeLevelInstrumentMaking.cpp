/*
 * Turns rows by dish into a lookup by instrument and then by dish, which gives the seconds. The
 * first question about times builds it through Prepare; Reset throws it away. GetNeedCookingTime
 * rests on TryGetMakingTime, and that on GetRecipeToTimeDicByInstrument.
 */
#include "tables/cooking/DTMergeLevelInstrumentMaking.h"

#include "framework/core/Log.h"
#include "tables/reading/Cells.h"

std::vector<int> MergeLevelInstrumentMakingData::InstrumentLevelList() const {
    return Cells::Ints(instrumentLevel,
                       {"MergeLevelInstrumentMakingData", goodsID, "instrumentLevel"}, '|');
}
std::vector<int> MergeLevelInstrumentMakingData::MakingTimeList() const {
    return Cells::Ints(makingTime, {"MergeLevelInstrumentMakingData", goodsID, "makingTime"}, '|');
}

const MergeLevelInstrumentMakingData* DTMergeLevelInstrumentMaking::GetDataRowByProductId(
    int productID) const {
    for (auto& row : mergeLevelInstrumentMaking)
        if (row.goodsID == productID) return &row;
    return nullptr;
}

void DTMergeLevelInstrumentMaking::Prepare() const {
    // Sets the flag and reads its old value in one go, so the rows are read once until Reset.
    if (std::exchange(isPrepared, true)) return;
    for (auto& row : mergeLevelInstrumentMaking) {
        const std::vector<int> instruments = row.InstrumentLevelList();
        const std::vector<int> times = row.MakingTimeList();
        // The two lists belong together by position: "101654|101655" with "60|45" gives 60 seconds
        // in 101654 and 45 in 101655. With unequal lengths the pairs are in doubt, so the whole
        // row is left out.
        if (instruments.size() != times.size()) {
            Log::Error(
                "MergeLevelInstrumentMaking length mismatch product={0} levels={1} times={2}",
                row.goodsID, static_cast<int>(instruments.size()), static_cast<int>(times.size()));
            continue;
        }
        for (std::size_t i = 0; i < instruments.size(); ++i)
            timesOfInstrument[instruments[i]].try_emplace(row.goodsID, times[i]);
    }
}

void DTMergeLevelInstrumentMaking::Reset() {
    // Both have to go: try_emplace would keep the old times if the map stayed. Pointers from
    // GetRecipeToTimeDicByInstrument are void after this.
    isPrepared = false;
    timesOfInstrument.clear();
}

const DTMergeLevelInstrumentMaking::TimeOfProduct*
DTMergeLevelInstrumentMaking::GetRecipeToTimeDicByInstrument(int instrumentID) const {
    Prepare();
    const auto found = timesOfInstrument.find(instrumentID);
    return found == timesOfInstrument.end() ? nullptr : &found->second;
}

bool DTMergeLevelInstrumentMaking::TryGetMakingTime(int instrumentID, int productID,
                                                    int& seconds) const {
    seconds = 0;
    const TimeOfProduct* times = GetRecipeToTimeDicByInstrument(instrumentID);
    // Without times the iterator is only a filler; the next line tests the pointer first, so it is
    // not compared.
    const auto found = times ? times->find(productID) : TimeOfProduct::const_iterator();
    if (!times || found == times->end()) return false;
    seconds = found->second;
    return true;
}

int DTMergeLevelInstrumentMaking::GetNeedCookingTime(int instrumentID, int productID,
                                                     int otherwise) const {
    int seconds = 0;
    // A time of 0 in the table counts as found and is returned; `otherwise` is for pairs that are
    // missing.
    if (TryGetMakingTime(instrumentID, productID, seconds)) return seconds;
    Log::Error("Cannot find making time instrument={0} product={1}", instrumentID, productID);
    return otherwise;
}
