// What every good in the shop has: its picture, how many are left, and a price in diamonds.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "framework/steps/HandOver.h"
#include "tables/items/MergeItemData.h"

class ClickableItemSlot;
class DelayButton;
class LocalizedText;
class SceneObject;
class Text;

class ShopStall : public Component {
public:
    Ref<ClickableItemSlot> good;
    Ref<LocalizedText> restNumTextLocalize;
    Ref<DelayButton> buyWithDiaButton;
    Ref<Text> diaPriceText;
    Ref<SceneObject> outOfStockRoot;
    HAS_FIELDS

protected:
    void ShowGood(const MergeItemData& item);
    const MergeItemData& Good() const;
    // `left` is none for what never runs out; `price` is none for what diamonds do not buy.
    void ShowStock(std::optional<int> left, std::optional<int> price);
    bool IsSoldOut() const { return isSoldOut; }
    // Credits an item and presents it. No touch gets through until the panel is there.
    static void HandOver(const MergeItemData& item, const std::string& source);

private:
    bool isSoldOut = false;
};

// Spends the diamonds. A player who lacks them pays nothing, and the open shop moves to its offers.
bool PayInShop(int price, const std::string& source);
