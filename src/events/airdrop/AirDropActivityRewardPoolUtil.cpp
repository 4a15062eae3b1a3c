#include "events/airdrop/AirDropActivityRewardPoolUtil.h"

#include "engine/base/Lists.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeComponentType.h"
#include "merge/props/PropsManager.h"
#include "tables/reading/WeightedPick.h"

namespace {
int NumberOrZero(std::string_view text) {
    try {
        return ReadWholeNumber(text);
    } catch (const std::invalid_argument&) {
        return 0;
    }
}

std::vector<int> Distinct(const std::vector<int>& ids) {
    std::vector<int> distinct;
    for (int id : ids) AddOnce(distinct, id);
    return distinct;
}

WeightedIds KeepUseful(const WeightedIds& all) {
    PropsManager* board = PropsManager::Instance.Get();
    if (!board || GameManager::Merge->RecentType != MergeComponentType::MainBoard_1) return all;
    board->PrepareMergeTaskNeedPropInfo();
    const std::vector<int> usefulIDs = board->FindOutUsefulPropFromList(Distinct(all.ids));
    WeightedIds useful;
    for (std::size_t i = 0; i < all.ids.size(); ++i) {
        if (!Contains(usefulIDs, all.ids[i])) continue;
        useful.ids.push_back(all.ids[i]);
        useful.weights.push_back(all.weights[i]);
    }
    return useful.ids.empty() ? all : useful;
}
}  // namespace

WeightedIds AirDropActivityRewardPoolUtil::ParseRewardPool(const std::string& pool) {
    WeightedIds entries;
    for (const auto& entry : Split(pool, ';')) {
        const auto bar = entry.find('|');
        if (bar == entry.npos) continue;
        const int id = NumberOrZero(entry.substr(0, bar)),
                  weight = NumberOrZero(entry.substr(bar + 1));
        if (id <= 0 || weight <= 0) continue;
        entries.ids.push_back(id);
        entries.weights.push_back(weight);
    }
    return entries;
}

std::vector<MergeItemData> AirDropActivityRewardPoolUtil::RollRewardsFromPool(
    const std::string& pool, int count) {
    const WeightedIds all = ParseRewardPool(pool);
    if (all.ids.empty() || count < 1) return {};
    const WeightedIds entries = KeepUseful(all);
    std::vector<MergeItemData> props;
    for (int i = 0; i < count; ++i)
        props.push_back(
            MergeItemData::FromSinglePropID(entries.ids[WeightedPick::Fair(entries.weights)]));
    return props;
}

std::vector<MergeItemData> AirDropActivityRewardPoolUtil::GetPreviewRewardItemsFromPool(
    const std::string& pool) {
    std::vector<MergeItemData> props;
    for (int id : Distinct(ParseRewardPool(pool).ids))
        props.push_back(MergeItemData::FromSinglePropID(id));
    return props;
}
