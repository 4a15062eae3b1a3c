/*
 * Sells the packages of the task pass and shows the card for the one bought. The record's
 * hasPurchaseBP decides whether the larger offer is the whole super pass or the upgrade to it.
 * After a purchase the menu reports it, queues PresentContents on its hide-complete action and
 * gives way to the success panel. There Confirm sends the card to the pass's screen, the board's
 * entrance or the map's, whichever it finds first, and the panel then hides.
 */
#include "offers/passes/task/screens/TaskPassPurchaseScreens.h"

#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "map/MapTopPanelManager.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/task/TaskPassEntrances.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/task/screens/TaskPassMainMenuV2.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerTaskPassData.h"
#include "player/items/GameExtension.h"
#include "services/remote/AppsFlyerComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF_AFTER(TaskPassPurchaseMenuV2, Popup, purchaseButton, superVIPPurchaseButton, priceText,
                superVIPPriceText, premiumEnergyNumText, energyNumText, activeWhenUpgrade)
FIELDS_OF_AFTER(TaskPassBPPurchaseSuccessPanelV2, Popup, frame, VIPPassImage, superVIPPassImage,
                confirmButton)

namespace {
constexpr auto Premium = ProductNameType::TaskPass_Vip_NewScore;
constexpr auto Super = ProductNameType::TaskPass_Super_NewScore;
constexpr auto Upgrade = ProductNameType::TaskPass_Super_1_NewScore;

// Writes the package's energy item into the text. A package without energy leaves the text as it
// was, and with several the last one stays.
void ShowEnergy(Text& text, ProductNameType package) {
    for (const MergeItemData& item : PackageContents(package))
        if (item.IsEnergy()) GameExtension::SetItemText(text, item, true);
}

void ReportPurchase(ProductNameType package) {
    // The upgrade leaves here with one report; the event with level and period is sent for the two
    // full packages alone.
    if (package == Upgrade) return TaskPassManager::Report("TaskPass_SuperDifference_Purchase");
    const std::string event = package == Super ? "TaskPass_Super_Purchase" : "TaskPass_Purchase";
    const PlayerTaskPassData& pass = TaskPassManager::Record();
    TaskPassManager::Report(event);
    GameManager::AppsFlyer->SendEvent(event,
                                      {{"TaskNum", std::to_string(pass.taskPassLevel)},
                                       {"PeriodsID", std::to_string(pass.taskPassPeriodID)}});
}

void PresentContents(ProductNameType package) {
    if (auto* menu = TaskPassMainMenuV2::FindOpen()) menu->UpdateBPVIPLevelState();
    OfferFlow::Present(Always([package] {
        // Looked up again, since the screen may have closed while the rewards were presented; the
        // pointer from above must not be kept for this.
        auto* menu = TaskPassMainMenuV2::FindOpen();
        if (!menu) return;
        menu->Refresh();
        // An upgrade refreshes the screen but skips OnBPPurchased, as its buyer had the premium
        // pass before.
        if (package != Upgrade) menu->OnBPPurchased();
    }));
}
}  // namespace

bool TaskPassPurchaseMenuV2::CanOpen() {
    // Owning the premium pass does not bar the menu, because the upgrade is still for sale; owning
    // the super pass does.
    return !TaskPassManager::Record().hasPurchaseSuperBP;
}

void TaskPassPurchaseMenuV2::OnOpen(const Value&) {
    const bool upgrades = TaskPassManager::Record().hasPurchaseBP;
    // For a player with hasPurchaseBP set, larger is Upgrade: the premium button hides, and the
    // super button shows the upgrade's price and energy and sells the upgrade. Price, energy and
    // click must all use this one value, or the player would pay for something other than what is
    // shown.
    const ProductNameType larger = upgrades ? Upgrade : Super;
    CountDownTo(TaskPassManager::Record().endTimeStampInSecond);
    SetShown(purchaseButton, !upgrades);
    SetShown(activeWhenUpgrade, upgrades);
    ShowEnergy(*premiumEnergyNumText, Premium);
    ShowEnergy(*energyNumText, larger);
    GameExtension::SetPriceFromProduct(*priceText, Premium);
    GameExtension::SetPriceFromProduct(*superVIPPriceText, larger);
    Bind(purchaseButton, On(this, [this] { OnPurchaseButtonClicked(Premium); }));
    Bind(superVIPPurchaseButton, On(this, [=, this] { OnPurchaseButtonClicked(larger); }));
}

void TaskPassPurchaseMenuV2::OnPurchaseButtonClicked(ProductNameType package) {
    const PlayerTaskPassData& pass = TaskPassManager::Record();
    // Turns away a click for what is already owned. The upgrade has to test the super flag,
    // because its buyers have hasPurchaseBP set and the other test would refuse each of them.
    if (package == Upgrade ? pass.hasPurchaseSuperBP : pass.hasPurchaseBP) return;
    TakeOffer(package, On(this, [=, this] {
                  ReportPurchase(package);
                  // Added before ReplacePopup begins to close this menu, and appended so that an
                  // action already waiting there is kept.
                  onHideCompleteAction.Append(Always([package] { PresentContents(package); }));
                  ReplacePopup(*this, "TaskPassBPPurchaseSuccessPanelV2", {}, package != Premium);
              }));
}

void TaskPassBPPurchaseSuccessPanelV2::OnOpen(const Value& userData) {
    // Without user data the panel shows the premium card. The super pass and the upgrade to it
    // both arrive here as true.
    const bool isSuper = userData.Or(false);
    SetShown(VIPPassImage, !isSuper);
    SetShown(superVIPPassImage, isSuper);
    SetShown(frame, true);
    card = isSuper ? superVIPPassImage : VIPPassImage;
    // AnimateVIPPassImage leaves the card shrunk and away from the centre, so a panel that is
    // shown again has to put it back first.
    card->SetLocalPosition({});
    card->SetScale(1);
    Bind(confirmButton, &TaskPassBPPurchaseSuccessPanelV2::Confirm);
    SoundExtension::PlayAudio("SFX_GetCoin");
}

void TaskPassBPPurchaseSuccessPanelV2::Confirm() {
    SetShown(frame, false);
    Showing().Own(Motion::Fade(*bgImage, 0, 0.3f));
    // The pass's screen is tried first, then the board, then the map. The card shrinks to 0.3 of
    // its size there and to 0.1 at the small entrances.
    if (auto* menu = TaskPassMainMenuV2::FindOpen()) {
        menu->ForceHideActivateButton();
        return AnimateVIPPassImage(menu->VIPPassGuideTargetTrans->GetPosition(), 0.3f);
    }
    const auto* board = GameManager::UI->GetUIForm<MergeMainBoard>();
    if (const Transform* unit =
            board ? board->gameTopBar->GetTaskPassEntrancePropUnitTrans() : nullptr)
        return AnimateVIPPassImage(unit->GetPosition(), 0.1f);
    const UIForm* map = GameManager::UI->GetUIForm<MapTopPanelManager>();
    if (const auto* entrance =
            map ? map->GetObject().FindBeneath<MapTopTaskPassEntranceV2>() : nullptr)
        return AnimateVIPPassImage(entrance->GetTransform().GetPosition(), 0.1f);
    // With no place to fly to, the panel closes without a flight.
    HideThisForm();
}

void TaskPassBPPurchaseSuccessPanelV2::AnimateVIPPassImage(Vector2 target, float finalScale) {
    constexpr float Seconds = 0.4f;
    // Scaling and moving take the same time, so the end of the move alone can stand for the end of
    // both.
    Showing().Own(Motion::Scale(*card, finalScale, Seconds));
    Showing().Own(Motion::Move(*card, target, Seconds).OnComplete(On(this, [this] {
        // While this panel fades, the ticket lies on the board already.
        if (auto* menu = TaskPassMainMenuV2::FindOpen()) menu->UpdateBPVIPLevelState();
        HideThisForm();
        FireTaskPassEvent();
    })));
}
