// Asks before a rare prop is sold. Its user data is the prop's id.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class PropIcon;

class SellConfirmMenu : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> closeButton, confirmButton, cancelButton;
    Ref<PropIcon> propImageToSell;
    HAS_FIELDS

    void RegisterOnConfirm(Action<> sell) { onConfirmActionCache = std::move(sell); }

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnClose() override { HideThisForm(); }
    void OnEscapeBtnClicked() override { OnClose(); }

private:
    Action<> onConfirmActionCache;
};
