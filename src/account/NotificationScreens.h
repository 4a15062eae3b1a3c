// Lead the player to the device's settings, where reminders are allowed. Whoever opened one looks
// at the permission when it has closed.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;

// Asks once, from some progress on, for the permission to send reminders.
class PleaseEnableNotificationMenu : public PopupMenuForm {
public:
    Ref<DelayButton> closeButton, confirmButton;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
};

// Answers those who switch reminders on without the permission.
class JumpToAndroidSettingMenu : public PleaseEnableNotificationMenu {
public:
    HAS_FIELDS
};
