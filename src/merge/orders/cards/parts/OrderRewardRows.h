// What an order pays, as its card shows it. A row takes as much room as its rewards need, and shows
// as many as it has places.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

class UISingleItem;
struct MergeItemData;

// Experience and coins with their amounts, then whatever else the order lists.
class OrderRewardRow : public Component {
public:
    std::vector<Ref<UISingleItem>> rewards;
    float countedWidth = 0, plainWidth = 0;  // of a place with an amount, and without
    bool countsProps = false;                // and not only items
    HAS_FIELDS

    void ApplyInfo(const std::vector<MergeItemData>& rewardList);
};

// What running events add.
class MergeTaskUnitEventRewardPropRoot : public Component {
public:
    std::vector<Ref<UISingleItem>> eventRewardSingleItems;
    HAS_FIELDS

    void ApplyInfo(const std::vector<MergeItemData>& rewardList);
    // Moves along the card, as far as it may, to where nothing stands before it.
    void StepAsideFor(const Transform& cover);

private:
    float aside = 0;
};
