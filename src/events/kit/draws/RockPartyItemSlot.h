// One item of a prize, as all draw events show it: the count only when it is more than one, and
// smaller when the prize has two items.
#pragma once

#include <optional>
#include <vector>

#include "ui/widgets/items/ItemSlot.h"

#include "tables/items/MergeItemData.h"

class RockPartyItemSlot : public ClickableItemSlot {
public:
    // Where the slot stands decides how it moves when its count is hidden.
    enum class Place { Plain, Prize, Probability };

    using ClickableItemSlot::OnInit;
    void OnInit(const MergeItemData& item, int itemsInPrize, Place where);
    void InitSingleReward(const MergeItemData& item) override;
    void OnRelease() override;

    // Shows the items of a prize in the first slots and hides the others.
    static void ShowPrize(const std::vector<Ref<RockPartyItemSlot>>& slots,
                          const std::vector<MergeItemData>& prize, Place where);

private:
    struct Home {
        Vector2 image, slot;
    };
    void Arrange(bool showsCount);

    int itemsInSlot = 1;
    Place place = Place::Plain;
    std::optional<Home> home;  // the layout's positions, while they are changed
};
