// The base of a popup that offers one package: it shows the contents and the price, counts down, and
// takes the offer once for each showing. A pack says what is on offer and what a take marks:
//
//   class TurboPackPopUp : public PackPopup {
//       ProductNameType Product() override { return ProductNameType::TurboPack; }
//       std::int64_t EndTime() override { return Records().GetTurboPackEndTimeStamp(); }
//   };
#pragma once

#include <cstdint>

#include "tables/ProductNameType.h"
#include "ui/popups/Popup.h"

class DelayButton;
class ItemRow;
class ShineEffect;
class Text;

class PackPopup : public Popup {
public:
    Ref<DelayButton> purchaseButton;
    Ref<Text> priceText;
    Ref<ItemRow> items;         // optional
    Ref<ShineEffect> buyShine;  // optional: on the purchase button
    HAS_FIELDS

    void OnPopUpAnimCompleted() override;

protected:
    // The popup does not open for a package that the catalogue lacks.
    virtual ProductNameType Product() = 0;
    virtual std::int64_t EndTime() = 0;
    // Asked at the tap; false closes the popup.
    virtual bool StillStands() { return true; }
    // The contents are credited and queued.
    virtual void OnTaken() {}
    virtual void PresentRewards();

    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    ProductNameType ShownProduct() const { return productTypeCache; }

private:
    void Take();

    ProductNameType productTypeCache = ProductNameType::None;
    bool isTaken = false;
};
