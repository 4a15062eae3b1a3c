/*
 * Turns the rows of the illustration table into the areas of a tab, and settles the gift that each
 * prop brings once. AreasOf builds the list; HasWaiting and DistanceToFirstGift walk it with
 * IsWaiting, which asks the player's data. Claim marks the prop there, credits the reward and
 * fires OnIllustrationRewardClaimed. Nothing is kept here between calls, so an answer is only as
 * fresh as the call that gave it.
 */
#include "merge/ui/book/PropBook.h"

#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "merge/ui/routes/RouteGrid.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tables/items/LazyItems.h"
#include "tables/props/DTLevelGoodsIllustrated.h"

namespace {
// A row's height includes the gap below it, which is why AreaHeight takes one gap off again for
// the last row.
constexpr float SlotRowHeight = 192, SlotGridSpacingY = 12, AreaColumnSpacing = 20;

const DTLevelGoodsIllustrated* Book() {
    return TableOf<DTLevelGoodsIllustrated>();
}
}  // namespace

std::vector<PropBook::Area> PropBook::AreasOf(int tab) {
    // Labels in the table count from 1, tabs from 0.
    const auto* table = Book() ? Book()->GetInfoInTargetLabel(tab + 1) : nullptr;
    if (!table) return {};
    std::vector<Area> areas;
    // The rows are copied, so the sort below leaves the shared table in its own order.
    for (auto [order, rows] : *table) {
        Area& area = areas.emplace_back();
        area.hasArrows = tab != DishesTab;
        if (const int series = rows.front().CustomClassifyID; series > 0)
            area.titleTerm =
                Format(tab == DishesTab ? "cuisine_name{0}" : "seriesname_{0}", series);
        // Stable, so that props with equal order keep the sequence of the table.
        std::ranges::stable_sort(rows, {}, &LevelGoodsIllustrated::CustomClassifyOrder);
        for (const LevelGoodsIllustrated& row : rows) area.propIds.push_back(row.goodsID);
    }
    return areas;
}

bool PropBook::IsWaiting(int propId) {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    return player.CheckPropHasGenerated(propId) &&
           !player.CheckPropHasClaimedIllustrationReward(propId);
}

bool PropBook::HasWaiting(int tab) {
    return DistanceToFirstGift(AreasOf(tab), true).has_value();
}

std::optional<std::vector<MergeItemData>> PropBook::Claim(int propId) {
    const LevelGoodsIllustrated* row = Book()->GetLevelGoodsIllustratedData(propId);
    // The mark comes before the credit and decides on it: when it is refused, nothing is paid.
    if (!row || !GameManager::PlayerData->SetPropHasClaimedIllustrationRewardList(propId))
        return {};
    const std::vector<MergeItemData> gift = ItemsOf(row->reward);
    for (const MergeItemData& item : gift)
        RewardManager::Instance().AddRewardWithoutAnim(item, "Illustration_Reward", true);
    GameManager::Event->Fire(CommonEventType::OnIllustrationRewardClaimed);
    return gift;
}

void PropBook::ForgetHiddenGifts() {
    // A table that failed to load hides them all.
    if (!Book() || Book()->levelGoodsIllustratedData.empty()) return;
    // With the red dot off there is nothing to clear, and no event is fired.
    if (!GameManager::PlayerData->ShowIllustrationRedPoint()) return;
    GameManager::PlayerData->ClearAllPropHasGeneratedIDList();
    Log::Error("Try to fix RedPoint");
    GameManager::Event->Fire(CommonEventType::OnIllustrationRewardClaimed);
}

float PropBook::AreaHeight(int propCount) {
    // Two lines make 2 * 192 - 12 + 80 = 452.
    return RouteGrid::Lines(propCount) * SlotRowHeight - SlotGridSpacingY + 80;
}

float PropBook::ColumnHeight(int propCount) {
    return AreaHeight(propCount) + AreaColumnSpacing;
}

std::optional<float> PropBook::DistanceToFirstGift(const std::vector<Area>& areas, bool toAreaTop) {
    constexpr float FirstLineCentre = 66 + 90, RewardViewportTopOffset = 152;
    float top = 0;
    for (const Area& area : areas) {
        const auto gift = std::ranges::find_if(area.propIds, IsWaiting);
        if (gift != area.propIds.end()) {
            const auto line = (gift - area.propIds.begin()) / RouteGrid::Columns;
            return toAreaTop
                       ? top
                       : top + FirstLineCentre + line * SlotRowHeight - RewardViewportTopOffset;
        }
        top += ColumnHeight(static_cast<int>(area.propIds.size()));
    }
    return {};
}
