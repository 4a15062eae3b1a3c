// GameManager::Notification: reminds players who are away. Twice a day in any case, and when they
// left something to wait for; what was planned for them ends when they are back.
#pragma once

#include <vector>

#include "framework/core/GameManager.h"

struct Reminder;

class NotificationComponent : public GameFrameworkComponent {
public:
    // The first call may ask the player for the permission.
    void Init();
    // The player's setting may have changed.
    void RefreshScheduling();
    bool IsSchedulingEnabled() const { return schedulingEnabled; }

    bool IsPermitted() const;
    // Who comes back from there with the permission gets reminders, whatever the switch was.
    void OpenSystemSettings();
    // Devices that are too weak for it.
    static bool ShouldSkipScheduledNotifications();
    // Three reminders within the next 90 s.
    void DEBUG_SendTestNotification();

    void TakeSlot() override { GameManager::Take(GameManager::Notification, this); }
    void WhenCreated() override;

private:
    void StartScheduling();
    void Shutdown();
    void OnApplicationFocus(bool hasFocus);
    void CancelDynamicNotifications();
    void SendDynamicNotifications();
    int Schedule(const char* channel, const Reminder& reminder);

    bool isInit = false;
    bool isAllowing = false;  // the player is in the device's settings
    bool schedulingEnabled = false;
    bool schedulingPolicyApplied = false;
    std::vector<int> dynamicScheduledNotificationIds;
};
