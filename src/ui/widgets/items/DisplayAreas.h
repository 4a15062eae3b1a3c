// Groups of slots in the packs of the shop.
#pragma once

#include "services/language/MaterialPresetName.h"
#include "ui/widgets/items/ItemSlot.h"

class DisplayAreaBase : public Component {
public:
    std::vector<Ref<ShopItemSlot>> itemSlots;
    Ref<Text> timeAreaText;
    HAS_FIELDS

    void SetTimeAreaText(int minutes);  // "45min", "2h"
    void OnRelease();
};
class DisplayCoinArea : public DisplayAreaBase {};

class PackageDisplayArea : public Component {
public:
    std::vector<Ref<ItemSlot>> itemSlots;
    HAS_FIELDS

    // Gives the texts of all slots one of the game's looks.
    void SetFontPresetMaterial(MaterialPresetName preset);
    void OnRelease();
};
