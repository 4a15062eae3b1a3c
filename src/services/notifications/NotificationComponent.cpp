/*
 * Plans reminders with the device's notification client. Init and RefreshScheduling weigh the
 * player's setting and the strength of the device, then switch the planning on or off. Switching
 * on plans the daily reminders; losing the focus adds those that depend on the game, and getting
 * it back cancels them. Focus changes before Init have no effect, though the handler is added on
 * creation.
 */
#include "services/notifications/NotificationComponent.h"

#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
#include "engine/services/Notifications.h"
#include "engine/services/Services.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/BoardRecords.h"
#include "services/device/SystemInfoManager.h"
#include "services/language/LocalizationComponent.h"
#include "services/notifications/NotificationModel.h"
#include "services/notifications/ReminderPlan.h"

namespace {
constexpr const char* DailyChannelId = "Murmelvale";
constexpr const char* DynamicChannelId = "OnAppFocus";
// These are looked for anywhere in the model's name, with upper and lower case distinct, so a
// short entry covers a whole family of devices.
constexpr const char* ForbiddenModels[] = {"CPH2269", "Redmi dandelion", "Redmi 10A", "motorola",
                                           "Nokia EAG"};
// Indexed by the number of the client's Permission, so the order must follow that enum.
constexpr const char* NamesOfPermissions[] = {"never asked", "allowed", "denied"};

NotificationClient& Client() {
    return *Services::Get().notifications;
}

// The board counts the seconds of the local clock.
DateTime LocalTime(std::int64_t seconds) {
    // The ticks are only marked as local. Converting them would add the offset of the time zone to
    // a count that already has it.
    return DateTime(DateTime::FromUnixSeconds(seconds).Ticks(), DateKind::Local);
}

GameInProgress LookAtGame() {
    const auto reminders = BoardRecords::Get().GetReminders();
    return {GameManager::PlayerData->GetEnergy(), LocalTime(reminders.generator),
            LocalTime(reminders.cooking), LocalTime(reminders.chestOpen)};
}
}  // namespace

void NotificationComponent::WhenCreated() {
    GameFrameworkComponent::WhenCreated();
    App::focused.Add(On(this, &NotificationComponent::OnApplicationFocus));
}

void NotificationComponent::Init() {
    // Set before RefreshScheduling, which calls Init as long as `isInit` is false; otherwise the
    // two would call each other without end.
    const bool isFirst = !std::exchange(isInit, true);
    RefreshScheduling();
    // The permission is asked for in the first call only, and not when reminders are muted or the
    // device is too weak.
    if (!isFirst || !schedulingEnabled) return;
    const auto permission = Client().GetPermission();
    Log::Warning("Notification permission: {0}", NamesOfPermissions[static_cast<int>(permission)]);
    if (permission == NotificationClient::Permission::NeverAsked) Client().AskPermission({});
}

bool NotificationComponent::ShouldSkipScheduledNotifications() {
    const std::string model = Device::Model();
    const bool isForbidden =
        std::any_of(std::begin(ForbiddenModels), std::end(ForbiddenModels),
                    [&](const char* each) { return model.find(each) != std::string::npos; });
    return isForbidden || SystemInfoManager::IsLowPerformanceMachine() ||
           SystemInfoManager::IsSuperLowEndDevice() || SystemInfoManager::IsLowEndDevice();
}

void NotificationComponent::RefreshScheduling() {
    if (!isInit) return Init();
    if (NotificationModel::Instance().IsMuted() || ShouldSkipScheduledNotifications()) {
        // The first refusal shuts down even though nothing was started in this run, which clears
        // what the client may still hold. Later ones find the policy applied and do nothing.
        if (schedulingEnabled || !schedulingPolicyApplied) Shutdown();
    } else if (!schedulingEnabled) {
        StartScheduling();
    }
}

// Runs only when scheduling goes from off to on, so a repeated refresh does not add the daily
// reminders twice. The client learns the channels before they are used.
void NotificationComponent::StartScheduling() {
    Client().Start({DailyChannelId, DynamicChannelId});
    schedulingEnabled = schedulingPolicyApplied = true;
    for (const Reminder& each : ReminderPlan::Daily(TimeUtil::Now()))
        Schedule(DailyChannelId, each);
}

void NotificationComponent::Shutdown() {
    schedulingEnabled = false;
    dynamicScheduledNotificationIds.clear();
    // The ids of the daily reminders are not kept, so cancelling everything is the way to remove
    // them. It covers the dynamic ones too, whose list is simply cleared.
    Client().CancelAll();
    schedulingPolicyApplied = true;
}

// While the player looks at an ad or signs in, the game only seems to be left.
void NotificationComponent::OnApplicationFocus(bool hasFocus) {
    if (!isInit) return;
    // The first return from the system settings uses up `isAllowing`, with or without the
    // permission. The mute is lifted before the refresh below, which then sees the new setting.
    if (hasFocus && std::exchange(isAllowing, false) && IsPermitted())
        NotificationModel::Instance().SetNotificationMuted(false);
    RefreshScheduling();
    // In a named state the dynamic reminders are left alone, neither cancelled nor planned.
    if (!schedulingEnabled || !GameManager::CurState.empty()) return;
    // Cancelling comes first in both directions, so losing the focus twice in a row does not
    // double the reminders.
    CancelDynamicNotifications();
    if (!hasFocus) SendDynamicNotifications();
}

void NotificationComponent::CancelDynamicNotifications() {
    for (const int id : std::exchange(dynamicScheduledNotificationIds, {})) Client().Cancel(id);
}

void NotificationComponent::SendDynamicNotifications() {
    for (const Reminder& each : ReminderPlan::Dynamic(TimeUtil::Now(), LookAtGame()))
        if (const int id = Schedule(DynamicChannelId, each))
            dynamicScheduledNotificationIds.push_back(id);
}

int NotificationComponent::Schedule(const char* channel, const Reminder& reminder) {
    // MV_Dynamic_Generator takes its title from "Notification.MV_Dynamic_Generator_Title", while
    // Normal_RandomTerm_1 takes the general title and still has a body of its own.
    // TileMatch_Normal does not begin with "Normal" and so has its own title. The texts are looked
    // up now, so a planned reminder keeps the present language.
    const std::string name = EnumName(reminder.key), term = "Notification." + name;
    const std::string title =
        name.starts_with("Normal") ? "Notification.GeneralTitle" : term + "_Title";
    const LocalizationComponent& texts = *GameManager::Localization;
    return Client().Schedule(
        {channel, texts.GetString(title), texts.GetString(term + "_Body"), reminder.due});
}

bool NotificationComponent::IsPermitted() const {
    return Client().GetPermission() == NotificationClient::Permission::Allowed;
}

void NotificationComponent::OpenSystemSettings() {
    // Tells the next return of the focus that the player may have given the permission.
    isAllowing = true;
    Client().OpenSettings();
}

void NotificationComponent::DEBUG_SendTestNotification() {
    if (!isInit) return;
    RefreshScheduling();
    if (!schedulingEnabled) return;
    double wait = 0;
    // `wait` grows before it is used, so the three are due after 30, 60 and 90 s. Their ids are
    // not kept, so a change of focus alone does not cancel them.
    for (const char* channel : {DailyChannelId, DynamicChannelId, "LaunchApp"})
        Client().Schedule({channel, channel, channel, TimeUtil::Now().AddSeconds(wait += 30)});
}
