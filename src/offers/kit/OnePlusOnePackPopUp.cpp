/*
 * Runs a cycle of two steps on one stored value: a purchase sets it to 1 or 2 and opens the free
 * claim, and the claim sets it back to 0. The popup stays open between the steps, because
 * PresentRewards shows the bought items over it; the claim then closes it.
 */
#include "offers/kit/OnePlusOnePackPopUp.h"

#include "engine/motion/Ease.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/columns/PassLevelColumn.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "rewards/RewardManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/ShineEffect.h"

FIELDS_OF_AFTER(OnePlusOnePackPopUp, PackPopup, freeItems, claimFreeRewardButton,
                lockSpineOnFreeRewardButton, FreeMarkRoot | MayBeMissing,
                shinnyEffect | MayBeMissing)

ProductNameType OnePlusOnePackPopUp::Product() {
    // While a free claim is outstanding, the stored value picks the package, even if IsRemoveAds
    // would now choose the other one.
    if (GetPackEverBought() >= 1) return GetPackAccordingToID(GetPackEverBought());
    return GameManager::PlayerData->IsRemoveAds() ? GetNormalPack() : GetSalePack();
}

void OnePlusOnePackPopUp::OnOpen(const Value& userData) {
    PackPopup::OnOpen(userData);
    const bool wasTaken = GetPackEverBought() >= 1;
    freeItems->Show(VisibleContents(ShownProduct()));
    // Set in both directions, since OnTaken hides the button and a later showing may need it
    // again.
    SetShown(purchaseButton, !wasTaken);
    ShowButtonLock(*claimFreeRewardButton, *lockSpineOnFreeRewardButton, wasTaken, true);
    Bind(claimFreeRewardButton, &OnePlusOnePackPopUp::ClaimFree);
    if (FreeMarkRoot) FreeMarkRoot->SetScale(0);
}

void OnePlusOnePackPopUp::OnPopUpAnimCompleted() {
    PackPopup::OnPopUpAnimCompleted();
    if (!FreeMarkRoot) return;
    Showing().Own(
        Motion::Scale(*FreeMarkRoot, 1, 0.5f).Ease(Ease::OutBack).OnComplete(On(this, [this] {
            if (shinnyEffect) shinnyEffect->Play();
        })));
}

void OnePlusOnePackPopUp::OnTaken() {
    SetShown(purchaseButton, false);
    // Compares with the package fixed at opening. The base calls this before PresentRewards, so
    // the value is already 1 or 2 when the claim unlocks.
    SetPackEverBought(ShownProduct() == GetSalePack() ? 1 : 2);
}

void OnePlusOnePackPopUp::PresentRewards() {
    OfferFlow::Present(On(Showing(), [this] {
        ShowButtonLock(*claimFreeRewardButton, *lockSpineOnFreeRewardButton, true, false);
    }));
}

void OnePlusOnePackPopUp::ClaimFree() {
    // The button is bound even while locked, so that a tap on it explains itself with a hint.
    if (GetPackEverBought() < 1)
        return OfferFlow::HintAt(*claimFreeRewardButton, "UI.Pack.BlackFridayPack.WeakHint");
    // The package must be looked up before the value returns to 0, which no longer tells which one
    // was bought.
    RewardManager::Instance().AddNeedGetReward(GetPackAccordingToID(GetPackEverBought()));
    SetPackEverBought(0);
    OfferFlow::CloseAndPresent(*this, RewardPanelType::ShopRewardPanel_IAP, true);
}
