// What features do when the player comes, spends energy, reaches a level or does what quests count.
#include "player/PlayerHooks.h"

#include "player/fronts/BehaviourRecords.h"
#include "services/device/GameHapticManager.h"
#include "services/experiments/PlayerActivityLevelModel.h"
#include "services/remote/AppsFlyerComponent.h"

// The list is built at the first call and the same one is returned from then on, as with the other
// lists here.
const Hooks<DateTime, DateTime>& LoginHandlers() {
    static const Hooks<DateTime, DateTime> handlers = {
        {"returning player",
         [](DateTime lastLogin, DateTime now) {
             // Whole days of elapsed time, not calendar days, because the cast cuts off the
             // fraction. An absence of 6 days and 23 hours gives 6 and does not count as a return;
             // exactly 7 days gives 7 and does.
             const int wholeDays = static_cast<int>(now.SecondsSince(lastLogin) / 86'400);
             // Set at each login, so a shorter absence clears the flag again.
             BehaviourRecords::Get().SetReturnPlayerFlag(wholeDays > 6);
         }},
    };
    return handlers;
}

const Hooks<>& SignInHandlers() {
    // Empty, yet callers still get a valid list to walk through.
    static const Hooks<> handlers;
    return handlers;
}

const Hooks<int>& EnergySpentHandlers() {
    static const Hooks<int> handlers = {
        {"activity level",
         [](int amount) { PlayerActivityLevelModel::Instance().OnEnergyConsume(amount); }},
    };
    return handlers;
}

const Hooks<int>& LevelReachedHandlers() {
    static const Hooks<int> handlers = {
        {"attribution",
         [](int level) {
             // Attribution may be absent; the level is then not reported.
             if (GameManager::AppsFlyer) GameManager::AppsFlyer->SendReachLevel(level);
         }},
    };
    return handlers;
}

const Hooks<int, int>& ShownLevelHandlers() {
    static const Hooks<int, int> handlers = {
        {"activity level",
         [](int, int level) {
             // Holds for each level from 7 up, so showing 8 or 9 records it again.
             if (level >= 7) PlayerActivityLevelModel::Instance().RecordLv7();
         }},
    };
    return handlers;
}

const Hooks<TaskPassTaskType, int>& QuestCounters() {
    static const Hooks<TaskPassTaskType, int> handlers;
    return handlers;
}

const Hooks<bool>& VibrationHandlers() {
    // The new setting is not passed on, as SyncMuteState takes no argument.
    static const Hooks<bool> handlers = {
        {"GameHapticManager", [](bool) { GameHapticManager::SyncMuteState(); }},
    };
    return handlers;
}
