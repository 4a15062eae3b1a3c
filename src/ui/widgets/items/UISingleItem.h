// The picture of an item with its count, as most screens show rewards.
//
//   rewardItem->Init(item);         "+50"; props of the board have the bare number
//   rewardItem->InitWithxNum(item); "x50"
//   rewardItem->OnRelease();
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "tables/items/MergeItemData.h"
#include "ui/widgets/ImageSlot.h"

class Text;

class UISingleItem : public Component {
public:
    Ref<Image> itemImage;
    Ref<Text> itemNumText;
    HAS_FIELDS

    // `magicOptimizeImageScale` evens out the sizes of currencies and other items.
    void Init(const MergeItemData& item, bool magicOptimizeImageScale = false);
    void InitWithxNum(const MergeItemData& item, bool magicOptimizeImageScale = false);
    void InitWithNoPlusNorx(const MergeItemData& item, bool magicOptimizeImageScale = false);
    // With a picture of the caller's choice.
    void InitWithxNumByOverrideKey(const std::string& atlasName, const std::string& spriteKey,
                                   const MergeItemData& item);
    void MagicOptimizeImageScaleAccordingToShowingMID(bool on);
    void SetImageScale(float scale);
    const MergeItemData& GetItem() const { return itemDataCache; }
    bool IsReady() const { return image.IsDone(); }
    void OnRelease();

private:
    void Show(const MergeItemData& item, const char* pattern, bool magicOptimizeImageScale);
    ImageSlot image;
    MergeItemData itemDataCache;
};
