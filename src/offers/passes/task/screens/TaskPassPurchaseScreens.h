// The offer of the premium and the super pass, and the card that the player gets for it.
#pragma once

#include "tables/ProductNameType.h"
#include "ui/popups/Popup.h"

class DelayButton;
class SceneObject;
class Text;
class Transform;

class TaskPassPurchaseMenuV2 : public Popup {
public:
    Ref<DelayButton> purchaseButton, superVIPPurchaseButton;
    Ref<Text> priceText, superVIPPriceText, premiumEnergyNumText, energyNumText;
    Ref<SceneObject> activeWhenUpgrade;
    HAS_FIELDS

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;

private:
    void OnPurchaseButtonClicked(ProductNameType package);
};

// User data: true for the super pass. The card flies to where the pass is entered.
class TaskPassBPPurchaseSuccessPanelV2 : public Popup {
public:
    Ref<SceneObject> frame;  // all but the card
    Ref<Transform> VIPPassImage, superVIPPassImage;
    Ref<DelayButton> confirmButton;
    HAS_FIELDS

    void OnEscapeBtnClicked() override {}

protected:
    void OnOpen(const Value& userData) override;

private:
    void Confirm();
    void AnimateVIPPassImage(Vector2 target, float finalScale);

    Ref<Transform> card;
};
