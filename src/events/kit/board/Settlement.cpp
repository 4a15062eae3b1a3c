/*
 * Collects everything owed in one list and filters it only at the end. Props go through AddGoods,
 * which turns them into goods, while carried rewards try that first and may then be listed as they
 * are. Score stays in the list so that Score() can count it, and Result() leaves it out of a copy.
 * The rules are fixed when the object is made, so the order of the adding calls changes just the
 * order of the result.
 */
#include "events/kit/board/Settlement.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "events/kit/board/SavedBoard.h"
#include "player/items/Summed.h"
#include "tables/DataTableComponent.h"
#include "tables/PropType.h"
#include "tables/items/LazyItems.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tables/props/DTMergePropData.h"

namespace {
// Items with these ids are never paid, whatever the rules say; they drop out in Result().
constexpr int GateProps[] = {501500, 501510, 501520};
constexpr float CardsPerWheelToken = 0.4f;

bool IsCollectable(int propID) {
    const MergePropData* row = TableOf<DTMergePropData>()->GetDataRow(propID, true);
    return row && (row->propType == PropType::CollectaleProp_9 ||
                   row->propType == PropType::Convertable_33);
}

// Relies on the ids of the currencies lying in one unbroken range between these two.
bool IsCurrency(int itemID) {
    return itemID >= MergeItemData::EXP_ID && itemID <= MergeItemData::ACCELERATE_ID;
}
}  // namespace

bool Settlement::AddGoods(int propID, int count) {
    if (!IsCollectable(propID)) return false;
    const LevelGoodsCollectData* goods = TableOf<DTMergeLevelGoodsCollect>()->GetDataRow(propID);
    if (!goods) return false;
    // Saturates, so a huge stack stops at the limit instead of wrapping to a negative number,
    // which IsPaid would drop.
    const MergeItemData item(MergeItemDataType::Item, goods->itemId,
                             MultiplySaturated(goods->amount, count));
    if (IsCurrency(item.itemID) || IsScore(item) || rules.paysAllOnBoard) {
        items.push_back(item);
        return true;
    }
    if (!rules.paysOddGoods || !item.IsLotteryWheelV2Token()) return false;
    // A stack of 10 tokens comes to 4 cards.
    items.push_back(MergeItemData::AccelerateItemData(
        ToInt(static_cast<float>(item.itemNum) * CardsPerWheelToken)));
    return true;
}

void Settlement::AddBoard(const std::string& boardText) {
    for (const SavedBoard::FreeProp& prop :
         SavedBoard::FreeProps(boardText, rules.paysAllOnBoard)) {
        if (prop.propID > 0) AddGoods(prop.propID, 1);
        if (prop.bubbleContent) AddCarried(*prop.bubbleContent);
        for (const MergeItemData& reward : prop.carried) AddCarried(reward);
    }
}

void Settlement::AddProps(const std::vector<int>& propIDs) {
    for (const int propID : propIDs)
        if (propID > 0) AddGoods(propID, 1);
}

void Settlement::AddCarriedTexts(const std::vector<std::string>& texts) {
    for (const std::string& text : texts)
        for (const MergeItemData& reward : ItemsOf(text)) AddCarried(reward);
}

// For 3 pieces of a prop whose goods are 5 coins, the count passed on is 3 and gives 15 coins;
// with paysOddGoods it is 1 and gives 5.
void Settlement::AddCarried(const MergeItemData& reward) {
    if (reward.itemNum < 1 || AddGoods(reward.itemID, rules.paysOddGoods ? 1 : reward.itemNum))
        return;
    // AddGoods also refuses rewards that are no collectable props, and those are listed unchanged.
    // A collectable that it refused is listed only under paysOddGoods.
    if (rules.paysOddGoods || !IsCollectable(reward.itemID)) items.push_back(reward);
}

void Settlement::Add(const std::vector<MergeItemData>& rewards) {
    AddAll(items, rewards);
}

int Settlement::Score() const {
    int score = 0;
    for (const MergeItemData& item : items)
        if (IsScore(item)) score = AddSaturated(score, item.itemNum);
    return score;
}

// With scoreID 500 and lastScoreID 503, ids 500 to 503 are score. A lastScoreID left at 0 makes
// the range empty, so just 500 counts.
bool Settlement::IsScore(const MergeItemData& item) const {
    return item.itemID == rules.scoreID ||
           (item.itemID > rules.scoreID && item.itemID <= rules.lastScoreID);
}

bool Settlement::IsPaid(const MergeItemData& item) const {
    const bool isOwn = item.itemID >= rules.firstOwnID && item.itemID <= rules.lastOwnID;
    return item.itemNum > 0 && !isOwn && !IsScore(item) && !Contains(GateProps, item.itemID);
}

// Filters a copy, so Score() still finds its items afterwards and more can be added before asking
// again.
std::vector<MergeItemData> Settlement::Result() const {
    std::vector<MergeItemData> paid = items;
    std::erase_if(paid, [this](const MergeItemData& item) { return !IsPaid(item); });
    return Summed(paid);
}
