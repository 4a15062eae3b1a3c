// Offers the royal rewards of one area. Its user data is the area's first level.
#pragma once

#include "tables/ProductNameType.h"
#include "ui/popups/Popup.h"

class DelayButton;
class ItemRow;
class LocalizedText;
class Text;

class PlayerLevelPassPurchaseMenu : public Popup {
public:
    Ref<LocalizedText> bpInfoLocalize;
    Ref<ItemRow> items;  // the most of what the area's levels hold
    Ref<DelayButton> purchaseButton;
    Ref<Text> priceText;
    HAS_FIELDS

    static ProductNameType PackageOfArea(int startLevel);

protected:
    void OnOpen(const Value& userData) override;

private:
    void Take();

    int currentBPStartLevel = 0;
};
