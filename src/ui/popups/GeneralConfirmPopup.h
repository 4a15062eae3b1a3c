// Ask the player to confirm something. Texts and consequences come from whoever opens them:
//
//   GameManager::UI->ShowUIFormWithGlobalMask<GeneralConfirmPopup>(
//       On(this, [this](GeneralConfirmPopup& popup) {
//           popup.SetInfo("Gate.Title", "Gate.Content", On(this, &Gate::Open));
//       }));
//
// The popup is gone before the chosen action runs.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class LocalizedText;

// Confirm or close.
class GeneralConfirmPopup : public PopupMenuForm {
public:
    Ref<LocalizedText> titleLocalize, contentLocalize;
    Ref<DelayButton> confirmButton, closeButton;
    bool isNextDark = false;  // after SetInfo: the confirmed action darkens the screen at once
    HAS_FIELDS

    // An empty term leaves the text as it is.
    void SetInfo(const std::string& titleTerm, const std::string& contentTerm, Action<> onConfirm,
                 Action<> onClose = {});
    // From now on each tap on the confirm button runs its action, and the popup stays.
    void HideCloseBtnAndSetConfirmBtnNotHideForm();
    void OnConfirmButtonClicked();
    void OnCloseButtonClicked();

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

private:
    Action<> onConfirmCache, onCancelCache;
};

// Confirm, cancel or close.
class GeneralConfirmCancelPopup : public PopupMenuForm {
public:
    Ref<LocalizedText> titleLocalize, contentLocalize;
    Ref<DelayButton> confirmButton, cancelButton, closeButton;
    bool isNextDark = false;  // as above
    HAS_FIELDS

    void SetInfo(const std::string& titleTerm, const std::string& contentTerm, Action<> onConfirm,
                 Action<> onCancel = {}, Action<> onClose = {});
    void HideCloseBtn();
    void OnConfirmButtonClicked();
    void OnCancelButtonClicked();
    void OnCloseButtonClicked();

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

private:
    Action<> onConfirmCache, onCancelCache, onCloseCache;
};
