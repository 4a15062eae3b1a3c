/*
 * Shows the installed version and a button that opens the game's store page, either as a
 * suggestion or as a demand. SetForced switches between the two, and the close button's visibility
 * is the only place where the choice is kept.
 */
#include "account/ForceUpdatePanel.h"

#include "engine/draw/Text.h"
#include "engine/frame/Device.h"
#include "engine/scene/SceneObject.h"
#include "services/language/LocalizedText.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(ForceUpdatePanel, PopupMenuForm, closeButton, updateButton, versionString,
                messageLocale)

void ForceUpdatePanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    versionString->SetText("v " + Device::AppVersion());
    closeButton->OnInit(On(this, [this] { HideThisForm(); }));
    updateButton->OnInit(On(this, [this] {
        GameManager::Firebase->RecordMessageByEvent("UpdateFormForceUpdatePanel",
                                                    {{"Force", IsForced() ? 1 : 0}});
        Device::OpenUrl("market://details?id=" + Device::AppId());
    }));
    PopupMenuForm::OnInit(group, ready, userData);
}

// Reads the button's own active flag, so hiding or showing that button elsewhere would also change
// what escape does and which Force value is recorded.
bool ForceUpdatePanel::IsForced() const {
    return !closeButton->GetObject().IsActiveSelf();
}

void ForceUpdatePanel::SetForced(bool on) {
    closeButton->GetObject().SetActive(!on);
    messageLocale->SetTerm(on ? "UI.InAppUpdate.Content.Force" : "UI.InAppUpdate.Content.Suggest");
}
void ForceUpdatePanel::ShowCloseButton() {
    SetForced(false);
}
void ForceUpdatePanel::HideCloseButton() {
    SetForced(true);
}

// While the update is forced the key press does nothing, as closing here would get past the hidden
// button.
void ForceUpdatePanel::OnEscapeBtnClicked() {
    if (!IsForced()) HideThisForm();
}
