// Congratulates the player, once, when the last card of the bingo is complete. The last card's pack is
// offered next, unless it was bought.
#pragma once

#include "events/bingo/WC26ActivityModel.h"
#include "events/bingo/screens/WC26StagePackScreens.h"
#include "ui/buttons/DelayButton.h"

class WC26FlipBingoEndMenu : public WC26StagePackMenu {
public:
    static constexpr const char* FormName = "WC26FlipBingoEndMenu";

    Ref<DelayButton> confirmButton;
    FIELDS_AFTER(WC26FlipBingoEndMenu, Popup, confirmButton)

private:
    void OnOpen(const Value& userData) override {
        WC26StagePackMenu::OnOpen(userData);
        Bind(confirmButton, &WC26FlipBingoEndMenu::OnCloseClicked);
    }
    void OnCloseClicked() override {
        if (WC26ActivityModel::Instance().CanPurchaseCurrentStagePack())
            return SwitchTo(WC26StagePackRewardMenu::FormName);
        Finish();
    }
};
