// Stops an instrument for diamonds; its materials stay in it. Its user data is the instrument, a
// Ref<PropLogic>.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class PropIcon;
class PropLogic;
class Text;

class MergeCancelProductionMenu : public PopupMenuForm {
public:
    Ref<DelayButton> closeButton, confirmButton, cancelButton;
    Ref<PropIcon> cookResultImage, cookingInstrumentImage;
    Ref<Text> confirmPriceText;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnClose() override { HideThisForm(); }

private:
    void OnConfirmBtnClicked();
    Ref<PropLogic> operatingPropLogicCache;
};
