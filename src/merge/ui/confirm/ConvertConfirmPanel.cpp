/*
 * Asks before a prop's click is carried out. OnOpen takes the prop from the user data and binds
 * the buttons, SetMode picks the text, and confirming passes the click on to the prop.
 */
#include "merge/ui/confirm/ConvertConfirmPanel.h"

#include "framework/core/Log.h"
#include "merge/props/PropLogic.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(ConvertConfirmPanel, Popup, confirmButton, closeButton2, contentLocale)

void ConvertConfirmPanel::OnOpen(const Value& userData) {
    propLogicCache = userData.Or(Ref<PropLogic>());
    // Without a prop the panel hides itself, and the buttons are not bound.
    if (!propLogicCache) {
        Log::Warning("propLogicCache is null");
        return GameManager::UI->HideUIForm(this);
    }
    Bind(closeButton2, &ConvertConfirmPanel::OnCloseClicked);
    Bind(confirmButton, &ConvertConfirmPanel::OnConfirmBtnClicked);
}

void ConvertConfirmPanel::SetMode(bool haveDemand) {
    contentLocale->SetTerm(haveDemand ? "UI.ConvertNotice.Enough" : "UI.ConvertNotice.Useless");
}

void ConvertConfirmPanel::OnConfirmBtnClicked() {
    // The prop may have gone since the panel opened; confirming then only closes it.
    if (propLogicCache) propLogicCache->OnClick();
    HideThisForm();
}
