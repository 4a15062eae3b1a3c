// The tips that the splash shows while the game loads.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct LoadingTipsData {
    std::int32_t ID = 0;
    std::string TipsTerm;
    FIELDS(LoadingTipsData, ID, TipsTerm)
};

struct DTLoadingTipsData {
    std::vector<LoadingTipsData> loadingTipsData;
    FIELDS(DTLoadingTipsData, loadingTipsData)

    // Any row but that of this id; none when there is no other.
    const LoadingTipsData* GetARandomLine(std::int32_t exceptID) const;
};
