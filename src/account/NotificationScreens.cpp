/*
 * Offers a way to the system settings or closes; the second menu inherits this behaviour whole and
 * differs only as a type.
 */
#include "account/NotificationScreens.h"

#include "services/notifications/NotificationComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(PleaseEnableNotificationMenu, PopupMenuForm, closeButton, confirmButton)
FIELDS_OF_AFTER(JumpToAndroidSettingMenu, PleaseEnableNotificationMenu)

void PleaseEnableNotificationMenu::OnInit(UIGroup* group, const Action<>& ready,
                                          const Value& userData) {
    closeButton->OnInit(On(this, [this] { HideThisForm(); }));
    confirmButton->OnInit(On(this, [this] {
        // The form closes at once, without waiting for what the player does in the settings.
        GameManager::Notification->OpenSystemSettings();
        HideThisForm();
    }));
    PopupMenuForm::OnInit(group, ready, userData);
}
