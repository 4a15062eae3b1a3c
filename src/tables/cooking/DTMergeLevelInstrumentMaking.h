// How long each instrument takes for a dish. Better instruments are quicker.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/data/Fields.h"

struct MergeLevelInstrumentMakingData {
    int goodsID = 0;              // the dish
    int instrumentType = 0;       // for the reader of the sheet
    std::string instrumentLevel;  // the instruments that can make it: "101654|101655"
    std::string makingTime;       // seconds in each: "60|45"
    FIELDS(MergeLevelInstrumentMakingData, goodsID, instrumentType, instrumentLevel, makingTime)

    std::vector<int> InstrumentLevelList() const;
    std::vector<int> MakingTimeList() const;
};

struct DTMergeLevelInstrumentMaking {
    std::vector<MergeLevelInstrumentMakingData> mergeLevelInstrumentMaking;
    FIELDS(DTMergeLevelInstrumentMaking, mergeLevelInstrumentMaking)

    using TimeOfProduct = std::unordered_map<int, int>;

    const MergeLevelInstrumentMakingData* GetDataRowByProductId(int productID) const;
    // False, and 0 seconds, when that instrument does not make it.
    bool TryGetMakingTime(int instrumentID, int productID, int& seconds) const;
    // The same; `otherwise`, with a line in the log, when it does not make it.
    int GetNeedCookingTime(int instrumentID, int productID, int otherwise) const;
    // What an instrument makes; none when it makes nothing.
    const TimeOfProduct* GetRecipeToTimeDicByInstrument(int instrumentID) const;
    // After a change of the rows: the next question reads them again.
    void Reset();

private:
    void Prepare() const;
    mutable bool isPrepared = false;
    mutable std::unordered_map<int, TimeOfProduct> timesOfInstrument;
};
