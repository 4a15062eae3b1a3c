// Congratulates the player, once, when the last card of the bingo is complete.
#pragma once

#include "ui/buttons/DelayButton.h"
#include "ui/popups/Popup.h"

class WC26FlipBingoEndMenu : public Popup {
public:
    static constexpr const char* FormName = "WC26FlipBingoEndMenu";

    Ref<DelayButton> confirmButton;
    FIELDS_AFTER(WC26FlipBingoEndMenu, Popup, confirmButton)

private:
    void OnOpen(const Value&) override {
        Bind(confirmButton, &WC26FlipBingoEndMenu::OnCloseClicked);
    }
};
