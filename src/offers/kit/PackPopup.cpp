/*
 * Settles the package in CanOpen, shows it in OnOpen and sells it in Take, all from one cached
 * product. After a successful take OnTaken marks it, and then PresentRewards shows the contents.
 */
#include "offers/kit/PackPopup.h"

#include "engine/draw/Text.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferFlow.h"
#include "player/items/GameExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/ShineEffect.h"

FIELDS_OF_AFTER(PackPopup, Popup, purchaseButton, priceText, items | MayBeMissing,
                buyShine | MayBeMissing)

bool PackPopup::CanOpen() {
    // Cached so that price, contents and purchase agree even if Product would answer differently
    // later.
    productTypeCache = Product();
    return FindPackage(productTypeCache) != nullptr;
}

void PackPopup::OnOpen(const Value&) {
    isTaken = false;
    Bind(purchaseButton, &PackPopup::Take);
    GameExtension::SetPriceFromProduct(*priceText, productTypeCache);
    CountDownTo(EndTime());
    if (!items) return;
    items->Show(VisibleContents(productTypeCache));
    // Starts at nothing and grows to full size after 0.15 seconds.
    items->GetTransform().SetScale(0);
    Showing().Own(Motion::Scale(*items, 1, 0.35f).Delay(0.15f).Ease(Ease::OutBack));
}

void PackPopup::OnPopUpAnimCompleted() {
    if (buyShine) buyShine->Play();
}

void PackPopup::Take() {
    if (isTaken) return;
    if (!StillStands()) return HideThisForm();
    // Keeps the result of TakeOffer: if that is false, the button can be tapped again.
    isTaken = TakeOffer(productTypeCache, On(this, [this] {
                            OnTaken();
                            PresentRewards();
                        }));
}

void PackPopup::PresentRewards() {
    OfferFlow::CloseAndPresent(*this);
}
