// Shows a list of items in copies of its first child, an ItemSlot. The object's layout group places
// them.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"
#include "player/items/Summed.h"

class ItemRow : public Component {
public:
    void Show(const std::vector<MergeItemData>& items);
    // The same on a plate with room for `columns` items side by side: fewer ones are larger.
    void ShowLarge(const std::vector<MergeItemData>& items, int columns);
    void SetTextColor(Colour colour);  // of the counts
    const std::vector<MergeItemData>& GetItems() const { return shown; }
    // Of the slots, in world units: where flights begin.
    std::vector<Vector2> GetPositions() const;

private:
    std::vector<MergeItemData> shown;
};
