// What is saved of the fever. FeverModeManager has the rules.
#pragma once

#include <cstdint>
#include <vector>

#include "merge/fronts/FeverMode.h"
#include "player/saves/BaseModel.h"
#include "player/saves/RepairBounds.h"

// This holds the moments at which fever and relay began, not their ends; the lengths are constants
// of FeverModeManager. The two counters at the end belong to one wave, while the other fields
// follow the current state.
struct FeverModeModelData : BaseModelData {
    FeverModeEnum recentFeverMode = FeverModeEnum::None;
    int accumulatedEnergyConsumed = 0;
    int targetEnergyConsumToEnterFeverMode = 0;
    std::int64_t enterFeverModeTimeStamp = 0, enterFeverRelayModeTimeStamp = 0;
    std::vector<int> relatedTaskIDList;
    std::vector<int> relatedGeneratorList, relatedCookingInstrumentList;  // prop ids
    int thisSingleWaveEnterFeverModeTimes = 0, thisSingleWaveEnterFeverRelayModeTimes = 0;
    FIELDS(FeverModeModelData, recentFeverMode, accumulatedEnergyConsumed,
           targetEnergyConsumToEnterFeverMode, enterFeverModeTimeStamp,
           enterFeverRelayModeTimeStamp, relatedTaskIDList, relatedGeneratorList,
           relatedCookingInstrumentList, thisSingleWaveEnterFeverModeTimes,
           thisSingleWaveEnterFeverRelayModeTimes)
};

class FeverModeModel : public BaseModel<FeverModeModel, FeverModeModelData> {
    // The range check relies on None being the lowest and InFeverRelayMode the highest value of
    // the enum. A mode added above the latter would be reset to None here until the check is
    // widened.
    void Repair(FeverModeModelData& data) const override {
        if (data.recentFeverMode < FeverModeEnum::None ||
            data.recentFeverMode > FeverModeEnum::InFeverRelayMode)
            data.recentFeverMode = FeverModeEnum::None;
        BoundMoments({&data.enterFeverModeTimeStamp, &data.enterFeverRelayModeTimeStamp});
        // A negative count becomes 0, so -5 turns into 0 while 30 stays. The target is left as it
        // was read.
        data.accumulatedEnergyConsumed = std::max(data.accumulatedEnergyConsumed, 0);
    }
};
