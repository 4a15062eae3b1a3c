// Whether the player wants to be reminded.
#pragma once

#include "player/saves/BaseModel.h"

struct NotificationModelData : BaseModelData {
    // False at first, so a new player gets reminders.
    bool IsNotificationForbidden = false;
    FIELDS(NotificationModelData, IsNotificationForbidden)
};

class NotificationModel : public BaseModel<NotificationModel, NotificationModelData> {
public:
    bool IsMuted() const { return Data.IsNotificationForbidden; }
    // RefreshScheduling reads this setting when it decides, so a change has to come before that
    // call.
    void SetNotificationMuted(bool muted) { Change(Data.IsNotificationForbidden, muted); }
};
