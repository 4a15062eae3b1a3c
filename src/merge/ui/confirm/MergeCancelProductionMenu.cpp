/*
 * Fills the menu from the instrument in its user data, and on confirmation takes the diamonds and
 * stops the cooking. The instrument is kept from OnInit until the press, and its state is checked
 * again then, since cooking may end while the menu is open.
 */
#include "merge/ui/confirm/MergeCancelProductionMenu.h"

#include "engine/draw/Text.h"
#include "engine/scene/Pointer.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/BoardEvents.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/PropIcon.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "ui/DiamondPurchase.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MergeCancelProductionMenu, PopupMenuForm, closeButton, confirmButton, cancelButton,
                cookResultImage, cookingInstrumentImage, confirmPriceText)

void MergeCancelProductionMenu::OnInit(UIGroup* group, const Action<>& ready,
                                       const Value& userData) {
    operatingPropLogicCache = userData.Or(Ref<PropLogic>());
    // Without an instrument, or with one that has no recent recipe, the pictures and the price are
    // left untouched, but the buttons still work and confirming merely closes the menu.
    const PropLogic* instrument = operatingPropLogicCache.Get();
    if (instrument && instrument->recentEffectiveRecipe) {
        cookingInstrumentImage->Show(instrument->propId);
        cookResultImage->Show(instrument->recentEffectiveRecipe->goodsID);
        confirmPriceText->SetText(
            std::to_string(instrument->recentEffectiveRecipe->revocationPrice));
    }
    for (auto& button : {closeButton, cancelButton})
        button->OnInit(On(this, &MergeCancelProductionMenu::OnClose));
    confirmButton->OnInit(On(this, &MergeCancelProductionMenu::OnConfirmBtnClicked));
    PopupMenuForm::OnInit(group, ready, userData);
}

void MergeCancelProductionMenu::OnConfirmBtnClicked() {
    if (Pointer::IsTappingOn()) return;
    PropLogic* instrument = operatingPropLogicCache.Get();
    const bool isCooking = instrument && instrument->recentEffectiveRecipe &&
                           instrument->IsCookingOrCookingFinished() &&
                           !instrument->CookingIsFinished();
    // Pay stands last in the condition, so no diamonds are asked for once the dish is finished or
    // the instrument is gone. A payment that does not go through ends here as well, with the
    // cooking untouched.
    if (!isCooking ||
        !DiamondPurchase::Pay(instrument->recentEffectiveRecipe->revocationPrice, "CancelCooking"))
        return HideThisForm();
    instrument->StopCooking();
    SoundExtension::PlayAudio("SFX_RevokeCooking");
    // The effect belongs to the instrument, not to this menu, and is handed to the hiding instead
    // of being started here.
    HideThisForm(On(instrument, &PropLogic::PlayStopCookingEffect));
    GameManager::Event->Fire(SelectedPropChangeEventArgs{});
}
