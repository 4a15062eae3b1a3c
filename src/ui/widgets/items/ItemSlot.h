// Slots that show an item each, for lists that are filled again and again: the same picture is not
// loaded twice in a row. Whoever owns a slot releases it.
//
//   SimpleItemSlot       prompt boxes, passes: "x5"
//   ClickableItemSlot    has an info button for items that need explaining
//   PromptItemSlot       in a speech bubble, which waits for the pictures
//   ShopItemSlot         in packs of the shop: "1 000" coins
#pragma once

#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "tables/items/MergeItemData.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class Text;

class ItemSlot : public Component {
public:
    Ref<Image> itemImage;
    Ref<Text> itemNumText;
    HAS_FIELDS

    const MergeItemData& GetItem() const { return mergeItemData; }
    bool IsInit() const { return isInit; }

    virtual void OnInit(const MergeItemData& item);
    virtual void OnRelease();
    virtual void OnShow();
    virtual void OnHide();
    // Its picture is there.
    virtual bool CheckInitComplete() { return image.IsDone(); }
    virtual void SetAlpha(float alpha) {}
    virtual void SetTextColor(Colour colour) {}
    // Evens out the sizes of currencies and other items.
    virtual void MagicOptimizeImageScaleAccordingToShowingMID(bool on) {}

protected:
    // Loads the item's picture unless it is shown already. Returns whether it is a new one.
    bool LoadPicture(const std::string& atlas, Action<> shown = {}, bool nativeSize = true);

private:
    MergeItemData mergeItemData;
    std::string currentRewardSpriteKey;
    ImageSlot image;
    bool isInit = false;
};

// Opens the page that explains an item: a prop's route, a card pack's odds, or what it is for.
void ExplainItem(const MergeItemData& item);

class SimpleItemSlot : public ItemSlot {
public:
    bool customScale = false;  // the picture keeps the scale of the layout
    HAS_FIELDS

    // An item of no kind hides the slot.
    void OnInit(const MergeItemData& item) override;
    virtual void InitSingleReward(const MergeItemData& item);
    // Lists of many slots appear at once and are filled as the pictures come.
    bool CheckInitComplete() override { return true; }
    void SetAlpha(float alpha) override;
    void SetTextColor(Colour colour) override;

protected:
    virtual float ScaleOf(const MergeItemData& item) const;
};

class ClickableItemSlot : public SimpleItemSlot {
public:
    Ref<DelayButton> infoButton;
    HAS_FIELDS

    void OnInit(const MergeItemData& item) override;
    void OnRelease() override;
    void OnInfoButtonClicked();
};

class ClickableItemSlot_FlexibleImageSize : public ClickableItemSlot {
public:
    float diamondSize = 1, energySize = 1, allOtherSize = 1;
    HAS_FIELDS

protected:
    float ScaleOf(const MergeItemData& item) const override;
};

class PromptItemSlot : public ItemSlot {
public:
    void OnInit(const MergeItemData& item) override;
    void MagicOptimizeImageScaleAccordingToShowingMID(bool on) override;
};

class ShopItemSlot : public ItemSlot {
public:
    void OnInit(const MergeItemData& item) override;
};
