#include "offers/kit/ItemRow.h"

#include <algorithm>

#include "engine/base/Numbers.h"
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

std::vector<MergeItemData> Summed(const std::vector<MergeItemData>& items) {
    std::vector<MergeItemData> sums;
    for (const MergeItemData& item : items) {
        const auto same =
            std::ranges::find_if(sums, [&](auto& sum) { return sum.IsSameTypeWith(item); });
        if (same == sums.end())
            sums.push_back(item);
        else
            same->itemNum = AddSaturated(same->itemNum, item.itemNum);
    }
    return sums;
}
