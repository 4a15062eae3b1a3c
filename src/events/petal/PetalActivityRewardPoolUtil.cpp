/*
 * Turns a pool's text into weighted entries, keeps those whose props are useful at the moment, and
 * draws from what is left. The public steps build on one another: rolling filters first, and
 * filtering parses first, so each takes the raw text.
 */
#include "events/petal/PetalActivityRewardPoolUtil.h"

#include "engine/base/Lists.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"
#include "merge/props/PropsManager.h"
#include "tables/reading/WeightedPick.h"

namespace PetalActivityRewardPoolUtil {
namespace {
// Text that is no whole number becomes 0, which the check for values above 0 then drops.
int NumberOrZero(std::string_view text) {
    try {
        return ReadWholeNumber(text);
    } catch (const std::invalid_argument&) {
        return 0;
    }
}
}  // namespace

std::vector<PoolEntry> ParseRewardPool(std::string_view pool) {
    std::vector<PoolEntry> entries;
    for (const std::string_view text : Split(pool, ';')) {
        const std::size_t bar = text.find('|');
        if (bar == text.npos) continue;
        const PoolEntry entry{NumberOrZero(text.substr(0, bar)),
                              NumberOrZero(text.substr(bar + 1))};
        if (entry.itemId > 0 && entry.weight > 0) entries.push_back(entry);
    }
    return entries;
}

std::vector<PoolEntry> BuildFilteredPoolEntries(std::string_view pool) {
    const std::vector<PoolEntry> all = ParseRewardPool(pool);
    if (all.empty() || !PropsManager::Instance) return all;
    std::vector<int> props;
    // A prop listed twice is asked about once, but both its entries stay in the pool and their
    // weights add up.
    for (const PoolEntry& entry : all) AddOnce(props, entry.itemId);
    PropsManager::Instance->PrepareMergeTaskNeedPropInfo();
    const std::vector<int> useful = PropsManager::Instance->FindOutUsefulPropFromList(props);

    std::vector<PoolEntry> entries = all;
    std::erase_if(entries, [&](const PoolEntry& entry) { return !Contains(useful, entry.itemId); });
    return entries.empty() ? all : entries;
}

std::vector<int> RollRewardsFromPool(std::string_view pool, int count) {
    const std::vector<PoolEntry> entries = BuildFilteredPoolEntries(pool);
    std::vector<int> weights, props;
    for (const PoolEntry& entry : entries) weights.push_back(entry.weight);
    // Weights and entries share their indexes. With "101|30;102|10" and both props kept, 101 has a
    // chance of 30 in 40 on each draw.
    for (int i = 0; i < count && !entries.empty(); ++i)
        props.push_back(entries[WeightedPick::Fair(weights)].itemId);
    return props;
}
}  // namespace PetalActivityRewardPoolUtil
