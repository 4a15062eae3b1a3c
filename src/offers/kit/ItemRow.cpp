#include "offers/kit/ItemRow.h"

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

std::vector<Vector2> ItemRow::GetPositions() const {
    std::vector<Vector2> positions;
    for (int i = 0; i < static_cast<int>(shown.size()); ++i)
        positions.push_back(GetObject().GetChild(i).GetTransform().GetPosition());
    return positions;
}
