/*
 * Looks up rows of the decoration tables and picks, by the player's TableChoices, which variant of
 * a step, price or reward counts. Step lookups go through GetEffectiveItem, so callers get the
 * replaced row where one exists. The pointers and references handed out lead into the tables' own
 * vectors and hold only while those stay unchanged.
 */
#include "map/decoration/DecorationTables.h"

#include <algorithm>

#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "tables/fronts/TableChoices.h"

namespace {
// The first row whose key matches wins, so a later duplicate is never found.
template <class Row>
const Row* FindRow(const std::vector<Row>& rows, int Row::*key, int value) {
    const auto row = std::ranges::find(rows, value, key);
    return row == rows.end() ? nullptr : &*row;
}
}  // namespace

const DecorateArea* DTDecorateArea::GetDecorateArea(int areaId) const {
    return FindRow(decorateArea, &DecorateArea::ID, areaId);
}

// A piece that is no number reads as 0, a step that is never done.
std::vector<int> DecorateItem::Require() const {
    // The text "1001,1002" gives 1001 and 1002. Each piece is copied into a string because atoi
    // needs a closing zero, which a string_view doesn't promise.
    std::vector<int> ids;
    for (const std::string_view id : Split(RequireString, ','))
        ids.push_back(std::atoi(std::string(id).c_str()));
    return ids;
}

MergeItemData DecorateItem::PriceItemData() const {
    const auto& items =
        price.Of(TableChoices::Get().PlayerIsIAPScheme() ? priceString_IAP : priceString);
    return items.empty() ? MergeItemData() : items.front();
}

// The choice is asked at each call, and each text has its own LazyItems, so the two lists stay
// apart.
const std::vector<MergeItemData>& DecorateItem::RewardItemDataList() const {
    return TableChoices::Get().UseReducedRewards() ? lowerRewards.Of(rewardStringAB_Lower)
                                                   : rewards.Of(rewardStringAB);
}

// The other row replaces the whole step; its fields are not merged with those of the first.
const DecorateItem& DTDecorateItem::GetEffectiveItem(const DecorateItem& row,
                                                     bool useOverrider) const {
    const DecorateItem* other =
        useOverrider ? FindRow(decorateItemOverrider, &DecorateItem::ID, row.ID) : nullptr;
    return other ? *other : row;
}

// The id must be in the main table: one that only the overrider table has counts as missing.
const DecorateItem* DTDecorateItem::GetDecorateItem(int inputID) const {
    if (const DecorateItem* row = FindRow(decorateItem, &DecorateItem::ID, inputID))
        return &GetEffectiveItem(*row, TableChoices::Get().UseMergeTaskOverrider());
    Log::Error("GetDecorateItem failed inputID {0}", inputID);
    return nullptr;
}

std::vector<const DecorateItem*> DTDecorateItem::GetEffectiveItems() const {
    const bool useOverrider = TableChoices::Get().UseMergeTaskOverrider();
    std::vector<const DecorateItem*> steps;
    for (const DecorateItem& row : decorateItem)
        steps.push_back(&GetEffectiveItem(row, useOverrider));
    return steps;
}

// Rows are replaced before the filter runs, so the Belong of the replacing row decides the area.
std::vector<const DecorateItem*> DTDecorateItem::GetDecorateItems(int areaId) const {
    std::vector<const DecorateItem*> steps = GetEffectiveItems();
    std::erase_if(steps, [areaId](const DecorateItem* step) { return step->Belong != areaId; });
    return steps;
}

const std::vector<MergeItemData>& StarTreasureBoxData::RewardItemDataList() const {
    return TableChoices::Get().UseReducedRewards() ? lowerRewards.Of(reward_Lower)
                                                   : rewards.Of(reward);
}

const StarTreasureBoxData* DTStarTreasureBoxData::GetStarTreasureBoxData(int boxIndex) const {
    return FindRow(boxes, &StarTreasureBoxData::boxIndex, boxIndex);
}
