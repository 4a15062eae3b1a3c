// The areas of the village, the steps by which each is decorated, and the boxes that stars fill.
#pragma once

#include <algorithm>
#include <concepts>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/LazyItems.h"

struct DecorateArea {
    int ID = 0;
    std::string Name;  // a term
    std::string RewardString;
    FIELDS(DecorateArea, ID, Name, RewardString)

    const std::vector<MergeItemData>& RewardList() const { return rewardList.Of(RewardString); }

    LazyItems rewardList{};
};

struct DTDecorateArea {
    std::vector<DecorateArea> decorateArea;
    FIELDS(DTDecorateArea, decorateArea)

    const DecorateArea* GetDecorateArea(int areaId) const;  // null without a row
    // The first row for which the condition holds, or null.
    template <std::predicate<const DecorateArea&> Condition>
    const DecorateArea* GetDecorateArea(Condition condition) const {
        const auto row = std::ranges::find_if(decorateArea, condition);
        return row == decorateArea.end() ? nullptr : &*row;
    }
};

// One step. Its id is the area's id times 1000, plus its place in the area from 1 on.
struct DecorateItem {
    static constexpr int Building = 4;  // of the kinds of work

    int ID = 0;
    int VariantID = 0;  // in the names of its pictures
    int IconType = 0;   // the kind of work, from 1 on
    int CharacterID = 0;
    std::string CharacterExpression;
    std::string StoryTitleTerm;
    int Belong = 0;             // the area
    std::string RequireString;  // steps that come first, joined by ","
    int beforeDecorationDialogueID = 0, afterDecorationDialogueID = 0;
    int extraChangeDecorateItem = 0;  // an earlier step whose object changes once more
    int hideSimultaneously = 0;       // from 1 on: both objects change at the same time
    std::string priceString, priceString_IAP;
    std::string rewardStringAB, rewardStringAB_Lower;
    FIELDS(DecorateItem, ID, VariantID, IconType, CharacterID, CharacterExpression, StoryTitleTerm,
           Belong, RequireString, beforeDecorationDialogueID, afterDecorationDialogueID,
           extraChangeDecorateItem, hideSimultaneously, priceString, priceString_IAP,
           rewardStringAB, rewardStringAB_Lower)

    std::vector<int> Require() const;
    MergeItemData PriceItemData() const;
    int Price() const { return PriceItemData().itemNum; }  // coins
    const std::vector<MergeItemData>& RewardItemDataList() const;
    static int PositionOf(int stepId) { return stepId % 100 - 1; }  // from 0 on

    LazyItems price{}, rewards{}, lowerRewards{};
};

struct DTDecorateItem {
    std::vector<DecorateItem> decorateItem;
    std::vector<DecorateItem> decorateItemOverrider;  // in place of rows, in one experiment
    FIELDS(DTDecorateItem, decorateItem, decorateItemOverrider)

    const DecorateItem& GetEffectiveItem(const DecorateItem& row, bool useOverrider) const;
    // Null, with an error in the log, for an id without a row.
    const DecorateItem* GetDecorateItem(int inputID) const;
    // The first step for which the condition holds, or null.
    template <std::predicate<const DecorateItem&> Condition>
    const DecorateItem* GetDecorateItem(Condition condition) const {
        for (const DecorateItem* step : GetEffectiveItems())
            if (condition(*step)) return step;
        return nullptr;
    }
    std::vector<const DecorateItem*> GetDecorateItems(int areaId) const;
    std::vector<const DecorateItem*> GetEffectiveItems() const;  // of all areas
};

struct StarTreasureBoxData {
    int boxIndex = 0;  // from 1 on
    int star = 0;      // stars that open it
    std::string reward, reward_Lower;
    FIELDS(StarTreasureBoxData, boxIndex, star, reward, reward_Lower)

    const std::vector<MergeItemData>& RewardItemDataList() const;

    LazyItems rewards{}, lowerRewards{};
};

struct DTStarTreasureBoxData {
    std::vector<StarTreasureBoxData> boxes;
    FIELDS(DTStarTreasureBoxData, boxes | Named("StarTreasureBoxData"))

    const StarTreasureBoxData* GetStarTreasureBoxData(int boxIndex) const;  // null behind the last
};
