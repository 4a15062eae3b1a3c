/*
 * Fills slots with an item's picture and count. Each kind of slot first lets the base store the
 * item, then asks LoadPicture for the image and writes its own form of the number. The base
 * remembers the key of the last picture, which spares a second load when a list is filled again,
 * until OnRelease forgets it. Sizes come from ScaleOf in the simple and clickable slots, while the
 * prompt and shop slots set theirs directly.
 */
#include "ui/widgets/items/ItemSlot.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "player/items/ItemIcons.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/PropRouteArguments.h"

FIELDS_OF(ItemSlot, itemImage, itemNumText)
FIELDS_OF_AFTER(SimpleItemSlot, ItemSlot, customScale)
FIELDS_OF_AFTER(ClickableItemSlot, SimpleItemSlot, infoButton | MayBeMissing)
FIELDS_OF_AFTER(ClickableItemSlot_FlexibleImageSize, ClickableItemSlot, diamondSize, energySize,
                allOtherSize)

namespace {
constexpr float PortraitScale = 0.6f;

// 1234567 as "1 234 567".
std::string InThousands(int count) {
    std::string digits = std::to_string(count);
    const int first = count < 0 ? 1 : 0;
    // Goes from the right, so that an inserted space does not shift the places still to come:
    // 1234567 gets one at 4, then at 1. `first` keeps a space from following the minus sign:
    // -123456 becomes "-123 456".
    for (int at = static_cast<int>(digits.size()) - 3; at > first; at -= 3)
        digits.insert(static_cast<std::size_t>(at), 1, ' ');
    return digits;
}
}  // namespace

void ItemSlot::OnInit(const MergeItemData& item) {
    mergeItemData = item;
    isInit = true;
}

void ItemSlot::OnRelease() {
    isInit = false;
    // Without this the next OnInit with the same item would take the released picture for one
    // still shown and not load it.
    currentRewardSpriteKey.clear();
    image.Release();
}

void ItemSlot::OnShow() {
    GetObject().SetActive(true);
}
void ItemSlot::OnHide() {
    GetObject().SetActive(false);
}

bool ItemSlot::LoadPicture(const std::string& atlas, Action<> shown, bool nativeSize) {
    const std::string key = GameUtility::GetRewardSpriteKey(mergeItemData);
    // `shown` is dropped uncalled here, so whatever it set for this picture the last time has to
    // stand.
    if (key == currentRewardSpriteKey) return false;
    currentRewardSpriteKey = key;
    image.Load(*itemImage, Format("{0}[{1}]", atlas, key), std::move(shown), nativeSize);
    return true;
}

void SimpleItemSlot::OnInit(const MergeItemData& item) {
    ItemSlot::OnInit(item);
    // The item is stored even so: GetItem and IsInit answer for a hidden slot too. Its old picture
    // and number stay as they were.
    if (item.itemType == 0) return OnHide();
    OnShow();
    InitSingleReward(item);
}

void SimpleItemSlot::InitSingleReward(const MergeItemData& item) {
    // The item is captured by copy, as the picture may come after the caller's reference is gone.
    // ScaleOf is virtual, so a derived slot changes the sizes without loading anything itself.
    LoadPicture(GameUtility::GetRewardAtlas(item), On(this, [=, this] {
                    if (!customScale) itemImage->GetTransform().SetScale(ScaleOf(item));
                }));
    itemNumText->SetText(Format("x{0}", item.itemNum));
    itemNumText->GetObject().SetActive(true);
}

float SimpleItemSlot::ScaleOf(const MergeItemData& item) const {
    return item.IsHeadPortraitOrFrame() ? PortraitScale : 1;
}

void SimpleItemSlot::SetAlpha(float alpha) {
    itemImage->SetColour({1, 1, 1, alpha});
}

void SimpleItemSlot::SetTextColor(Colour colour) {
    itemNumText->SetColour(colour);
}

void ClickableItemSlot::OnInit(const MergeItemData& item) {
    SimpleItemSlot::OnInit(item);
    if (!infoButton) return;
    // Decided anew on each fill, since a slot that is used again may go from an item with a button
    // to one without.
    const bool explains = item.IsMergeProp() || item.IsJokerCard() || item.IsAccelerateItem();
    infoButton->GetObject().SetActive(explains);
    if (explains) infoButton->OnInit(On(this, &ClickableItemSlot::OnInfoButtonClicked));
}

void ClickableItemSlot::OnRelease() {
    SimpleItemSlot::OnRelease();
    if (infoButton) infoButton->OnReset();
}

void ClickableItemSlot::OnInfoButtonClicked() {
    ExplainItem(GetItem());
}

// The first match wins, so a prop shows its route whatever its type says. An item that fits no
// branch opens nothing.
void ExplainItem(const MergeItemData& item) {
    if (item.IsMergeProp()) {
        GameManager::UI->ShowUIFormWithGlobalMask("MergeRouteMenu", {}, {},
                                                  PropRouteArguments{item.itemID, false});
    } else if (item.IsCardPack()) {
        GameManager::UI->ShowUIFormWithGlobalMask("PackPossibilityMenu", {}, {}, item);
    } else if (item.itemType == static_cast<int>(MergeItemDataType::Item) || item.IsJokerCard()) {
        GameManager::UI->ShowUIFormWithGlobalMask("MergeItemInfoMenu", {}, {}, item);
    }
}

float ClickableItemSlot_FlexibleImageSize::ScaleOf(const MergeItemData& item) const {
    return item.IsHeadPortraitOrFrame() ? PortraitScale
           : item.IsDiamond()           ? diamondSize
           : item.IsEnergy()            ? energySize
                                        : allOtherSize;
}

void PromptItemSlot::OnInit(const MergeItemData& item) {
    ItemSlot::OnInit(item);
    // An item without a picture leaves the old picture and number standing, though it is stored
    // already.
    if (GameUtility::GetRewardSpriteKey(item).empty()) return;
    // Scaled only along with a new picture. When the same one stays, so does a scale that
    // MagicOptimizeImageScaleAccordingToShowingMID has given it.
    if (LoadPicture(GameUtility::GetRewardAtlas(item)))
        itemImage->GetTransform().SetScale(item.IsHeadPortraitOrFrame() ? PortraitScale
                                           : item.IsCoin()              ? 0.8f
                                                                        : 1);
    itemNumText->SetText(Format("x{0}", item.itemNum));
}

void PromptItemSlot::MagicOptimizeImageScaleAccordingToShowingMID(bool on) {
    if (on) itemImage->GetTransform().SetScale(GameUtility::OptimizedIconScale(GetItem()));
}

void ShopItemSlot::OnInit(const MergeItemData& item) {
    ItemSlot::OnInit(item);
    const bool hasOwnAtlas = item.IsMergeProp() || item.IsHeadPortraitOrFrame();
    LoadPicture(hasOwnAtlas ? GameUtility::GetRewardAtlas(item) : "TotalItemAtlas", {}, false);
    // Coins have no "x": 1000 of them read "1 000", but 5 of a prop "x5".
    itemNumText->SetText(item.IsCoin() ? InThousands(item.itemNum) : Format("x{0}", item.itemNum));
    Transform& place = itemImage->GetTransform();
    // Set on every fill, even if the picture was kept, so values from the layout do not last.
    place.SetAngles({});
    place.SetLocalPosition({0, -5});
    place.SetScale(0.44f);
}
