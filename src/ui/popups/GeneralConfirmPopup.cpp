/*
 * Two popups that ask for confirmation and run the action that belongs to the tapped button.
 * OnInit binds the buttons, SetInfo sets the texts and stores the actions, and a tap closes the
 * popup through CloseFor, which runs the stored action after the hide. Changes to the buttons or
 * to isNextDark must come after these two calls, since they reset them.
 */
#include "ui/popups/GeneralConfirmPopup.h"

#include "engine/scene/SceneObject.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"

FIELDS_OF_AFTER(GeneralConfirmPopup, PopupMenuForm, titleLocalize, contentLocalize, confirmButton,
                closeButton)
FIELDS_OF_AFTER(GeneralConfirmCancelPopup, PopupMenuForm, titleLocalize, contentLocalize,
                confirmButton, cancelButton, closeButton)

namespace {
// Closes the popup, then runs the chosen action once.
void CloseFor(PopupMenuForm& popup, Action<>& chosen) {
    // `chosen` refers to a member of the popup, so the callback is tied to the popup's life. The
    // member is emptied before the action runs: an action that opens this popup again can store a
    // new one without losing it.
    popup.HideThisForm(
        On(popup, [&chosen] { Safely("confirmed action", std::exchange(chosen, nullptr)); }));
}
}  // namespace

void GeneralConfirmPopup::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    confirmButton->OnInit(On(this, &GeneralConfirmPopup::OnConfirmButtonClicked));
    closeButton->OnInit(On(this, &GeneralConfirmPopup::OnCloseButtonClicked));
    // Shown again here, because HideCloseBtnAndSetConfirmBtnNotHideForm may have hidden it in an
    // earlier show. The confirm button gets back its closing behaviour in the same way.
    closeButton->GetObject().SetActive(true);
    PopupMenuForm::OnInit(group, ready, userData);
}

void GeneralConfirmPopup::SetInfo(const std::string& titleTerm, const std::string& contentTerm,
                                  Action<> onConfirm, Action<> onClose) {
    titleLocalize->SetTerm(titleTerm);
    contentLocalize->SetTerm(contentTerm);
    isNextDark = false;
    onConfirmCache = std::move(onConfirm);
    // This popup has no cancel button; the member holds the action for closing.
    onCancelCache = std::move(onClose);
}

void GeneralConfirmPopup::HideCloseBtnAndSetConfirmBtnNotHideForm() {
    closeButton->GetObject().SetActive(false);
    // The action is run in place and not taken out, so it is still there for the next tap.
    confirmButton->OnInit(On(this, [this] { Safely("confirmed action", onConfirmCache); }));
}

void GeneralConfirmPopup::OnConfirmButtonClicked() {
    // Must be noted before the close begins, so that the darkness can stay while the popup closes.
    if (isNextDark) Dusk::AwaitAfter(*this);
    CloseFor(*this, onConfirmCache);
}
void GeneralConfirmPopup::OnCloseButtonClicked() {
    CloseFor(*this, onCancelCache);
}

void GeneralConfirmCancelPopup::OnInit(UIGroup* group, const Action<>& ready,
                                       const Value& userData) {
    confirmButton->OnInit(On(this, &GeneralConfirmCancelPopup::OnConfirmButtonClicked));
    cancelButton->OnInit(On(this, &GeneralConfirmCancelPopup::OnCancelButtonClicked));
    closeButton->OnInit(On(this, &GeneralConfirmCancelPopup::OnCloseButtonClicked));
    // Undoes HideCloseBtn from an earlier show.
    closeButton->GetObject().SetActive(true);
    PopupMenuForm::OnInit(group, ready, userData);
}

void GeneralConfirmCancelPopup::SetInfo(const std::string& titleTerm,
                                        const std::string& contentTerm, Action<> onConfirm,
                                        Action<> onCancel, Action<> onClose) {
    titleLocalize->SetTerm(titleTerm);
    contentLocalize->SetTerm(contentTerm);
    isNextDark = false;
    onConfirmCache = std::move(onConfirm);
    onCancelCache = std::move(onCancel);
    // Cancel and close keep separate actions, so a caller that wants the same result for both must
    // pass it twice.
    onCloseCache = std::move(onClose);
}

void GeneralConfirmCancelPopup::HideCloseBtn() {
    closeButton->GetObject().SetActive(false);
}

void GeneralConfirmCancelPopup::OnConfirmButtonClicked() {
    if (isNextDark) Dusk::AwaitAfter(*this);
    CloseFor(*this, onConfirmCache);
}
void GeneralConfirmCancelPopup::OnCancelButtonClicked() {
    CloseFor(*this, onCancelCache);
}
void GeneralConfirmCancelPopup::OnCloseButtonClicked() {
    CloseFor(*this, onCloseCache);
}
