// Warns before a dish is cooked that no order wants, or of which there is enough. Its user data is
// the instrument, a Ref<PropLogic>.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class PropIcon;
class PropLogic;

class CookingConfirmPanel : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<DelayButton> closeButton, confirmButton, closeButton2;
    Ref<SceneObject> enoughContent, uselessContent;
    Ref<PropIcon> dishImage;
    HAS_FIELDS

    // Orders want the dish and there is enough of it; or nobody wants it.
    void SetMode(bool haveDemand);

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnClose() override;
    void OnEscapeBtnClicked() override { OnClose(); }

private:
    void OnConfirmBtnClicked();
    Ref<PropLogic> propLogicCache;
};
