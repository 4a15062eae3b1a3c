// Warns before a converter prop is used for something that no order wants, or of which there is
// enough. Its user data is the prop, a Ref<PropLogic>. Nothing opens it today.
#pragma once

#include "ui/popups/Popup.h"

class LocalizedText;
class PropLogic;

class ConvertConfirmPanel : public Popup {
public:
    Ref<DelayButton> confirmButton, closeButton2;
    Ref<LocalizedText> contentLocale;
    HAS_FIELDS

    void SetMode(bool haveDemand);

private:
    void OnOpen(const Value& userData) override;
    void OnConfirmBtnClicked();

    Ref<PropLogic> propLogicCache;
};
