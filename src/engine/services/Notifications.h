// Reminders that the device shows while the game does not run.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/DateTime.h"

struct Notification {
    std::string channel, title, text;
    DateTime due;  // local time
};

class NotificationClient {
public:
    enum class Permission { NeverAsked, Allowed, Denied };
    virtual ~NotificationClient() = default;
    // Makes channels of these names and cancels everything that was scheduled or shown.
    virtual void Start(std::vector<std::string> channels) = 0;
    virtual Permission GetPermission() const = 0;
    virtual void AskPermission(Action<> answer) = 0;
    virtual void OpenSettings() = 0;
    virtual int Schedule(const Notification& notification) = 0;  // its number; 0: not scheduled
    virtual void Cancel(int id) = 0;
    virtual void CancelAll() = 0;
};
