// What an instrument does while it lies in the storage, read from what was saved of it. A dish goes
// on cooking there.
#pragma once

#include <vector>

class PropSavedData;
struct DTMergeLevelGoodsCookingData;
struct MergePropData;

struct StoredInstrument {
    enum class State { Empty, Occupied, Cooking, Finished };

    // Any other prop reads as an empty one.
    static StoredInstrument Read(const MergePropData& row, const PropSavedData& saved);

    State state = State::Empty;
    std::vector<int> materials;
    const DTMergeLevelGoodsCookingData* recipe = nullptr;  // none when they make nothing
};
