/*
 * Shows the prop to be sold and runs the registered sale once the player confirms. The caller must
 * register that action after OnInit, which empties it.
 */
#include "merge/ui/confirm/SellConfirmMenu.h"

#include "merge/ui/PropIcon.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(SellConfirmMenu, PopupMenuForm, closeButton, confirmButton, cancelButton,
                propImageToSell)

void SellConfirmMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    onConfirmActionCache = nullptr;
    propImageToSell->Show(userData.Or(0));
    for (auto& button : {closeButton, cancelButton})
        button->OnInit(On(this, &SellConfirmMenu::OnClose));
    confirmButton->OnInit(On(this, [this] {
        // The member is emptied before the sale runs, so one registration cannot sell twice.
        std::exchange(onConfirmActionCache, nullptr)();
        OnClose();
    }));
    PopupMenuForm::OnInit(group, ready, userData);
}
