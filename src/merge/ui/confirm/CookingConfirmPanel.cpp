/*
 * Asks before an instrument starts cooking. OnInit takes the instrument from the user data and
 * shows its dish, SetMode picks one of two messages, and confirming closes the form before the
 * cooking starts. OnClose empties the reference to the instrument, so code that still needs it
 * must copy it first.
 */
#include "merge/ui/confirm/CookingConfirmPanel.h"

#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/PropIcon.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(CookingConfirmPanel, PopupMenuForm, closeButton, confirmButton, closeButton2,
                enoughContent, uselessContent, dishImage)

void CookingConfirmPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    propLogicCache = userData.Or(Ref<PropLogic>());
    // An instrument without a recent recipe leaves the picture as it is.
    if (propLogicCache && propLogicCache->recentEffectiveRecipe)
        dishImage->Show(propLogicCache->recentEffectiveRecipe->goodsID);
    for (auto& button : {closeButton, closeButton2})
        button->OnInit(On(this, &CookingConfirmPanel::OnClose));
    confirmButton->OnInit(On(this, &CookingConfirmPanel::OnConfirmBtnClicked));
    PopupMenuForm::OnInit(group, ready, userData);
}

void CookingConfirmPanel::OnShow(const ShowAction& shown, const Value& userData) {
    PopupMenuForm::OnShow(shown, userData);
    // OnInit lets a missing instrument pass; the form is closed only here, after the base has
    // handled the showing.
    if (propLogicCache) return;
    Log::Error("propLogicCache is null");
    OnClose();
}

void CookingConfirmPanel::SetMode(bool haveDemand) {
    enoughContent->SetActive(haveDemand);
    uselessContent->SetActive(!haveDemand);
}

void CookingConfirmPanel::OnClose() {
    propLogicCache = nullptr;
    HideThisForm();
}

void CookingConfirmPanel::OnConfirmBtnClicked() {
    // Kept here because OnClose empties the member.
    const Ref<PropLogic> instrument = propLogicCache;
    OnClose();
    // StartCooking comes last, so it is tried only while the instrument exists and the main board
    // is the current one. If it refuses, no event is sent.
    if (!instrument || GameManager::Merge->RecentType != MergeComponentType::MainBoard_1 ||
        !instrument->StartCooking(true))
        return;
    GameManager::Event->Fire(SelectedPropChangeEventArgs{});
    // Selects the instrument anew after the start, but only if it is the selected one, so another
    // prop's selection is left alone.
    if (instrument->IsSelected()) instrument->OnSelected();
}
