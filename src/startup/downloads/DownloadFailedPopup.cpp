/*
 * One popup in two shapes: a plain notice with a confirm button or, once an action is registered,
 * an offer with a retry button. OnInit restores the plain shape and drops the former action, so
 * registering has to come after it. Both buttons lead to Confirm.
 */
#include "startup/downloads/DownloadFailedPopup.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"
#include "services/language/LocalizationComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"

namespace {
constexpr float SecondsWithoutPopup = 3;
}

FIELDS_OF_AFTER(DownloadFailedPopup, PopupMenuForm, closeButton, confirmButton, retryButton,
                contentText)

void DownloadFailedPopup::AskToTryAgain(const std::string& asset, Action<> closed, Action<> retry) {
    GameManager::UI->ShowUIFormWithGlobalMask<DownloadFailedPopup>(
        Always([=](DownloadFailedPopup& popup) {
            popup.RegisterOnConfirmBtnClicked(retry);
            popup.PrintExtraInfo("<size=70%>" + asset + "</size><br>");
            // Tied to the hiding and not to a button, so it also runs when the player just closes
            // the popup.
            popup.onHideCompleteAction.Append(closed);
        }),
        Always([=] { GameManager::Task->AddDelayTriggerTask(SecondsWithoutPopup, closed); }));
}

void DownloadFailedPopup::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    closeButton->OnInit(On(this, [this] { HideThisForm(); }));
    confirmButton->OnInit(On(this, &DownloadFailedPopup::Confirm));
    retryButton->OnInit(On(this, &DownloadFailedPopup::Confirm));
    confirmButton->GetObject().SetActive(true);
    retryButton->GetObject().SetActive(false);
    contentText->SetText(GameManager::Localization->GetString("UI.Download.Failed"));
    onConfirmBtnClickedCache = nullptr;
    PopupMenuForm::OnInit(group, ready, userData);
}

void DownloadFailedPopup::RegisterOnConfirmBtnClicked(Action<> action) {
    confirmButton->GetObject().SetActive(false);
    retryButton->GetObject().SetActive(true);
    onConfirmBtnClickedCache = std::move(action);
}

void DownloadFailedPopup::PrintExtraInfo(const std::string& text) {
    // Builds on the text that OnInit has set, so it must come later; a second call would put its
    // text before the first.
    contentText->SetText(text + " " + contentText->GetText());
}

void DownloadFailedPopup::Confirm() {
    if (onConfirmBtnClickedCache) Dusk::AwaitAfter(*this);
    // The action is taken out of the field as it is handed over, so another press cannot run it
    // twice. Without one the popup just hides.
    HideThisForm(std::exchange(onConfirmBtnClickedCache, nullptr));
}
