// A speech bubble with items in rows. It appears once all of their pictures are there.
//
//   promptBox->Init(rewards);
//   promptBox->ShowPromptBox(PromptBoxShowDirection::Up, chest->GetPosition());
//   promptBox->SetTriangleOffsetToMakeBoxInsideScreen(40);
#pragma once

#include "engine/assets/Assets.h"
#include "tables/items/MergeItemData.h"
#include "ui/widgets/prompts/PromptBox.h"

class ItemSlot;
class Routine;

// How many items stand side by side, and in how many rows.
struct ItemGrid {
    int columns = 1, rows = 1;
    // `balanced` spreads them evenly: 4 + 3 in place of 5 + 2.
    static ItemGrid Of(int count, float cellWidth, float maxWidth, bool balanced);
};

class ItemPromptBox : public PromptBox {
public:
    std::string itemSlotAddressableName = "PromptItemSlot";
    float spaceX = 0, spaceY = 0;  // between slots
    float itemOffsetX = 0, itemOffsetY = 0;
    bool balancedArrange = false;
    HAS_FIELDS

    void Init(const std::vector<MergeItemData>& items, bool magicOptimizeImageScale = false);
    void ShowPromptBox(PromptBoxShowDirection direction, Vector2 target) override;
    void HidePromptBox() override;
    void Refresh() override;
    void OnRelease() override;
    bool CheckInitAllComplete() const;

private:
    void LoadMissingSlot();
    void AddSlot(const AssetRequest& made);
    void Fill();
    Routine ShowWhenComplete();

    std::vector<Ref<ItemSlot>> itemSlots;  // kept from one filling to the next
    std::vector<MergeItemData> items;
    bool magicScale = false;
    AssetRequest loading;  // the next slot
};
