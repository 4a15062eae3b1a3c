// Lists rewards that an event has paid at its end. The opener passes them as user data, a
// std::vector<MergeItemData>; the panel credits nothing. Layout style: "event-rewards".
#pragma once

#include <vector>

#include "tables/items/MergeItemData.h"
#include "ui/popups/Popup.h"

class SimpleItemSlot;

class EXCVStyleUnclaimedRewardPanel : public Popup {
public:
    Ref<DelayButton> confirmButton;
    Ref<SimpleItemSlot> itemSlotTemplate;
    Ref<SceneObject> itemSlotRoot;
    Ref<Transform> oneRowRef;  // the panel's size when one row is enough; may be missing
    HAS_FIELDS

    const std::vector<Ref<SimpleItemSlot>>& GetItemSlots() const { return itemSlotList; }

    void WhenCreated() override;
    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
    // One slot for each reward; they pop in one after another.
    void ShowRewardList(const std::vector<MergeItemData>& rewards);
    // Of the panel, for the rewards that are listed.
    Vector2 GetFittingSize() const;

    Vector2 fullSize;  // as laid out; the form is used again

private:
    std::vector<Ref<SimpleItemSlot>> itemSlotList;
};
