/*
 * Fills a row of slots from a list of items and keeps a copy of that list, which tells later how
 * many slots have a position to report.
 */
#include "offers/kit/ItemRow.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "framework/util/Children.h"
#include "ui/widgets/items/ItemSlot.h"

void ItemRow::Show(const std::vector<MergeItemData>& items) {
    shown = items;
    auto item = items.begin();
    for (ItemSlot* slot :
         GameUtility::FillWithFirstChild<ItemSlot>(GetObject(), static_cast<int>(items.size())))
        slot->OnInit(*item++);
}

void ItemRow::ShowLarge(const std::vector<MergeItemData>& items, int columns) {
    constexpr float Largest = 1.6f;
    const float room =
        static_cast<float>(columns) / std::max(1.0f, static_cast<float>(items.size()));
    // With 4 columns, 2 items give 2, cut to 1.6; 3 give about 1.33; 5 give 0.8, raised to 1. An
    // empty list counts as one item, so nothing is divided by zero.
    GetTransform().SetScale(std::clamp(room, 1.0f, Largest));
    Show(items);
}

void ItemRow::SetTextColor(Colour colour) {
    for (ItemSlot* slot : GetObject().FindAllBeneath<ItemSlot>(true)) slot->SetTextColor(colour);
}

std::vector<Vector2> ItemRow::GetPositions() const {
    std::vector<Vector2> positions;
    // Child i stands for item i, so this counts the items last shown and not the children.
    for (int i = 0; i < static_cast<int>(shown.size()); ++i)
        positions.push_back(GetObject().GetChild(i).GetTransform().GetPosition());
    return positions;
}
