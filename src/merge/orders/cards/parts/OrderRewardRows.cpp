#include "merge/orders/cards/parts/OrderRewardRows.h"

#include "engine/draw/Text.h"
#include "engine/ui/LayoutGroups.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(OrderRewardRow, rewards, countedWidth, plainWidth)
FIELDS_OF(MergeTaskUnitEventRewardPropRoot, eventRewardSingleItems)

void OrderRewardRow::ApplyInfo(const std::vector<MergeItemData>& rewardList) {
    GetObject().SetActive(!rewardList.empty());
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        UISingleItem& place = *rewards[i];
        place.GetObject().SetActive(i < rewardList.size());
        if (i >= rewardList.size()) continue;
        const bool isCounted = rewardList[i].itemType == static_cast<int>(MergeItemDataType::Item);
        place.Init(rewardList[i]);
        place.itemNumText->GetObject().SetActive(isCounted);
        place.GetTransform().SetWidth(isCounted ? countedWidth : plainWidth);
    }
}

void MergeTaskUnitEventRewardPropRoot::ApplyInfo(const std::vector<MergeItemData>& rewardList) {
    const bool isCrowded = rewardList.size() > 4;
    GetObject().SetActive(!rewardList.empty());
    auto& row = GetObject().FindOrAdd<HorizontalGroup>();
    row.spacing = isCrowded ? -5 : 15;
    row.MarkForRebuild();
    for (std::size_t i = 0; i < eventRewardSingleItems.size(); ++i) {
        UISingleItem& place = *eventRewardSingleItems[i];
        place.GetObject().SetActive(i < rewardList.size());
        place.GetTransform().SetScale(isCrowded ? 0.84f : 1);
        if (i < rewardList.size()) place.InitWithNoPlusNorx(rewardList[i]);
    }
}
