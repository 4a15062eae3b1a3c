/*
 * Leaves out the rows with the given id and picks one of the rest by chance, so a tip need not
 * follow itself.
 */
#include "startup/loading/DTLoadingTipsData.h"

#include "engine/base/Chance.h"

const LoadingTipsData* DTLoadingTipsData::GetARandomLine(std::int32_t exceptID) const {
    std::vector<const LoadingTipsData*> others;
    for (auto& row : loadingTipsData)
        if (row.ID != exceptID) others.push_back(&row);
    if (others.empty()) return nullptr;
    return others[static_cast<std::size_t>(Chance::Range(0, static_cast<int>(others.size())))];
}
