// What the main board's model derives from its record and from the tables, so that it need not be
// worked out at every question. All of it is dropped when the record is replaced.
#pragma once

#include <array>
#include <map>
#include <optional>
#include <unordered_set>
#include <vector>

#include "merge/board/model/MergeModel.h"

struct MergeModel::Derived {
    // The storage's slots, read from their texts, and their props. Both are as long as the storage.
    std::optional<std::vector<PropSavedData>> slots;
    std::optional<std::vector<int>> slotIDs;
    std::optional<std::unordered_set<int>> autoMergeIDs;

    // Routes to generators that the player never had: what is on them, and the props that settle
    // it.
    struct Priorities {
        std::unordered_set<int> props, keyProps;
    };
    std::optional<Priorities> priorities;
    void FindPriorities(const MergeModel& model);

    // By series, for all that can stand in the generator storage.
    struct GeneratorSeries {
        int indexForGenerator = 0;
        int indexForInstrument = 0;
        std::array<int, 4> propIds{};  // of level 1 to 4; 0 for none
        bool HasGoal() const { return propIds[3] > 0; }
    };
    std::optional<std::map<int, GeneratorSeries>> generatorSeries;
    const std::map<int, GeneratorSeries>& GetGeneratorSeries();
    bool isGeneratorStorageReady = false;
};
