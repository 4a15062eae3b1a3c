/*
 * Fits rewards into a fixed set of places. Each ApplyInfo pairs the n-th reward with the n-th
 * place, switches off the places left over and drops rewards beyond the last; an empty list hides
 * the whole row. StepAsideFor shifts the event row and keeps the distance in `aside`.
 */
#include "merge/orders/cards/parts/OrderRewardRows.h"

#include <algorithm>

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
        const bool isCounted =
            countsProps || rewardList[i].itemType == static_cast<int>(MergeItemDataType::Item);
        place.Init(rewardList[i]);
        // Set after Init, so that this choice stands whatever Init does with the number.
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

void MergeTaskUnitEventRewardPropRoot::StepAsideFor(const Transform& cover) {
    constexpr float Gap = 6, Farthest = 240;
    Transform& place = GetTransform();
    const Rect own = place.GetRect(), over = cover.GetRect();
    const Vector2 corner = place.ToLocal(cover.ToWorld({over.x, over.y}));
    // The corner is read in coordinates that have already moved by `aside`; adding it back gives
    // the overlap at the resting place. With Right 50, a corner at 30 and aside 0 this is 26;
    // after the move the corner reads 56 and the result is 26 again.
    const float covered = own.Right() + aside - corner.x + Gap;
    const bool helps = over.height > 0 && corner.y < own.Top() && covered <= Farthest;
    const float way = helps ? std::max(0.0f, covered) : 0;
    if (way == aside) return;
    place.SetAnchoredPosition(place.GetAnchoredPosition() + Vector2(aside - way, 0));
    aside = way;
}
