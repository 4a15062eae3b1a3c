/*
 * Both functions read a pool through PropPool and wrap each id in an item of one prop; a roll
 * keeps an id drawn twice as two items, while the preview drops repeats first.
 */
#include "events/airdrop/AirDropActivityRewardPoolUtil.h"

#include "engine/base/Lists.h"
#include "events/kit/draws/PropPool.h"

namespace {
std::vector<MergeItemData> OneOfEach(const std::vector<int>& ids) {
    std::vector<MergeItemData> props;
    for (int id : ids) props.push_back(MergeItemData::FromSinglePropID(id));
    return props;
}
}  // namespace

std::vector<MergeItemData> AirDropActivityRewardPoolUtil::RollRewardsFromPool(
    const std::string& pool, int count) {
    return OneOfEach(PropPool::Draw(pool, count));
}

std::vector<MergeItemData> AirDropActivityRewardPoolUtil::GetPreviewRewardItemsFromPool(
    const std::string& pool) {
    std::vector<int> distinct;
    // Ids 5, 7, 5 in the pool give 5, 7 here.
    for (int id : PropPool::Read(pool).ids) AddOnce(distinct, id);
    return OneOfEach(distinct);
}
