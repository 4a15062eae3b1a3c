// The farewell of the canoe trip. Opening it ends a trip whose time is over.
#pragma once

#include "events/jungle/JungleActivityModel.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Popup.h"

class JungleActivityFinishMenu : public Popup {
public:
    Ref<DelayButton> closeButton2;
    FIELDS_AFTER(JungleActivityFinishMenu, Popup, closeButton2)

private:
    void OnOpen(const Value&) override {
        Bind(closeButton2, &JungleActivityFinishMenu::OnCloseClicked);
        JungleActivityModel::Instance().EndSchedule();
    }
};
