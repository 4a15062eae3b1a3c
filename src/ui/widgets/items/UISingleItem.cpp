/*
 * Shows an item's picture and count. The Init methods differ in the pattern for the number and
 * meet in Show, which keeps a copy of the item for GetItem and for later scaling. The variant with
 * an override key takes another picture but still stores and counts the item itself.
 */
#include "ui/widgets/items/UISingleItem.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/Transform.h"
#include "player/items/ItemIcons.h"

FIELDS_OF(UISingleItem, itemImage, itemNumText)

void UISingleItem::Init(const MergeItemData& item, bool magicOptimizeImageScale) {
    Show(item, item.IsMergeProp() ? "{0}" : "+{0}", magicOptimizeImageScale);
}

void UISingleItem::InitWithxNum(const MergeItemData& item, bool magicOptimizeImageScale) {
    Show(item, "x{0}", magicOptimizeImageScale);
}

void UISingleItem::InitWithNoPlusNorx(const MergeItemData& item, bool magicOptimizeImageScale) {
    Show(item, "{0}", magicOptimizeImageScale);
}

void UISingleItem::Show(const MergeItemData& item, const char* pattern,
                        bool magicOptimizeImageScale) {
    itemDataCache = item;
    itemNumText->SetText(Format(pattern, item.itemNum));
    image.Load(*itemImage, item);
    // Reads the stored item, so it has to come after the copy above. When switched off it does not
    // reset the scale: a slot used again keeps the one it had.
    MagicOptimizeImageScaleAccordingToShowingMID(magicOptimizeImageScale);
}

void UISingleItem::InitWithxNumByOverrideKey(const std::string& atlasName,
                                             const std::string& spriteKey,
                                             const MergeItemData& item) {
    itemDataCache = item;
    itemNumText->SetText(Format("x{0}", item.itemNum));
    image.Load(*itemImage, Format("{0}[{1}]", atlasName, spriteKey));
}

void UISingleItem::MagicOptimizeImageScaleAccordingToShowingMID(bool on) {
    if (on) SetImageScale(GameUtility::OptimizedIconScale(itemDataCache));
}

void UISingleItem::SetImageScale(float scale) {
    itemImage->GetTransform().SetScale(scale);
}

void UISingleItem::OnRelease() {
    // Switched off before the picture is let go, so that no empty image is left on the screen.
    itemImage->SetEnabled(false);
    image.Release();
    itemDataCache = {};
}
